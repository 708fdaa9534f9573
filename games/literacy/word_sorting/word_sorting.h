#pragma once
// English word cards lie about above three boxes: numbers, persons, colours. Each goes into its own.
#include <array>

#include "games/kit/draggable.h"
#include "games/kit/quiz.h"
#include "games/kit/words.h"

namespace literacy::word_sorting {

enum class ICOCategoryType { Number, Person, Color };

// Names of word lists.
struct ICOQuestionData {
    std::vector<std::string> NumberWords, PersonWords, ColorWords;
    RECORD(NumberWords, PersonWords, ColorWords)
};

// No word comes twice until the pool of its category runs dry; that fills all three anew.
class WordPools {
public:
    explicit WordPools(ICOQuestionData content = {}) : content(std::move(content)) { RefreshWordPools(); }
    std::optional<Word> GetRandomWord(ICOCategoryType category);

private:
    void RefreshWordPools();
    std::vector<Word>& GetPoolByCategory(ICOCategoryType category) { return pools[size_t(category)]; }

    ICOQuestionData content;
    std::array<std::vector<Word>, 3> pools;
};

class ICOAnswerItem : public Component {
public:
    Ref<Text> WordText;
    std::vector<Ref<Object>> Skins;

    Word WordItem;
    ICOCategoryType CorrectCategory = ICOCategoryType::Number;
    Vec2 OriginalPosition{0};  // in the container, also while it is carried

    void SetItem(Word item, ICOCategoryType category, int skinIndex);
    void PlayCorrectAnimation();
    FIELDS(WordText, Skins)
};

class ICOCategoriesBox : public Component {
public:
    enum class BoxState { Normal, Correct, Wrong };

    ICOCategoryType CategoryType = ICOCategoryType::Number;
    Ref<Object> normalObj, correctObj, wrongObj;
    Ref<Text> meaning;  // of the word that it has taken
    Ref<Image> picture;

    BoxState currentState = BoxState::Normal;

    void ShowCorrect(const Word& word);
    void ShowWrong();
    void OnItemHover();
    void OnItemExit();
    FIELDS(CategoryType, normalObj, correctObj, wrongObj, meaning, picture)

private:
    void SwitchStateDisplay(BoxState state);
    void answer(BoxState state, float scale, Ease easing);
    void hover(float scale);

    Tween currentSequence;
};

class ICOGameManager : public QuizGame {
public:
    ICOQuestionData QuestionData;
    Ref<Object> AnswerContainer, itemTemplate;
    std::vector<Ref<ICOCategoriesBox>> CategoryBoxes;  // in the order of the categories
    std::vector<Sound> CorrectClips, WrongClips;
    Ref<SoundSource> AudioSource;
    int GameTime = 120, ScorePerCorrect = 3, TimePenalty = 5;
    int MinItems = 5, MaxItems = 6;
    float MinEdgePadding = 50, MinBoxPadding = 80, MinItemSpacing = 60;

    std::vector<Ref<ICOAnswerItem>> activeItems;

    void begin(int) override;
    FIELDS_OF(QuizGame, QuestionData, AnswerContainer, itemTemplate, CategoryBoxes, CorrectClips, WrongClips,
              AudioSource, GameTime, ScorePerCorrect, TimePenalty, MinItems, MaxItems, MinEdgePadding,
              MinBoxPadding, MinItemSpacing)

private:
    void CreateItem();
    Vec2 GetValidRandomPosition(Vec2 cardSize) const;
    void OnDragEnd(Ref<ICOAnswerItem> item, Ref<Object> target);
    void HandleCorrectAnswer(Ref<ICOAnswerItem> item, ICOCategoriesBox& box);
    void HandleWrongAnswer(ICOCategoriesBox& box);

    WordPools pools;
};

}  // namespace literacy::word_sorting
