/*
 * Checks the joining rule on small drawn boards, then plays the two scenes built on it,
 * LainLianKan and FoodChain, through real taps. The helpers read the live board to decide what to
 * tap, so they work with whatever was dealt. Since tiles leave the board at the second tap, a
 * whole board can be taken without running time. The game's end does wait for the last marker,
 * which is why most checks of a result follow a runSeconds.
 */
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/match/link_pairs/food_chain.h"
#include "games/match/link_pairs/lian_lian_kan.h"

namespace match::link_pairs {

namespace {
// The ring of empty cells is added; a dot is an empty cell.
LinkBoard drawn(const std::vector<std::string>& rows) {
    // The first row sets the width, so no later row may be longer. Pictures are the character
    // codes, and the first character lands on cell {1, 1}, inside the ring.
    LinkBoard board{{int(rows[0].size()) + 2, int(rows.size()) + 2, LinkBoard::empty}};
    for (int y = 0; y < int(rows.size()); y++)
        for (int x = 0; x < int(rows[y].size()); x++)
            if (rows[y][x] != '.') board.pictures[{x + 1, y + 1}] = rows[y][x];
    return board;
}

// Of so many deals, how many are cleared by taking any pair that offers itself.
int clearedDeals(int columns, int rows, int pictures, int deals) {
    int cleared = 0;
    for (int deal = 0; deal < deals; deal++) {
        LinkBoard board = LinkBoard::Spawn(columns, rows, pictures);
        // A deal fills each cell inside the ring.
        EXPECT_EQ(int(board.tiles().size()), columns * rows);
        while (auto pair = board.anyPair()) board.remove(pair->first, pair->second);
        // Taking pairs without looking ahead can get stuck and leave tiles over; such a deal adds
        // 0.
        cleared += board.tiles().empty();
    }
    return cleared;
}
}  // namespace

TEST(LinkBoard, JoinsEqualTilesWithAtMostTwoTurns) {
    // A path lists its two ends and the turns between them, not the cells it passes. Where several
    // paths would do, the expected one also pins down which is preferred: for "aba" it runs
    // through the ring above, not below. The last two boards have no path because the shortest
    // ways, even around the outside, need three turns.
    const struct {
        std::vector<std::string> rows;
        LinkBoard::Path path;  // between the two a
    } cases[] = {
        {{"aa"}, {{1, 1}, {2, 1}}},
        {{"a", ".", "a"}, {{1, 1}, {1, 3}}},
        {{"a.", ".a"}, {{1, 1}, {2, 1}, {2, 2}}},
        {{"ab", ".a"}, {{1, 1}, {1, 2}, {2, 2}}},
        {{"aba"}, {{1, 1}, {1, 0}, {3, 0}, {3, 1}}},
        {{"a", "b", "a"}, {{1, 1}, {0, 1}, {0, 3}, {1, 3}}},
        {{"a.b", "b.b", "b.a"}, {{1, 1}, {2, 1}, {2, 3}, {3, 3}}},
        {{"ab", "ba"}, {}},
        {{"a.bb", "b..b", "bb.a"}, {}},
    };
    for (auto& [rows, path] : cases) {
        const LinkBoard board = drawn(rows);
        const std::vector<Cell> ends = board.pictures.findAll([](int picture) { return picture == 'a'; });
        EXPECT_EQ(board.Compare(ends[0], ends[1]), path) << rows[0];
    }
    // Neighbours with different pictures are no pair.
    EXPECT_TRUE(drawn({"ab"}).Compare({1, 1}, {2, 1}).empty());
    // Here both the two a and the two b need three turns.
    EXPECT_FALSE(drawn({"ab", "ba"}).anyPair());
}

class LinkPairsTest : public GameTest {
protected:
    ServedSkins skins;

