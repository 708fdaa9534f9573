#include "games/literacy/fisherman/fisherman.h"

namespace literacy::fisherman {
namespace {
constexpr int pointsForAnswer = 3;  // won or lost
constexpr float resultTime = 1.5f;
}  // namespace

// ---- A fish

void FishermanDrag::SetWords(const Word& carried, int id) {
    word = carried;
    Id = id;
    wordText->text = word.text;
}

void FishermanDrag::ResetPos() {
    get<Draggable>()->settle(*_fishContent, true);
    object().setOn(true);
}

// ---- The game

void FishermanGameManager::begin(int) {
    std::vector<Word> all;
    for (const std::string& list : WordsData)
        for (const Word& word : wordList(list))
            if (!word.picture.empty()) all.push_back(word);
    words = ShuffledPass(std::move(all));

    for (auto& fish : DragFishs)
        fish->get<Draggable>()->onDrop.add(*this, [this, fish](Ref<Object> net) {
            if (net && asking()) busyWith(ShowAnswer(fish));
        });
    startQuiz(_totalTime);
    SetCurrentLevel();
}

void FishermanGameManager::frame() {
    QuizGame::frame();
    for (auto& fish : DragFishs) fish->get<Draggable>()->usable = asking();
}

void FishermanGameManager::ended(bool) { AudioSource->stop(); }

void FishermanGameManager::SetCurrentLevel() {
    const Word asked = words.next();
    // Words that sound alike never swim together.
    const auto choices = choicesFor(asked, words.all(), int(DragFishs.size()), &Word::pinyin);
    CurrentAnswer = choices.right;
    for (int i = 0; i < int(choices.options.size()); i++) DragFishs[i]->SetWords(choices.options[i], i);
    AudioSource->play(findSound(asked.voice));
}

void FishermanGameManager::BtnPlayAudio() {
    if (!AudioSource->playing()) AudioSource->restart();
}

Routine FishermanGameManager::ShowAnswer(Ref<FishermanDrag> fish) {
    const bool isRight = fish->Id == CurrentAnswer;
    fish->object().setOn(false);
    caught->picture = findPicture(fish->word.picture);
    showNet(isRight ? right : wrong);
    playOnce(isRight ? rightClip : wrongClip);
    co_await seconds(resultTime);

    showNet(waiting);
    if (!isRight && score() < pointsForAnswer) co_return finish();
    setScore(score() + (isRight ? pointsForAnswer : -pointsForAnswer));
    SetCurrentLevel();
    fish->ResetPos();
}

void FishermanGameManager::showNet(Net shown) {
    for (Net net : {waiting, right, wrong}) Nets[net]->setOn(net == shown);
}

}  // namespace literacy::fisherman
