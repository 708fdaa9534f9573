/*
 * Runs a quiz in which a spoken word is matched to one of several pictures. begin() gathers the
 * words and shuffles them, and SetCurrentLevel() draws the next one, deals the pictures to the
 * buttons and has it spoken. An answer changes the score, shows the marks and, after a pause,
 * leads back to SetCurrentLevel().
 */
#include "games/literacy/word_picture/word_picture.h"

#include "games/kit/holds.h"

namespace literacy::word_picture {
namespace {
constexpr int pointsWon = 3, pointsLost = 1;
constexpr float resultSeconds = 1;
constexpr float entranceTime = 0.25f, entranceSize = 0.6f;
constexpr float nodTime = 0.7f, nodAngle = 8;
}  // namespace

// Keeps the order of the lists. A word that stands in two of them comes out twice.
std::vector<Word> WordSData::DataList() const {
    std::vector<Word> words;
    for (const std::string& list : lists)
        for (const Word& word : wordList(list))
            if (!word.picture.empty() && !holds(leftOut, word.text)) words.push_back(word);
    return words;
}

void WordSButtonItem::SetSprite(const Picture& sprite) {
    _image->picture = sprite;
    // Clears what a right answer on this button left behind.
    stars->setOn(false);
    scaleTo(_image->object(), 1, entranceTime).from(entranceSize).ease(Ease::OutBack);
}

void WordSButtonItem::ShowResult(bool isRight) { mark->show(isRight, resultSeconds); }

// ---- The quiz

void WordSGameManager::begin(int) {
    startQuiz(_totalTime);
    words = ShuffledPass(Data->DataList());
    SetCurrentLevel();
}

void WordSGameManager::SetCurrentLevel() {
    const Word word = words.next();
    LetterText->text = word.text;

    const auto [options, right] = choicesFor(word, words.all(), int(ButtonItems.size()), &Word::text);
    _currentAnswer = right;
    for (size_t i = 0; i < options.size(); i++) ButtonItems[i]->SetSprite(findPicture(options[i].picture));
    voice = findSound(word.voice);
    sayWord();
}

void WordSGameManager::sayWord() {
    AudioSource->playOnce(voice);
    punchTurn(*parrot, {0, 0, nodAngle}, nodTime, 5);
}

void WordSGameManager::BtnPlayAudio() {
    // Answer sounds come from the same source, so they block a repeat too.
    if (running() && !AudioSource->playing()) sayWord();
}

void WordSGameManager::BtnSelectAnswer(int index) {
    // While a result is showing, further taps must not count.
    if (!asking()) return;
    const bool isRight = index == _currentAnswer;
    AudioSource->playOnce(isRight ? RightAudio : WrongAudio);
    // The score never goes below zero: a wrong answer turns 6 into 5 but leaves 0 as it is.
    setScore(isRight ? score() + pointsWon : std::max(score() - pointsLost, 0));
    if (isRight) ButtonItems[index]->stars->setOn(true);
    else ButtonItems[index]->ShowResult(false);
    // The right picture is marked in either case, so a wrong tap still teaches the word.
    ButtonItems[_currentAnswer]->ShowResult(true);
    busyFor(resultSeconds, [this] { SetCurrentLevel(); });
}

}  // namespace literacy::word_picture
