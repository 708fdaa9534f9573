#include "games/theme/framework/staged_game.h"

#include "games/kit/game_shell.h"

namespace theme {

void StagedGame::ended(bool won) {
    mayGoOn = won;
    wonWays->setOn(won);
    lostWays->setOn(!won);
}

void StagedGame::ButtonNetLevl() {
    if (!std::exchange(mayGoOn, false)) return;  // two fingers at once must not skip a stage
    toNextStage();
    shell().leave(false);
}

void StagedGame::ButtonRestData() {
    toFirstStage();
    resetButton->setOn(false);
}

}  // namespace theme
