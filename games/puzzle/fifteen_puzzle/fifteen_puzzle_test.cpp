#include "games/puzzle/fifteen_puzzle/fifteen_puzzle.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace puzzle::fifteen_puzzle {
namespace {

TEST(TileOrder, EveryShuffleCanBeSolved) {
    seedRandom(3);
    for (int i = 0; i < 20; i++) {
        TileOrder order;
        order.shuffle();
        EXPECT_FALSE(order.IsGameOver());
        for (int tile : order.wayHome()) order.slide(tile);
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
        return game()->order.positionOf(tile) != before;
    }
};

TEST_F(SlidingPicture, IsSolvedByTapsAndScoresTheSecondsLeft) {
    open("Rozorozizad", 3, true);
    game()->DropdownSkin->set(2);
    tapButton("开始");
    EXPECT_EQ(LocalPrefs::GetInt("RozorozizadSkins"), 2);
    EXPECT_FALSE(moves(aTile(true))) << "during the preview";
    runSeconds(5.6);
    EXPECT_TRUE(game()->IsStart);
    EXPECT_FALSE(moves(aTile(true))) << "during the shuffle";
    runSeconds(0.5);
    EXPECT_FALSE(moves(aTile(false)));
    EXPECT_TRUE(moves(aTile(true)));
    EXPECT_FALSE(moves(aTile(true))) << "during a slide";

    for (int tile : game()->order.wayHome()) {
        runSeconds(0.25);
        ASSERT_TRUE(moves(tile));
    }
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
    runSeconds(6.2);
    shell()->openSettings();
    runSeconds(5);
    EXPECT_EQ(game()->Timer, 300);
    tapButton("继续");
    runSeconds(301, 0.25);
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(shell()->overScore->text, "本场得分：0");
    EXPECT_EQ(shell()->overBest->text, "历史最佳：123");
}

}  // namespace
}  // namespace puzzle::fifteen_puzzle
