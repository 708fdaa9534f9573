#include "games/tile_templates/hex_arrows/hex_arrows.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/tile_templates/hex_arrows/level_maker.h"
#include "games/tile_templates/hex_arrows/puzzle_maker.h"
#include "games/tile_templates/hex_arrows/screens.h"

namespace tile_templates::hex_arrows {
namespace {
class HexArrows : public GameTest {
protected:
    static bool won() { return canRead("下一关"); }
    static bool lost() { return canRead("再玩一次"); }
    static Ref<Tile> tileAt(Cell cell) { return board().TilesGrid.Get(cell); }
    static int tiles() { return int(board().Tiles.size()); }

    void play(int index) {
        StrongestLevelController::CurrentLevelIndex = index;
        StrongestUIController::isRestart = true;
        open("HexArrows");
        runSeconds(0.4, 0.1);
    }
    void play(int moves, std::vector<std::string> rows) {
        play(2);
        destroyNow(board().LevelTransform);
        level().LoadLevel(StrongestLevelData({moves, std::move(rows)}));
    }
    static void tap(Cell cell, double thenWait = 1.2) {
        tapOn(board().PlatformsGrid.Get(cell)->object());
        runSeconds(thenWait, 1.0 / 30);
    }
    static void use(const std::string& powerUp, Cell cell, double thenWait = 1.2) {
        tapButton(powerUp);
        tap(cell, thenWait);
    }
    static void playSolution() {
        for (Cell cell : solve(board().LevelData)) {
            for (int i = 0; i < 40 && tileAt(cell) && !tileAt(cell)->CanBeClicked(); i++)
                runFrame(0.1, false);
            tap(cell, tileAt(cell) ? 0 : 0.6);
            while (level().IsAnyTileMoving()) runFrame(0.2, false);
        }
    }
};
}  // namespace

TEST_F(HexArrows, AWinPaysAndOpensTheNextLevel) {
    open("HexArrows");
    tapButton("开始");
    EXPECT_FALSE(canRead("2"));
    tapButton("1");
    runSeconds(0.5);
    EXPECT_TRUE(canRead("第1关"));
    playSolution();
    EXPECT_EQ(LocalPrefs::GetInt("SDLevelId"), 1);
    const int coins = LocalPrefs::GetInt("SDCoinNum");
    EXPECT_NEAR(coins, 29.5, 9.5);
    tapButton("下一关");
    runSeconds(2);
    EXPECT_TRUE(canRead("第2关") && canRead(toText(coins)));
}

TEST_F(HexArrows, TheSolverAndTheBoardAgree) {
    for (int index : {8, 12, 16, 24, 28, 32, 36, 40, 44, 91, 133, 162, 177, levelCount + 3}) {
        play(index);
        playSolution();
        ASSERT_TRUE(won()) << "level " << index + 1;
    }
    tapButton("下一关");
    runSeconds(2);
    EXPECT_TRUE(canRead("开始"));
    EXPECT_EQ(LocalPrefs::GetInt("SDLevelId"), levelCount);
}

TEST_F(HexArrows, ABumpCostsAMoveAndTurnsTheArrowBack) {
    play(2, {"a0 .", "R1 W"});
    tap({0, 0}, 0.05);
    tap({0, 0});  // nothing is taken while it slides
    EXPECT_EQ(level().MovesCount, 1);
    EXPECT_EQ(tileAt({0, 0})->direction, Direction::Up);
    EXPECT_TRUE(same(tileAt({0, 0})->object().position(), Vec3(0)));
    tap({0, 0});
    EXPECT_TRUE(lost());

    GameStatic::IsGameVRPause = true;
    tapButton("再玩一次");
    EXPECT_TRUE(level().IsLevelLoaded && !StrongestUIController::isRestart);
    GameStatic::IsGameVRPause = false;
    tapButton("再玩一次");
    runSeconds(0.2);
    EXPECT_TRUE(canRead("第3关") && !lost());
}

TEST_F(HexArrows, EffectsHoldTheirTiles) {
    play(10, {"a4c1i1 . a3u8 . a3c2 . a0 . a0", ". . . . . . K . W", ". . . . . . K"});
    for (Cell held : {Cell{0, 0}, {2, 0}, {4, 0}}) tap(held, 0);
    EXPECT_EQ(level().MovesCount, 10);
    tap({8, 0});  // a bump thaws nothing
    EXPECT_EQ(tileAt({0, 0})->activeEffects().size(), 2u);
    EXPECT_FALSE(tileAt({0, 0})->Effects[0]->object().shown());
    tap({6, 0}, 2.5);
    EXPECT_TRUE(tileAt({0, 0})->CanBeClicked());  // it lacked fewer keys
    EXPECT_FALSE(tileAt({4, 0})->CanBeClicked());
    EXPECT_FALSE(tileAt({2, 0})->CanBeClicked());
    tap({8, 0});
    EXPECT_TRUE(tileAt({2, 0})->CanBeClicked());
}

TEST_F(HexArrows, TheEndIsFoundWhenTheLastTileComesToRest) {
    for (std::string end : {"S", "B"}) {
        play(2, {"a0 . a3 . a0", "K", "K", "K", "K", end});
        tap({0, 0}, 0);
        tap({2, 0}, 0.3);
        EXPECT_FALSE(lost());
        runSeconds(1);
        EXPECT_TRUE(lost()) << end;
    }
}

TEST_F(HexArrows, ARotatorWaitsForATravellerAndDropsTilesOverTheRim) {
    play(9, {". . . . a0", ". . . . D0", "a2 . . . S", ". . . . K", ". . . . K", ". . . . a3"});
    tap({4, 5}, 0);
    tap({4, 1});
    EXPECT_EQ(level().MovesCount, 8);
    tap({4, 1}, 0);
    tap({4, 1});
    EXPECT_EQ(level().MovesCount, 7);
    EXPECT_EQ(tileAt({4, 0})->direction, Direction::Down);
    EXPECT_TRUE(board().InteractablesGrid.Has({4, 0}) && tileAt({4, 2}));

    play(9, {"a0", "T3"});
    tap({0, 1});
    EXPECT_TRUE(won());
}

TEST_F(HexArrows, PowerUpsCostNoMove) {
    play(9, {"a0 . a0", "b0 . W", "W . c3", "d3 . d3"});
    use("TNT", {0, 0});  // not on a tile
    EXPECT_EQ(LocalPrefs::GetInt("SDPowerUpNum_1"), 3);
    EXPECT_FALSE(game().puController->SelectedPU());
    use("Hammer", {0, 1});
    use("Drill", {0, 1});
    EXPECT_EQ(level().MovesCount, 9);
    tap({0, 0});
    EXPECT_EQ(tiles(), 4);
    use("Hammer", {2, 2});

    // The blast takes a tile in the midst of its bump, and taps count again.
    use("TNT", {2, 2}, 0.7);
    tap({2, 3});
    EXPECT_EQ(tiles(), 2);
    use("Hammer", {2, 0});

    tapButton("Hammer");
    tapButton("BtnBuy");
    EXPECT_TRUE(canRead("x2"));
    LocalPrefs::SetInt("SDCoinNum", 107);
    tapButton("BtnBuy");
    EXPECT_TRUE(canRead("7"));
    use("Hammer", {0, 3});
    EXPECT_TRUE(won());
}

}  // namespace tile_templates::hex_arrows
