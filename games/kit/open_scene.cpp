#include "games/kit/open_scene.h"

#include "core/state/local_prefs.h"
#include "engine/media/sound.h"
#include "engine/world/world.h"

void OpenScene::open(std::string scene) { loadScene(std::move(scene)); }

void OpenScene::started() {
    if (!soundKey.empty()) setAppVolume(LocalPrefs::GetInt(soundKey, 1) == 1 ? 1 : 0);
}
