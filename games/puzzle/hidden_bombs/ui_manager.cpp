#include "games/puzzle/hidden_bombs/ui_manager.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "engine/media/sound.h"

namespace puzzle::hidden_bombs {
namespace {
constexpr int hardestLevel = 2, toMenu = 3;
constexpr const char* menuScenes[] = {"BearBomb", "GreateThief", "EscapeTiger"};
}  // namespace

void GreateThiefUIManager::started() { _diff = GameStatic::GameTrainDifficulty; }

void GreateThiefUIManager::OnStartGame() {
    if (_diff > hardestLevel) SelectPanel->setOn(true);
    else OnClickToLevel(_diff);
}

void GreateThiefUIManager::OnClickToLevel(int level) {
    for (const std::string menu : menuScenes) {
        if (sceneName().find(menu) == std::string::npos) continue;
        if (level >= 0 && level <= hardestLevel) LocalPrefs::SetInt(levelKey, level);
        return loadScene(level == toMenu ? menu : menu + "Game");
    }
}

void GreateThiefUIManager::OnClickAudioManager() { setAppVolume(appVolume() == 0 ? 1 : 0); }

}  // namespace puzzle::hidden_bombs
