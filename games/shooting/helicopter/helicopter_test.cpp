#include "games/shooting/helicopter/helicopter.h"

#include "games/kit/game_test.h"
#include "games/kit/played_with.h"
#include "games/kit/test_play.h"
#include "games/shooting/helicopter/enemies.h"
#include "games/shooting/helicopter/things.h"

namespace shooting::helicopter {
namespace {

constexpr double frame = 1.0 / 60;

class HelicopterTest : public GameTest {
protected:
    Helicopter_HGameController& game() { return *Helicopter_HGameController::Instance; }
    Helicopter_PlayerController& player() { return *Helicopter_PlayerController::Instance; }
    float height() { return player().object().position().y; }

    void start() {
        open("HelicopterMaster", 3, true);
        tapButton("开始");
        runSeconds(0.5);
    }
    void hold(bool wanted) {
        if (wanted == down) return;
        down = wanted;
        if (withPad() && wanted) input.feed(PadPressed{PadButton::south});
        else if (withPad()) input.feed(PadReleased{PadButton::south});
        else if (wanted) input.feed(FingerDown{1, {1100, 600}});
        else input.feed(FingerUp{1, {1100, 600}});
    }
    void steerTo(float goal) {
        hold(height() + (down ? 0.4f : -0.2f) < goal);
        runSeconds(frame);
    }
    void setOff() {
        hold(true);
        runSeconds(frame);
        hold(false);
        runSeconds(frame);
    }
    void fight() {
        setOff();
        for (int ticks = 0; ticks < 60 * 200 && !game().GameOver; ticks++) steerTo(goal());
        hold(false);
        runSeconds(2);
    }
    void toLevel(int level) {
        start();
        shell()->nextStage({level, 0});
        runSeconds(0.5);
    }

    Ref<Object> newThief() {
        Ref<Object> thief = copy(game().enemyTemplateT2, game().enemyHolder);
        thief->setOn(true);
        return thief;
    }
    void strike(Object& enemy) {
        Ref<Object> berry = copy(player().bulletTypes[0], enemy.position());
        berry->get<Helicopter_BulletMove>()->damage = 1000;
        berry->setOn(true);
        runSeconds(0.1);
    }
    int beatOne() {
        strike(*newThief());
        return game().GetDataScore;
    }
    // Nobody harms the helicopter meanwhile.
    void waitForLeader(const Ref<Object>& leader) {
        for (int i = 0; i < 200 && !leader->on(); i++) {
            player().HP = 1000;
            runSeconds(1);
        }
    }
    void meetLeader(const Ref<Object>& leader) {
        leader->setOn(true);
        runSeconds(2);
        strike(leader->getBelow<Helicopter_Enemy>()->object());
        EXPECT_EQ(leader->on(), game().GameOver && !game().Win);
    }

    // The height of the nearest thief or leader, or of a friend who comes down.
    float goal() {
        float best = 0, nearest = 100;
        auto consider = [&](Object& thing, float reach) {
            const Vec3 at = thing.position();
            if (!thing.shown() || at.x < -7.5f || at.x + 7 > std::min(reach, nearest)) return;
            nearest = at.x + 7;
            best = at.y;
        };
        consider(*game().parachutist, 4);
        for (auto& enemy : findAll<Helicopter_Enemy>()) consider(enemy->object(), 100);
        return std::clamp(best, -3.8f, 4.5f);
    }

    bool down = false;
};

TEST_F(HelicopterTest, WhoFliesWellGoesOnToTheNextLevelWithScoreAndGrapes) {
    open("HelicopterMaster", 3, true);
    tapOn(*findObject("Game/Start/Pilot"));
    tapButton("开始");
    runSeconds(0.5);
    fight();
    EXPECT_TRUE(game().Win);
    EXPECT_TRUE(shell()->wonSign->on());
    const int score = game().GetDataScore, grapes = game().Coin;
    EXPECT_GT(score, 300);
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(score));
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + std::to_string(score));
    EXPECT_EQ(LocalPrefs::GetFloat("H_COIN"), float(grapes));
    EXPECT_EQ(LocalPrefs::GetInt("rescueLvl1"), game().parachutistAmount == 5);
    runSeconds(4);
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(game().mapLevel, 2);
    EXPECT_EQ(game().GetDataScore, score);
    EXPECT_TRUE(isShown("World/Helicopter/Look/Girl")) << "the chosen pilot flies on";
    open("HelicopterMaster", 3, true);  // another course
    tapButton("开始");
    EXPECT_EQ(game().mapLevel, 1);
    EXPECT_EQ(game().GetDataScore, 0);
}

TEST_F(HelicopterTest, WhoDoesNothingLosesLateAndFindsTheStartPage) {
    start();
    runSeconds(20);
    EXPECT_FALSE(game().StartFire) << "it waits for the first touch";
    setOff();
    runSeconds(15);
    EXPECT_GT(player().HP, 100);
    waitUntil([&] { return shell()->overPage->on(); });
    EXPECT_TRUE(player().Dead);
    EXPECT_FALSE(shell()->wonSign->on());
    runSeconds(4);
    EXPECT_TRUE(isShown("Game/Start"));
}

TEST_F(HelicopterTest, TheSecondTapOnTheStartButtonDoesNotSetOff) {
    open("HelicopterMaster", 3, true);
    tapButton("开始");
    runSeconds(0.15);
    tapAt({960, 300});
    runSeconds(0.5);
    EXPECT_FALSE(game().StartFire);
    setOff();
    EXPECT_TRUE(game().StartFire);
}

