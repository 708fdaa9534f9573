#pragma once
// The child reads a syllable in pinyin and taps its character among four that look alike.
#include "engine/ui/button.h"
#include "engine/world/content.h"
#include "games/kit/quiz.h"
#include "games/kit/quiz_draws.h"
#include "games/literacy/fossil_restorer/dig.h"

namespace literacy::fossil_restorer {

struct FossilRestorerQuestionItem {
    std::string Pinyin, CorrectAnswer;
    std::vector<std::string> WrongAnswers;
    RECORD(Pinyin, CorrectAnswer, WrongAnswers)
};

struct FossilRestorerQuestionData {
    std::vector<FossilRestorerQuestionItem> Questions;
    RECORD(Questions)
};

// Four in any order: the right one, up to three of the wrong ones, and "?" for those that are lacking.
std::vector<std::string> GenerateOptions(const FossilRestorerQuestionItem& question);

// A stone with one character on it.
class FossilRestorerAnswerItem : public Component {
public:
    Ref<Text> AnswerText;
    Ref<Image> CorrectIcon, WrongIcon;
    Ref<Button> ItemButton;
    float IconFadeDuration = 0.3f, IconScaleDuration = 0.3f;
    Vec3 IconScale{1.2f, 1.2f, 1};

    bool isCorrect = false;

    void SetItem(const std::string& answer, bool correct);
    void ResetItem();
    void ShowCorrectIcon() { showIcon(*CorrectIcon); }
    void ShowWrongIcon() { showIcon(*WrongIcon); }
    void DisableInteraction() { ItemButton->usable = false; }
    void OnItemClick();

    void created() override;
    FIELDS(AnswerText, CorrectIcon, WrongIcon, ItemButton, IconFadeDuration, IconScaleDuration, IconScale,
           OnItemClick)

private:
    void HideIcons();
    void showIcon(Image& icon);

    Round iconMotions;
};

class FossilRestorerGameManager : public QuizGame {
public:
    static inline Ref<FossilRestorerGameManager> Instance;

    Data<FossilRestorerQuestionData> QuestionData;
    Ref<Text> PinyinText;
    Ref<Object> AnswerGroup;
    std::vector<Sound> CorrectClips, WrongClips;
    int GameTime = 200;
    int ScorePerCorrect = 5, ScorePerWrong = 3;
    float DelayBeforeNextQuestion = 1.5f;  // without CorrectClips; else as long as the clip lasts
    Ref<Dig> dig;

    FossilRestorerQuestionItem currentQuestion;
    std::vector<Ref<FossilRestorerAnswerItem>> answerItems;

    void OnAnswerSelected(FossilRestorerAnswerItem& selectedItem, bool isCorrect);

    void created() override;
    void begin(int) override;
    FIELDS_OF(QuizGame, QuestionData, PinyinText, AnswerGroup, CorrectClips, WrongClips, GameTime,
              ScorePerCorrect, ScorePerWrong, DelayBeforeNextQuestion, dig)

private:
    void NextQuestion();
    void HandleCorrectAnswer(FossilRestorerAnswerItem& item);
    void HandleWrongAnswer(FossilRestorerAnswerItem& item);

    ShuffledPass<FossilRestorerQuestionItem> availableQuestions;
};

}  // namespace literacy::fossil_restorer
