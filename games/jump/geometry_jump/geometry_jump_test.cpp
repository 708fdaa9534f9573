/*
 * Plays whole runs by firing the touch signals or feeding keys, then letting time pass. The
 * helpers open a scene at a level, hide the random diamonds and make one jump at a time. The cases
 * cover scoring and the edge, the climb over gaps, the restart in a headset and the distance
 * between the eyes.
 */
#include "games/jump/geometry_jump/geometry_jump.h"
#include "engine/device/input.h"
#include "games/jump/geometry_jump/chase.h"
#include "games/jump/geometry_jump/player.h"
#include "games/kit/game_test.h"

namespace jump::geometry_jump {

class GeometryJumpTest : public GameTest {
protected:
    void play(const std::string& scene, int level) {
        // Stored before the scene opens, so that the level is there when the game begins.
        LocalPrefs::SetInt("GeometryJumpDiff", level);
        open(scene);
        // A diamond met by chance would change the expected scores.
        for (auto& step : steps()) step->diamond->object().setOn(false);
    }
    std::vector<Ref<GJ_PlatformLogic>>& steps() {
        return findOne<GJ_GameManager>()->obstacleRectangleTemplateList;
    }
    Ref<GJ_PlayerManager> player() { return findOne<GJ_PlayerManager>(); }
    void jump(Signal<>& side) {
        // Comes before the side, as in GJ_InputTouch: the first one starts the run.
        GJ_InputTouch::OnTouchScreen();
        side();
        // Longer than the 0.12 seconds of a jump, so the player has landed when this returns.
        runSeconds(0.2);
    }
};

TEST_F(GeometryJumpTest, JumpsAndGemsScoreUntilTheEdgeComes) {
    play("GeometryJump", 0);
    steps()[2]->ActivateDiamond();
    jump(GJ_InputTouch::OnTouchLeft);
    // One step plus 1 for level 0.
    EXPECT_EQ(shell()->score->text, "2");
    GJ_InputTouch::OnTouchLeft();
    jump(GJ_InputTouch::OnTouchLeft);  // in the air already
    // The second tap is ignored in flight. One landing brings 2 and the diamond 1, so 2 becomes 5.
    EXPECT_EQ(shell()->score->text, "5");
    jump(GJ_InputTouch::OnTouchRight);
    EXPECT_EQ(shell()->score->text, "8");
    // Jumps of 1, 1 and 2 steps make 4 steps of 3 units.
    EXPECT_NEAR(player()->object().position().x, 12, 1e-4);

    // The open panel holds the edge back, so 20 seconds of standing still do no harm until it is
    // closed.
    findOne<GJ_ContinuousMove>()->PanelSet->setOn(true);
    runSeconds(20);
    EXPECT_FALSE(player()->isGameOver);
    findOne<GJ_ContinuousMove>()->PanelSet->setOn(false);
    runSeconds(20);
    EXPECT_TRUE(shell()->overPage->on());
    EXPECT_EQ(GameStatic::GameTrainScore, "8");
    EXPECT_EQ(LocalPrefs::GetInt("GeometryJumphistory"), 8);
}

TEST_F(GeometryJumpTest, StaircaseCanAlwaysBeClimbed) {
    play("GeometryJump", 1);
    for (int i = 0; i < 300 && !player()->isGameOver; i++) {
        float next = player()->object().position().x + 3;
        // Looks for a shown step 3 units on. If it is missing, the big jump must reach the one
        // behind it, as no two gaps follow each other.
        bool there = std::ranges::any_of(steps(), [&](auto& step) {
            return step->object().on() && std::abs(step->object().position().x - next) < 0.1f;
        });
        jump(there ? GJ_InputTouch::OnTouchLeft : GJ_InputTouch::OnTouchRight);
    }
    EXPECT_FALSE(player()->isGameOver);
    // Fallen steps are used again, so the list stays near the 50 made at the start however far the
    // climb goes.
    EXPECT_LE(steps().size(), 51u);

    play("GeometryJump", 0);  // the first fall is the end, also at the start
    for (auto& step : steps()) step->object().setOn(false);
    jump(GJ_InputTouch::OnTouchLeft);
    EXPECT_TRUE(player()->isGameOver);
    // The jump takes 0.12 seconds and the page waits 0.15 more; together with the 0.2 of jump()
    // this is enough.
    runSeconds(0.1);
    EXPECT_TRUE(shell()->overPage->on());
}

TEST_F(GeometryJumpTest, BeginsAgainInAHeadset) {
    play("FuseGeometryJumpVR", 2);
    for (auto& step : steps()) {
        EXPECT_TRUE(step->Child->color == Color::red || step->Child->color == Color::blue);
        EXPECT_EQ(step->diamond->get<Sprite>()->color, step->Child->color);
    }
    input.feed(KeyPressed{Key::left});
    runSeconds(0.5);
    // The second step lies at 6, so passing 8 takes a third jump from the one key press.
    EXPECT_GT(player()->object().position().x, 8);  // a held key jumps again and again
    input.feed(KeyReleased{Key::left});
    runSeconds(3.9);
    EXPECT_TRUE(shell()->overPage->on());
    runSeconds(3);
    EXPECT_FALSE(shell()->overPage->on());
    EXPECT_TRUE(findOne<GJ_InputTouch>()->IsGame);
}

TEST_F(GeometryJumpTest, KeepsTheEyesApart) {
    for (const char* scene : {"DisGeometryJump", "FuseGeometryJumpVR"}) {
        open(scene, 0);
        runSeconds(1);
        EXPECT_TRUE(eyesApart()) << scene;
    }
}

}  // namespace jump::geometry_jump
