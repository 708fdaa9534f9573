/*
 * Scores a game of cutting balls and decides when it is over. The menu sets the static mode before
 * it loads the scene, and begin() sets up the screen to match. From then on a cut adds a point and
 * whatever the combo gives, while lost balls use up the lives or, in a chill game, the clock runs
 * down. Each ending goes through GameOver(), and the handlers ask running() first, so a late cut
 * or loss changes nothing.
 */
#include "games/reaction/ball_slicing/ball_slicing.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/group_of.h"
#include "games/kit/pops.h"

namespace reaction::ball_slicing {

namespace {
constexpr float chillSeconds = 90, chillWaits = 3.5f;
constexpr int lives = 3;

// Seven cuts in one window make 7 + 5 * 2 = 17 points, as the third to seventh bring 2 extra each.
// A tenth would bring only its own point.
constexpr int comboFrom = 3, comboTo = 9, comboBonus = 2;
constexpr float comboShown = 2, comboFades = 0.5f;

constexpr float startTextStays = 1.4f, startTextFades = 0.5f;

void fade(const Ref<Object>& thing, float delay, float seconds) {
    auto& group = groupOf(*thing);
    change(group, group.alpha, 0, seconds).delay(delay).then(group, [thing] { thing->setOn(false); });
}
}  // namespace

// ---- Combos

int BallSlicingBallDestroyCombo::CheckTimeAndRecordBall() {
    ballsDestroyedInTime++;
    if (ballsDestroyedInTime < comboFrom || ballsDestroyedInTime > comboTo) return 0;
    ActivateAndTweenComboText();
    return comboBonus;
}

// The windows follow one another whether or not anything is cut, so two quick cuts may fall into
// different ones.
void BallSlicingBallDestroyCombo::frame() {
    if ((left -= frameTime()) > 0) return;
    left = comboAmountOfTime;
    ballsDestroyedInTime = 0;
}

// An old fade and its timer have to go first, or they would take the new number away too early.
void BallSlicingBallDestroyCombo::ActivateAndTweenComboText() {
    Object& sign = number->object();
    number->text = "×" + toText(ballsDestroyedInTime);
    playOnce(combo);
    endTweens(groupOf(sign));
    groupOf(sign).alpha = 1;
    sign.setOn(true);
    growIn(sign, 0.3f, 0.3f);
    shown.cancel();
    shown = after(comboShown, [&sign] { fade(Ref<Object>(&sign), 0, comboFades); });
}

// ---- A game

void BallSlicingGameController::begin(int) {
    const bool chill = GameModes == ChillGameMode;
    shell().bestKey = chill ? "BallSlicingHighestChillModeScore" : "BallSlicingHighestRegularModeScore";
    // It is static and shrinks with each splatter, so a new game has to set it back.
    splatterQuadSpawnDistance = 55;
    shell().time->object().setOn(chill);
    hearts->object().setOn(!chill);
    hearts->show(lives);
    ninety->setOn(chill);
    fade(ninety, startTextStays, startTextFades);
    fade(go, startTextStays, startTextFades);
    left = chillSeconds;
    untilGo = chillWaits;
    showCountdown();
}

void BallSlicingGameController::frame() {
    if (!running()) return;
    const bool chill = GameModes == ChillGameMode;
    // The wait is counted down only in a chill game; until it is over the text stays as begin()
    // left it, at 1:30.
    if (chill && (untilGo -= frameTime()) <= 0) {
        left -= frameTime();
        showCountdown();
        if (left <= 0.01f) return GameOver();
    }
    launchers->ReduceLaunchTimersAndLaunchObjects(chill, left);
}

void BallSlicingGameController::ballCut() {
    if (!running()) return;
    points += 1 + combo->CheckTimeAndRecordBall();
    showScore(points);
}

void BallSlicingGameController::ballMissed(Vec3 place) {
    if (!running() || GameModes == ChillGameMode) return;
    // BallsMissed is still the old count here, so the first loss takes mark 0. There must be a
    // mark for each life.
    Object& mark = *ballMissedX[size_t(BallsMissed)];
    mark.setPosition({place.x, redXHeight, place.z});
    mark.setOn(true);
    growIn(mark, 0.2f, 0.3f);
    playOnce(missedSound);
    hearts->show(lives - ++BallsMissed);
    if (BallsMissed == lives) GameOver();
}

void BallSlicingGameController::TakeBallAndEndGame() {
    if (GameModes == ChillGameMode || !running()) return;
    hearts->show(0);
    GameOver();
}

void BallSlicingGameController::GameOver() {
    const std::string key = "BallSlicingExperience";
    LocalPrefs::SetInt(key, LocalPrefs::GetInt(key) + points);
    end(points);
}

// "1:30"; near the end it blinks.
void BallSlicingGameController::showCountdown() {
    const int seconds = int(std::max(left, 0.0f));
    Text& text = *shell().time;
    text.text = formatText("{0}:{1:00}", seconds / 60, seconds % 60);
    const bool ending = left <= timeTextStartsFlashing;
    text.color = ending ? flashingColor : startColor;
    // At 0.4 s a flash the pattern repeats every 0.8 s: with 9.8 s left the remainder is 0.2 and
    // the text is pale, with 9.4 s left it is 0.6 and the text is full.
    text.color.a =
        ending && std::fmod(left, 2 * timeBetweenTimerTextFlashes) < timeBetweenTimerTextFlashes ? 0.35f : 1;
}

// ---- The menu

void BallSlicingMainMenu::FadeAndLoadSpecificLevel(int level) {
    BallSlicingGameController::GameModes = level == 0 ? ChillGameMode : RegularGameMode;
    loadScene("BallSlicingMode");
}

}  // namespace reaction::ball_slicing
