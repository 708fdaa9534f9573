#pragma once
// A time stands in digits. The child turns the clock's minute hand until both hands show it.
#include "engine/device/pointer.h"
#include "engine/ui/button.h"
#include "games/kit/quiz.h"

namespace math::clock_setting {

// On the minute hand, whose pivot is the middle of the clock.
class DitaaHandController : public Component, public HeldToSteer {
public:
    Ref<SoundSource> AudioSource;
    Ref<Object> HourHand;

    bool IsHandInCorrectPosition(int hour, int minute) const;

    void pointerDown(const Pointer&) override {}  // also of a finger that lay there over a pause
    void drag(const Pointer& pointer) override;
    FIELDS(AudioSource, HourHand)

private:
    float _totalMinuteAngle = 0;  // counter-clockwise, with all its full turns
};

class DitaaGameManager : public QuizGame {
public:
    float _totalTime = 120;
    Ref<DitaaHandController> HandController;
    Ref<Text> HourText, MinuteText;
    Ref<Button> ButtonOK;
    Ref<VerdictMark> mark;

    int _currentHour = 12, _currentMinute = 0;

    void CheckAnswer();

    void begin(int) override;
    void timeIsUp() override {}  // the child may take as long as it needs
    FIELDS_OF(QuizGame, _totalTime, HandController, HourText, MinuteText, ButtonOK, mark, CheckAnswer)

private:
    void SetCurrentLevel();
    Routine ShowResultAnim(bool isRight, bool isLast);
};

}  // namespace math::clock_setting
