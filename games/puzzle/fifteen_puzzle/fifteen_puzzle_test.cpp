/*
 * Checks that shuffles can be solved and plays the scene by taps, both with the help of a solver.
 * The solver brings home a few tiles at a time by breadth-first search and returns the slides in
 * order. The scene tests then follow the clock closely, since the same tap is taken or refused
 * depending on the moment.
 */
#include "games/puzzle/fifteen_puzzle/fifteen_puzzle.h"

#include <queue>

#include "games/kit/game_test.h"
#include "games/kit/holds.h"
#include "games/kit/test_play.h"

namespace puzzle::fifteen_puzzle {
namespace {

// The tiles to slide, as a person does it: a few go home at a time, and the earlier ones stay.
std::vector<int> wayHome(TileOrder order) {
    // A tile's number is also its home position. The last two tiles of a row go together, as the
    // second rarely gets in once the first is fixed. The last stage has only six cells left, the
    // gap among them.
    const std::vector<std::vector<int>> stages = {{0, 1}, {2, 3},  {4, 5},
                                                  {6, 7}, {8, 12}, {9, 10, 11, 13, 14}};
    std::vector<int> slides, done;
    for (const std::vector<int>& stage : stages) {
        auto placesOf = [&](const TileOrder& one) {
            std::vector<int> places;
            for (int tile : stage) places.push_back(one.positionOf(tile));
            return places;
        };
        // Tiles of later stages are left out of the key. That keeps the first stage to at most 16
        // * 15 * 14 = 3360 states.
        std::set<std::pair<std::vector<int>, int>> seen;
        std::queue<std::pair<TileOrder, std::vector<int>>> open({{order, slides}});
        for (; !open.empty() && placesOf(open.front().first) != stage; open.pop())
            for (int tile = 0; tile < order.tileCount(); tile++) {
                // Tiles of finished stages count as walls.
                if (!open.front().first.moveable(tile) || holds(done, tile)) continue;
                // Copies, so that each tile is tried from the same state.
                auto [next, way] = open.front();
                next.slide(tile);
                way.push_back(tile);
                if (seen.emplace(placesOf(next), next.gap()).second) open.emplace(next, way);
            }
        // No way home: the empty answer makes the caller's check fail.
        if (open.empty()) return {};
        std::tie(order, slides) = open.front();
        done.insert(done.end(), stage.begin(), stage.end());
    }
    return slides;
}

TEST(TileOrder, EveryShuffleCanBeSolved) {
    seedRandom(3);
    for (int i = 0; i < 20; i++) {
        TileOrder order;
        order.shuffle();
        EXPECT_FALSE(order.IsGameOver());
        // The way is worked out once, from the shuffled order, before the first slide changes it.
        for (int tile : wayHome(order)) order.slide(tile);
        EXPECT_TRUE(order.IsGameOver());
    }
}

class SlidingPicture : public GameTest {
protected:
    Ref<Rozorozizad_Grid> game() { return findOne<Rozorozizad_Grid>(); }
    int aTile(bool moveable) {
        int tile = 0;
        while (game()->order.moveable(tile) != moveable) tile++;
        return tile;
    }
    bool moves(int tile) {
        const int before = game()->order.positionOf(tile);
        tapOn(game()->tiles[tile]->object());
        // Compared right after the tap, which works because the order changes when a slide begins,
        // not when it ends.
        return game()->order.positionOf(tile) != before;
    }
};

TEST_F(SlidingPicture, IsSolvedByTapsAndScoresTheSecondsLeft) {
    open("Rozorozizad", 3, true);
    game()->DropdownSkin->set(2);
    tapButton("开始");
    EXPECT_EQ(LocalPrefs::GetInt("RozorozizadSkins"), 2);
    EXPECT_FALSE(moves(aTile(true))) << "during the preview";
    // The shuffle runs from 5.5 to 6 seconds, so this falls inside it, and the next wait ends just
    // after it.
    runSeconds(5.6);
    EXPECT_TRUE(game()->IsStart);
    EXPECT_FALSE(moves(aTile(true))) << "during the shuffle";
    runSeconds(0.5);
    EXPECT_FALSE(moves(aTile(false)));
    EXPECT_TRUE(moves(aTile(true)));
    EXPECT_FALSE(moves(aTile(true))) << "during a slide";

    for (int tile : wayHome(game()->order)) {
        // Longer than the 0.2 seconds of a slide; a quicker tap would be refused.
        runSeconds(0.25);
        ASSERT_TRUE(moves(tile));
    }
    // Covers the last slide and the 1.5 seconds in which the finished picture is admired.
    runSeconds(2);
    const int left = game()->Timer;
    EXPECT_GT(left, 200);
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(left));
    EXPECT_EQ(shell()->overScore->text, "本场得分：" + std::to_string(left));
    EXPECT_EQ(LocalPrefs::GetInt("RozorozizadHistory"), left);
}

TEST_F(SlidingPicture, TheSettingsHoldTheClockAndATimeOutKeepsTheBest) {
    LocalPrefs::SetInt("RozorozizadHistory", 123);
    open("Rozorozizad");
    // The clock has run for about 0.7 seconds, so the first second is not yet taken off.
    runSeconds(6.2);
    shell()->openSettings();
    runSeconds(5);
    EXPECT_EQ(game()->Timer, 300);
    tapButton("继续");
    runSeconds(301, 0.25);
    EXPECT_TRUE(shell()->overPage->on());
    // A time-out scores 0, which must not replace the stored 123.
    EXPECT_EQ(shell()->overScore->text, "本场得分：0");
    EXPECT_EQ(shell()->overBest->text, "历史最佳：123");
}

}  // namespace
}  // namespace puzzle::fifteen_puzzle
