/*
 * Checks the rules for chains and falling tiles on small boards, then plays a whole game by
 * dragging. For each move someChain() searches the random board and drag() leads the pointer over
 * the tiles it found. The test adds up the expected score itself and compares counter, score and
 * tiles with it once the board has settled.
 */
#include "games/match/colour_chain/colour_chain.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace match::colour_chain {

namespace {
// As long as `wanted` if there is one, else the longest that turns up.
Chain someChain(const ColorBoard& board, int wanted) {
    Chain best;
    for (Cell start : board.cells()) {
        Chain chain{{start}};
        // Tries each step on a copy, because touch() also changes the chain when it takes a cell
        // back.
        auto grows = [&](Cell next) {
            Chain longer = chain;
            if (longer.touch(board, next) != Chain::Change::added) return false;
            chain = longer;
            return true;
        };
        while (chain.length() < wanted) {
            const std::vector<Cell> around = board.neighbours(chain.cells.back(), eightAround);
            // none_of() stops at the first neighbour that is added, so a round either adds one
            // cell or ends the search from this start.
            if (std::none_of(around.begin(), around.end(), grows)) break;
        }
        if (chain.length() > best.length()) best = chain;
    }
    return best;
}
}  // namespace

TEST(ColourChain, GrowsOverNeighboursOfItsColourAndShrinksBackwards) {
    ColorBoard board(4, 3, 0);
    board[{1, 0}] = 1;
    using enum Chain::Change;
    // In order: the start, the same cell again, another colour, a cell too far away, a diagonal
    // neighbour and one more. Then {0, 0} does nothing, as it is in the chain but not next to
    // last. {1, 1} is, so the end {0, 1} goes, and likewise {0, 0} removes {1, 1}.
    const std::pair<Cell, Chain::Change> touches[] = {
        {{0, 0}, added}, {{0, 0}, none}, {{1, 0}, none},      {{2, 0}, none},      {{1, 1}, added},
        {{0, 1}, added}, {{0, 0}, none}, {{1, 1}, takenBack}, {{0, 0}, takenBack}, {{0, 1}, added}};
    Chain chain;
    for (auto [cell, change] : touches) EXPECT_EQ(chain.touch(board, cell), change) << cell.x << cell.y;
    EXPECT_EQ(chain.cells, (std::vector<Cell>{{0, 0}, {0, 1}}));
}

TEST(ColourChain, OnePassClosesAllGaps) {
    ColorBoard board(1, 5, emptyCell), fallen = board;
    // The tile at height 1 falls to 0 and the one at height 4 to 1, the cell just left. That makes
    // two falls, and a second pass finds none.
    board[{0, 1}] = fallen[{0, 0}] = 3;
    board[{0, 4}] = fallen[{0, 1}] = 2;
    EXPECT_EQ(MoveElements(board).size(), 2u);
    EXPECT_EQ(board, fallen);
    EXPECT_TRUE(MoveElements(board).empty());
}

class ColourChainTest : public GameTest {
protected:
    Ref<GameGridManager> game() { return findOne<GameGridManager>(); }
    void drag(const Chain& chain) {
        std::vector<Vec2> way;
        for (Cell cell : chain.cells) way.push_back(placeOnScreen(game()->grid->Elements[cell]->object()));
        dragOver(game()->grid->Elements[chain.cells[0]]->object(), way);
    }
};

TEST_F(ColourChainTest, TwentyChainsMakeAGame) {
    open("ColorChain", 3, true);
    tapButton("开始");
    runSeconds(0.1);
    const Ref<GameGrid> grid = game()->grid;
    // One tile alone is not a valid chain, so the release uses up no move.
    drag({{{3, 3}}});
    runSeconds(1);
    EXPECT_EQ(game()->counterText->text, "20");

    int score = 0;
    for (int move = 0; move < 20; move++) {
        ASSERT_TRUE(game()->running());
        // The wanted length runs from 2 to 8 and then starts again at 2.
        const Chain chain = someChain(grid->board, 2 + move % 7);
        score += chain.length() * (chain.length() - 1);
        drag(chain);
        // Has to be read before time runs on: after the removal ResetPreview() clears the text.
        EXPECT_TRUE(game()->canvas->TextGameAddScore->text.starts_with("+ "));
        // Removal, fall and refill take 0.4 seconds each, 1.2 at most, so the board is at rest
        // afterwards.
        runSeconds(1.5);
        EXPECT_EQ(game()->counterText->text, toText(19 - move));
        EXPECT_EQ(shell()->score->text, toText(score));
        for (Cell cell : grid->board.cells()) {
            const Ref<Sprite> element = grid->Elements[cell];
            ASSERT_TRUE(element->object().on() && element->color == grid->colors[grid->board[cell]]);
            // Eight cells of size 1 around the origin: cell 0 has its centre at -3.5 and cell 7 at
            // 3.5.
            ASSERT_LT(glm::distance(flat(element->object().position()), Vec2(cell.x, cell.y) - 3.5f), 0.001);
        }
    }
    runSeconds(0.5);
    EXPECT_EQ(shell()->overScore->text, toText(score));
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + toText(score));
    EXPECT_EQ(GameStatic::GameTrainScore, toText(score));
    EXPECT_EQ(LocalPrefs::GetInt("ColorChainHistory"), score);

    tapButton("再玩一次");
    EXPECT_EQ(game()->movesAvailable, 20);
    EXPECT_TRUE(GameStatic::IsGameMain);
    tapButton("BtnSetting");
    tapButton("BtnHome");
    EXPECT_EQ(sceneName(), "ColorChain");
}

}  // namespace match::colour_chain
