/*
 * Plays the scene through swipes and taps while game time runs on in small steps, then compares
 * the board, the score and the pages with what the rules should give. Tests that need a known
 * position replace the board by lay; the others play on whatever rows have risen. Between actions
 * rest waits until the board takes moves again or the game is over, and loseTheGame makes moves
 * until the end page is due.
 */
#include "games/puzzle/mystery_circle/mystery_circle.h"

#include "engine/draw/camera.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/puzzle/mystery_circle/drawn_board.h"

namespace puzzle::mystery_circle {
namespace {

using enum MysteryCircle_GAME_STATE;

class SlidingRows : public GameTest {
protected:
    void start(const std::string& button = "开始") {
        open("MysteryCircle", 3, true);
        game = findOne<MysteryCircle_GameController>();
        game->screen_manager->SkinDro->set(1);
        tapButton(button);
        rest();
    }
    // Two rows wait below, whose blocks stand where nothing falls.
    void lay(Drawing drawing) {
        // Leaves an empty board on which no ordinary rows rise. Each line then pushes the earlier
        // ones up, so the first is the highest: of four lines in all it ends in row 1, of eight in
        // row 5.
        game->ReSetGame(false);
        drawing.insert(drawing.end(), 2, "1122334.");
        for (const std::string& line : drawing) {
            game->well->rise(rowOf(line));
            runSeconds(0.35);
        }
        game->CURRENT_STATE = PLAY;
    }
    void rest() {
        // Gives up after 30 seconds of game time without failing, so the test has to check the
        // state itself where it matters.
        for (int i = 0; i < 300 && game->CURRENT_STATE != PLAY && game->CURRENT_STATE != FINISH; i++)
            runSeconds(0.1);
    }
    void grab(Cell from, float cells) {
        const Vec2 first = pointOnScreen(Vec2(from.x, from.y));
        swipeFrom(first, pointOnScreen(Vec2(from.x + cells, from.y)) - first);
    }
    void slide(Cell from, float cells) {
        grab(from, cells);
        rest();
    }
    void loseTheGame() {
        // Each pass moves the first block that has room, one cell to the left if it can and
        // otherwise to the right. The inner loop walks over a copy, since slide changes the board.
        for (int i = 0; i < 300 && game->CURRENT_STATE == PLAY; i++)
            for (const Block& one : Row(board().blocks())) {
                const auto [first, last] = board().range(one.id);
                if (first == last) continue;
                slide({one.column, one.row}, first < one.column ? -1 : 1);
                break;
            }
        ASSERT_EQ(game->CURRENT_STATE, FINISH);
    }
    // What the child sees is what the rules hold.
    void expectPiecesInPlace() {
        for (const Block& one : board().blocks()) {
            const Vec2 place = flat(game->well->piece(one.id)->object().position());
            EXPECT_LT(glm::distance(place, Vec2(one.column, one.row)), 0.02f) << one.column << "," << one.row;
        }
    }
    const Board& board() { return game->well->board; }
    ScoreBoard& score() { return *game->well->score; }
    bool overPageShown() { return shell()->overPage->on(); }

