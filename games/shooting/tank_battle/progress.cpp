/*
 * Keeps the running score, the stage clock and the stars of each stage. The score itself changes
 * at once, while its display takes queued changes one by one and so may lag behind. The battle's
 * start event resets both displays, and its end event stops the clock and holds the queue back.
 * Stars lie in LocalPrefs under one key for each stage, and the key's mere presence marks a stage
 * as open.
 */
#include "games/shooting/tank_battle/progress.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/world/time.h"
#include "games/shooting/tank_battle/battle.h"

namespace shooting::tank_battle {

// ---- Numbers

void BTB_ScoreUI::created() {
    Battle::now->OnStageGameEnd.add(*this, [this] { canDisplay = false; });  // until the next stage
}

void BTB_ScoreUI::Inital(int score) {
    // A popup that is still counting would go on towards the old score's target, so it ends before
    // the number is set.
    stopRoutines();
    scoreAdds.clear();
    canDisplay = true;
    scoreAddText->color = Color::white.withAlpha(0);
    show(score);
}

void BTB_ScoreUI::show(int score) {
    currentScoreDisplay = score;
    scoreDisplay->text = toText(score);
}

void BTB_ScoreUI::frame() {
    if (scoreAdds.empty() || !canDisplay) return;
    const int change = scoreAdds.front();
    scoreAdds.erase(scoreAdds.begin());
    AppearScoreAdd(change);
}

Routine BTB_ScoreUI::AppearScoreAdd(int change) {
    constexpr float nearlySeen = 0.98f, nearlyGone = 0.02f;
    canDisplay = false;
    Text& popup = *scoreAddText;
    popup.text = (change > 0 ? "+" : "") + toText(change);
    popup.color = (change > 0 ? colorBonus : colorMinus).withAlpha(0);
    for (; popup.color.a < nearlySeen; co_await nextFrame())
        popup.color.a = std::min(popup.color.a + frameTime() * speedDisplayText, 1.0f);
    // The target is fixed once and the number moves by one a frame, so +10 takes ten frames.
    for (const int target = currentScoreDisplay + change; currentScoreDisplay != target; co_await nextFrame())
        show(currentScoreDisplay + (change > 0 ? 1 : -1));
    for (; popup.color.a > nearlyGone; co_await nextFrame())
        popup.color.a = std::max(popup.color.a - frameTime() * speedDisplayText, 0.0f);
    popup.color.a = 0;
    // The battle may have ended during the popup. A plain true here would undo what the end event
    // set.
    canDisplay = Battle::now->fights();
}

void BTB_TimeGameController::TimeStartRun() {
    currentTimer = shown = 0;
    timeText->text = GetTimeString();
    timerRun = true;
}

void BTB_TimeGameController::frame() {
    if (!timerRun) return;
    currentTimer += frameTime();
    if (int(currentTimer) == shown) return;
    // After a frame of three seconds the text catches up over three frames.
    shown++;
    timeText->text = GetTimeString();
}

std::string BTB_TimeGameController::GetTimeString() const { return minutesText(shown); }

// ---- What is kept

std::string starsKey(int stage) { return "BlockTankBattleStars" + toText(stage); }

std::vector<int> storedStars() {
    std::vector<int> stars;
    // Counting stops at the first stage without a key, so a gap would hide the stages after it.
    while (LocalPrefs::HasKey(starsKey(int(stars.size()) + 1)))
        stars.push_back(std::clamp(LocalPrefs::GetInt(starsKey(int(stars.size()) + 1)), 0, 3));
    return stars;
}

void BTB_PersistentData::created() {
    now = *this;
    Battle::now->OnStateGameStart.add(*this, [this] {
        scoreUi->Inital(score);
        timeUI->TimeStartRun();
    });
    Battle::now->OnStageGameEnd.add(*this, [this] { timeUI->TimeStopRun(); });
}

void BTB_PersistentData::setCurrentScore(int value) {
    // The difference must be taken before score is overwritten: from 20 to 30 queues +10.
    scoreUi->AddSccore(value - score);
    score = value;
}

void BTB_PersistentData::SaveStageStatus(int stage, bool isUnlock) {
    if (stage > LimitStage) return logInfo("Stage limited!");
    int stars = 0;
    if (!isUnlock) {
        const double time = timeUI->currentTimer;
        // The limits themselves fall to the lower class: with 120 and 180, a time of 119 gives 3
        // stars, 120 gives 2 and 180 gives 1.
        CurrentStar = stars = time < timeFor3Star ? 3 : time < timeFor2Star ? 2 : 1;
    }
    // Only a better result replaces a stored one. Unlocking brings 0, so it writes just where no
    // key is yet.
    if (!LocalPrefs::HasKey(starsKey(stage)) || LocalPrefs::GetInt(starsKey(stage)) < stars)
        LocalPrefs::SetInt(starsKey(stage), stars);
}

}  // namespace shooting::tank_battle
