#pragma once
// The quizzes with four choices. They differ in what a question shows and says.
#include "games/kit/quiz.h"
#include "games/literacy/pinyin_quiz/pinyin_quiz.h"
#include "games/literacy/pinyin_quiz/questions.h"

namespace literacy::pinyin_quiz {

class ChooseLetterBtnChoose : public Component {
public:
    Ref<Text> letterText;
    Ref<VerdictMark> mark;
    Picture plain, right;

    void SetText(const std::string& text) { letterText->text = text; }
    void SetInteractable(bool usable) { get<Button>()->usable = usable; }
    void ShowResult(bool isRight);
    void HideResult();
    FIELDS(letterText, mark, plain, right)
};

class BaseChooseGameManager : public QuizLevel {
public:
    std::vector<Ref<ChooseLetterBtnChoose>> BtnChooses;
    int RightCount = 0, WrongCount = 0;
    int rightButton() const { return _curAnswerIndex; }

    void BtnSelectAnswer(int index);
    void BtnPlayAudio();
    void created() override { BtnChooses = object().getAllBelow<ChooseLetterBtnChoose>(true); }
    FIELDS_OF(QuizLevel, BtnSelectAnswer, BtnPlayAudio)

protected:
    struct Question {
        Choices<std::string> choices;
        Sound Clip{};  // none where it is only read
    };
    virtual Question RandomAnswer() = 0;
    virtual void answered(bool isRight) {}

private:
    void setUpQuestion() override;
    void SetBtnNextInteractable();

    int _curAnswerIndex = 0;
    Sound clip;
};

// A letter or a syllable is spoken.
class ChooseLetterGameManager : public BaseChooseGameManager {
public:
    Data<ChooseLetterData> LetterData;

    void StartGame() override;
    FIELDS_OF(BaseChooseGameManager, LetterData)

private:
    Question RandomAnswer() override;

    ShuffledPass<Letter> _suffledLetters;
};

// One syllable of a group that sounds much alike is spoken.
class ErrorExercisesGameManager : public BaseChooseGameManager {
public:
    Data<ErrorExercisesData> WordData;

    void StartGame() override;
    FIELDS_OF(BaseChooseGameManager, WordData)

private:
    Question RandomAnswer() override;

    ShuffledPass<std::vector<Letter>> _suffledLetters;
};

// A word is shown and its pinyin picked, or the other way round.
class WritePinyinGamaManager : public BaseChooseGameManager {
public:
    WordChoice LetterData;
    bool showsPinyin = false;
    Ref<Text> asked,
        written;         // a right answer is written below the question, where the scene has room for it
    Ref<Image> picture;  // comes with the answer, which it could tell
    Picture riddle;      // until then

    void StartGame() override;
    FIELDS_OF(BaseChooseGameManager, LetterData, showsPinyin, asked, written, picture, riddle)

private:
    Question RandomAnswer() override;
    void answered(bool isRight) override;

    ShuffledPass<Word> _suffledLetters;
    Word word;
};

// A syllable is spoken, and spelled out with one part missing.
class PFPGameController : public BaseChooseGameManager {
public:
    Data<ChooseLetterData> syllables;
    std::vector<Ref<Image>> PinYinSlotImages;  // each holds the text of its part
    Picture SlotNormalSprite, SlotBlankSprite;

    void StartGame() override;
    FIELDS_OF(BaseChooseGameManager, syllables, PinYinSlotImages, SlotNormalSprite, SlotBlankSprite)

private:
    Question RandomAnswer() override;

    ShuffledPass<Letter> _shuffledLetters;
};

}  // namespace literacy::pinyin_quiz
