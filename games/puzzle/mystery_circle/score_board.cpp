/*
 * Adds points to the score at once and lets the display catch up. ComboAction has to come before
 * ScoreAction for the same rows, because the streak multiplies the points.
 */
#include "games/puzzle/mystery_circle/score_board.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/score.h"
#include "games/puzzle/mystery_circle/sound_manager.h"

namespace puzzle::mystery_circle {

namespace {
constexpr char bestKey[] = "MysteryCircleBestScore";
constexpr float countSeconds = 0.3f;
}  // namespace

void ScoreBoard::reset() {
    counting.end();
    CurrentScore = 0;
    // BestScore grows along with the score, so the best at the start is kept apart for isNewBest.
    formerBest = BestScore = LocalPrefs::GetInt(bestKey);
    endCombo();
    show(0);
}

void ScoreBoard::ComboAction(int rows) {
    ComboCounter += rows;
    if (ComboCounter >= 2) playCombo(ComboCounter);
}

void ScoreBoard::endCombo() { ComboCounter = 0; }

void ScoreBoard::ScoreAction(int cells) {
    // Eight cells at a streak of 3 give 24; without a streak they count once.
    if (cells > 0) ScoreCountTo(cells * std::max(ComboCounter, 1));
}

// The points count at once, so that none are lost when the counting is cut short.
void ScoreBoard::ScoreCountTo(int target) {
    const int start = std::exchange(CurrentScore, CurrentScore + target);
    BestScore = keepBest(bestKey, CurrentScore);
    reportProgress(CurrentScore);
    counting.end();
    // target is what is added: from 8 with 16 more, the display passes 16 halfway and stops at 24.
    counting = count(*this, 0, 1, countSeconds, [=, this](float part) { show(start + int(target * part)); });
}

void ScoreBoard::show(int points) {
    UI_CurrentScore->text = std::to_string(points);
    UI_BestScore->text = std::to_string(std::max(points, formerBest));
}

}  // namespace puzzle::mystery_circle
