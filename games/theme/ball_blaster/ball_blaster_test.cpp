#include <climits>

#include "engine/draw/camera.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/theme/ball_blaster/ball_blaster.h"
#include "games/theme/ball_blaster/ball_coin.h"
#include "games/theme/ball_blaster/ball_player.h"
#include "games/theme/ball_blaster/ball_stone.h"

namespace theme::ball_blaster {

TEST(BallBlasterRules, StonesGrowTougherUpToTheLargestNumber) {
    int hp = 10, broken = 1;
    for (int wanted : {11, 13, 16, 20, 25, 31}) EXPECT_EQ(hp = grownHP(hp, broken++, 1, 0.07f), wanted);
    for (auto [count, step] : {std::pair(33, 33), {34, 35}, {66, 67}, {67, 69}, {99, 101}, {100, 103}})
        EXPECT_EQ(grownHP(0, count, 1, 0.07f), step);
    for (int i = 0; i < 50; i++) EXPECT_NEAR(drawHP(11), 14.5, 0.5);
    EXPECT_EQ(grownHP(INT_MAX - 5, 3000, 1000, 0.02f), INT_MAX);
    EXPECT_EQ(drawHP(INT_MAX), INT_MAX);
}

TEST(BallBlasterRules, UpgradesCostAHundredMoreEachTime) {
    float seconds = 0.07f;
    int bought = 0, paid = 0;
    for (Upgrade next; !(next = speedUpgrade(seconds, 0.0005f)).atMost(); seconds -= 0.0005f, bought++) {
        EXPECT_EQ(next.shownLevel(), bought == 0 ? 0 : bought + 1);
        paid += next.price();
    }
    EXPECT_EQ(bought, 100);
    EXPECT_EQ(paid, 495'000);
    for (bought = paid = 0; !powerUpgrade(1 + bought, 1).atMost(); bought++)
        paid += powerUpgrade(1 + bought, 1).price();
    EXPECT_EQ(paid, 49'850'100);
}

class BallBlasterTest : public GameTest {
protected:
    Ball_GameManager& game() { return *Ball_GameManager::Instance; }
    float cannonX() { return game().Player->object().position().x; }
    Vec2 above(float x) { return {mainCamera()->toScreen({x, 0, 0}).x, 100}; }
    void press() {
        runSeconds(0.3);
        input.feed(FingerDown{1, above(0)});
        runSeconds(0.05);
    }
    // Stays under the lowest stone: with the finger down that breaks it, or else gets the cannon hit.
    void chase(float seconds) {
        for (; seconds > 0 && !game().IsGameFinished; seconds -= 0.05f) {
            Vec3 lowest{0, 100, 0};
            for (auto& stone : findAll<Ball_Stone>())
                if (stone->object().position().y < lowest.y) lowest = stone->object().position();
            input.feed(FingerMoved{1, above(lowest.x)});
            runSeconds(0.05);
        }
    }
    void lose() {
        findAll<Ball_Stone>().front()->DisableMovement();
        findAll<Ball_Stone>().front()->object().setPosition(game().Player->object().position());
        runSeconds(0.1);
        ASSERT_TRUE(game().IsGameFinished);
    }
    void shoot(Ref<Ball_Stone> stone, int power) {
        Ref<Ball_Bullet> bullet =
            copy(game().Player->_bulletTemplate, stone->object().position())->get<Ball_Bullet>();
        bullet->ShootPower = power;
        stone->overlapEnter({bullet->object(), *bullet->get<Collider>(), *stone->get<Collider>()});
        destroy(bullet->object());
    }
};

TEST_F(BallBlasterTest, EverySetIsPlayedToItsEndAndKeepsItsOwnData) {
    ServedSkins served;
    for (std::string scene : {"BallBlaster", "ProtectHomeland", "CatCatchFish", "ThemeBallBlaster"}) {
        SCOPED_TRACE(scene);
        open(scene, 3, true);
        runSeconds(1);
        tapButton("开始");
        runSeconds(1);
        EXPECT_EQ(textAt("Coins"), "1K");
        EXPECT_TRUE(findAll<Ball_Stone>().empty()) << "it waits for the first press";
        press();
        chase(1.5f);
        if (scene == "ProtectHomeland" || scene == "CatCatchFish") EXPECT_TRUE(eyesApart({"Base"}));
        chase(600);
        input.feed(FingerUp{1, above(0)});
        ASSERT_TRUE(shell()->overPage->on());
        const int score = std::stoi(GameStatic::GameTrainScore);
        EXPECT_GT(score, 100);
        EXPECT_EQ(LocalPrefs::GetInt(scene + "BestScore"), score);
        EXPECT_GT(LocalPrefs::GetInt(scene + "CoinsCount"), 1000);
        if (scene != "ThemeBallBlaster") continue;
        EXPECT_EQ(LocalPrefs::GetInt("ThemeBallBlasterHistory"), score);
        EXPECT_TRUE(findObject("Keep"));
    }
}

TEST_F(BallBlasterTest, TheCannonIsAsQuickOnASlowMachine) {
    for (int rate : {60, 30, 20}) {
        open("BallBlaster");
        press();
        runSeconds(0.5, 1.0 / rate);
        EXPECT_EQ(findAll<Ball_Bullet>().size(), 10u) << rate;
        input.feed(FingerUp{1, above(0)});
    }
}

TEST_F(BallBlasterTest, StonesComeBySizeAndBreakIntoHalves) {
    open("BallBlaster");
    Ref<Ball_StoneGenerator> generator = findOne<Ball_StoneGenerator>();
    generator->_smallStoneCount = 2;
    generator->_mediumStoneCount = 1;
    std::string order;
    Ref<Ball_Stone> last;
    generator->OnStoneSpawnedEvent.add(*generator, [&](Ball_Stone& stone) {
        order += stone.object().name[0];
        last = stone;
    });
    press();
    input.feed(FingerUp{1, above(0)});
    last->UpdateHP(3);
    shoot(last, 5);
    EXPECT_EQ(shell()->score->text, "3");
    EXPECT_EQ(GameStatic::GameTrainScore, "3") << "also when the course ends before the game";
    EXPECT_EQ(game().data().coins().amount(), 1010);

    while (order.size() < 7) shoot(findAll<Ball_Stone>().front(), INT_MAX);
    EXPECT_EQ(order, "SSSMMBB");
    EXPECT_EQ(last->_childStones[0]->_hp, last->_hp / 2);
    EXPECT_EQ(last->_childStones[1]->_childStones[0]->_hp, last->_hp / 4);
    EXPECT_EQ(findAll<Ball_Stone>().size(), 2u) << "the next waits until one is left";
}

TEST_F(BallBlasterTest, LargeScoresAreShownShortAndReportedInDigits) {
    struct Case {
        std::vector<int> damage;
        const char *reported, *shown, *best;
    };
    for (const Case& one : {Case{{1234}, "1234", "1.2K", "历史最佳：1.2K"},
                            {{}, "0", "0", "历史最佳：1.2K"},
                            {{10'000'000}, "10000000", "10M", "历史最佳：10M"},
                            {{INT_MAX, 7}, "2147483647", "2.147B", "历史最佳：2.147B"}}) {
        open("BallBlaster");
        press();
        input.feed(FingerUp{1, above(0)});
        runSeconds(1);
        for (int damage : one.damage) game().BulletHitStone(damage);
        lose();
        shoot(findAll<Ball_Stone>().front(), 5);
        EXPECT_EQ(GameStatic::GameTrainScore, one.reported);
        EXPECT_EQ(shell()->score->text, one.shown);
        EXPECT_EQ(shell()->overScore->text, one.shown);
        EXPECT_EQ(shell()->overBest->text, one.best);
    }
}

TEST_F(BallBlasterTest, UpgradesAreBoughtBeforeTheGame) {
    LocalPrefs::SetInt("BallBlasterCoinsCount", 199);
    LocalPrefs::SetInt("BallBlasterPower", 1000);
    open("BallBlaster");
    Ref<Ball_UpgradeManager> upgrades = findOne<Ball_UpgradeManager>();
    runSeconds(0.5);
    for (const char* coins : {"199", "99", "99"}) {
        tapOn(upgrades->_speedT->object());
        EXPECT_EQ(textAt("Coins"), coins);
    }
    EXPECT_EQ(upgrades->_speedTab->text, "等级：3");
    EXPECT_EQ(upgrades->_speedT->text, "200");
    EXPECT_EQ(upgrades->_powerTab->text, "等级：Max");
    EXPECT_FALSE(game().IsGameStarted);
    press();
    EXPECT_NEAR(game().Player->_shootSpeed, 0.069f, 1e-6);
    EXPECT_EQ(game().Player->_shootPower, 1000);
    input.feed(FingerMoved{1, {1919, 100}});
    runSeconds(1);
    EXPECT_NEAR(cannonX(), mainCamera()->halfSize().x - 0.6f, 1e-3);
}

TEST_F(BallBlasterTest, ACoinCountsOnceAlsoWhenTheCannonTouchesIt) {
    open("BallBlaster");
    press();
    Ref<Ball_Coin> coin = findAll<Ball_Stone>().front()->_coins[0];
    coin->ThrowThisCoin();
    coin->get<Collider>()->setOn(true);
    coin->object().setPosition(game().Player->object().position());
    runSeconds(0.1);
    EXPECT_FALSE(coin);
    EXPECT_EQ(game().data().coins().amount(), 1005);
}

TEST_F(BallBlasterTest, InAHeadsetTheGamepadDoesAllAndItBeginsAgainByItself) {
    GameStatic::InputModel = InputModel::Gamepad;
    open("BallBlasterVR", 3, true);
    auto hold = [](PadButton button, float seconds) {
        input.feed(PadPlugged{true}, PadPressed{button});
        runSeconds(seconds);
        input.feed(PadReleased{button});
        runSeconds(0.05);
    };
    hold(PadButton::right, 0.05f);
    EXPECT_EQ(LocalPrefs::GetInt("BallBlasterPower"), 2);
    hold(PadButton::south, 0.05f);
    ASSERT_TRUE(game().IsGameStarted);
    hold(PadButton::right, 0.5f);
    EXPECT_GT(cannonX(), 2);
    EXPECT_GT(findAll<Ball_Bullet>().size(), 4u);
    EXPECT_EQ(LocalPrefs::GetInt("BallBlasterPower"), 2);

    lose();
    runSeconds(3.7);
    EXPECT_TRUE(game().IsGameFinished);
    runSeconds(0.5);
    EXPECT_FALSE(game().IsGameFinished);
    EXPECT_TRUE(game().PanelHome->shown());
}

// Also those that break before they are on the screen.
TEST_F(BallBlasterTest, StonesStayBetweenTheWallsAndKeepBouncing) {
    open("BallBlasterVR");
    game().Player->get<Collider>()->setOn(false);
    press();
    input.feed(FingerUp{1, above(0)});
    for (int i = 0; i < 21; i++) shoot(findAll<Ball_Stone>().back(), INT_MAX);
    const float wall = 0.65f * (5 * mainCamera()->aspect() + 0.5f);
    EXPECT_NEAR(mainCamera()->halfSize().x, wall, 1e-3) << "the field fills an eye";
    EXPECT_LT(game().Player->CheckBounds(100), wall - 0.5f) << "the cannon can't hide behind a wall";
    float highest = -10;
    for (int step = 0; step < 600; step++) {
        runSeconds(0.1);
        for (auto& stone : findAll<Ball_Stone>()) {
            ASSERT_LT(std::abs(stone->object().position().x), wall - 1);
            if (step < 500) continue;
            highest = std::max(highest, stone->object().position().y);
            EXPECT_GT(std::abs(stone->get<Body>()->velocity.x), 1);
        }
    }
    EXPECT_NEAR(highest - game().Player->object().position().y, 7.5, 1.5);
}

}  // namespace theme::ball_blaster
