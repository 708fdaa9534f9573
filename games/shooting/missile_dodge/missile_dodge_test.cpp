#include "games/shooting/missile_dodge/missile_dodge.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/kit/test_thumb.h"
#include "games/shooting/missile_dodge/plane.h"

namespace shooting::missile_dodge {

class MissileDodgeTest : public GameTest {
protected:
    E_M_GameManager& game() { return *E_M_GameManager::Instance; }
    E_M_PlayerController& plane() { return *E_M_PlayerController::Instance; }
    Vec2 place() { return flat(plane().object().position()); }
    bool over() { return skyduel().state() == E_M_GameState::GameOver; }

    void openEmpty() {  // nothing comes by itself
        open("Skyduel");
        runSeconds(0.3);
        game().stopRoutines();
    }
    Ref<Object> put(const Ref<Object>& source, Vec2 from) { return copy(source, deep(place() + from)); }
    Ref<Object> putMissile(Vec2 from) { return put(game().missiles[0]->object(), from); }

    // Seconds that flights last, the shortest first.
    std::vector<float> flights() {
        std::vector<float> times;
        for (int seed = 1; seed <= 11; seed++) {
            seedRandom(seed);
            open("Skyduel");
            runSeconds(0.3);
            const double start = realTime();
            Thumb thumb;
            while (!over() && realTime() < start + 60) {
                if (auto way = dodge()) thumb.push(*way);
                else thumb.lift();
                runSeconds(0.1);
            }
            times.push_back(float(realTime() - start));
        }
        std::ranges::sort(times);
        return times;
    }
    // Aside, when a missile is just behind.
    std::optional<Vec2> dodge() {
        for (auto& missile : findAll<E_M_MissileController>()) {
            const Vec2 from = place() - flat(missile->object().position()),
                       nose = flat(missile->object().up()), left{-nose.y, nose.x};
            if (glm::length(from) < 3.2f) return glm::dot(from, left) > 0 ? left : -left;
        }
        return std::nullopt;
    }
};

TEST_F(MissileDodgeTest, LastsLongForGoodPilots) {
    EXPECT_GT(flights()[5], 35);
    EXPECT_GT(skyduel().coins(), 10);
}

TEST_F(MissileDodgeTest, EveryThirtyPointsAnotherKindOfMissileComes) {
    for (auto [score, kinds] : {std::pair(29, 1), {30, 2}, {1000, 6}}) {
        openEmpty();
        game().maxActiveMissile = 1000;
        game().minSpamMissileDelay = game().maxSpamMissileDelay = 0.01f;
        plane().isProtectorOn = true;
        skyduel().score = score;
        skyduel().enter(E_M_GameState::Revive);
        game().SetContinueGame();
        std::set<int> seen;
        for (int i = 0; i < 50; i++) {
            runSeconds(0.01);
            for (auto& missile : findAll<E_M_MissileController>()) seen.insert(missile->difficultyIndex);
        }
        EXPECT_EQ(int(seen.size()), kinds) << score;
        EXPECT_LT(*seen.rbegin(), kinds);
    }
}

TEST_F(MissileDodgeTest, TurnsTowardsWhereItWasSteeredLast) {
    openEmpty();
    Thumb thumb;
    thumb.push({1, 0});
    runSeconds(0.1);
    thumb.lift();
    EXPECT_NEAR(plane().get<Body>()->spin, -161.67f * plane().object().up().y, 8);
    runSeconds(3);
    EXPECT_GT(plane().object().up().x, 0.999f);
    EXPECT_NEAR(glm::length(plane().get<Body>()->velocity), 10, 0.01f);
    thumb.push({-1, 0});
    runSeconds(3);
    EXPECT_LT(plane().object().up().x, -0.99f);
}

TEST_F(MissileDodgeTest, AShieldHoldsForItsTimeAndASecondOneAddsNothing) {
    openEmpty();
    put(game().shieldTemplate, {0, 2});
    runSeconds(0.5);
    EXPECT_TRUE(plane().isProtectorOn);
    runSeconds(4);
    Ref<Object> second = put(game().shieldTemplate, {0, 2}), missile = putMissile({0, 0});
    runSeconds(0.5);
    EXPECT_FALSE(second->on() || missile->on() || over());
    runSeconds(2);
    EXPECT_FALSE(plane().isProtectorOn);
    putMissile({0, 0});
    runSeconds(0.3);
    EXPECT_TRUE(over());
}

TEST_F(MissileDodgeTest, MissilesThatMeetBurst) {
    openEmpty();
    Ref<Object> one = putMissile({8, 0}), other = putMissile({8.5f, 0});
    runSeconds(0.1);
    EXPECT_FALSE(one->on() || other->on() || over());
}

TEST_F(MissileDodgeTest, ACoinCountsOnceAndFliesToTheOthers) {
    openEmpty();
    const int coins = skyduel().coins();
    Ref<Object> coin = put(game().coinTemplate, {0, 1});
    runSeconds(0.1);
    EXPECT_EQ(skyduel().coins(), coins + 1);
    EXPECT_TRUE(coin->on());
    runSeconds(3);
    EXPECT_EQ(skyduel().coins(), coins + 1);
    EXPECT_FALSE(coin->on());
}

TEST_F(MissileDodgeTest, TheEndKeepsTheBestScoreAndCountsNothingMore) {
    LocalPrefs::SetInt("SkyduelHistory", 12);
    open("Skyduel");
    runSeconds(0.3);
    skyduel().score = 12;
    putMissile({0, 0});
    Ref<Object> far = putMissile({9, 0});
    runSeconds(0.2);
    ASSERT_TRUE(over());
    EXPECT_FALSE(far->on());
    runSeconds(3);
    EXPECT_EQ(GameStatic::GameTrainScore, "12");
    EXPECT_EQ(textAt("Game/Over/Best"), "历史最佳：12");
    EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
}

TEST_F(MissileDodgeTest, InAHeadsetTheLastArrowGoesOnSteeringAndPlayBeginsAgain) {
    open("SkyduelVR", 3, true);
    runSeconds(0.5);
    const Color night = mainCamera()->background.top;
    tapKey(Key::up);
    tapKey(Key::left);
    EXPECT_EQ(plane().FlyingDirection, Vec2(-1, 1));
    runSeconds(1);
    EXPECT_EQ(plane().FlyingDirection, Vec2(-1, 1));
    EXPECT_EQ(mainCamera()->background.top, night);
    putMissile({0, 0});
    runSeconds(0.2);
    ASSERT_TRUE(over());
    runSeconds(3.5);
    EXPECT_TRUE(over());
    runSeconds(2);
    EXPECT_EQ(skyduel().state(), E_M_GameState::Playing);
}

TEST_F(MissileDodgeTest, UpgradesGrowDearerUntilNothingIsLeft) {
    skyduel().addCoins(100);
    LocalPrefs::SetInt("EM_ST_LEVEL_KEY", 4);
    LocalPrefs::SetInt("EM_TS_LEVEL_KEY", 30);
    open("Skyduel", 3, true);
    tapButton("升级");
    runSeconds(0.5);
    const std::string price = "Upgrades/Shield/BtnUpgrade/Face/Text", level = "Upgrades/Shield/Level";
    EXPECT_EQ(textAt(price), "40");
    tapOn(*findObject("Upgrades/Shield/BtnUpgrade"));
    runSeconds(0.1);
    EXPECT_EQ(textAt(price), "60");
    EXPECT_EQ(textAt(level), "等级: 5");
    EXPECT_EQ(skyduel().coins(), 70);
    EXPECT_FLOAT_EQ(shieldTime.value(), 12.5f);
    EXPECT_FLOAT_EQ(turningSpeed.value(), 500);
    tapOn(*findObject("Upgrades/Turning/BtnUpgrade"));
    EXPECT_EQ(textAt("Upgrades/Turning/Level"), "等级: 30");
    EXPECT_EQ(skyduel().coins(), 70);
}

TEST_F(MissileDodgeTest, TheBoughtPlaneFliesAtOnce) {
    skyduel().addCoins(20);
    open("Skyduel", 3, true);
    for (const char* button : {"飞机库", "BtnNext", "购买", "选择", "开始"}) goOn(button);
    EXPECT_EQ(skyduel().coins(), 0);
    EXPECT_EQ(LocalPrefs::GetInt("EM_PAPERDART"), 1);
    EXPECT_EQ(plane().look->picture, RunnerCharacters::any->characters[1]->get<Sprite>()->picture);
}

}  // namespace shooting::missile_dodge
