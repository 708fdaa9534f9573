/*
 * Draws the cards and runs their way across the screen. GenerateNewQuestion refills the card's
 * clock, draws a question and lets the card rise; frame spends that clock and reads the finger. A
 * swipe fixes the verdict and sends the card off, then ProcessAnswer shows the result, waits for
 * the sound and asks for the next card. A drag that falls short brings the card back to the
 * middle.
 */
#include "games/math/true_or_false/true_or_false.h"

#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/math/sums.h"

namespace math::true_or_false {
namespace {
constexpr int largestSum = 20, largestFactor = 9;
constexpr int farthestMiss = 5;  // of a false card from the truth
constexpr float pixelsForDegree = 5, mostLean = 30, flightLean = 15;
constexpr float returnTime = 0.2f;

const char* GetOperatorSymbol(OperationType op) {
    using enum OperationType;
    return op == Subtraction ? "-" : op == Multiplication ? "×" : op == Division ? "÷" : "+";
}

Question drawTrueOne(OperationType op) {
    using enum OperationType;
    if (op == Addition || op == Subtraction) {
        const int first = randomFromTo(0, largestSum);
        // Keeps the result between 0 and 20: after a first number of 15, a sum adds at most 5 and
        // a difference takes away at most 15.
        const int second = randomFromTo(0, op == Addition ? largestSum - first : first);
        return {first, second, op, op == Addition ? first + second : first - second};
    }
    // A division is a product read backwards, so it has no remainder and no divisor of 0: 3 and 4
    // give 12 ÷ 3 = 4.
    const int one = randomFromTo(1, largestFactor), other = randomFromTo(1, largestFactor);
    return op == Multiplication ? Question{one, other, op, one * other}
                                : Question{one * other, one, op, other};
}
}  // namespace

std::string Question::textWith(int result) const {
    return formatText("{0} {1} {2} = {3}", num1, GetOperatorSymbol(op), num2, result);
}

Question CreateQuestion(bool useAdvancedMode) {
    // randomInt leaves out its upper end, so this draws 2 or 3 in advanced mode and 0 or 1
    // otherwise, which relies on the order of OperationType.
    Question card = drawTrueOne(OperationType(useAdvancedMode ? randomInt(2, 4) : randomInt(0, 2)));
    card.isCorrect = randomChance(0.5f);
    card.displayAnswer = card.correctAnswer;
    // Draws again while the miss is 0 or the answer would be negative. For a truth of 0 that
    // leaves 1 to 5, so there is always a way out.
    while (!card.isCorrect && (card.displayAnswer == card.correctAnswer || card.displayAnswer < 0))
        card.displayAnswer = card.correctAnswer + randomFromTo(-farthestMiss, farthestMiss);
    return card;
}

// ---- The way into play

void DetectiveGeniusCtr::SetDifficulty(bool advanced) { shell().choose(advanced ? 1 : 0); }

Task<> DetectiveGeniusCtr::intro() {
    shell().playPage->setOn(true);
    GuidancePanel->setOn(true);
    // The reader is made without this distance, so it gets it before the first card can be swiped.
    swipes.threshold = minSwipeDistance;
    // StartGame turns the panel off and so ends the wait.
    co_await until([this] { return !GuidancePanel->on(); });
}

void DetectiveGeniusCtr::begin(int) {
    startQuiz(gameTime);
    GenerateNewQuestion();
}

void DetectiveGeniusCtr::GenerateNewQuestion() {
    cardClock.refill(questionDuration);
    currentQuestion = CreateQuestion(shell().level() == 1);
    DisplayQuestion();
}

void DetectiveGeniusCtr::DisplayQuestion() {
    questionText->text = currentQuestion.GetQuestionText();
    wrongFeedback->setOn(false);
    mark->hide();

    // The last card ended its flight at the side and tilted, so x and the angles have to be set
    // back as well.
    cardObject->setLocalPosition({0, -cardEnterDistance, 0});
    cardObject->setLocalAngles({0, 0, 0});
    cardObject->setOn(true);
    playOnce(ExtractSound);
    moveLocalTo(*cardObject, Axis::y, 0, cardEnterDuration).ease(cardEnterEase);
}

// ---- A card

void DetectiveGeniusCtr::frame() {
    QuizGame::frame();
    if (asking()) {
        cardClock.spend(frameTime());
        // This may end the game, which is why asking() is read once more before the finger is.
        if (cardClock.isUp()) finish();
    }
    // The clocks go on while a card flies out, but it has had its verdict.
    if (asking() && !flight.running()) HandleInput();
}

void DetectiveGeniusCtr::HandleInput() {
    const auto swiped = swipes.read();
    // Holds the state of the frame before, so that a release without a swipe is noticed once and
    // sends the card back.
    const bool wasDragging = std::exchange(isDragging, swipes.held());
    if (swiped) return swipe(swiped->way.x > 0);
    if (isDragging) {
        // A card on its way back would otherwise be pulled by the tween and the finger at once.
        wayBack.end();
        const float dx = swipes.soFar().way.x;
        // Keeps y, since the card may still be rising when it is caught.
        cardObject->setLocalPosition({dx, cardObject->localPosition().y, 0});
        // 100 pixels to the right turn it by -20 degrees; from 150 on it stays at 30.
        cardObject->setLocalAngles({0, 0, -std::clamp(dx / pixelsForDegree, -mostLean, mostLean)});
    } else if (wasDragging) {
        ResetCardPosition();
    }
}

void DetectiveGeniusCtr::ResetCardPosition() { wayBack = moveCard(0, 0, returnTime); }

Tween DetectiveGeniusCtr::moveCard(float x, float turn, float seconds) {
    wayBack.end();
    return sequence(*this)
        .add(moveLocalTo(*cardObject, Axis::x, x, seconds).ease(Ease::OutQuad))
        .with(turnTo(*cardObject, {0, 0, turn}, seconds).ease(Ease::OutQuad));
}

void DetectiveGeniusCtr::swipe(bool toTheRight) {
    playOnce(ClickSound);
    // A swipe to the left on a false card is right too, as both sides are false then.
    const bool isRight = toTheRight == currentQuestion.isCorrect;
    const float side = toTheRight ? 1 : -1;
    flight = round.add(moveCard(side * cardSwipeDistance, -side * flightLean, cardSwipeDuration));
    // The verdict was settled by the swipe and is carried out when the flight is over. Until then
    // the running flight keeps HandleInput from reading a second swipe.
    flight.then(*this, [this, isRight] { busyWith(ProcessAnswer(isRight)); });
}

Routine DetectiveGeniusCtr::ProcessAnswer(bool isRight) {
    cardObject->setOn(false);
    if (isRight) {
        setScore(score() + correctScore);
        mark->show(true);
    } else {
        correctAnswerText->text = currentQuestion.textWith(currentQuestion.correctAnswer);
        wrongFeedback->setOn(true);
    }
    // praise and warn give the seconds to wait, so the result stays in view that long.
    co_await realSeconds(isRight ? praise(CorrectSounds) : warn(WrongSounds));
    GenerateNewQuestion();
}

}  // namespace math::true_or_false