    Ref<MysteryCircle_GameController> game;
};

TEST_F(SlidingRows, ADragStaysInItsGapAndOnlyARealMoveBringsARow) {
    // Halves go to the even neighbour.
    EXPECT_EQ(Round({2.5f, 3.5f}), (Cell{2, 4}));
    start();
    EXPECT_EQ(LocalPrefs::GetInt("MysteryCircleSkinsDropdown"), 1);
    EXPECT_FALSE(board().isEmptyRow(1));

    lay({"1.2...3.", "1122334."});
    // None of these three is a move: 0.4 of a cell rounds to nothing, column 3 is empty, and row
    // -1 still waits below the board.
    slide({2, 1}, 0.4f);
    slide({3, 1}, 1);
    slide({0, -1}, 1);
    EXPECT_EQ(drawingOf(board()), (Drawing{"#.#...#.", "#######."}));
    // Five cells are asked for, but the block at column 6 stops it at 5. As it did move, a row
    // rises.
    slide({2, 1}, 5);
    EXPECT_EQ(drawingOf(board()), (Drawing{"#....##.", "#######.", "#######."}));
    expectPiecesInPlace();
}

TEST_F(SlidingRows, AStreakMultipliesThePointsUntilAMoveClearsNothing) {
    start();
    lay({"1.......", "1.....2.", "1.....2.", "1122334.", "1122334.", "1122334."});
    // The block drops down the open last column and completes the lowest row: 8 cells at a streak
    // of 1. The next does the same at a streak of 2, for 16. The third move fills no row.
    slide({6, 4}, 1);
    EXPECT_EQ(score().CurrentScore, 8);
    slide({6, 3}, 1);
    EXPECT_EQ(score().CurrentScore, 8 + 16);
    EXPECT_EQ(shell()->score->text, "24");
    EXPECT_EQ(LocalPrefs::GetInt("MysteryCircleBestScore"), 24);
    slide({0, 5}, 1);
    EXPECT_EQ(score().ComboCounter, 0);
}

TEST_F(SlidingRows, ABombClearsTheBoardAndItIsFilledAgain) {
    start();
    lay({"111...2.", "BB11222."});
    grab({6, 1}, 1);
    runSeconds(1.5);
    // The falling block completes the bomb's row, which gives six cells besides the bomb, and the
    // blast takes the three cells above. This is read before the board is filled again, as later
    // rows might add points.
    EXPECT_EQ(score().CurrentScore, 6 + 3);
    rest();
    EXPECT_FALSE(board().isEmptyRow(1));
    expectPiecesInPlace();
}

TEST_F(SlidingRows, ALongStreakEarnsMagnetsThatTakeFiveBlocks) {
    start();
    lay({"......1.", "1122334.", "1122334.", "1122334.", "1122334."});
    tapButton("BtnMagnet");
    runSeconds(0.6);
    EXPECT_EQ(game->magnet->UI_Magnetic_Explain->alpha, 1);

    // The one row cleared next brings the streak to 15.
    score().ComboCounter = 14;
    slide({6, 4}, 1);
    EXPECT_EQ(game->magnet->counter->text, "3");
    const int points = score().CurrentScore;
    const size_t blocks = board().blocks().size();
    tapButton("BtnMagnet");
    // Falls while the first magnet is at work, so it must not cost a second one.
    tapButton("BtnMagnet");
    rest();
    EXPECT_EQ(game->magnet->Item_Magnetic_Total, 2);
    EXPECT_EQ(board().blocks().size(), blocks - 5);
    EXPECT_EQ(score().CurrentScore, points);
    expectPiecesInPlace();

    tapButton("BtnMagnet");
    // Long enough for the magnet to be at work when the restart cuts it short.
    runSeconds(1.2);
    game->screen_manager->OpenPopup();
    tapButton("BtnAgain");
    rest();
    runSeconds(3);
    EXPECT_EQ(game->magnet->counter->text, "0");
    EXPECT_FALSE(shell()->settings->on());
    // Two waiting rows hold at most gridWidth - 1 blocks each. More pieces than that would be
    // leftovers of the interrupted game.
    EXPECT_LE(findAll<Piece>().size(), board().blocks().size() + 2 * (gridWidth - 1));
    expectPiecesInPlace();
}

TEST_F(SlidingRows, AGameGoesOnOnceAndThenEnds) {
    start();
    // Lifts the score above the former best, so that the end page has a new best to show.
    score().ScoreAction(100);
    game->Item_Get_Magnetic();
    loseTheGame();
    EXPECT_TRUE(overPageShown());
    EXPECT_TRUE(game->screen_manager->newBestSign->on());
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(score().CurrentScore));
    // There are magnets by now, so only the state can turn this down.
    game->Item_Magnetic();
    EXPECT_EQ(game->CURRENT_STATE, FINISH);

    runSeconds(0.5);
    tapButton("接着玩");
    runSeconds(5);
    EXPECT_EQ(game->CURRENT_STATE, PLAY);
    EXPECT_TRUE(board().isEmptyRow(4));
    expectPiecesInPlace();

