/*
 * Runs a quiz on pairs of capital and small letters. A question draws the next letter, says it and
 * fills the eggs; a tap changes score or lives, and a timed verdict then leads to the next
 * question. The place of the right egg is kept from the question to the end of its verdict.
 */
#include "games/literacy/lower_case_match/lower_case_match.h"

#include <cctype>

namespace literacy::lower_case_match {
namespace {
constexpr std::string_view alphabet = "abcdefghijklmnopqrstuvwxyz";
constexpr int startLives = 3, pointsForLetter = 10;
constexpr float verdictSeconds = 1.5f;
constexpr float shakeTime = 0.4f, shakeWidth = 18;
constexpr float hopTime = 0.6f, hopSize = 0.15f;
}  // namespace

void FLMGameManager::begin(int) {
    startQuiz(0, startLives);
    // After 26 questions the same shuffled order starts again.
    letters = ShuffledPass<char>({alphabet.begin(), alphabet.end()}, ShuffledPass<char>::Then::sameOrder);
    SetCurrentLetter();
}

void FLMGameManager::SetCurrentLetter() {
    const char letter = letters.next();
    AudioSource->playOnce(findSound(std::string("letter/") + letter));
    CurrentLetter->text = char(std::toupper(letter));

    const auto [options, right] = choicesFor(letter, letters.all(), int(ButtonLetters.size()));
    _currentAnswer = right;
    for (size_t i = 0; i < options.size(); i++) ButtonLetters[i]->text = options[i];
}

void FLMGameManager::BtnSelectAnswer(int index) {
    // Taps during a verdict are ignored, so a double tap scores once.
    if (!asking()) return;
    if (index == _currentAnswer) {
        setScore(score() + pointsForLetter);
    } else {
        punch(ButtonSprites[index]->object(), {shakeWidth, 0, 0}, shakeTime);
        // The last mistake ends the game without a verdict, and the pictures stay as they are.
        if (loseLife()) return finish();
    }
    busyWith(showVerdict(index));
}

// After a mistake, too, it is the right egg that lights up: that is the one to remember.
Routine FLMGameManager::showVerdict(int picked) {
    const bool isRight = picked == _currentAnswer;
    Image& egg = *ButtonSprites[_currentAnswer];
    AudioSource->playOnce(isRight ? CorrectSound : WrongSound);
    CurLetterParent->picture = isRight ? BigLetterCorrect : BigLetterWrong;
    egg.picture = isRight ? SmallLetterCorrect : SmallLetterWrong;
    punchScale(egg.object(), Vec3(hopSize), hopTime, 3);
    chick->setPosition(egg.object().position());
    chick->setOn(isRight);
    co_await seconds(verdictSeconds);

    // Hen and egg must be reset before the next question, which may put the right answer on
    // another egg.
    chick->setOn(false);
    CurLetterParent->picture = BigLetterNormal;
    egg.picture = SmallLetterNormal;
    SetCurrentLetter();
}

}  // namespace literacy::lower_case_match
