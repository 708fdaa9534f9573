/*
 * Plays the sorting game through simulated drags and checks the pools, the scoring, the placing of
 * cards and the time penalty. Each test opens the game anew, and most moves go through sort, which
 * drags the newest card to a right or a wrong box. That card is found at the back of activeItems,
 * where the manager appends it.
 */
#include "games/literacy/word_sorting/word_sorting.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace literacy::word_sorting {
namespace {

class WordSortingTest : public GameTest {
protected:
    void SetUp() override {
        open("ICanOrganize");
        runSeconds(0.4);
    }
    Ref<ICOGameManager> game() { return findOne<ICOGameManager>(); }
    Ref<ICOCategoriesBox> sort(bool right) {
        const auto card = game()->activeItems.back();
        // A wrong box is the next one round: a colour card (2) goes to (2 + 1) % 3 = 0, the number
        // box. This needs the boxes in the order of the categories.
        const auto box = game()->CategoryBoxes[(size_t(card->CorrectCategory) + !right) % 3];
        dragOver(card->object(), {Vec2(960, 400), placeOnScreen(box->object())});
        return box;
    }
};

TEST_F(WordSortingTest, ADryPoolFillsAnewAndNoWordBelongsInTwoBoxes) {
    WordPools few({.ColorWords = {"colours"}});
    EXPECT_FALSE(few.GetRandomWord(ICOCategoryType::Number));
    std::set<std::string> drawn;
    // As many draws as the list has words empty the pool exactly, so the draw after the loop needs
    // a refill.
    for (size_t i = 0; i < wordList("colours").size(); i++)
        EXPECT_TRUE(drawn.insert(few.GetRandomWord(ICOCategoryType::Color)->english).second);
    EXPECT_TRUE(few.GetRandomWord(ICOCategoryType::Color));

    drawn.clear();
    const ICOQuestionData& content = game()->QuestionData;
    for (auto& lists : {content.NumberWords, content.PersonWords, content.ColorWords})
        for (auto& list : lists)
            for (const Word& word : wordList(list))
                EXPECT_TRUE(drawn.insert(word.english).second && findSound(word.englishVoice)) << word.text;
}

TEST_F(WordSortingTest, SortedCardsScoreAndNewOnesFindRoom) {
    const size_t cards = game()->activeItems.size();
    EXPECT_TRUE(cards == 5 || cards == 6);
    for (int i = 0; i < 40; i++) {
        // Read before the drag, since a right answer puts another card at the back.
        const std::string voice = game()->activeItems.back()->WordItem.englishVoice;
        EXPECT_TRUE(sort(true)->correctObj->on());
        EXPECT_EQ(game()->AudioSource->clip.name(), voice);
        // Longer than the 0.3 seconds in which a sorted card shrinks, so it no longer counts as a
        // child of the container.
        runSeconds(0.4);
        ASSERT_EQ(size_t(game()->AnswerContainer->childCount()), cards);
        const Bounds2D newest = areaOnScreen(game()->activeItems.back()->object());
        for (size_t other = 0; other + 1 < cards; other++)
            EXPECT_FALSE(newest.overlaps(areaOnScreen(game()->activeItems[other]->object())));
        for (auto& box : game()->CategoryBoxes) EXPECT_FALSE(newest.overlaps(areaOnScreen(box->object())));
    }
    // Lets the clock run out. 40 right cards at 3 points make the 120 expected below.
    runSeconds(game()->clock.left + 0.1);
    EXPECT_EQ(shell()->overScore->text + " " + shell()->overBest->text, "120 历史最佳：120");
    EXPECT_EQ(LocalPrefs::GetInt("ICanOrganizeScore"), 120);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(WordSortingTest, OnlyAWrongBoxCostsTime) {
    const auto card = game()->activeItems.back();
    const Vec3 home = card->object().position();
    dragOver(card->object(), {Vec2(960, 1000)});
    runSeconds(0.4);
    EXPECT_GT(game()->clock.left, 118);

    const auto box = sort(false);
    EXPECT_TRUE(box->wrongObj->on());
    // About a second has passed and 5 are taken as penalty: 120 - 1 - 5 = 114.
    EXPECT_NEAR(game()->clock.left, 114, 0.5);
    runSeconds(1.2);
    EXPECT_TRUE(same(card->object().position(), home));
    EXPECT_TRUE(box->normalObj->on() && same(box->object().localScale(), Vec3(1)));

    // Leaves 3 seconds, less than the penalty, so the next mistake ends the game.
    runSeconds(game()->clock.left - 3);
    sort(false);
    EXPECT_TRUE(shell()->overPage->shown());
}

}  // namespace
}  // namespace literacy::word_sorting
