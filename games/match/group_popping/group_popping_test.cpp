/*
 * Checks the group rules on small drawn boards, then plays whole games through the screen. The
 * fixture finds the board in the open scene, taps its items and waits for the slides to end.
 * Expected scores and goals are worked out here from the items left over, apart from the game's
 * own running totals. The numbers rest on the full board of 13 by 11, which is 143 items.
 */
#include "games/match/group_popping/group_popping.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace match::group_popping {

namespace {
// From the top row down; a dot is an empty cell.
Values drawn(const std::vector<std::string>& rows) {
    Values values(int(rows[0].size()), int(rows.size()));
    // The rows are written from the top but row 0 is the bottom one, so with three rows cell.y 0
    // reads rows[2]. The rows must be of equal length.
    for (Cell cell : values.cells())
        if (char sign = rows[values.rows - 1 - cell.y][cell.x]; sign != '.') values[cell] = sign;
    return values;
}
}  // namespace

TEST(Groups, HangTogetherOnlyAlongRowsAndColumns) {
    const Values values = drawn({"aba", "baa", "..b"});
    // The middle a joins the one to its right and, through it, the one above that. The a at the
    // top left touches the middle one just by its corner and stays alone.
    EXPECT_EQ(SetAllNeighbors(values, {1, 1}).size(), 3u);
    EXPECT_TRUE(SetAllNeighbors(values, {0, 2}).empty());
    EXPECT_TRUE(SetAllNeighbors(values, {0, 0}).empty());
    EXPECT_TRUE(AnyoneWithNeightbors(values));
    // The empty cells lie side by side here and must not count as a group.
    EXPECT_FALSE(AnyoneWithNeightbors(drawn({"..ab", "..ba"})));
}

TEST(Groups, GapsCloseDownwardAndToTheRight) {
    Values values = drawn({"a.d..", ".....", "b....", "..e..", "c...."});
    CompressVertical(values);
    CompressRight(values);
    // The left column first drops to c, b, a from the bottom up, the other one to e, d. Then the
    // columns move to 3 and 4 and keep their order.
    EXPECT_EQ(values, drawn({".....", ".....", "...a.", "...bd", "...ce"}));
}

class GroupPoppingTest : public GameTest {
protected:
    Ref<P_S_GameBoardManager> board() { return findOne<P_S_GameBoardManager>(); }
    std::string label(const std::string& name) { return textAt("Page/" + name); }
    void tap(Cell cell) {
        tapOn(board()->GetAt(cell)->object());
        // Longer than the wait before the gaps close and the slide together, 0.15 + 0.25 seconds,
        // so the next tap meets a resting, unlocked board.
        runSeconds(0.5);
    }
    void playToTheEnd() {
        while (shell()->running()) {
            const Values& values = board()->values();
            const std::vector<Cell> cells = values.cells();
            // Dereferenced unchecked: the game has to stop running once no group is left, or this
            // would point past the end.
            tap(*std::ranges::find_if(cells,
                                      [&](Cell cell) { return !SetAllNeighbors(values, cell).empty(); }));
        }
        runSeconds(1);
    }
    size_t kinds() {
        std::set<std::string> names;
        // An empty name would count as a kind, so this suits a freshly dealt board.
        for (Cell cell : board()->values().cells()) names.insert(board()->values()[cell]);
        return names.size();
    }
};

TEST_F(GroupPoppingTest, LevelsFollowEachOtherUntilTooManyAreLeft) {
    open("Popplesnap", 3, true);
    tapButton("开始");
    runSeconds(0.1);
    EXPECT_EQ(label("Goal"), "139");
    int score = 0, level = 1;
    bool emptiedOne = false;
    for (;; level++) {
        EXPECT_EQ(label("Level"), std::to_string(level));
        // One more kind with each level, until the six pictures of the skin are used up.
        EXPECT_EQ(kinds(), size_t(std::min(level + 1, 6)));
        playToTheEnd();
        const int left = board()->GetRemainingItemCount(), beyond = 4 * level - left;
        emptiedOne |= left == 0;
        // With one item left on level 1 this adds 1420 + 3 * 5 * 1 = 1435, and with none left 1430
        // + 4 * 5 * 1 * 5 = 1530.
        score += 10 * (143 - left) + std::max(beyond, 0) * 5 * level * (left == 0 ? 5 : 1);
        EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(score));
        EXPECT_EQ(label("Goal"), std::to_string(std::max(-beyond, 0)));
        ASSERT_EQ(bool(findControl("下一关")), beyond >= 0);
        if (beyond < 0) break;
        tapButton("下一关");
    }
    EXPECT_GT(level, 1);
    // Makes sure that the factor for an emptied board was really put to the test.
    EXPECT_TRUE(emptiedOne);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + std::to_string(score));

    tapButton("再玩一次");
    runSeconds(0.1);
    EXPECT_EQ(label("Level"), "1");
    EXPECT_EQ(label("Score"), "0");
}

TEST_F(GroupPoppingTest, ALoneItemStaysAndTheBoardRestsAfterAPop) {
    open("Popplesnap");
    // A copy, since the board's own grid changes with the pops below.
    const Values values = board()->values();
    std::vector<Cell> cells = values.cells();
    auto groupSize = [&](Cell cell) { return SetAllNeighbors(values, cell).size(); };
    // Lone items have size 0 and come first, so the front is one that must not pop and the back is
    // the largest group.
    std::ranges::sort(cells, {}, groupSize);
    tap(cells.front());
    EXPECT_EQ(board()->values(), values);

    // The pointer on an item shows its whole group.
    const Cell largest = cells.back();
    input.feed(MouseMoved{placeOnScreen(board()->GetAt(largest)->object())});
    runSeconds(0.1);
    EXPECT_EQ(
        size_t(std::ranges::count_if(
            cells, [&](Cell cell) { return board()->GetAt(cell)->sprite->object().localScale().x > 1; })),
        groupSize(largest));

    tapOn(board()->GetAt(largest)->object());
    // Follows the pop without a wait, so it meets the locked board and must take nothing away. The
    // check for an item skips the cells just emptied.
    tap(*std::ranges::find_if(cells, [&](Cell cell) { return groupSize(cell) > 0 && board()->GetAt(cell); }));
    EXPECT_EQ(board()->GetRemainingItemCount(), 143 - int(groupSize(largest)));
    // Time for the label to count up, the slides to end and the explosions to go back to their
    // pool.
    runSeconds(2);
    EXPECT_EQ(label("Score"), std::to_string(10 * groupSize(largest)));
    for (Cell cell : cells)
        if (auto item = board()->GetAt(cell))
            EXPECT_EQ(item->object().localPosition(), board()->placeOf(cell));
    EXPECT_TRUE(findAll<P_S_SpriteExplodeFX>().empty());
}

TEST_F(GroupPoppingTest, SetsBehindGlassesKeepTheirOwnSkinAndShareTheBestScore) {
    for (auto [scene, key] : {std::pair{"FusePopplesnap", "HaMaSkins"}, {"DisPopplesnap", "FaMaSkins"}}) {
        // A low best score, set anew for each scene, so that the score played must replace it
        // under the key that both share.
        LocalPrefs::SetInt("PopplesnapHistory", 5);
        open(scene, 3, true);
        findOne<Dropdown>()->set(2);
        tapButton("开始");
        EXPECT_EQ(LocalPrefs::GetInt(key), 2);
        EXPECT_TRUE(eyesApart());
        playToTheEnd();
        EXPECT_EQ(std::to_string(LocalPrefs::GetInt("PopplesnapHistory")), GameStatic::GameTrainScore);
    }
}

}  // namespace match::group_popping