// Each event adds the whole sum so far. Whom the helicopter rams counts with the next event.
TEST_F(HelicopterTest, ALongRowOfSuccessesIsWorthMost) {
    start();
    setOff();
    std::vector<int> scores;
    for (int i = 0; i < 3; i++) scores.push_back(beatOne());
    EXPECT_EQ(scores, (std::vector{1, 3, 6}));
    Ref<Object> rammed = newThief();
    rammed->setPosition(player().object().position());
    runSeconds(0.1);
    EXPECT_FALSE(rammed->on());
    EXPECT_EQ(player().HP, 190);
    EXPECT_EQ(game().GetDataScore, 6);
    EXPECT_EQ(beatOne(), 6 + 5);
    Ref<Object> thistle = game().levels[0].obstacles[0];
    thistle->setOn(true);
    thistle->setPosition(player().object().position());
    runSeconds(0.1);
    EXPECT_FALSE(thistle->on());
    EXPECT_EQ(player().HP, 180);
    game().UpdateCoin();
    EXPECT_EQ(LocalPrefs::GetFloat("H_COIN"), float(game().Coin));  // long before the level's end
}

TEST_F(HelicopterTest, GrapesBuyOneLevelOfEachAtATime) {
    struct Case {
        float bank;
        int armor, gun, drones;
        float left;
    };
    for (const Case& one : {Case{999, 1, 1, 1, 999}, Case{1000, 2, 1, 1, 0}, Case{5000, 2, 2, 1, 3000}}) {
        LocalPrefs::SetFloat("H_COIN", one.bank);
        for (const char* key : {"H_ARMOR_LEVEL", "H_PLAYER_GUN_LEVEL", "H_DRONES_LEVEL"})
            LocalPrefs::DeleteKey(key);
        start();
        EXPECT_EQ(LocalPrefs::GetInt("H_ARMOR_LEVEL", 1), one.armor);
        EXPECT_EQ(LocalPrefs::GetInt("H_PLAYER_GUN_LEVEL", 1), one.gun);
        EXPECT_EQ(LocalPrefs::GetInt("H_DRONES_LEVEL"), one.drones);
        EXPECT_EQ(LocalPrefs::GetFloat("H_COIN"), one.left);
        EXPECT_EQ(player().HP, 200);
        EXPECT_FALSE(player().drones1->object().on());
        start();
        EXPECT_TRUE(player().drones1->object().on()) << "it joins at the next start";
        EXPECT_EQ(player().HP, 100 + 100 * one.armor);
    }
}

TEST_F(HelicopterTest, TheFirstOutcomeStands) {
    toLevel(1);
    setOff();
    meetLeader(game().normalBoss);
    player().HP = 10;
    newThief()->setPosition(player().object().position());
    runSeconds(3);
    EXPECT_FALSE(player().Dead);
    EXPECT_TRUE(shell()->wonSign->on());

    toLevel(1);
    setOff();
    player().HP = 10;
    newThief()->setPosition(player().object().position());
    runSeconds(0.1);
    ASSERT_TRUE(player().Dead);
    meetLeader(game().normalBoss);
    EXPECT_FALSE(game().Win);
    runSeconds(2);
    EXPECT_FALSE(shell()->wonSign->on());
}

TEST_F(HelicopterTest, TheLeaderComesWhenTheLastGrapesHavePassed) {
    start();
    auto& level = game().levels[0];
    level.enemyRespawnT1 = level.enemyRespawnT2 = 1;
    setOff();
    constexpr int thieves = 21 + 2;
    waitUntil([&] {
        player().HP = 1000;
        return game().enemyAmount == thieves;
    });
    runSeconds(1 + 4.4);
    EXPECT_FALSE(game().normalBoss->on());
    runSeconds(0.2);
    EXPECT_TRUE(game().normalBoss->on());
}

TEST_F(HelicopterTest, TwoLeadersComeOneAfterTheOther) {
    toLevel(5);
    setOff();
    waitForLeader(game().normalBoss);
    const int before = game().enemyAmount;
    meetLeader(game().normalBoss);
    EXPECT_FALSE(game().Win);
    EXPECT_EQ(game().BossBonus, 0);
    waitForLeader(game().normalBoss2);
    EXPECT_GT(game().enemyAmount, before + 26);
    meetLeader(game().normalBoss2);
    EXPECT_TRUE(game().Win);
}

TEST_F(HelicopterTest, TheLastLevelEndsWithTheBiggestAndLeadsToTheStartPage) {
    toLevel(6);
    setOff();
    for (int round = 0; round < 2; round++)
        for (auto& leader : {game().normalBoss, game().normalBoss2}) {
            waitForLeader(leader);
            meetLeader(leader);
        }
    EXPECT_FALSE(game().Win);
    waitForLeader(game().bigBoss);
    meetLeader(game().bigBoss);
    EXPECT_TRUE(game().Win);
    waitUntil([&] { return shell()->overPage->on(); });
    runSeconds(4);
    EXPECT_TRUE(isShown("Game/Start"));
}

TEST_F(HelicopterTest, InAHeadsetItIsPlayedByGamepadAndBeginsAgain) {
    GameStatic::InputModel = InputModel::Gamepad;
    open("HelicopterMasterVR");
    runSeconds(0.5);
    EXPECT_TRUE(shell()->running());
    fight();
    EXPECT_TRUE(game().Win);
    runSeconds(4);
    EXPECT_EQ(game().mapLevel, 2);
    setOff();
    waitUntil([&] { return shell()->overPage->on(); });
    runSeconds(4);
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(game().mapLevel, 1);
}

}  // namespace
}  // namespace shooting::helicopter
