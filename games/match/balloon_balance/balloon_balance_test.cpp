#include "games/match/balloon_balance/pieces.h"
#include "games/match/balloon_balance/test_player.h"

namespace match::balloon_balance {
namespace {

class BalloonBalance : public BalloonPlayer {
protected:
    Level plain{.loads = {{.mass = 2.7f}}, .balloons = {{-6, 1}, {6, 1}, {8, 1}}};
};

TEST_F(BalloonBalance, EveryLevelIsWonByItsSolution) {
    const auto levels = loadData<std::vector<Level>>("balloon_balance/levels.data");
    ASSERT_EQ(levels->size(), 150u);
    for (int number = 1; const Level& level : *levels) {
        openLevel(number);
        EXPECT_EQ(play(level, level.solution, 0.3), State::won) << number;
        number++;
    }
}

TEST_F(BalloonBalance, AWinOpensTheNextLevel) {
    open("BalanceMaster", 3, true);
    EXPECT_EQ(openTiles(), 3);
    tapButton("3");
    runSeconds(0.1);
    EXPECT_EQ(game().levelTexts[0]->text, "第 3 关");
    const Level& third = (*game().Levels)[2];
    ASSERT_EQ(play(third, third.solution), State::won);
    runSeconds(0.9);
    EXPECT_FALSE(shell()->overPage->on());
    EXPECT_EQ(LocalPrefs::GetInt(unlockKey), 4);
    tapButton("下一关");
    runSeconds(0.1);
    EXPECT_EQ(game().levelTexts[0]->text, "第 4 关");

    openLevel(2);
    game().HandleWin();
    tapButton("BtnRestart");  // before the page
    runSeconds(0.1);
    EXPECT_EQ(game().levelTexts[0]->text, "第 2 关");
    tapButton("BtnSetting");
    tapButton("BtnHome");
    runSeconds(0.1);
    EXPECT_EQ(openTiles(), 4);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");

    openLevel(150);
    game().HandleWin();
    game().Continue();
    game().Continue();  // a second finger
    EXPECT_EQ(BalanceMasterGameControl::LevelNumber, 0);
}

TEST_F(BalloonBalance, WhateverFallsLosesTheLevel) {
    for (LoadKind kind : {LoadKind::cargo, LoadKind::sphere, LoadKind::crate}) {
        Level level = plain;
        level.loads = {{.mass = 1.7f}, {.kind = kind, .x = 2, .mass = 1}};
        openLevel(level);
        findAll<BalanceMasterPhysicsObject>().back()->object().move({3, 0, 0});
        runSeconds(1);
        EXPECT_EQ(game().m_GameState, State::lost);
        game().HandleWin();
        EXPECT_EQ(game().m_GameState, State::lost);
    }
    openLevel(plain);
    ASSERT_EQ(play(plain, {-2.7f, -2}), State::lost);
    runSeconds(1);
    tapButton("再玩一次");
    runSeconds(0.1);
    EXPECT_EQ(game().m_GameState, State::playing);
}

TEST_F(BalloonBalance, ABalloonLiftsOnlyFromWhereItIsLetGo) {
    openLevel(plain);
    runSeconds(0.5);
    const Vec3 rest = game().stage->bar->position();

    // Across the bar and away again.
    drag({placeOf(0), overBar(-2), overBar(2), {4, 3}});
    EXPECT_FALSE(balloon(0)->m_IsAttached);

    // The finger is taken away over it.
    drag({placeOf(0), overBar(2)}, false);
    input.feed(FingerUp{1, input.pointer.position, true});
    runSeconds(0.1);
    EXPECT_FALSE(balloon(0)->m_IsAttached);

    // Held over it: one effect, and the bar lies still.
    runSeconds(1.1);
    drag({placeOf(0), overBar(2) + Vec2(0, 0.3f)}, false);
    runSeconds(0.5);
    EXPECT_TRUE(balloon(0)->m_IsAttached);
    EXPECT_EQ(std::ranges::count_if(rootObjects(), [](auto& one) { return one->name == "Sparkle(Clone)"; }),
              1);
    input.feed(FingerUp{1, input.pointer.position});
    runSeconds(3);
    EXPECT_LT(glm::distance(game().stage->bar->position(), rest), 0.05f);

    // The second one lifts it, and taking that off again lets it sink.
    drag({placeOf(1), overBar(-2)});
    runSeconds(1.5);
    EXPECT_GT(game().stage->bar->position().y, rest.y + 0.3f);
    drag({placeOf(1), {-6, 3}});
    runSeconds(3);
    EXPECT_NEAR(game().stage->bar->position().y, rest.y, 0.1f);
}

TEST_F(BalloonBalance, BladesBurstBalloonsAndBreakTheCargo) {
    Level level = plain;
    level.blades = {{8, 3.5f}, {0, -0.4f}};
    level.solution = {-2.2f, 2.2f};
    openLevel(level);
    drag({placeOf(2), {8, 3}});
    EXPECT_FALSE(balloon(2));
    EXPECT_EQ(game().m_GameState, State::playing);
    drag({placeOf(1), {8, 3}});
    EXPECT_EQ(game().m_GameState, State::lost) << "one alone doesn't lift it";

    openLevel(level);
    EXPECT_EQ(play(level, level.solution), State::lost);
    EXPECT_FALSE(findOne<BalanceMasterCube>());
}

TEST_F(BalloonBalance, WindBlowsBalloonsButNeverOutOfReach) {
    Level level = plain;
    level.winds = {{.at = {8, 1}, .size = {12, 2}}};
    openLevel(level);
    runSeconds(10);
    EXPECT_NEAR(placeOf(0).x, -6, 0.01f);
    EXPECT_NEAR(placeOf(1).x, 9.8f, 0.1f);
}

}  // namespace
}  // namespace match::balloon_balance
