#include "games/literacy/fisherman/fisherman.h"

namespace literacy::fisherman {
namespace {
constexpr int pointsForAnswer = 3;  // won or lost
constexpr float resultTime = 1.5f;
constexpr float picturesAfter = 4;  // seconds; whoever can read is quicker
}  // namespace

// ---- A fish

void FishermanDrag::SetWords(const Word& carried, int id) {
    word = carried;
    Id = id;
    wordText->text = word.text;
    reading->text = word.pinyin;
    picture->picture = findPicture(word.picture);
    bubble->setOn(false);
}

void FishermanDrag::ResetPos() {
    get<Draggable>()->settle(*_fishContent, true);
    object().setOn(true);
}

void FishermanDrag::showOff(float seconds) {
    bubble->setOn(true);
    punchScale(*_fishContent, Vec3(0.15f), seconds, 3);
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
    for (auto& fish : DragFishs) {
        fish->get<Draggable>()->usable = asking();
        if (asking() && askedAt - clock.left >= picturesAfter) fish->bubble->setOn(true);
    }
}

void FishermanGameManager::ended(bool) { AudioSource->stop(); }

void FishermanGameManager::SetCurrentLevel() {
    const Word asked = words.next();
    // Words that sound alike never swim together.
    const auto choices = choicesFor(asked, words.all(), int(DragFishs.size()), &Word::pinyin);
    CurrentAnswer = choices.right;
    for (int i = 0; i < int(choices.options.size()); i++) DragFishs[i]->SetWords(choices.options[i], i);
    showAnswer(*hand, score(), {*DragFishs[CurrentAnswer]->object().parent(), *Nets[waiting]});
    AudioSource->play(findSound(asked.voice));
    askedAt = clock.left;
}

void FishermanGameManager::BtnPlayAudio() {
    if (!AudioSource->playing()) AudioSource->restart();
}

Routine FishermanGameManager::ShowAnswer(Ref<FishermanDrag> fish) {
    const bool isRight = fish->Id == CurrentAnswer;
    fish->object().setOn(false);
    caught->picture = fish->picture->picture;
    showNet(isRight ? right : wrong);
    playOnce(isRight ? rightClip : wrongClip);
    if (!isRight) DragFishs[CurrentAnswer]->showOff(resultTime);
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