    loseTheGame();
    // The continue is spent, so the blocks are knocked off first and the page comes later.
    EXPECT_FALSE(overPageShown());
    game->DoContinue();
    runSeconds(6);
    EXPECT_EQ(game->CURRENT_STATE, FINISH);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + std::to_string(score().CurrentScore));
    tapButton("再玩一次");
    rest();
    EXPECT_EQ(game->CURRENT_STATE, PLAY);

    loseTheGame();
    runSeconds(0.5);
    tapButton("BtnFinal");
    // Choosing the final end gives up the continue, although it was never used.
    game->DoContinue();
    runSeconds(6);
    EXPECT_TRUE(board().blocks().empty());
    tapButton("BtnHome");
    EXPECT_TRUE(shell()->startPage->on());
}

TEST_F(SlidingRows, TheTutorialInsistsOnItsFourMovesAndThenAGameBegins) {
    start("学一学");
    const Drawing first = drawingOf(board());
    // First the wrong block, then the right one to column 4 instead of 3.
    slide({0, 1}, 3);
    slide({5, 1}, -1);
    EXPECT_EQ(drawingOf(board()), first);

    const struct {
        Cell lit;
        int column;
    } turns[] = {{{5, 1}, 3}, {{0, 1}, 4}, {{2, 1}, 3}, {{6, 4}, 4}};
    for (const auto& [lit, column] : turns) {
        ASSERT_TRUE(game->Tutorial_Flag);
        const Block one = board().block(board().at(lit));
        EXPECT_TRUE(game->well->piece(one.id)->light->object().on());
        EXPECT_EQ(game->magnet->Item_Magnetic_Total, 0);
        // The lit cell may lie inside a wide block, so the distance is counted from the block's
        // leftmost column.
        slide(lit, float(column - one.column));
    }
    EXPECT_FALSE(game->Tutorial_Flag);
    EXPECT_EQ(game->CURRENT_STATE, PLAY);
    // The tutorial's points stay in the best score, while the new game counts from the start.
    EXPECT_LT(score().CurrentScore, score().BestScore);
}

// After the first turn any block may go to the column. Whichever the child takes, the lit one can go there.
TEST_F(SlidingRows, TheTutorialEndsInAGameWhateverIsMoved) {
    start("学一学");
    int strays = 0;
    for (int attempt = 0; attempt < 30; attempt++) {
        SCOPED_TRACE(attempt);
        for (int turn = 0; turn < 4 && game->Tutorial_Flag; turn++) {
            const int column = game->blockDrag->onlyTo.value();
            Row movable;
            for (const Block& one : board().blocks()) {
                const auto [first, last] = board().range(one.id);
                // The same limits that blockDrag applies: the block is not there yet, can get
                // there, and on the first turn starts in the required column.
                if (one.column != column && first <= column && column <= last &&
                    game->blockDrag->onlyFrom.value_or(one.column) == one.column)
                    movable.push_back(one);
            }
            auto lit = [&](const Block& one) { return game->well->piece(one.id)->light->object().on(); };
            ASSERT_EQ(std::ranges::count_if(movable, lit), 1);
            const Block taken = pick(movable);
            strays += !lit(taken);
            slide({taken.column, taken.row}, float(column - taken.column));
            // A stray move can fill the board, and the one continue must then lead back into the
            // tutorial.
            if (game->CURRENT_STATE == FINISH) {
                runSeconds(0.5);
                tapButton("接着玩");
                runSeconds(8);
            }
            ASSERT_EQ(game->CURRENT_STATE, PLAY);
            runSeconds(0.5);
            expectPiecesInPlace();
        }
        ASSERT_FALSE(game->Tutorial_Flag);
        EXPECT_FALSE(overPageShown());
        EXPECT_FALSE(board().isEmptyRow(1));
        game->DoTutorial();
        rest();
    }
    // Makes sure that the random choices did leave the lit block at times.
    EXPECT_GT(strays, 0);
}

}  // namespace
}  // namespace puzzle::mystery_circle
