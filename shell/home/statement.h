#pragma once
#include "core/state/game_const.h"
#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "host/hot_update_controller.h"

namespace home {

// The user accepts the agreement and the privacy statement, at home or at the login. Only from then on may
// usage be counted.
inline void acceptStatement() {
    if (!GameStatic::IsMyUserStatement && HotUpdateController::Instance)
        HotUpdateController::Instance->InitAd();
    LocalPrefs::SetInt(GameConst::MyUserStatement, 1);
    GameStatic::IsMyUserStatement = true;
}

}  // namespace home
