/*
 * Declares the block and the controller of the matching game. A block holds what it stands for and
 * how it looks, while the controller owns the selection, the judging and the clock, and reaches
 * the blocks by their index.
 */
#pragma once
// Eight words and their pinyin lie mixed on a board, to be taken off in pairs.
#include "games/literacy/pinyin_quiz/pinyin_quiz.h"
#include "games/literacy/pinyin_quiz/questions.h"

namespace literacy::pinyin_quiz {

class PinyinEliminateBtnChoose : public Component {
public:
    Picture DefaultSprite, SelectedSprite, ErrorSprite;
    Ref<Text> wordText, pinyinText;
    Ref<Object> stars;

    BlockInfo info;
    // There is no flag of its own: a block that is switched off counts as eliminated, until Init
    // switches it on.
    bool IsEliminated() const { return !object().on(); }

    void Init(const BlockInfo& block);
    void SetDefault() { look(DefaultSprite); }
    void SetSelected() { look(SelectedSprite); }
    void SetError();
    void celebrate();
    void SetEliminated() { object().setOn(false); }
    FIELDS(DefaultSprite, SelectedSprite, ErrorSprite, wordText, pinyinText, stars)

private:
    void look(const Picture& face);
};

class PinyinEliminateGameController : public QuizLevel {
public:
    WordChoice Data;
    Ref<Object> board, block;
    Ref<Object> cleared;  // stands in for the empty board
    Sound SelectAudio, MatchedFixedAudio;

    std::vector<Ref<PinyinEliminateBtnChoose>> BtnChooses;

    void StartGame() override;
    void OnBlockClicked(int k);
    void frame() override;
    FIELDS_OF(QuizLevel, Data, board, block, cleared, SelectAudio, MatchedFixedAudio)

private:
    void setUpQuestion() override;
    Routine judge(Ref<PinyinEliminateBtnChoose> first, Ref<PinyinEliminateBtnChoose> second);
    void boardCleared();

    std::vector<Word> words;
    // Empty unless one block is waiting for its partner.
    Ref<PinyinEliminateBtnChoose> _firstSelected;
    // While this runs, taps are ignored.
    Routine judging;
    int _matchedCount = 0;
    // Seconds over all boards of the level, not reset between them.
    float _timeCounter = 0;
    bool _isGameActive = false;
};

}  // namespace literacy::pinyin_quiz
