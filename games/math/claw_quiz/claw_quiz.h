#pragma once
// One part of an equation is missing. The child taps a card, and a claw lifts it away if it is the right one.
#include "games/kit/quiz.h"
#include "games/math/claw_quiz/questions.h"

namespace math::claw_quiz {

class MathDotorClamp;

class MathDoctorGameManager : public QuizGame {
public:
    int timeTotalGame = 60;
    Sound goodAnswerSound, falsedAnswerSound;
    Ref<MathDotorClamp> Clamp;
    Ref<Object> CorrectAniGO;
    Ref<Text> questionNumber1, questionOperator, questionNumber2, questionResult;
    Ref<Object> BUTTONS_GO;
    std::vector<Ref<Text>> reponses;

    int level = 1;
    int GOODANSWER = 0;

    void OnClicked(const Text& label, int index);
    void PlayCorrectAni(const Object& claw);
    void PlaySoundGood() { playOnce(goodAnswerSound); }
    void PlaySoundFalse() { playOnce(falsedAnswerSound); }

    void begin(int) override;
    FIELDS_OF(QuizGame, timeTotalGame, goodAnswerSound, falsedAnswerSound, Clamp, CorrectAniGO,
              questionNumber1, questionOperator, questionNumber2, questionResult, BUTTONS_GO, reponses)

private:
    void nextQuestion();
    void SetText();
    void takePrize(Object& card, int index);

    Equation question;
    std::vector<Vec3> ButtonsPos;  // as their parent sees them, so that the window may change
};

class MathDoctorAnswerButton : public Component {
public:
    Ref<claw_quiz::MathDoctorGameManager> MathDoctorGameManager;
    int index = 0;

    void OnClicked() { MathDoctorGameManager->OnClicked(*object().getBelow<Text>(), index); }
    FIELDS(MathDoctorGameManager, index, OnClicked)
};

// Its pivot is the middle of what it grips.
class MathDotorClamp : public Component {
public:
    float horizontalMoveDuration = 0.5f, verticalMoveDuration = 1, grabDelay = 0.5f;
    Ref<Object> correctIcon, wrongIcon;
    Ref<Object> LeftKai, RightKai, LeftHe, RightHe;  // the jaws, open and closed
    Ref<Object> trolley;                             // runs along the rail above it
    Sound travelSound, sinkSound;
    Ref<MathDoctorGameManager> gameManager;

    Routine StartCatchSequence(Object& targetGift, bool isCorrect, std::function<void()> onSequenceComplete);

    void started() override { initialPosition = object().localPosition(); }
    void lateFrame() override;
    FIELDS(horizontalMoveDuration, verticalMoveDuration, grabDelay, correctIcon, wrongIcon, LeftKai, RightKai,
           LeftHe, RightHe, trolley, travelSound, sinkSound, gameManager)

private:
    Routine CatchSequence(Ref<Object> gift, bool isCorrect, std::function<void()> onComplete);
    Tween MoveTo(Vec3 destination, float duration) { return moveLocalTo(object(), destination, duration); }
    void openJaws(bool open);

    Vec3 initialPosition{0};
    Routine currentSequence;
};

}  // namespace math::claw_quiz
