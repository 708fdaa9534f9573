#include "games/vision/bunny_jump/bunny_jump.h"

#include "engine/physics/collider.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::bunny_jump {
namespace {

class BunnyJumpTest : public GameTest {
protected:
    Ref<BunnyHManager> game() { return findOne<BunnyHManager>(); }
    void play() {
        open("BunnyHop");
        tapButton("开始");
    }
    void press(const char* button) { input.feed(FingerDown{2, areaOnScreen(*findObject(button)).center()}); }
    void release() { input.feed(FingerUp{2, Vec2(0)}); }

    Ref<BunnyHProduct> waitForObstacle(float secondsAway) {
        for (; shell()->running(); runSeconds(0.02))
            for (auto& one : findAll<BunnyHProduct>()) {
                const float away = (one->object().position().x - game()->object().position().x) / one->Spend;
                if (away > 0 && away < secondsAway) return one;
            }
        return {};
    }
    void meetObstacle(float secondsAway, bool rightly) {
        Ref<BunnyHProduct> obstacle = waitForObstacle(secondsAway);
        ASSERT_TRUE(obstacle);
        press((obstacle->object().position().y > 0) == rightly ? "BtnSquat" : "BtnJump");
        runSeconds(1.3);
        release();
        runSeconds(0.05);
    }
};

TEST_F(BunnyJumpTest, JumpingAndDuckingScoreAndThreeHitsPayOut) {
    LocalPrefs::SetInt("BHCoin", 7);
    play();
    runSeconds(2.8);
    EXPECT_FALSE(findOne<BunnyHProduct>());
    runSeconds(0.3);
    EXPECT_FLOAT_EQ(findOne<BunnyHProduct>()->Spend, 1.2f);
    runSeconds(9);
    EXPECT_TRUE(eyesApart());

    // A child may be early or late.
    for (int i = 0; i < 30; i++) meetObstacle(i % 2 ? 0.9f : 1.3f, true);
    runSeconds(0.3);
    EXPECT_EQ(game()->Blood(), 3);
    EXPECT_EQ(game()->Score(), 30);
    EXPECT_NEAR(game()->Spend, 2.4f, 1e-4);

    for (int i = 0; i < 3; i++) meetObstacle(0.6f, false);
    EXPECT_TRUE(shell()->overPage->shown());
    EXPECT_EQ(shell()->overBest->text, "历史最佳：30");
    EXPECT_EQ(LocalPrefs::GetInt("BHCoin"), 37);
}

// One each second is then more than a jump for each.
TEST_F(BunnyJumpTest, LateInARunOneJumpHasTimeForTwo) {
    play();
    game()->spawnInterval = 1;
    game()->Spend = 3.6f;
    for (; game()->Score() < 20 && game()->Blood() == 3; runSeconds(0.02))
        for (auto& one : findAll<BunnyHProduct>()) {
            const Vec3 place = one->object().position();
            const float untilHit = (place.x - game()->get<BoxCollider>()->bounds().max.x) / one->Spend;
            if (place.y > 0) one->object().setOn(false);
            else if (untilHit > 0 && untilHit < 0.06f) press("BtnJump"), release();
        }
    EXPECT_EQ(game()->Blood(), 3);
}

TEST_F(BunnyJumpTest, ASquatInTheAirIsIgnoredAndTheSettingsStopEverything) {
    play();
    runSeconds(4);
    tapOn(*findObject("BtnJump"));
    press("BtnSquat");
    runSeconds(1.5);
    release();
    runSeconds(0.1);
    EXPECT_EQ(game()->get<BoxCollider>()->offset.y, 0);

    tapOn(*findObject("BtnJump"));
    shell()->openSettings();
    runSeconds(0.1);
    const Vec3 place = findOne<BunnyHProduct>()->object().position(), bunny = game()->object().position();
    runSeconds(10);
    EXPECT_EQ(findAll<BunnyHProduct>().size(), 1);
    EXPECT_EQ(findOne<BunnyHProduct>()->object().position(), place);
    EXPECT_EQ(game()->object().position(), bunny);
}

TEST_F(BunnyJumpTest, AHundredCoinsBuyABunny) {
    LocalPrefs::SetInt("BHCoin", 99);
    open("BunnyHop");
    tapButton("BtnShop");
    tapButton("BtnBefore");
    tapButton("金币不足");
    EXPECT_EQ(LocalPrefs::GetInt("BHCoin"), 99);
    LocalPrefs::SetInt("BHCoin", 100);
    tapButton("购买");
    tapButton("使用");
    EXPECT_EQ(LocalPrefs::GetInt("BHCoin"), 0);
    EXPECT_EQ(LocalPrefs::GetString("BH_isHave"), "101");
    EXPECT_EQ(LocalPrefs::GetInt("BH_nowGame"), 2);
    tapButton("BtnHome");
    tapButton("开始");
    EXPECT_EQ(game()->picture->picture, findPicture("bunny_jump/king-run"));
}

}  // namespace
}  // namespace vision::bunny_jump
