/*
 * Steers the snake through the on-screen buttons, keys and pad, and checks its cells, the score
 * and what is stored. The fixture's eat() plays by itself: it searches from the fruit and presses
 * towards it until the body is long enough. The exact cells expected here depend on the start at
 * (14, 9) heading left, and on each accepted press being one step at once.
 */
#include "games/reaction/greedy_snake/greedy_snake.h"

#include "engine/base/text.h"
#include "games/kit/game_test.h"
#include "games/kit/holds.h"
#include "games/kit/test_play.h"

namespace reaction::greedy_snake {
namespace {

class GreedySnakeTest : public GameTest {
protected:
    GreedyBattle& game() { return *findOne<GreedyBattle>(); }
    Cell head() { return game().body().front(); }
    int score() { return parseInt(shell()->score->text).value_or(-1); }
    void press(Way way) {
        const char* const buttons[] = {"Up", "Down", "Left", "Right"};
        tapOn(*findObject(std::string("Ways/") + buttons[way - up]));
    }
    // By the shortest way around its own body.
    void eat(int fruits) {
        const std::pair<Way, Cell> ways[] = {{up, {0, 1}}, {down, {0, -1}}, {left, {-1, 0}}, {right, {1, 0}}};
        const CellBounds board{18, 18};
        // The snake starts with 3 segments, so this counts fruits since the start of the round.
        // The search is done anew for each step, as the body and the fruit move.
        while (shell()->running() && int(game().body().size()) < 3 + fruits) {
            // The search starts at the fruit and has to reach the head, so the head's own cell
            // must count as free.
            const auto isFree = [&](Cell cell) { return cell == head() || !holds(game().body(), cell); };
            const CellBoard<int> away = searchCells(board, {game().fruit()}, isFree).distances;
            const auto next = std::ranges::find_if(ways, [&](const auto& way) {
                const Cell cell = head() + way.second;
                return board.contains(cell) && away[cell] != CellSearch::unreached &&
                       away[cell] < away[head()];
            });
            // ASSERT_NE leaves only this function, which must return void for it; the test itself
            // goes on.
            ASSERT_NE(next, std::end(ways));
            press(next->first);
        }
    }
};

TEST_F(GreedySnakeTest, ItStepsByItselfAndOnceMoreWithEachPress) {
    for (auto [level, interval] : {std::pair(0, 1.0), {1, 0.75}, {2, 0.5}}) {
        open("GreedyBattle", level);
        waitForPlay();
        runSeconds(0.1);
        const Cell before = head();
        EXPECT_EQ(before, Cell(14, 9));
        runSeconds(interval);
        EXPECT_EQ(head(), before + Cell(-1, 0));
        press(right);  // it can't turn back
        EXPECT_EQ(head(), before + Cell(-1, 0));
        press(left);
        press(up);
        // From (14, 9): the timer leads to (13, 9), left to (12, 9) and up to (12, 10). Down is
        // then ignored as the opposite way, and right leads to (13, 10).
        EXPECT_EQ(head(), before + Cell(-2, 1));
        tapKey(Key::down);
        tapKey(Key::right);
        EXPECT_EQ(head(), before + Cell(-1, 1));
    }
}

TEST_F(GreedySnakeTest, EdgeAndBodyEndIt) {
    open("GreedyBattle", 1);
    waitForPlay();
    // Column 14 to column 0; one more press leaves the board.
    for (int i = 0; i < 14; i++) press(left);
    EXPECT_EQ(head().x, 0);
    EXPECT_TRUE(shell()->running());
    press(left);
    EXPECT_FALSE(shell()->running());
    seedRandom(5);  // no fruit beside the snake
    runSeconds(4);
    waitForPlay();  // it begins anew by itself

    // Three segments can circle in a square of four cells, because the cell ahead is the one that
    // the tail left a step earlier.
    for (Way way : {up, right, down, left}) press(way);  // into cells that were just left
    EXPECT_TRUE(shell()->running());
    eat(4);
    EXPECT_EQ(score(), 8);
    // With 7 segments the same circle closes on the body. A press against the present heading is
    // ignored, so the list is longer than one round.
    for (Way way : {up, left, down, right, up, left, down})
        if (shell()->running()) press(way);
    EXPECT_FALSE(shell()->running());
    EXPECT_TRUE(eyesApart());
    runSeconds(1);
    EXPECT_EQ(GameStatic::GameTrainScore, "8");
    EXPECT_EQ(LocalPrefs::GetInt("GreedyBattleHistory"), 8);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：8");
}

TEST_F(GreedySnakeTest, TheHeadsetKeepsItsOwnLevelAndScore) {
    GameStatic::InputModel = InputModel::Gamepad;
    openAgain("GreedyBattleVR", 1);
    waitForPlay();
    EXPECT_EQ(LocalPrefs::GetInt("GreedyBattleDiffentVR"), 1);
    tapPad(PadButton::up);
    // More steps than the 18 rows of the board allow.
    for (int i = 0; i < 20; i++) tapPad(PadButton::up);
    EXPECT_FALSE(shell()->running());
    runSeconds(1);
    EXPECT_EQ(LocalPrefs::GetInt("GreedyBattleHistoryVR"), score());
}

}  // namespace
}  // namespace reaction::greedy_snake
