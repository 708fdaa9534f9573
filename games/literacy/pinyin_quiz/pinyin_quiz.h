#pragma once
// The child finds the pinyin that it hears, or that belongs to a word. Here is what all quizzes have around
// their questions: the map of levels, what is kept of each, and the end page.
#include "engine/media/sound.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"

namespace literacy::pinyin_quiz {

class ChooseLetterUIManager;

// The stored progress of one quiz. Levels count from 1.
struct Progress {
    std::string prefix;

    int best(int level) const;
    int unlocked() const;  // the highest level that can be played
    void finish(int level, int rightCount) const;
};

// What the game panel has in every quiz.
class QuizPanel : public Component {
public:
    Ref<Text> ProgressText;
    Ref<ProgressBar> ProgressSlider;
    Ref<Button> BtnNext;
    Ref<SoundSource> AudioSource;
    std::vector<Sound> CorrectAudio, WrongAudio;
    Sound rightChime, wrongChime;  // under clips that are voices
    Ref<Object> speaker;           // hops while a question is spoken

    void UpdateProgress(int index, int count);
    FIELDS(ProgressText, ProgressSlider, BtnNext, AudioSource, CorrectAudio, WrongAudio, rightChime,
           wrongChime, speaker)
};

// The run of questions that makes a level. It sits beside the UI manager and the panel.
class QuizLevel : public Component {
public:
    int CurIndex = 0;

    virtual void StartGame() = 0;
    void BtnNextQuestion();

    FIELDS(BtnNextQuestion)

protected:
    virtual void setUpQuestion() = 0;
    void ShowQuestion();
    bool isLastQuestion() const;
    ChooseLetterUIManager& screen() const;
    QuizPanel& panel() const { return *get<QuizPanel>(); }
};

class ChooseLetterBtnLevel : public Component {
public:
    Ref<Button> Btn;
    Picture FinishedSprite;
    Ref<Text> ScoreText, LevelText;
    Ref<Object> lock, crown;

    void InitItem(int level, ChooseLetterUIManager& screen);
    FIELDS(Btn, FinishedSprite, ScoreText, LevelText, lock, crown)
};

// A row of the map. The trail winds upward, so every second one runs from the right.
class ChooseLetterPath : public Component {
public:
    std::vector<Ref<ChooseLetterBtnLevel>> BtnLevels;
    Ref<Object> bend;  // from the row below

    void InitItem(int row, ChooseLetterUIManager& screen);
    FIELDS(BtnLevels, bend)
};

class ChooseLetterUIManager : public Component {
public:
    static inline int CurLevelIndex = 0;
    static inline bool _isStart = false;  // the scene that opens next plays that level at once

    Ref<Object> PathItem, PathParent, MainPanel, GamePanel, OverPanel;
    Ref<ScrollView> map;
    std::vector<Ref<Image>> backgrounds;  // they make way for the grating
    Ref<Text> playedLevelText, LevelText, RightCountText, WrongCountText, TimeText;
    int TotalLevel = 32, QuestionCount = 30;
    std::string keyPrefix = "{0}";  // of the stored progress; "{0}" is the scene's name
    Color finishedOutline;
    Sound instruction, overSound;

    Progress progress() const;
    void BtnLevel(int level);
    void GameOver(int rightCount, int wrongCount);
    void timedGameOver(float elapsedTime);

    void BtnRestart(bool isRestart);
    void BtnNextLevel();
    void BackBtnOnClick();

    void started() override;
    FIELDS(PathItem, PathParent, MainPanel, GamePanel, OverPanel, map, backgrounds, playedLevelText,
           LevelText, RightCountText, WrongCountText, TimeText, TotalLevel, QuestionCount, keyPrefix,
           finishedOutline, instruction, overSound, BtnRestart, BtnNextLevel, BackBtnOnClick)

private:
    void InitMainPanel();
    void StartGame();
    void endLevel(int rightCount);
};

}  // namespace literacy::pinyin_quiz
