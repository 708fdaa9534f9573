/*
 * Tests the rules on small maps, then every stored level with the solver, and at last the scenes
 * themselves by taps, keys and gamepad. The fixtures build on each other: BoxLevels loads the
 * levels, and BoxPushing solves them to know which buttons to tap. The scene tests set the stored
 * level number before they open a scene, because it is read at the start.
 */
#include "games/puzzle/box_pushing/box_pushing.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/puzzle/box_pushing/level_maker.h"

namespace puzzle::box_pushing {
namespace {
constexpr char levelsPath[] = "games/puzzle/box_pushing/levels.data";
}

TEST(BoxRules, StringsAreColumnsAndOneBoxIsPushedAtATime) {
    using enum Warehouse::Step;
    // The first sign lies at (-5, -4). The A is the second sign of the second column and so stands
    // at (-4, -3), with the box above it; the T is the third sign of the third column, at (-3,
    // -2).
    Warehouse house({{"####", "#AB ", "# T#", "####"}});
    EXPECT_EQ(house.ground.size(), 16u);
    EXPECT_EQ(house.tar_pos_list, (std::vector<Cell>{{-3, -2}}));
    EXPECT_EQ(house.step({-1, 0}), refused);
    EXPECT_EQ(house.step({0, 1}), pushed);
    EXPECT_EQ(house.player, (Cell{-4, -2}));
    EXPECT_TRUE(house.IsBox({-4, -1}));
    EXPECT_EQ(house.filledTargets(), 0);
    // Behind the box stands a second box in the one column and a wall in the other.
    for (std::string column : {"ABB T", "AB#T"}) EXPECT_EQ(Warehouse({{column}}).step({0, 1}), refused);
}

class BoxLevels : public GameTest {
protected:
    Data<std::vector<Level>> levels = loadData<std::vector<Level>>(levelsPath);
};

TEST_F(BoxLevels, DISABLED_Write) { writeFile(levelsPath, levelsFile()); }

TEST_F(BoxLevels, EachIsClosedAndSolvedAndNoEasierThanTheOneBefore) {
    ASSERT_EQ(int(levels->size()), levelCount);
    float before = 0;
    for (int i = 0; i < levelCount; i++) {
        Warehouse house(levels->at(i));
        // Whatever is not wall has ground on all four sides. As step() refuses only walls and
        // blocked boxes, a gap in the wall would let the player out.
        for (Cell cell : house.ground)
            for (Cell step : fourSides)
                ASSERT_TRUE(house.IsWall(cell) || std::ranges::count(house.ground, cell + step)) << i;
        EXPECT_EQ(house.filledTargets(), 0);
        const Solution solution = solve(levels->at(i));
        // Half the solution is played and the rest solved anew, so the solver also has to cope
        // with a house in mid-game, where boxes may already be on targets.
        for (size_t k = 0; k < solution.steps.size() / 2; k++) house.step(solution.steps[k]);
        for (Cell step : solve(house).steps) ASSERT_NE(house.step(step), Warehouse::Step::refused) << i;
        EXPECT_TRUE(house.solved() && solution.pushes > 0) << i;
        if (i < 2) continue;  // the two lessons
        // exchange() hands back the hardness of the level before while it stores this one.
        EXPECT_GE(solution.hardness(), std::exchange(before, solution.hardness())) << i;
    }
    // The box has the wall behind it, so the player cannot get there to push it.
    EXPECT_TRUE(solve({{"#####", "#BAT#", "#####"}}).steps.empty());
}

class BoxPushing : public BoxLevels {
protected:
    TXZ_UICanvas& game() { return *findOne<TXZ_UICanvas>(); }
    void tapThrough(int level) {
        for (Cell step : solve(levels->at(level)).steps)
            tapOn(*game().Kong->find(step.x < 0   ? "Left"
                                     : step.x > 0 ? "Right"
                                     : step.y > 0 ? "Up"
                                                  : "Down"));
    }
    void pad(PadButton button) { tapPad(button, 0.1); }
};

TEST_F(BoxPushing, EachSetIsTappedThroughTheLastLevelAndTheFirst) {
    for (auto [scene, key] : {std::pair{"TuiXiang", "TuiXiangLevel"},
                              {"DisTuiXiang", "ILTuiXiangLevel"},
                              {"FuseTuiXiang", "ILTuiXiangLevel"}}) {
        // The last level counts from 0 like the others. Solving it stores levelCount, which is out
        // of range, so the next load shows level 0.
        LocalPrefs::SetInt(key, levelCount - 1);
        open(scene, 3, true);
        tapButton("开始");
        EXPECT_EQ(shell()->score->text, "0/4");
        if (game().keysOnly) EXPECT_TRUE(eyesApart({"Ground"}));
        tapThrough(levelCount - 1);
        // Longer than the cheer of 0.7 seconds, after which the scene loads again.
        runSeconds(1);
        EXPECT_EQ(game().TextGameLevel->text, formatText("关卡 0/{}", levelCount));
        tapThrough(0);
        runSeconds(1);
        EXPECT_EQ(LocalPrefs::GetInt(key), 1);
        EXPECT_TRUE(game().running());
        // Solved levels neither end the game nor score; only GameOver() below does.
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
    }
    game().GameOver(7);
    EXPECT_EQ(shell()->overScore->text, "7");
    EXPECT_EQ(LocalPrefs::GetInt("ILTuiXiangZiHistory"), 7);
}

TEST_F(BoxPushing, ALevelSolvedDuringARestCountsOnce) {
    open("TuiXiang");
    GameStatic::IsGameVRPause = true;
    // The level is stored at once, but the reload waits for the rest to end, however long after
    // the cheer that is.
    tapThrough(0);
    runSeconds(3);
    EXPECT_EQ(LocalPrefs::GetInt("TuiXiangLevel"), 1);
    EXPECT_TRUE(game().warehouse().solved());
    GameStatic::IsGameVRPause = false;
    runSeconds(0.1);
    EXPECT_FALSE(game().warehouse().solved());
    EXPECT_EQ(LocalPrefs::GetInt("TuiXiangLevel"), 1);
}

TEST_F(BoxPushing, OfSeveralKeysOneCounts) {
    LocalPrefs::SetInt("ILTuiXiangLevel", 1);
    GameStatic::InputModel = InputModel::Gamepad;  // these sets take the keys all the same
    open("DisTuiXiang");
    const Cell start = game().warehouse().player;
    // Right is listed before up, so the player goes right, and the key for up is not kept for a
    // later frame.
    input.feed(KeyPressed{Key::up}, KeyPressed{Key::d});
    runSeconds(0.1);
    EXPECT_EQ(game().warehouse().player, (start + Cell{1, 0}));
}

TEST_F(BoxPushing, AHeadsetPlaysAndRestartsByGamepad) {
    GameStatic::InputModel = InputModel::Gamepad;
    // A negative number falls back to level 0, where two pushes to the left win. The first push is
    // undone by the south button, which loads the level again.
    LocalPrefs::SetInt("TuiXiangLevel", -3);
    open("TuiXiangVR", 3, true);
    const Cell start = game().warehouse().player;
    const int skin = game().DropdownSkin->chosen;
    pad(PadButton::left);
    pad(PadButton::south);
    EXPECT_EQ(game().warehouse().player, start);
    pad(PadButton::left);
    pad(PadButton::left);
    runSeconds(1);
    EXPECT_EQ(LocalPrefs::GetInt("TuiXiangLevel"), 1);
    EXPECT_EQ(game().DropdownSkin->chosen, skin);
}

}  // namespace puzzle::box_pushing
