/*
 * Runs the matching game on one set of blocks, made once and filled anew for each board. The first
 * tap on a block is remembered, and the second starts judge, a routine that ignores further taps
 * until it is done. A matched pair is switched off and counted; the last pair of a board frees the
 * next button or ends the level with the time taken.
 */
#include "games/literacy/pinyin_quiz/eliminate.h"

#include "engine/base/text.h"
#include "engine/ui/parts/motions.h"

namespace literacy::pinyin_quiz {

namespace {
constexpr float pairShownFor = 1;  // after its sounds
constexpr float chimeVolume = 0.5f;
}  // namespace

void PinyinEliminateBtnChoose::Init(const BlockInfo& block) {
    info = block;
    const bool isWord = block.Type == BlockType::Word;
    wordText->text = isWord ? block.word.text : "";
    pinyinText->text = isWord ? "" : block.word.pinyin;
    // Puts each syllable on a line of its own: "ni hao" becomes two lines. On a word block the
    // text is empty and nothing changes.
    std::ranges::replace(pinyinText->text, ' ', '\n');
    stars->setOn(false);
    SetDefault();
    // Brings back a block that was eliminated on the board before.
    object().setOn(true);
}

void PinyinEliminateBtnChoose::look(const Picture& face) { get<ButtonLook>()->up = face; }

void PinyinEliminateBtnChoose::SetError() {
    look(ErrorSprite);
    punch(object(), {14, 0, 0}, 0.35f);
}

void PinyinEliminateBtnChoose::celebrate() {
    stars->setOn(true);
    punchScale(object(), Vec3(0.1f), 0.5f, 4);
}

// Each block has a cell of its own, so that the others stay where they are when it goes.
void PinyinEliminateGameController::StartGame() {
    for (int k = 0; k < 2 * PairCount; k++) {
        // The block sits below the copied cell, so switching it off leaves the cell in the layout.
        BtnChooses.push_back(copy(block, board)->getBelow<PinyinEliminateBtnChoose>());
        BtnChooses.back()->get<Button>()->onClick.add(*this, [this, k] { OnBlockClicked(k); });
    }
    words = Data.words();
    _isGameActive = true;
    ShowQuestion();
}

void PinyinEliminateGameController::frame() {
    QuizLevel::frame();
    // The clock also runs between boards, while the next button waits to be pressed.
    if (_isGameActive) _timeCounter += frameTime();
}

void PinyinEliminateGameController::setUpQuestion() {
    _matchedCount = 0;
    cleared->setOn(false);
    const std::vector<BlockInfo> blocks = GenerateBlocks(words);
    for (size_t k = 0; k < BtnChooses.size(); k++) BtnChooses[k]->Init(blocks.at(k));
}

void PinyinEliminateGameController::OnBlockClicked(int k) {
    const Ref<PinyinEliminateBtnChoose> tapped = BtnChooses[k];
    // Without the last test, a second tap on the selected block would judge it against itself.
    if (judging.running() || tapped->IsEliminated() || tapped == _firstSelected) return;
    panel().AudioSource->playOnce(SelectAudio);
    tapped->SetSelected();
    // The selection is emptied as judging starts, so the next tap accepted begins a new pair.
    if (_firstSelected) judging = judge(std::exchange(_firstSelected, {}), tapped);
    else _firstSelected = tapped;
}

// The references are taken by value, so the routine holds them itself across its waits.
Routine PinyinEliminateGameController::judge(Ref<PinyinEliminateBtnChoose> first,
                                             Ref<PinyinEliminateBtnChoose> second) {
    const std::array both{first, second};
    if (!first->info.matches(second->info)) {
        for (auto& one : both) one->SetError();
        panel().AudioSource->play(pick(panel().WrongAudio));
        // The clip is picked at random, so the wait takes its length from the source.
        co_await seconds(panel().AudioSource->clip.length());
        for (auto& one : both) one->SetDefault();
        co_return;
    }

    for (auto& one : both) one->celebrate();
    if (MatchedFixedAudio) {
        panel().AudioSource->playOnce(MatchedFixedAudio);
        co_await seconds(MatchedFixedAudio.length());
    }
    panel().AudioSource->playOnce(pick(panel().CorrectAudio), chimeVolume);
    panel().AudioSource->play(findSound(first->info.word.voice));
    co_await seconds(pairShownFor);
    for (auto& one : both) one->SetEliminated();
    // Counted only after the pair is gone, so the board is not cleared while its last blocks still
    // show.
    if (++_matchedCount == PairCount) boardCleared();
}

void PinyinEliminateGameController::boardCleared() {
    if (!isLastQuestion()) {
        cleared->setOn(true);
        panel().BtnNext->usable = true;
        return;
    }
    _isGameActive = false;
    screen().timedGameOver(_timeCounter);
}

}  // namespace literacy::pinyin_quiz
