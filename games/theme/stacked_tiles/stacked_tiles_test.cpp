#include "games/theme/stacked_tiles/stacked_tiles.h"

#include "games/kit/game_test.h"

namespace theme::stacked_tiles {

namespace {
// A tray that gets these cards one after the other: which lie in it afterwards, in order.
std::string trayOf(const std::string& cards, int& score) {
    WoolBoard board;
    board.slots = 7;
    for (char card : cards) {
        board.cards.push_back({card - 'a'});
        int number = int(board.cards.size()) - 1;
        board.take(number);
        board.land(number);
        board.ClearCards();
    }
    score = board.score;
    std::string text;
    for (int card : board.tray) text += char('a' + board.cards[card].id);
    return text;
}

// The card that a player who thinks a little would take; -1 when there is none to take.
int wiseCard(const WoolBoard& board) {
    const std::vector<WoolBoard::Card>& cards = board.cards;
    const std::vector<int>& tray = board.tray;
    std::array<int, WoolBoard::pictureCount> held{}, open{};
    for (int card : tray) held[cards[card].id]++;
    for (int i = 0; i < int(cards.size()); i++) open[cards[i].id] += board.isFree(i);

    int best = -1;
    float most = -1;
    for (int i = 0; i < int(cards.size()); i++) {
        if (!board.canTake(i)) continue;
        int id = cards[i].id, missing = 3 - held[id];
        bool completes = open[id] >= missing && int(tray.size()) + missing <= board.slots;
        float worth = completes ? 100 - 10 * float(missing) : 8 * float(held[id]) + 3 * float(open[id]);
        for (int below : cards[i].coverCardList) {  // what it lays open
            if (cards[below].taken) continue;
            int next = cards[below].id;
            bool opens = cards[below].aboveCardList.size() == 1;
            worth += !opens ? 0.2f : 1 + (held[next] > 0 ? 2.0f : 0) + (open[next] > 0 ? 0.5f : 0);
        }
        if (worth > most) most = worth, best = i;
    }
    return best;
}
}  // namespace

TEST(WoolBoard, EqualCardsLieSideBySideUntilThereAreThree) {
    struct Case {
        const char *cards, *tray;
        int score;
    };
    for (const Case& one : {Case{"abcab", "aabbc", 0},
                            {"abcabb", "aac", 3},
                            {"abcaba", "bbc", 3},
                            {"aaab", "b", 3},
                            {"abcdefa", "aabcdef", 0}}) {
        int score = 0;
        EXPECT_EQ(trayOf(one.cards, score), one.tray) << one.cards;
        EXPECT_EQ(score, one.score) << one.cards;
    }
}

TEST(WoolBoard, RefusesCardsThatMightFindNoSlot) {
    WoolBoard board;
    board.slots = 3;
    for (int id : {0, 0, 0, 1, 2}) board.cards.push_back({id});
    board.take(0);
    board.take(1);
    board.take(2);
    EXPECT_FALSE(board.canTake(3));
    for (int card : {2, 0, 1}) board.land(card);  // whichever arrives first
    EXPECT_EQ(board.ClearCards().size(), 3u);
    EXPECT_TRUE(board.canTake(3));
}

TEST(WoolBoard, DealsEachPictureInThrees) {
    for (int deal = 0; deal < 5; deal++) {
        WoolBoard board(10, {});
        std::vector<int> count(WoolBoard::pictureCount);
        for (size_t i = 0; i < board.cards.size(); i++) {
            const WoolBoard::Card& card = board.cards[i];
            count[card.id]++;
            for (int above : card.aboveCardList) EXPECT_GT(above, int(i));
        }
        EXPECT_EQ(board.cards.size(), 168u);
        for (int one : count) EXPECT_EQ(one % 3, 0);
    }
}

class StackedTilesTest : public GameTest {
protected:
    Ref<W_O_O_L_Deck> deck() { return findOne<W_O_O_L_Deck>(); }
    void take(int card, float pause = 0.55f) {  // or less than its flight takes
        deck()->cards[card]->btnCard->press();
        runSeconds(pause);
    }
};

TEST_F(StackedTilesTest, LevelComesFromTheHostOrTheDropdown) {
    LocalPrefs::SetInt("W_O_O_L_GameDifficultyDropdown", 0);
    for (auto [host, slots] : {std::pair(0, 12), {1, 10}, {2, 7}, {3, 12}}) {
        open("W_O_O_L_Game", host);
        EXPECT_EQ(deck()->board.slots, slots) << host;
        EXPECT_EQ(LocalPrefs::GetInt("W_O_O_L_GameDifficultyDropdown"), 0);
    }
}

TEST_F(StackedTilesTest, EndsWithAnEmptyBoard) {
    seedRandom(3);  // a board that this player clears
    open("W_O_O_L_Game", 0);
    int covered = deck()->board.cards[0].aboveCardList.empty() ? 1 : 0;
    take(covered);
    EXPECT_FALSE(deck()->board.cards[covered].taken);
    for (int card; (card = wiseCard(deck()->board)) >= 0;) take(card);
    EXPECT_EQ(GameStatic::GameTrainScore, "168");
    EXPECT_EQ(LocalPrefs::GetInt("W_O_O_L_GameScore"), 168);
    EXPECT_TRUE(shell()->overPage->on());
}

TEST_F(StackedTilesTest, EndsWithAFullTray) {
    open("W_O_O_L_Game", 2);
    std::set<int> kinds;
    for (int card = 167; card >= 0; card--)
        if (deck()->board.isFree(card) && kinds.size() < 7 &&
            kinds.insert(deck()->board.cards[card].id).second)
            take(card, 0.2f);
    EXPECT_FALSE(shell()->overPage->on());
    runSeconds(0.6);
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

}  // namespace theme::stacked_tiles
