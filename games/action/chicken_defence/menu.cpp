#include "games/action/chicken_defence/menu.h"

#include "games/action/chicken_defence/defence.h"

namespace action::chicken_defence {

void PeotectChickenGameNormalLevelPanel::created() {
    playerManager.ReadData();
    levels->show(levelCount, [this](int level) {
        const auto& [unLocked, state] = playerManager.levels[size_t(level - 1)];
        return LevelState{.open = unLocked, .stars = state ? starsFor(state) : -1};
    });
}

void PeotectChickenGameNormalLevelPanel::ToGamePanel() { ToLevel(playerManager.latest() + 1); }

void PeotectChickenGameNormalLevelPanel::ToLevel(int level) {
    PeotectChickenGameController::currentStage = level - 1;
    loadScene("ProtectChickenNormalMordelScene");
}

}  // namespace action::chicken_defence
