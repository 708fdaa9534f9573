/*
 * Declares the card, how it is drawn, and the quiz that shows one card after another.
 * SetDifficulty chooses the level that stands for the mode, the guidance holds the game back until
 * StartGame, and after that each frame reads swipes and spends the card's clock. The scene fills
 * in the listed fields.
 */
#pragma once
// A card shows an equation. The child swipes it to the right if it is true, and to the left if it is not.
#include "games/kit/quiz.h"
#include "games/kit/swipe.h"

namespace math::true_or_false {

// The order counts: CreateQuestion draws a number and casts it, with the first two for the normal
// mode and the last two for the advanced one.
enum class OperationType { Addition, Subtraction, Multiplication, Division };

// displayAnswer is what the card claims; once CreateQuestion is done, it equals correctAnswer
// exactly if isCorrect is set.
struct Question {
    int num1 = 0, num2 = 0;
    OperationType op = OperationType::Addition;
    int correctAnswer = 0, displayAnswer = 0;
    bool isCorrect = true;

    std::string GetQuestionText() const { return textWith(displayAnswer); }
    std::string textWith(int result) const;
};
Question CreateQuestion(bool useAdvancedMode);

class DetectiveGeniusCtr : public QuizGame {
public:
    float gameTime = 120, questionDuration = 30;
    int correctScore = 10;
    float cardEnterDuration = 0.6f, cardEnterDistance = 1000;
    Ease cardEnterEase = Ease::OutBack;
    float cardSwipeDuration = 0.3f, cardSwipeDistance = 800, minSwipeDistance = 70;

    // Runs beside the clock of the whole game and is refilled for each card; if it runs out, the
    // game is over.
    QuizClock cardClock;
    Ref<Object> GuidancePanel, wrongFeedback, cardObject;
    Ref<Text> questionText, correctAnswerText;
    Ref<VerdictMark> mark;
    std::vector<Sound> CorrectSounds, WrongSounds;  // empty: those of all quizzes
    Sound ClickSound, ExtractSound;

    Question currentQuestion;

    void SetDifficulty(bool advanced);
    void StartGame() { GuidancePanel->setOn(false); }

    Task<> intro() override;
    void begin(int) override;
    void frame() override;
    FIELDS_OF(QuizGame, gameTime, questionDuration, correctScore, cardEnterDuration, cardEnterDistance,
              cardEnterEase, cardSwipeDuration, cardSwipeDistance, minSwipeDistance, cardClock, GuidancePanel,
              wrongFeedback, cardObject, questionText, correctAnswerText, mark, CorrectSounds, WrongSounds,
              ClickSound, ExtractSound, SetDifficulty, StartGame)

private:
    void GenerateNewQuestion();
    void DisplayQuestion();
    void HandleInput();
    void ResetCardPosition();
    Tween moveCard(float x, float turn, float seconds);
    void swipe(bool toTheRight);
    Routine ProcessAnswer(bool isRight);

    // Decides when the finger is lifted, by its way along x. The threshold itself is enough: with
    // 70, a pull of 70 is a swipe and one of 69 is not.
    SwipeReader swipes{.when = SwipeReader::When::released, .along = SwipeReader::Along::x, .orEqual = true};
    bool isDragging = false;
    // While flight runs, no input is read; wayBack is ended by a new drag or a new move of the
    // card.
    Tween flight, wayBack;
};

}  // namespace math::true_or_false
