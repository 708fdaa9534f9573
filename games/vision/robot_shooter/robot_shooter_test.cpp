/*
 * Plays whole rounds of the shooter in its own scene, steering and firing by simulated touches and
 * keys. The fixture opens the scene and taps the start button, so a test body begins with the
 * round already running. Robots come and go, so robots() looks them up afresh instead of holding
 * them.
 */
#include "games/vision/robot_shooter/robot_shooter.h"

#include "engine/device/window.h"
#include "engine/draw/eyes.h"
#include "games/kit/game_test.h"
#include "games/kit/test_thumb.h"
#include "games/vision/robot_shooter/robot.h"
#include "games/vision/simultaneous/play_field.h"

namespace vision::robot_shooter {
namespace {

class RobotShooterTest : public GameTest {
protected:
    RobotShooterTest() {
        resizeWindow(1920, 1080);
        open("EliteGunfight");
        tapButton("开始");
    }
    Ref<EliteGunfightManager> game() { return findOne<EliteGunfightManager>(); }
    static std::vector<Ref<EliteGunfightRobot>> robots() { return findAll<EliteGunfightRobot>(); }

    Thumb thumb;
};

TEST_F(RobotShooterTest, TwoThumbsHuntForTwoMinutes) {
    int hits = 0;
    bool looked = false;
    while (game()->running()) {
        const float played = 120 - game()->RemainingTime();
        // One robot for 40 seconds, then two, then three. At 60 seconds the middle is 2.0 and only
        // 2 fits; at 40 it is 1.5, so either count passes at the change.
        if (played < 119) ASSERT_NEAR(robots().size(), 0.5 + played / 40, 0.51);
        if (!looked && eyeOf(*robots()[0]->look) != eyeOf(*game()->get<Sprite>())) {
            EXPECT_TRUE(eyesApart());
            looked = true;
        }
        auto wayTo = [&](const auto& robot) {
            return flat(robot->object().position() - game()->object().position());
        };
        const Vec2 way =
            wayTo(std::ranges::min(robots(), {}, [&](auto& one) { return glm::length(wayTo(one)); }));
        thumb.push(normalized(way));
        // In the last second it no longer fires, as the round could end between the two readings
        // of the score.
        if (glm::length(way) > 0.5f || played > 119) {
            runSeconds(0.1);
            continue;
        }
        const int before = game()->Score();
        tapOn(*findObject("Fire"));
        EXPECT_GT(game()->Score(), before);
        hits++;
    }
    EXPECT_GT(hits, 40);
    EXPECT_EQ(shell()->time->text, "0");
    EXPECT_EQ(LocalPrefs::GetInt("EliteGunfightHistory"), game()->Score());
}

TEST_F(RobotShooterTest, MissesAndFadedRobotsLoseTheGame) {
    // Out of reach, so each shot misses and costs one of the three points.
    robots()[0]->object().setPosition(Vec2(0, 3));
    for (const char* left : {"2", "1", "0"}) {
        EXPECT_TRUE(game()->running());
        tapButton("Fire");
        EXPECT_EQ(shell()->score->text, left);
    }
    tapButton("再玩一次");
    runSeconds(11.8);
    EXPECT_EQ(game()->Score(), 3);
    EXPECT_LT(robots()[0]->look->color.a, 0.15f);
    runSeconds(0.4);
    EXPECT_EQ(game()->Score(), 1);

    tapButton("BtnSetting");
    // The clock stands while the settings are open; 100 seconds of play would have brought more
    // robots.
    runSeconds(100);
    EXPECT_EQ(robots().size(), 1u);
    shell()->settings->setOn(false);
    runSeconds(12);
    EXPECT_FALSE(game()->running());
    EXPECT_EQ(shell()->overScore->text, "-1");
}

TEST_F(RobotShooterTest, RobotsGrowLivelyWithTheScoreAndNothingLeavesTheView) {
    struct Case {
        int score;
        bool slanted, quick;
    };
    // Each pair straddles a border: 11 is the first slanted score, 21 the first quick one.
    for (const Case& one : {Case{10, false, false}, {11, true, false}, {20, true, false}, {21, true, true}}) {
        game()->setScore(one.score);
        Object& robot = robots()[0]->object();
        runSeconds(2.1);
        robot.setPosition(Vec2(0));
        runSeconds(1.0 / 60);
        // It left the origin one frame ago, so its place times 60 is its pace in units a second.
        const Vec2 pace = glm::abs(flat(robot.position())) * 60.0f;
        EXPECT_EQ(pace.y > 0, one.slanted) << one.score;
        EXPECT_EQ(pace.x > 1.001f, one.quick) << one.score;
    }
    game()->setScore(500);
    input.feed(KeyPressed{Key::right}, KeyPressed{Key::up});
    while (game()->running()) {
        runSeconds(0.2);
        for (auto& robot : robots()) ASSERT_TRUE(inView(robot->object()));
    }
    // The keys were never released, so the player ends in the top right corner, half a sprite from
    // both edges.
    EXPECT_TRUE(same(flat(game()->object().position()), viewCorner() - game()->get<Sprite>()->size / 2.0f));
}

}  // namespace
}  // namespace vision::robot_shooter
