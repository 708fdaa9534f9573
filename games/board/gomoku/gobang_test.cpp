/*
 * Tests the rules and the computer players without a scene. Grids are built by hand to check rows,
 * scores and chosen moves; whole games are then driven through their frame call with made-up times
 * and taps. The expected moves are exact, so a change in how a level scores or breaks ties may
 * show up here.
 */
#include <gtest/gtest.h>

#include <string_view>

#include "games/board/gomoku/gobang_computer.h"
#include "games/board/gomoku/gobang_game.h"

namespace board::gomoku {

// Stones of both colours in turn, black first.
static GobangGrid gridWith(std::initializer_list<GobangPoint> stones) {
    GobangGrid grid;
    ChessType colour = ChessType::Black;
    for (const GobangPoint stone : stones) {
        grid[stone] = colour;
        colour = otherColour(colour);
    }
    return grid;
}

TEST(Gobang, fiveOrMoreInARowWin) {
    for (const GobangPoint line : gobangLines)
        for (int length = 4; length <= 6; length++) {
            GobangGrid grid;
            // A line whose row falls starts at row 14, so that even six stones and the one behind
            // them stay on the board.
            GobangPoint stone{0, line.row < 0 ? 14 : 0};  // from the edge inwards
            for (int i = 0; i < length; i++, stone = stone + line) grid[stone] = ChessType::White;
            // After the loop `stone` is the point just past the row; the other colour closes it
            // there.
            grid[stone] = ChessType::Black;
            // Two steps back is the last white stone but one, so the row has to be followed both
            // ways from inside. Four stones do not win; five and six do.
            EXPECT_EQ(CheckWinner(grid, stone - line - line), length > 4) << length;
        }
}

// B is a stone of the scored colour, W one of the other, P the point in question.
TEST(Gobang, scoresTheRowThroughAPoint) {
    const float five = std::numeric_limits<float>::max();
    // Closed at both ends, four in a row are worth nothing (WBBPBW), while five get the highest
    // score even so (WBBPBBW). Six in a row tell the levels apart: level one gives 0, level two
    // the highest score.
    const struct {
        std::string_view line;
        float levelOne, levelTwo;
    } cases[] = {
        {"...P...", 0, 0},       {"..BP...", 100, 500}, {"WBB.P.BB.", 0, 1000},   {".WBPB.B..", 500, 15000},
        {"WBBPBW", 0, 0},        {".BBBPBB.", 0, five}, {".B.BP.B.B", 100, 9000}, {".BBPB..", 10000, 1000000},
        {"WBBPBBW", five, five},
    };
    for (const auto& one : cases)
        for (const GobangPoint direction : gobangLines)
            for (const ChessType colour : {ChessType::Black, ChessType::White}) {
                GobangGrid grid;
                // The longest line has nine points, so it runs from 3 to 11, or from 11 down to 3,
                // and stays on the board.
                GobangPoint point, next{3, direction.row < 0 ? 11 : 3};
                for (const char c : one.line) {
                    // The point itself stays empty in the grid: the score is that of a stone not
                    // yet laid.
                    if (c == 'P') point = next;
                    if (c == 'B') grid[next] = colour;
                    if (c == 'W') grid[next] = otherColour(colour);
                    next = next + direction;
                }
                EXPECT_EQ(GobangAILevelOne().GetScore(grid, point), one.levelOne) << one.line;
                EXPECT_EQ(GobangAILevelTwo().GetScore(grid, point), one.levelTwo) << one.line;
            }
}

TEST(Gobang, computerMovesByLevel) {
    // Six stones leave black to move, and the nine of the later grid leave white; the calls below
    // ask for those colours.
    const GobangGrid early = gridWith({{7, 7}, {8, 8}, {7, 6}, {7, 8}, {6, 7}, {8, 7}});
    const GobangGrid later =
        gridWith({{7, 7}, {8, 8}, {7, 6}, {7, 8}, {6, 7}, {8, 7}, {5, 7}, {8, 9}, {8, 6}});
    const GobangAILevelOne one;
    const GobangAILevelTwo two;
    const GobangAILevelThree three;
    const struct {
        const GobangAILevelOne& player;
        GobangPoint first, early, later;
    } cases[] = {
        {one, {8, 8}, {8, 6}, {8, 10}},
        {two, {10, 10}, {8, 5}, {6, 8}},
        {three, {5, 7}, {5, 8}, {6, 8}},
    };
    GobangGrid full;
    // With no free point left, a computer has to return nothing instead of a move.
    full.points.fill(ChessType::Black);
    for (const auto& [player, first, second, third] : cases) {
        EXPECT_EQ(player.PlayeChess({}, ChessType::Black), gobangCentre);
        EXPECT_EQ(player.PlayeChess(gridWith({gobangCentre}), ChessType::White), first);
        EXPECT_EQ(player.PlayeChess(early, ChessType::Black), second);
        EXPECT_EQ(player.PlayeChess(later, ChessType::White), third);
        EXPECT_FALSE(player.PlayeChess(full, ChessType::White));
    }
}

TEST(GobangGame, playersTakeTurnsAndFiveWin) {
    GobangGame game(0, 1);
    // A whole second is longer than the pause between stones, so only the overlay holds this stone
    // back.
    game.frame(1, gobangCentre);
    EXPECT_TRUE(game.stones().empty()) << "not before the overlay has gone";
    game.Hiding();

    for (int column = 0; column < 5; column++) {
        // Black plays after the pause. White's first tap comes 0.2 seconds later, too soon; at 0.4
        // the pause is over but the point is black's. White's last tap therefore needs no more
        // time and is taken at once.
        game.frame(0.31f, GobangPoint{column, 0});
        game.frame(0.2f, GobangPoint{column, 1});  // too early, and lost
        game.frame(0.2f, GobangPoint{column, 0});  // taken
        if (column < 4) game.frame(0, GobangPoint{column, 2});
    }
    EXPECT_EQ(game.winner(), ChessType::Black);
    // Five black stones and four white ones, as the fifth round ends with black's win.
    EXPECT_EQ(game.stones().size(), 9u);
    EXPECT_EQ(game.board()[(GobangPoint{3, 2})], ChessType::White);

    // The undo takes one stone of each colour, 9 - 2 = 7, but does not take back the win.
    game.RetractChess();
    EXPECT_EQ(game.stones().size(), 7u);
    game.frame(1, GobangPoint{9, 9});
    EXPECT_EQ(game.stones().size(), 7u) << "the game stays ended";
}

TEST(GobangGame, computerAnswers) {
    for (int computer = 2; computer <= 4; computer++) {
        GobangGame game(computer, 0);
        game.Hiding();
        game.frame(0.31f, {});
        ASSERT_EQ(game.stones().size(), 1u);
        game.frame(0.31f, GobangPoint{0, 0});
        game.frame(0.31f, {});
        ASSERT_EQ(game.stones().size(), 3u);
        // Only a hundredth of a second after the computer's stone, far less than the usual pause.
        game.frame(0.01f, GobangPoint{0, 1});
        EXPECT_EQ(game.stones().size(), computer == 4 ? 4u : 3u)
            << "only level three lets the child play at once";
    }
}

TEST(GobangGame, tapsFindTheNearestPoint) {
    EXPECT_EQ(gobangPointAt(0, 0.4f), gobangCentre);
    // Points lie from -7 to 7, and a tap a little outside still finds one at the edge.
    EXPECT_EQ(gobangPointAt(-8.4f, 7.4f), (GobangPoint{0, 14}));
    EXPECT_FALSE(gobangPointAt(-8.5f, 0));
    EXPECT_FALSE(gobangPointAt(0, 7.5f));
}

}  // namespace board::gomoku
