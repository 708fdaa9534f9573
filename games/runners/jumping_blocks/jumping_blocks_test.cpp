#include "games/runners/jumping_blocks/jumping_blocks.h"

#include "engine/physics/collider.h"
#include "games/kit/game_test.h"
#include "games/kit/glasses.h"
#include "games/kit/name_has.h"
#include "games/kit/test_play.h"

namespace runners::jumping_blocks {
namespace {

class JumpingBlocksTest : public GameTest {
protected:
    Ref<JumpBGameManager> game() { return findOne<JumpBGameManager>(); }
    Ref<JumpBPlayer> runner() { return findOne<JumpBPlayer>(); }
    int score() { return std::stoi(shell()->score->text); }
    void start(const std::string& scene, int best) {
        LocalPrefs::SetInt(scene + "Best", best);
        open(scene);
    }
    void swipe(float up) { swipeFrom({960, 540}, {0, up}); }
    void make(Move move) { swipe((move == Move::jump) == runner()->IsBot() ? -200 : 200); }
    // What the next obstacle asks for, once it is that near.
    Move moveFor(float reach) {
        constexpr float behind = 0.8f;  // the runner's middle it can still be hit
        const float x = runner()->object().position().x;
        float next = x + reach;
        bool above = false, below = false;
        for (auto& box : findAll<BoxCollider>()) {
            const float at = box->object().position().x;
            if (!nameHas(box->object(), "Obstacle") || at < x - behind || at > next) continue;
            if (at < next) above = below = false;
            next = at;
            (box->offset.y > 0 ? above : below) = true;
        }
        if (!(runner()->IsBot() ? below : above)) return Move::none;
        return above && below ? Move::jump : Move::swap;
    }
    // Sees what is in the way so far ahead; a jump has to wait until it is near.
    void play(double seconds, float sees) {
        for (double end = sceneTime() + seconds; sceneTime() < end && game()->running();) {
            const Move move = moveFor(sees);
            const bool near = move != Move::jump || moveFor(1.7f) == Move::jump;
            if (move != Move::none && near && runner()->IsGrounded()) make(move);
            else runSeconds(1.0 / 60);
        }
    }
};

TEST_F(JumpingBlocksTest, WhoeverDodgesInTimeRunsOnAndTheFirstMistakeEndsIt) {
    for (const char* scene : {"JumpingBlocksGame", "CatRunGame", "BravePathGame"})
        for (float sees : {4.0f, 2.2f}) {
            start(scene, 100);
            play(90, sees);
            ASSERT_TRUE(game()->running()) << scene << " " << sees << ": " << score();
            if (behindGlasses()) {
                // The only thing for one eye, so a twin for the other one joins it.
                Ref<Object> twin = copy(runner()->looks);
                twin->setPosition(runner()->object().position() + Vec3(4, 2, 0));
                giveToEye(*twin, eyeColor(runner()->looks->get<OneEye>()->color == Color::red ? 1 : 0));
                EXPECT_TRUE(eyesApart()) << scene;
                destroy(twin);
            }
            waitUntil([&] { return !game()->running(); });
            const int reached = score();
            EXPECT_GE(reached, 90);
            runSeconds(1.5);
            EXPECT_EQ(shell()->overBest->text, "历史最佳: " + std::to_string(std::max(reached, 100)));
            EXPECT_EQ(GameStatic::GameTrainScore, "0");
            tapButton("再玩一次");
            runSeconds(0.2);
            EXPECT_EQ(score(), 0);
            EXPECT_LT(runner()->object().position().x, 2);
            EXPECT_FALSE(runner()->IsDead());
        }
}

TEST_F(JumpingBlocksTest, SwipesTowardsTheBeamSwapAndSwipesAwayJump) {
    start("JumpingBlocksGame", 0);
    runSeconds(0.5);
    const auto height = [&] { return runner()->object().position().y; };
    const float above = height(), below = above - 0.9f - game()->PlatformHeight();
    const struct {
        float way;
        bool bottom, jumps;
    } swipes[] = {{10, false, false}, {-10, false, false}, {0, false, false},  {11, false, true},
                  {-11, true, false}, {-60, true, true},   {60, false, false}, {300, false, true}};
    for (const auto& [way, bottom, jumps] : swipes) {
        swipe(way);
        runSeconds(0.1);
        EXPECT_EQ(runner()->IsBot(), bottom) << way;
        EXPECT_EQ(runner()->IsGrounded(), !jumps) << way;
        if (jumps) EXPECT_GT(bottom ? below - height() : height() - above, 0.5f) << way;
        runSeconds(0.8);
        EXPECT_TRUE(runner()->IsGrounded()) << way;
        EXPECT_NEAR(height(), bottom ? below : above, 0.05f) << way;
    }
}

// Where two parts of the beam meet, the runner touches the next one while it takes off.
TEST_F(JumpingBlocksTest, TwoQuickSwipesMakeOneJumpAlsoAtAJoint) {
    for (int i = 0; i < 12; i++) {
        start("JumpingBlocksGame", 100);
        waitUntil([&] { return runner()->object().position().x > 6.5f + 0.05f * float(i); });
        swipe(200);
        swipe(200);
        runSeconds(0.35);
        EXPECT_LT(runner()->object().position().y, 3) << i;
    }
}

TEST_F(JumpingBlocksTest, ItGrowsFasterForFifteenSecondsAndStandsStillBehindTheSettings) {
    start("JumpingBlocksGame", 100);
    const auto speed = [&] { return runner()->get<Body>()->velocity.x; };
    runSeconds(0.1);
    EXPECT_NEAR(speed(), 2, 0.05f);
    play(7.4, 4);
    EXPECT_NEAR(speed(), 3.5f, 0.1f);
    play(12, 4);
    EXPECT_NEAR(speed(), 5, 0.05f);
    const int before = score();
    const float x = runner()->object().position().x;
    tapButton("BtnSetting");
    runSeconds(5);
    EXPECT_LE(score(), before + 1);
    EXPECT_LT(runner()->object().position().x, x + 3);
}

TEST_F(JumpingBlocksTest, TheMenuLeadsToItsGameAndBack) {
    for (const std::string scene : {"JumpingBlocks", "CatRun", "BravePath"}) {
        open(scene, 3, true);
        tapButton("开始");
        runSeconds(0.5);
        EXPECT_EQ(sceneName(), scene + "Game");
        tapButton("BtnSetting");
        tapButton("BtnHome");
        runSeconds(0.5);
        EXPECT_EQ(sceneName(), scene);
    }
}

}  // namespace
}  // namespace runners::jumping_blocks
