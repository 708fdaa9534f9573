/*
 * Checks the board's rules on small drawings and the row generator on many random rows. A drawing
 * becomes a board by letting its lines rise one after another, and the result is drawn again to
 * compare. Ordinary blocks look alike then, so ids and counts of cells tell what the picture
 * cannot.
 */
#include <gtest/gtest.h>

#include "engine/base/random.h"
#include "games/puzzle/mystery_circle/drawn_board.h"
#include "games/puzzle/mystery_circle/leveling.h"

namespace puzzle::mystery_circle {
namespace {

Board boardOf(const Drawing& drawing) {
    Board board;
    int id = 0;
    for (const std::string& line : drawing) {
        Row row = rowOf(line);
        for (Block& one : row) one.id = ++id;
        // The first line is pushed up by each one after it and so ends at the top.
        board.rise(row);
    }
    return board;
}

TEST(SlidingRowsBoard, BlocksSlideWithinTheirGapAndFallAsWholes) {
    Board board = boardOf({"...111..", "1..22..3", "11....22"});
    EXPECT_EQ(board.range(board.at({3, 2})), std::pair(0, 5));
    EXPECT_EQ(board.range(board.at({4, 1})), std::pair(1, 5));
    // The 22 falls to the bottom row, and after it the 111 comes down by one and lands on it.
    EXPECT_EQ(board.fall().size(), 2);
    EXPECT_EQ(drawingOf(board), (Drawing{"#..###.#", "##.##.##"}));
}

TEST(SlidingRowsBoard, FullRowsBombsAndStones) {
    const struct {
        const char* what;
        Drawing before, after;
        int rowCells, blastCells;
    } cases[] = {
        {"a plain row", {"1.......", "11223334"}, {"#.......", "........"}, 8, 0},
        {"a bomb reaches up and down",
         {"122.....", "1B223333", "1123333."},
         {"#.......", "........", "..#####."},
         7,
         4},
        {"a second one all round",
         {".11.3...", "1B223...", "1B223333"},
         {"....#...", "....#...", "........"},
         7,
         5},
        {"a stone is hit once a pass", {"BB......", "SB223333"}, {"S......."}, 6, 0},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        Board board = boardOf(one.before);
        // In the case with a second bomb, the full row breaks 1 + 2 + 4 = 7 cells. Its bomb
        // reaches the one above, and that one reaches the 1, the 22 and the 11 around it: 5 cells.
        const Clearing pass = board.clearFullRows();
        EXPECT_EQ(pass.rows, 1);
        EXPECT_EQ(pass.damage.cells, one.rowCells);
        EXPECT_EQ(board.blast(pass.blastSet).cells, one.blastCells);
        EXPECT_EQ(drawingOf(board), one.after);
    }
}

TEST(SlidingRowsBoard, AStoneBreaksAndScoresAtTheSecondHit) {
    Board board = boardOf({"SS112222"});
    const int stone = board.at({0, 0});
    EXPECT_EQ(board.clearFullRows().damage.cracked, std::vector{stone});
    EXPECT_EQ(board.blast({stone}).cells, 2);
    EXPECT_TRUE(board.blocks().empty());
}

TEST(SlidingRowsBoard, NothingRisesBeyondTheTop) {
    Board board = boardOf(Drawing(gridHeight, "1......."));
    EXPECT_EQ(board.rise({}).size(), 1);
    EXPECT_EQ(board.blocks().size(), gridHeight - 1);
}

TEST(SlidingRowsLeveling, RowsFollowTheScore) {
    const std::pair<int, int> levels[] = {{0, 0},    {400, 0},   {401, 1},   {7000, 4},
                                          {7001, 5}, {30000, 9}, {30001, 10}};
    for (auto [score, level] : levels) EXPECT_EQ(MysteryCircle_Leveling::levelOf(score), level);

    seedRandom(5);
    for (int score : {400, 7000, 7001}) {
        int holes[gridWidth + 1] = {}, widest = 0, kinds[3] = {};
        for (int i = 0; i < 2000; i++) {
            Row row = MysteryCircle_Leveling::LineReturn(score);
            int cells = 0;
            for (Block& one : row) {
                // The running sum of the widths serves as an id, since it is never 0 and never
                // repeats within a row.
                one.id = cells += one.width;
                widest = std::max(widest, one.width);
                kinds[int(one.kind)]++;
            }
            Board board;
            board.rise(row);
            // Overlapping blocks would cover fewer cells than their widths add up to, and leave
            // more dots.
            ASSERT_EQ(std::ranges::count(drawingOf(board)[0], '.'), gridWidth - cells) << "blocks overlap";
            holes[gridWidth - cells]++;
        }
        EXPECT_EQ(holes[1] + holes[2] + holes[3], 2000);
        // Three holes have a chance of 20 in 100, which is about 400 of 2000 rows.
        EXPECT_NEAR(holes[3], 400, 60);
        EXPECT_EQ(widest, score == 400 ? 3 : 4);
        EXPECT_EQ(kinds[int(Kind::BOMB)] > 0, score > 400);
        EXPECT_EQ(kinds[int(Kind::STONE)] > 0, score > 7000);
    }
}

}  // namespace
}  // namespace puzzle::mystery_circle
