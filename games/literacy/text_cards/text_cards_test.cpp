/*
 * Plays the card game by dragging between cards and checks scoring, lives, marks and timing. Each
 * test begins with a freshly dealt set. Partners are looked up by the words on the cards and not
 * by their Ids, so the dealing is tested too.
 */
#include "games/literacy/text_cards/text_cards.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace literacy::text_cards {
namespace {

class TextCardsTest : public GameTest {
protected:
    void SetUp() override {
        open("TextCards");  // the host's flag doesn't start it
        tapButton("开始");
        // The set comes after 0.1 s and takes 0.25 s to grow to full size.
        runSeconds(0.4);
    }
    TRSGameManager& game() { return *TRSGameManager::Instance; }
    TRSCard& card(int place) { return *game().CardTexts.at(place); }
    int partnerOf(int upper) {
        for (const auto& pair : TextDatas(game().TextDataEasy))
            for (int lower = 3; lower < 6; lower++)
                if (pair.Data.text == card(upper).Text->text &&
                    pair.DataReversed.text == card(lower).Text->text)
                    return lower;
        // CardTexts.at() throws for this, so a missing partner can't pass unnoticed.
        return -1;
    }
    void connect(int from, int to) {
        dragOver(card(from).object(), {Vec2(960, 420), placeOnScreen(card(to).object())});
    }
    bool hasLine(int place) { return !card(place)._lineRenderer->points.empty(); }
};

TEST_F(TextCardsTest, APassShowsEveryWordOnceAndEachSetHasItsOwnTime) {
    const size_t words = wordList(game().TextDataEasy).size();
    // Three pairs use six words; a remainder would leave the last set short.
    ASSERT_EQ(words % 6, 0u);
    std::set<std::string> shown;
    for (size_t set = 0; set < words / 6; set++) {
        EXPECT_GT(game().clock.left, 29.5f);
        for (auto& one : game().CardTexts) shown.insert(one->Text->text);
        connect(0, partnerOf(0));
        // Drawn from below: the line belongs to the card where the drag began, the mark to both.
        connect(partnerOf(1), 1);
        connect(2, partnerOf(2));
        EXPECT_TRUE(hasLine(0) && hasLine(partnerOf(1)) && card(1).mark->right->shown());
        // Outlasts the 1 s pause, so the next round meets a new set whose clock has run for about
        // 0.3 s.
        runSeconds(1.3);
    }
    EXPECT_EQ(shown.size(), words);
    EXPECT_EQ(game().score(), int(words / 2 * 5));
    EXPECT_EQ(game().lives(), 3);
}

TEST_F(TextCardsTest, OnlyALineBetweenTwoFreeCardsIsJudged) {
    // Ends on no card, so the line goes and no life is lost, though the word is spoken.
    dragOver(card(0).object(), {Vec2(960, 420)});
    EXPECT_TRUE(!hasLine(0) && game().AudioSource->playing());

    connect(0, 1);  // in the same row
    EXPECT_EQ(game().lives(), 2);
    EXPECT_TRUE(hasLine(0) && card(1).mark->wrong->shown());
    connect(partnerOf(0), 0);  // while the mistake is still shown
    // The mistake's second passes: card 1 is cleared, but card 0 keeps its new mark because its
    // timer was cancelled.
    runSeconds(1);
    EXPECT_TRUE(!hasLine(0) && hasLine(partnerOf(0)) && card(0).mark->right->shown());
    EXPECT_FALSE(card(1).mark->wrong->shown());

    // Card 0 has its partner by now, so it can be neither the end of a line nor its start.
    connect(1, 0);
    connect(0, 1);
    EXPECT_FALSE(hasLine(0) || hasLine(1));
    EXPECT_EQ(game().lives(), 2);

    // Two mistakes use up the two lives that are left.
    connect(1, partnerOf(2));
    connect(2, partnerOf(1));
    shell()->openSettings();
    shell()->settings->setOn(false);
    connect(1, partnerOf(1));  // after the last life
    EXPECT_FALSE(shell()->overPage->shown());
    runSeconds(1);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(game().score(), 5);
    EXPECT_EQ(LocalPrefs::GetInt("TextCardsHistory"), 5);
}

TEST_F(TextCardsTest, NoSetComesOnceTheTimeIsUp) {
    connect(0, partnerOf(0));
    connect(1, partnerOf(1));
    // Leaves less time than the 1 s pause after the third pair, so the clock runs out before a new
    // set is due.
    runSeconds(game().clock.left - 0.6);
    connect(2, partnerOf(2));
    runSeconds(2);
    // Dealing would have reset the card, so its connection shows that no set came.
    EXPECT_TRUE(card(0)._isConnected && shell()->overPage->shown());
    EXPECT_EQ(shell()->overBest->text, "历史最佳：15");

    tapButton("再玩一次");
    runSeconds(0.2);
    EXPECT_TRUE(game().asking() && !input.manyFingers);
    endWorld();
    EXPECT_TRUE(input.manyFingers);
}

}  // namespace
}  // namespace literacy::text_cards
