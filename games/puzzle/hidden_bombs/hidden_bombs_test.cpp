#include "games/puzzle/hidden_bombs/hidden_bombs.h"

#include "engine/ui/image.h"
#include "games/kit/game_test.h"
#include "games/kit/glasses.h"
#include "games/kit/test_play.h"

namespace puzzle::hidden_bombs {
namespace {
using Cells = std::vector<Cell>;

GreateThiefTileGrid gridWith(int columns, int rows, const Cells& bombs) {
    GreateThiefTileGrid grid(columns, rows);
    for (Cell cell : bombs) grid[cell].bomb = true;
    grid.AssignBombNumbers();
    return grid;
}

class HiddenBombs : public GameTest {
protected:
    ~HiddenBombs() override { setAppVolume(1); }

    Ref<GreateThiefGameManager> game() { return findOne<GreateThiefGameManager>(); }
    void tap(Cell cell) { tapOn(game()->tiles[cell]->object()); }
    Cells bombs() {
        return game()->grid.findAll([](const TileState& tile) { return tile.bomb; });
    }
    std::optional<Cell> coveredSafeTile() {
        return game()->grid.find([](const TileState& tile) { return !tile.bomb && !tile.revealed; });
    }
    std::string face(Cell cell) {
        std::string shown;
        for (auto& one : game()->tiles[cell]->TileContent)
            if (one->on()) shown += one->name;
        return shown;
    }
};
}  // namespace

TEST(HiddenBombsRules, TheFloodStopsAtNumbersAndMarks) {
    GreateThiefTileGrid grid = gridWith(5, 2, {{3, 0}, {3, 1}});
    EXPECT_EQ(grid.Reveal({4, 0}), (Cells{{4, 0}}));
    EXPECT_EQ((grid[{4, 0}].ArroundBombNum), 2);
    grid.SwitchFlag({0, 1});
    EXPECT_EQ(grid.Reveal({0, 1}), Cells{});
    EXPECT_EQ(grid.Reveal({0, 0}), (Cells{{0, 0}, {1, 1}, {2, 1}, {2, 0}, {1, 0}}));
    EXPECT_FALSE(grid.SwitchFlag({0, 0}));
    grid.SwitchFlag({0, 1});
    EXPECT_EQ(grid.Reveal({0, 1}), Cells{});  // a question mark
    grid.SwitchFlag({0, 1});
    grid.Reveal({0, 1});
    EXPECT_FALSE(grid.HasRevealedAllSafeTiles());
    grid.Reveal({4, 1});
    EXPECT_TRUE(grid.HasRevealedAllSafeTiles());
}

TEST(HiddenBombsRules, ThereAreAsManyFlagsAsBombs) {
    GreateThiefTileGrid grid = gridWith(3, 1, {{0, 0}});
    EXPECT_TRUE(grid.SwitchFlag({1, 0}));
    EXPECT_FALSE(grid.SwitchFlag({2, 0}));
    EXPECT_TRUE(grid.SwitchFlag({1, 0}));  // the question mark gives it back
    EXPECT_TRUE(grid.SwitchFlag({2, 0}));

    GreateThiefTileGrid crowded(2, 2);
    crowded.AddBombsToGrid(9);
    EXPECT_EQ(crowded.BombTextCount(), 4);
}

TEST_F(HiddenBombs, EachThemeIsWonAndLostAtEachLevel) {
    const struct {
        int side, fewest, most;
    } boards[] = {{8, 7, 11}, {8, 12, 15}, {12, 30, 44}};
    for (const std::string menu : {"BearBomb", "GreateThief", "EscapeTiger"})
        for (int level = 0; level < 3; level++) {
            SCOPED_TRACE(menu + toText(level));
            open(menu, level, true);
            tapButton("开始");
            ASSERT_EQ(sceneName(), menu + "Game");
            EXPECT_GE(int(bombs().size()), boards[level].fewest);
            EXPECT_LE(int(bombs().size()), boards[level].most);
            for (int taps = 0; taps < 144 && coveredSafeTile(); taps++) tap(*coveredSafeTile());
            tap(bombs()[0]);  // too late to do harm
            runSeconds(1.2);
            EXPECT_TRUE(game()->levelCompleteUI->shown());
            EXPECT_FALSE(game()->gameOverUI->shown());

            tapButton("再玩一次");
            runSeconds(0.4);  // or it would be a second tap
            EXPECT_EQ(game()->grid.columns, boards[level].side);
            runSeconds(0.4);  // or it would be a second tap
            tap(bombs()[0]);
            runSeconds(1.2);
            EXPECT_TRUE(game()->gameOverUI->shown());
            tapButton("BtnHome");
            EXPECT_EQ(sceneName(), menu);
        }
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(HiddenBombs, WithoutTheHostsLevelTheChildChooses) {
    open("EscapeTiger", 3, true);
    tapButton("开始");
    tapButton("困难");
    EXPECT_EQ(LocalPrefs::GetInt("GreateThiefLevel"), 2);
    EXPECT_EQ(game()->grid.rows, 12);

    LocalPrefs::SetInt("GreateThiefLevel", 7);
    open("BearBombGame");
    EXPECT_EQ(game()->grid.rows, 5);
    EXPECT_EQ(game()->BombTxt->text, "5");
}

TEST_F(HiddenBombs, AMarkedBombIsSafe) {
    open("BearBombGame", 0);
    const Cell bomb = bombs()[0];
    const int count = int(bombs().size());
    for (auto [shown, left] : {std::pair{"Flag", count - 1}, {"Question", count}}) {
        tapButton("标记");
        tap(bomb);
        tapButton("翻开");
        tap(bomb);
        EXPECT_EQ(face(bomb), shown);
        EXPECT_EQ(game()->BombTxt->text, toText(left));
    }
    tapButton("标记");
    tap(bomb);
    EXPECT_EQ(face(bomb), "Background");
    EXPECT_FALSE(game()->shield->on());
}

TEST_F(HiddenBombs, TheClockRestsInThePauseAndEndsInSeconds) {
    open("BearBombGame", 0);
    game()->elapsedTime = 119.6f;
    EXPECT_EQ(game()->GetTime(), "02:00");

    tapButton("BtnSetting");
    game()->elapsedTime = 64.8f;
    tap(bombs()[0]);
    tapButton("Toggle");
    EXPECT_EQ(appVolume(), 0);
    EXPECT_EQ(game()->elapsedTime, 64.8f);
    const Cell last = *coveredSafeTile();
    for (Cell cell : game()->grid.cells())
        game()->grid[cell].revealed = !game()->grid[cell].bomb && cell != last;
    tapButton("继续");
    game()->elapsedTime = 64.8f;
    tap(last);
    runSeconds(2);
    EXPECT_EQ(game()->timeText->text, "01:05");
    EXPECT_EQ(game()->WinTimeTxt->text, "65");
    tapButton("再玩一次");
    EXPECT_EQ(appVolume(), 1);
}

TEST_F(HiddenBombs, FourInTenPartsAreForTheRedEye) {
    for (const char* scene : {"GreateThiefGame", "EscapeTigerGame"}) {
        open(scene, 2);
        for (int i = 0; i < 8; i++) tap(*coveredSafeTile());
        tapButton("标记");
        tap(bombs()[0]);
        runSeconds(0.5);
        EXPECT_TRUE(eyesApart()) << scene;
        EXPECT_EQ(findObject("Backdrop")->get<Image>()->color, Color::black);
        auto parts = game()->tileContainer->getAllBelow<Image>(true);
        auto red = std::ranges::count_if(parts, [](auto& part) { return part->color == Color::red; });
        EXPECT_NEAR(double(red) / double(parts.size()), 0.4, 0.05);
    }
}

}  // namespace puzzle::hidden_bombs
