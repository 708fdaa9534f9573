/*
 * Asks sums with one of their four parts hidden and lets a claw fetch the card that is tapped.
 * OnClicked judges the tap at once, but the result waits: the claw travels, grabs and returns
 * home, and just then the callback either takes the prize or costs time. A right card rides home
 * as the claw's child, so it has to be put back among the others before the next question fills
 * it.
 */
#include "games/math/claw_quiz/claw_quiz.h"

#include "engine/base/format.h"

namespace math::claw_quiz {
namespace {
constexpr int pointsForLevel = 5;
constexpr int mistakesForClock = 5;  // so many use up a full one
constexpr int operatorPart = 1;
constexpr float effectTime = 1.5f;
constexpr float cardGrowsIn = 0.25f;
}  // namespace

void MathDoctorGameManager::begin(int) {
    // takePrize needs these to put a card back where it lay, by the same index.
    for (auto& card : BUTTONS_GO->children()) ButtonsPos.push_back(card->localPosition());
    startQuiz(float(timeTotalGame));
    nextQuestion();
}

void MathDoctorGameManager::nextQuestion() {
    question = CreateQuestion(level, ChooseOperator(level), question);
    SetText();
}

void MathDoctorGameManager::SetText() {
    const Ref<Text> labels[] = {questionNumber1, questionOperator, questionNumber2, questionResult};
    const int values[] = {question.number1, question.operateur, question.number2, question.result};
    const int missing = randomInt(0, 4);
    GOODANSWER = values[missing];
    for (int part = 0; part < 4; part++) {
        Text& label = *labels[part];
        label.text = part == missing        ? "?"
                     : part == operatorPart ? symbolOf(values[part])
                                            : toText(values[part]);
        label.object().find("QuestionMark")->setOn(part == missing);
        label.object().parent()->find("Selected")->setOn(part == missing);
    }

    if (missing == operatorPart) {
        // The operator's code is also the index of its button, so each symbol keeps its place.
        for (int i = plus; i <= divided; i++) reponses[i]->text = symbolOf(i);
    } else {
        const std::vector<int> numbers = numbersToOffer(GOODANSWER);
        for (size_t i = 0; i < numbers.size(); i++) reponses[i]->text = toText(numbers[i]);
    }
}

void MathDoctorGameManager::OnClicked(const Text& label, int index) {
    if (!asking()) return;
    // The answer is read back from the card, so valueOf has to undo symbolOf as well as toText.
    const bool isCorrect = valueOf(label.text) == GOODANSWER;
    const Ref<Object> card = BUTTONS_GO->child(index);
    busyWith(Clamp->StartCatchSequence(*card, isCorrect, [=, this] {
        if (isCorrect) takePrize(*card, index);
        else clock.spend(float(timeTotalGame / mistakesForClock));
    }));
}

void MathDoctorGameManager::takePrize(Object& card, int index) {
    // The claw left the card with another parent. It goes back first, since place and local
    // position are measured against the parent.
    card.setParent(BUTTONS_GO);
    card.setPlace(index);
    card.setLocalPosition(ButtonsPos[index]);
    scaleTo(card, 1, cardGrowsIn).from(0.5f).ease(Ease::OutBack);
    playOnce(findSound("fx/coin"));

    setScore(score() + 1);
    // Raised before the next question is made, so the fifth point already brings one of the new
    // level.
    if (score() % pointsForLevel == 0) level++;
    nextQuestion();
    clock.refill(float(timeTotalGame));
}

void MathDoctorGameManager::PlayCorrectAni(const Object& claw) {
    // Hung beside the claw and not on it, so it stays where the catch was when the claw rises.
    Ref<Object> effect = copy(CorrectAniGO, claw.parent());
    effect->setPosition(claw.position());
    destroyAfter(effect, effectTime);
}

// ---- The claw

Routine MathDotorClamp::StartCatchSequence(Object& targetGift, bool isCorrect,
                                           std::function<void()> onSequenceComplete) {
    currentSequence.stop();
    return currentSequence = CatchSequence(targetGift, isCorrect, std::move(onSequenceComplete));
}

// The arguments are taken by value because the routine goes on after its caller has returned;
// references to them could dangle after the first co_await.
Routine MathDotorClamp::CatchSequence(Ref<Object> gift, bool isCorrect, std::function<void()> onComplete) {
    const Vec3 place = object().parent()->toLocal(gift->position());
    openJaws(false);
    playOnce(travelSound);
    co_await MoveTo({place.x, initialPosition.y, initialPosition.z}, horizontalMoveDuration);
    openJaws(true);
    playOnce(sinkSound);
    co_await MoveTo(place, verticalMoveDuration);
    co_await seconds(grabDelay);

    (isCorrect ? correctIcon : wrongIcon)->setOn(true);
    if (isCorrect) {
        gift->setParent(object());
        gift->setFirst();  // behind the jaws
        gameManager->PlayCorrectAni(object());
        gameManager->PlaySoundGood();
    } else {
        gameManager->PlaySoundFalse();
    }
    co_await seconds(2 * grabDelay);

    openJaws(false);
    co_await MoveTo(initialPosition, verticalMoveDuration + horizontalMoveDuration);
    correctIcon->setOn(false);
    wrongIcon->setOn(false);
    if (isCorrect) gift->setParent(object().parent());
    onComplete();
}

void MathDotorClamp::openJaws(bool open) {
    for (auto& jaw : {LeftKai, RightKai}) jaw->setOn(open);
    for (auto& jaw : {LeftHe, RightHe}) jaw->setOn(!open);
}

void MathDotorClamp::lateFrame() {
    // The trolley follows sideways and keeps its own height, however deep the claw sinks.
    trolley->setLocalPosition({object().localPosition().x, trolley->localPosition().y, 0});
}

}  // namespace math::claw_quiz