    Ref<LinkGame> game() { return findOne<LinkGame>(); }
    void play(const std::string& scene, int difficulty) {
        open(scene, difficulty);
        waitForPlay();
    }
    void tap(Cell cell) { tapOn(game()->tileAt(cell)->object()); }
    // Stops at exactly this many tiles, or when no pair is left. Tiles go in twos, so leaving has
    // to be even to be met. No tile may be chosen beforehand, or the first tap would already
    // complete a pair.
    void takePairs(size_t leaving = 0) {
        while (auto pair = game()->board().anyPair()) {
            if (game()->board().tiles().size() == leaving) return;
            tap(pair->first);
            tap(pair->second);
        }
    }
    // Back and forth between two different pictures: each tap but the first is a failed pair.
    int missUntilLost() {
        // The board must hold two different pictures, as the result of find is used unchecked.
        const LinkBoard& board = game()->board();
        const Cell one = board.tiles()[0];
        const Cell other = *board.pictures.find(
            [&](int picture) { return picture != LinkBoard::empty && picture != board.pictures[one]; });
        tap(one);
        // After a miss the second tile stays chosen, so one tap is enough for the next miss. The
        // limit of 50 ends the loop if the game is never lost.
        int misses = 0;
        while (shell()->running() && misses < 50) tap(misses++ % 2 ? one : other);
        return misses;
    }
    // Deals until taking pairs in their order gets stuck, and plays that far.
    void getStuck(const std::string& scene) {
        // An empty trial lets the loop begin. The pairs are taken from a copy, so the dealt game
        // stays untouched until a deal is found that leaves tiles over.
        for (LinkBoard trial; trial.tiles().empty();) {
            play(scene, 0);
            trial = game()->board();
            while (auto pair = trial.anyPair()) trial.remove(pair->first, pair->second);
        }
        takePairs();
        // The missing pair is noticed when the last marker arrives.
        runSeconds(1);
    }
};

TEST_F(LinkPairsTest, EveryLevelFitsAndIsMostlyDealtSoThatItCanBeCleared) {
    for (auto& level : *loadData<std::vector<LainLianKan_GameManager::GameData>>("link_pairs/levels.data")) {
        // 160 of 200 is four deals in five, even for a player who never looks ahead.
        EXPECT_GE(clearedDeals(level.Hang, level.Lie, level.SpawnCount, 200), 160) << level.Name;
        // The rows and one more cell must fit: 8 rows of size 110 need 9 * 110 = 990.
        EXPECT_LE((level.Lie + 1) * level.Size, 1020) << level.Name;
        EXPECT_LE(level.SpawnCount, 32) << level.Name;
    }
    for (auto& level : loadData<FoodChainConfig>("link_pairs/food_levels.data")->Configs)
        EXPECT_GE(clearedDeals(level.X, level.Y, level.SpawnCount, 200), 160) << level.name;
}

TEST_F(LinkPairsTest, AWonBoardHandsItsScoreToTheNextOneButNotToTheNextCourse) {
    open("LainLianKan", 3, true);
    findOne<LainLianKan_GameManager>()->DropdownLevel->set(23);
    tapButton("开始");
    tapButton("困难");
    waitForPlay();
    EXPECT_EQ(shell()->time->text, "135");
    tap({1, 1});
    // A tap starts the blinking at 0.5 seconds, so now it stands near 0.6, in the lit part.
    runSeconds(0.1);
    EXPECT_TRUE(game()->tileAt({1, 1})->mask->on());
    tap({1, 1});  // lets go of it, for nothing
    takePairs();
    EXPECT_TRUE(shell()->running());  // until the marker is through
    runSeconds(1);
    // 154 is the 10 of a new course plus 3 for each of the 48 pairs.
    EXPECT_EQ(GameStatic::GameTrainScore, "154");
    EXPECT_EQ(LocalPrefs::GetInt("LainLianKanHistory"), 154);

    tapButton("再来一盘");
    waitForPlay();
    EXPECT_EQ(shell()->score->text, "154");
    EXPECT_EQ(game()->board().tiles().size(), 96u);

    open("LainLianKan", 0, true);
    tapButton("开始");
    waitForPlay();
    EXPECT_EQ(shell()->score->text, "10");
    // Three times the 135 seconds seen at the harder level above.
    EXPECT_EQ(shell()->time->text, "405");
}

TEST_F(LinkPairsTest, IsLostByMissesByTimeAndWithoutAPair) {
    play("LainLianKan", 2);
    EXPECT_EQ(missUntilLost(), 4);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");

    play("LainLianKan", 2);
    shell()->openSettings();
    // The countdown stands still while the settings are open, so 30 seconds cost nothing.
    runSeconds(30);
    EXPECT_EQ(shell()->time->text, "45");
    tapButton("继续");
    runSeconds(46);
    EXPECT_EQ(shell()->time->text, "0");
    EXPECT_TRUE(shell()->lostSign->shown());
    EXPECT_FALSE(findControl("再来一盘"));

    LocalPrefs::SetInt("LianLianKanDropdownLevel", 4);
    getStuck("LainLianKan");
    EXPECT_TRUE(shell()->lostSign->shown());
}

TEST_F(LinkPairsTest, TheLastPairWinsInTheLastMoment) {
    play("LainLianKan", 2);
    takePairs(2);
    while (shell()->time->text != "1") runSeconds(1.0 / 60);
    // About 0.2 seconds are left now, and even a straight path takes its marker two waypoints of
    // 0.15 seconds. The win therefore rests on the countdown stopping as soon as the board is
    // cleared.
    runSeconds(0.8);
    takePairs();
    runSeconds(1);
    EXPECT_TRUE(shell()->wonSign->shown());
}

TEST_F(LinkPairsTest, OnlyBehindGlassesAreTilesChosenBesideTheOpenSettings) {
    for (const auto& [scene, key, taken] : {std::tuple{"FoodChain", "FoodChainLevel", 2u},
                                            std::tuple{"LainLianKan", "LianLianKanDropdownLevel", 0u}}) {
        LocalPrefs::SetInt(key, 23);
        // The panel hides the middle of the board, so this takes a deal with a pair in the first column.
        const Cell upper{1, 1}, lower{1, 2};
        // Deals anew until the first two tiles of the column can be joined.
        do play(scene, 0);
        while (game()->board().Compare(upper, lower).empty());
        const size_t dealt = game()->board().tiles().size();
        shell()->openSettings();
        runSeconds(1);
        tap(upper);
        tap(lower);
        EXPECT_EQ(dealt - game()->board().tiles().size(), taken) << scene;
    }
}

TEST_F(LinkPairsTest, BehindGlassesBoardFollowsBoardUntilThePointsAreGone) {
    LocalPrefs::SetInt("FoodChainLevel", 1);
    open("FoodChain", 3, true);
    tapButton("开始");
    tapButton("王者");
    EXPECT_EQ(LocalPrefs::GetInt("FoodChainDifficulty"), 4);
    runSeconds(2);
    EXPECT_NE(game()->tileAt({1, 1})->ImageTile->object().localAngles(),
              game()->tileAt({2, 1})->ImageTile->object().localAngles());
    EXPECT_TRUE(eyesApart({"Face"}));
    EXPECT_FALSE(shell()->wonSound || shell()->lostSound);  // they would sound over its own
    takePairs();
    runSeconds(1);
    EXPECT_EQ(LocalPrefs::GetInt("FoodChainBestScore"), 200);
    EXPECT_EQ(shell()->score->text, "200");
    EXPECT_EQ(shell()->time->text, "300");
    // The 200 points carried over from the first board last for 20 misses.
    EXPECT_EQ(missUntilLost(), 20);
    tapButton("再玩一次");
    runSeconds(0.1);
    // A new game starts from 100 again, not from the points of the last one.
    EXPECT_EQ(shell()->score->text, "100");

    LocalPrefs::SetInt("FoodChainLevel", 4);
    getStuck("FoodChain");
    EXPECT_TRUE(shell()->lostSign->shown());
}

}  // namespace match::link_pairs
