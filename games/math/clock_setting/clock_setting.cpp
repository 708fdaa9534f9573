/*
 * Asks for a time in steps of five minutes and judges the hands when the child hands them in. A
 * drag feeds one running angle that moves both hands, and the game manager only asks whether they
 * fit. The verdict keeps the game busy for a moment; then a right clock brings a new time, while a
 * wrong one leaves the old time standing or ends the game.
 */
#include "games/math/clock_setting/clock_setting.h"

#include "engine/base/format.h"
#include "engine/ui/canvas.h"
#include "games/math/sums.h"

namespace math::clock_setting {
namespace {
constexpr int stake = 3;  // points won or lost with a clock
constexpr int minuteStep = 5;
constexpr float resultTime = 1.5f;
constexpr float minuteSlack = 6, hourSlack = 3;  // degrees

// Local angles grow counter-clockwise, hence the minus. The slack itself is already too far: 5
// degrees pass for the minute hand, 6 don't.
bool pointsTo(const Object& hand, float clockwise, float slack) {
    return std::abs(angleBetween(-hand.localAngles().z, clockwise)) < slack;
}
}  // namespace

void DitaaGameManager::begin(int) {
    startQuiz(_totalTime);
    SetCurrentLevel();
}

// The hands stay where they stand.
void DitaaGameManager::SetCurrentLevel() {
    clock.refill(_totalTime);
    _currentHour = randomFromTo(1, 12);
    _currentMinute = randomInt(0, 60 / minuteStep) * minuteStep;
    HourText->text = formatText("{0:D2}", _currentHour);
    MinuteText->text = formatText("{0:D2}", _currentMinute);
}

void DitaaGameManager::CheckAnswer() {
    if (!asking()) return;
    const bool isRight = HandController->IsHandInCorrectPosition(_currentHour, _currentMinute);
    // Judged before the score changes: a mistake at 3 points leads to 0 and play goes on, a
    // mistake at 0 is the last.
    const bool isLast = !isRight && score() < stake;
    if (!isLast) setScore(score() + (isRight ? stake : -stake));
    clock.runsWhenBusy = !isRight;
    busyWith(ShowResultAnim(isRight, isLast));
}

Routine DitaaGameManager::ShowResultAnim(bool isRight, bool isLast) {
    ButtonOK->usable = false;
    mark->show(isRight);
    if (isRight) praise();
    else warn();
    co_await seconds(resultTime);

    mark->hide();
    ButtonOK->usable = true;
    if (isRight) SetCurrentLevel();
    else if (isLast) finish();
}

// ---- The hands

void DitaaHandController::drag(const Pointer& pointer) {
    if (!AudioSource->playing()) AudioSource->restart();
    const Vec2 way = pointer.position - screenPoint(object());
    // Straight up is 0 and left is 90. Adding the short way keeps the full turns: from 350, a
    // finger at 10 makes 370, and the hour hand moves on to 30.8 instead of falling back to 0.8.
    _totalMinuteAngle += angleBetween(_totalMinuteAngle, degrees(std::atan2(-way.x, way.y)));
    object().setLocalAngles({0, 0, std::fmod(_totalMinuteAngle, 360.0f)});
    HourHand->setLocalAngles({0, 0, _totalMinuteAngle / 12});
}

// 12:30 wants the minute hand at 180 and the hour hand at 15, as 12 counts as 0 and each minute
// adds half a degree.
bool DitaaHandController::IsHandInCorrectPosition(int hour, int minute) const {
    return pointsTo(object(), float(minute) * 6, minuteSlack) &&
           pointsTo(*HourHand, float(hour % 12) * 30 + float(minute) / 2, hourSlack);
}

}  // namespace math::clock_setting
