#include "games/vision/target_matching/target_matching.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "games/kit/game_shell.h"

namespace vision::target_matching {

namespace {
// By difficulty: pictures, the grating's speed, points. The last row is played when the host gives none.
constexpr MatchingBoard::Numbers difficulties[] = {{5, 0.1f, 1}, {7, 0.3f, 2}, {10, 0.5f, 3}, {5, 0.25f, 4}};
}  // namespace

// Also the 3 that stands for none: what the child chooses counts for the first level only.
void MatchingGameManager::created() { LocalPrefs::SetInt(shell().levelKey, GameStatic::GameTrainDifficulty); }

void MatchingGameManager::begin(int level) {
    board->deal(*this, difficulties[level >= 0 && level < 3 ? level : 3], pickPictures(pick(*Skins)),
                progress);
}

void MatchingGameManager::ended(bool won) {
    EndBtn->picture = won ? WinSp : LoseSp;
    if (won) progress._level++;
    else progress = {};
}

void MatchingGameManager::leaving(bool toStartPage) {
    if (toStartPage) progress = {};
}

}  // namespace vision::target_matching
