#include "host/training/hu_game_bgm_set.h"

#include "core/media/asset_bundle.h"
#include "core/state/game_const.h"
#include "core/state/game_static.h"
#include "core/state/local_data.h"
#include "core/state/local_prefs.h"
#include "engine/base/random.h"
#include "host/hot_update_controller.h"
#include "host/overlays/set_active_request.h"

namespace {
constexpr int mostTries =
    3;  // tracks that fail one after the other: there is no network, and the game stays silent

const std::vector<std::string>& tracks() { return LocalDataManager::GetInstance().BgmListNames; }
}  // namespace

void HUGameBgmSet::PlayGameBgm() { LoadBgmCilp(LocalPrefs::GetInt(GameConst::BgmSelectDropdownBgm)); }

void HUGameBgmSet::PauseGameBgm() {
    loading.stop();  // a track that comes too late would play on the next page
    GameBgmSource->pause();
}

void HUGameBgmSet::LoadBgmCilp(int index) {
    loading.stop();
    loading = load(index);
}

Routine HUGameBgmSet::load(int index) {
    auto any = [] { return randomInt(1, int(tracks().size())); };
    if (DropdownBgm->chosen == 0) index = any();
    for (int tries = 0; tries < mostTries; tries++, index = any()) {
        std::string name = "bgm" + std::to_string(index);
        if (!co_await fetchBundle(AssetBundleText::Common, name, "背景音乐\n")) continue;
        GameBgmSource->play(AssetBundleManager::GetInstance().SingLoadAB<Sound>(name));
        co_return;
    }
}

// ---- The panel

void HUGameBgmSet::OpenGameBgmSetPanel() {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->OpenObject(BgmSet);
    ToggleMusic->setSilently(appVolume() != 0);
    if (!DropdownBgm->options.empty()) return;
    DropdownBgm->setOptions(tracks());
    DropdownBgm->onChange.add(*this, [this](int track) {
        LocalPrefs::SetInt(GameConst::BgmSelectDropdownBgm, track);
        LoadBgmCilp(track);
    });
    DropdownBgm->set(LocalPrefs::GetInt(GameConst::BgmSelectDropdownBgm));
}

void HUGameBgmSet::ButtonClosePanel() {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->CloseObject(BgmSet);
}

// The game's settings behind the panel have a switch for the same, which is turned along. Once may not be
// enough, since some games are muted while their settings are open.
void HUGameBgmSet::ToggleMusicSet() {
    const bool heard = ToggleMusic->checked;
    if (const Ref<HUGameMusic> opener = findOne<HUGameMusic>())
        for (int turns = 0; turns < 2 && (appVolume() > 0) != heard; turns++) opener->gameSound->flip();
    setAppVolume(heard ? 1 : 0);
}

void HUGameMusic::started() {
    if (!HotUpdateController::Instance || !GameStatic::IsGameBgm) return object().setOn(false);
    get<Button>()->onClick.add(*this, [] {
        if (HotUpdateController::Instance) HotUpdateController::Instance->OpenGameBgmSetPanel(true);
    });
}
