#include "games/kit/kit_game.h"

#include "engine/base/text.h"
#include "games/kit/game_shell.h"

FIELDS_HERE(KitGame)

Task<bool> KitGame::prepare() { co_return true; }
Task<> KitGame::intro() { co_return; }

GameShell& KitGame::shell() const {
    if (!around) around = findOne<GameShell>(true);
    return *around;
}

bool KitGame::running() const { return shell().running(); }
void KitGame::end(double score, std::optional<bool> won) { shell().end(score, won); }
void KitGame::showScore(int points) { shell().showScore(points); }
void KitGame::showTime(float seconds) { shell().time->text = minutesText(seconds); }

void KitGame::OnPlayButtonOnClick() { shell().play(); }
void KitGame::LoadScene(bool isMain) { shell().leave(isMain); }
void KitGame::Toggle_Music(bool toggle) { shell().setSound(toggle); }
