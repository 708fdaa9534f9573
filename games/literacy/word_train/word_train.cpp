/*
 * Runs a game in which word tiles are loaded onto the cars of a train in the order of a sentence.
 * SpawnChoices deals a sentence and brings the train in; each tile placed leads to CheckIsPlaced,
 * which judges once all dealt tiles are on cars, sends the train off and starts the next round.
 * The game is over when each child of Records has had its sentence. Whether a tile is placed is
 * read from its parent in the object tree.
 */
#include "games/literacy/word_train/word_train.h"

#include <iterator>
#include <sstream>

#include "games/kit/uneven_shuffles.h"

namespace literacy::word_train {
namespace {
constexpr int pointsForSentence = 15;
}  // namespace

std::vector<std::string> wordsOf(const std::string& sentence) {
    std::istringstream words(sentence);
    return {std::istream_iterator<std::string>(words), {}};
}

// Compares texts rather than indices, so that two equal words in a sentence may change places.
bool WTrainChoiceItem::IsCorrect() const { return car() && car()->word->text == ChoiceText->text; }

// ---- The train

Tween WTrainMove::TrainEnter() {
    Horn->setOn(true);
    Yun->setOn(false);
    return drive(screenWidth(), 0);
}

Tween WTrainMove::TrainLeave() {
    Horn->setOn(false);
    Yun->setOn(true);
    AudioSource->play(HornClip);
    return drive(0, -screenWidth());
}

Tween WTrainMove::drive(float from, float to) {
    return slideTo(object(), Axis::x, to, duration).from(from).delay(startDelay).onStart(*this, [this] {
        AudioSource->playOnce(rollClip);
    });
}

void Wheel::lateFrame() {
    const float radius = object().rectangle()->width() / 2;
    // Distance over radius is the angle in radians: at x = 100 a wheel of radius 50 stands at
    // -114.6 degrees. Taken from the position itself, it gathers no error.
    object().setLocalAngles({0, 0, -glm::degrees(train->object().localPosition().x / radius)});
}

// ---- The game

void WTrainGameManager::begin(int) {
    sentences = ShuffledPass(wordList(TextData), ShuffledPass<Word>::Then::sameOrder);
    for (auto& tile : Choices) {
        Draggable& piece = *tile->get<Draggable>();
        for (auto& car : Bodys) piece.targets.emplace_back(car->object());
        piece.accepts = [](Object& car) { return !car.getBelow<WTrainChoiceItem>(); };
        piece.onDrop.add(*this, [this, tile](Ref<Object> car) { put(*tile, car); });
    }
    startQuiz(0);
    SpawnChoices();
}

void WTrainGameManager::frame() {
    QuizGame::frame();
    // Locks the tiles while the train is on its way, so a judged load cannot be changed.
    for (auto& tile : Choices) tile->get<Draggable>()->usable = asking();
}

void WTrainGameManager::SpawnChoices() {
    if (_textIndex >= Records->childCount()) return finish();
    // Counts sentences begun, so the mark of the current one has the index _textIndex - 1.
    _textIndex++;
    const Word sentence = sentences.next();
    ChoicesParent->setOn(false);
    deal(wordsOf(sentence.english));
    Train->TextClip = findSound(sentence.englishVoice);
    busyWith(Train->TrainEnter()).then(*this, [this] { ChoicesParent->setOn(true); });
}

void WTrainGameManager::deal(const std::vector<std::string>& words) {
    _textCount = int(std::min(words.size(), Bodys.size()));
    swapEachWithAny(_suffleIndex);
    int next = 0;
    // Cars keep the order of the sentence, tiles get it shuffled. For the words a b c and the
    // order 2 0 3 1, tile 2 gets a, tile 0 gets b, 3 is hidden and tile 1 gets c.
    for (int i : _suffleIndex) {
        Choices[i]->BackOriginalPos();
        Choices[i]->ChoiceParent->setOn(i < _textCount);
        Bodys[i]->object().setOn(i < _textCount);
        Bodys[i]->word->object().setOn(false);
        if (i >= _textCount) continue;
        Bodys[i]->word->text = words[i];
        Choices[i]->ChoiceText->text = words[next++];
    }
}

void WTrainGameManager::put(WTrainChoiceItem& tile, Ref<Object> car) {
    if (!car) return tile.BackOriginalPos();
    playOnce(PlaceClip);
    // Must come before the check, which looks at what the tile hangs on.
    tile.get<Draggable>()->settle(*car, true);
    CheckIsPlaced();
}

void WTrainGameManager::CheckIsPlaced() {
    const std::vector dealt(Choices.begin(), Choices.begin() + _textCount);
    if (!std::ranges::all_of(dealt, [](auto& tile) { return bool(tile->car()); })) return;
    // Uncovers the right word only on cars that carry a wrong tile.
    for (auto& tile : dealt) tile->car()->word->object().setOn(!tile->IsCorrect());
    ShowRightOrWrong(_textIndex - 1,
                     std::ranges::all_of(dealt, [](auto& tile) { return tile->IsCorrect(); }));
    busyWith(Train->TrainLeave()).then(*this, [this] { SpawnChoices(); });
}

void WTrainGameManager::ShowRightOrWrong(int index, bool isRight) {
    if (isRight) setScore(score() + pointsForSentence);
    isRight ? praise() : warn();
    Records->child(index).get<VerdictMark>()->show(isRight);
}

}  // namespace literacy::word_train
