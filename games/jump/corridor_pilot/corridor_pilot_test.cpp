/*
 * Flies the corridor and checks points, levels, hearts, pausing, eye colours and the way from menu
 * to game and back. A simulated thumb steers by what openPlace reads from the colliders ahead. For
 * hits and life-ups, copyOntoShip puts a copy of a template right on the ship instead of waiting
 * for one to roll in.
 */
#include "games/jump/corridor_pilot/corridor_pilot.h"

#include "core/tools/utility_tool.h"
#include "engine/physics/collider3d.h"
#include "games/jump/corridor_pilot/doors.h"
#include "games/jump/rolling_world/test_pilot.h"
#include "games/kit/game_test.h"
#include "games/kit/test_thumb.h"

namespace jump::corridor_pilot {

class CorridorPilotTest : public GameTest {
protected:
    Ref<ESPGameController> game() { return findOne<ESPGameController>(); }
    Ref<ESPPlayerManager> ship() { return findOne<ESPPlayerManager>(); }
    int level() { return game()->levels().level; }

    // A child who looks at the next obstacle and steers to where it is open.
    void fly(double seconds, int slowness = 1) {  // frames from one look to the next
        Thumb thumb;
        playRolling(seconds, slowness, [&] {
            const float here = ship()->object().position().x;
            // With no way past doors and beams it steers for the gap between the doors alone and
            // pulls back; with none there either it keeps its place sideways.
            const auto open = openPlace(true);
            const float way = open.value_or(openPlace(false).value_or(here)) - here;
            const Vec2 push{std::abs(way) > 0.1f ? (way > 0 ? 1 : -1) : 0, open ? 0 : -1};
            if (push != Vec2(0)) thumb.push(push);
            else thumb.lift();
        });
    }
    void copyOntoShip(const Ref<Object>& thing) {
        copy(thing, ship()->object().position());
        // Gives the overlap time to reach the ship before the test looks at its hearts.
        runSeconds(0.1);
    }

private:
    // Nothing when doors and beams leave no way: then the child holds back until the beam rests.
    std::optional<float> openPlace(bool besideBeams) {
        const Vec3 place = ship()->object().position();
        std::vector<Bounds> walls;
        for (auto& wall : findAll<BoxCollider3D>(true)) {
            if (wall->object().name != "Door" && !(besideBeams && wall->object().name == "Beam")) continue;
            const Vec3 middle = wall->object().position();
            const Bounds box{middle - wall->size / 2.0f, middle + wall->size / 2.0f};
            // Counts what reaches into the stretch from 0.7 behind the ship to 6 ahead of it.
            if (box.max.z > place.z - 0.7f && box.min.z < place.z + 6) walls.push_back(box);
        }
        float nearest = 100;
        for (const Bounds& wall : walls) nearest = std::min(nearest, wall.min.z);
        std::optional<float> best;
        for (float x = -2.9f; x <= 2.9f; x += 0.1f) {
            const bool open = std::ranges::none_of(walls, [&](const Bounds& wall) {
                // Only walls that begin within 1.5 of the nearest one matter yet. The 0.6 is room
                // for the ship: a wall from 1 to 3 rules out places between 0.4 and 3.6.
                return wall.min.z < nearest + 1.5f && x > wall.min.x - 0.6f && x < wall.max.x + 0.6f;
            });
            // Of the open places the one nearest to the ship wins; without walls that is about
            // where it is.
            if (open && (!best || std::abs(x - place.x) < std::abs(*best - place.x))) best = x;
        }
        return best;
    }
};

TEST_F(CorridorPilotTest, FramesCountMoreFromLevelToLevel) {
    const int points[] = {1, 2, 6, 8, 10, 12, 21, 24, 27, 30};
    for (int level = 1; level <= 10; level++) EXPECT_EQ(pointsAt(level), points[level - 1]) << level;
}

TEST_F(CorridorPilotTest, AGoodPilotReachesTheLastLevelAndASlowOneTheFourth) {
    // With 24 frames from one look to the next the pilot reacts late, so level 4 is enough there.
    for (const char* scene : {"CorridorPilotGame", "ZuruvGame", "RiroVedozGame"})
        for (auto [slowness, least] : {std::pair(1, 10), {24, 4}}) {
            open(scene);
            fly(150, slowness);
            EXPECT_GE(level(), least) << scene << ", points " << ship()->playerScore;
        }
}

TEST_F(CorridorPilotTest, TheLastHeartEndsItAndTheScoreIsKept) {
    open("CorridorPilotGame");
    // Nobody steers, so the hits use up the hearts by themselves.
    waitUntil([&] { return !game()->running(); });
    const int score = ship()->playerScore;
    // The drift to -16 takes two seconds, so after 2.5 the ship is beyond -15.
    runSeconds(2.5);
    EXPECT_LT(ship()->object().position().z, -15);
    EXPECT_EQ(textAt("Game/Over/Score"), UtilityTool::StringUtility::ToKMB(score));
    EXPECT_EQ(LocalPrefs::GetInt("CorridorPilotGamelastScore"), score);
    EXPECT_EQ(LocalPrefs::GetInt("CorridorPilotGamebestScore"), score);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(CorridorPilotTest, HitsCostAHeartEveryTwoSecondsAndLifeUpsGiveOneBack) {
    open("CorridorPilotGame");
    const Ref<Object> laser = game()->laserArray.back(), lifeUp = game()->helpers.front();
    // At full health a life-up adds nothing, as the hearts are held at 3.
    copyOntoShip(lifeUp);
    EXPECT_EQ(ship()->playerHealth, 3);
    copyOntoShip(laser);
    EXPECT_EQ(ship()->playerHealth, 2);
    EXPECT_TRUE(ship()->reborn);
    copyOntoShip(laser);
    EXPECT_EQ(ship()->playerHealth, 2);
    // A life-up counts even while the ship blinks.
    copyOntoShip(lifeUp);
    EXPECT_EQ(ship()->playerHealth, 3);
    runSeconds(2);
    EXPECT_FALSE(ship()->reborn);
}

TEST_F(CorridorPilotTest, KeysPauseAndBeginAnew) {
    open("CorridorPilotGame");
    runSeconds(1);
    tapKey(Key::p);
    const int score = ship()->playerScore;
    runSeconds(1);
    EXPECT_EQ(ship()->playerScore, score);
    tapKey(Key::p);
    runSeconds(1);
    // The first level gives one point 60 times a second, so a second of play adds about 60.
    EXPECT_NEAR(ship()->playerScore, score + 60, 5);
    shell()->end(0, false);
    runSeconds(2);
    tapKey(Key::r);
    EXPECT_TRUE(game()->running());
    EXPECT_LT(ship()->playerScore, 10);
}

TEST_F(CorridorPilotTest, EachEyeGetsItsOwnDoors) {
    for (const char* scene : {"ZuruvGame", "RiroVedozGame"}) {
        open(scene);
        // Flies beyond the 26.5 seconds after which lasers may come, so they can be among what is
        // compared.
        fly(40);
        EXPECT_TRUE(eyesApart()) << scene;
    }
}

TEST_F(CorridorPilotTest, TheMenuLeadsToItsGameAndBack) {
    for (auto [menu, play] : {std::pair("CorridorPilotMenu", "CorridorPilotGame"),
                              {"ZuruvMenu", "ZuruvGame"},
                              {"RiroVedozMenu", "RiroVedozGame"}}) {
        open(menu);
        tapButton("开始");
        ASSERT_EQ(sceneName(), play);
        waitForPlay();
        tapButton("BtnSetting");
        tapButton("BtnHome");
        EXPECT_EQ(sceneName(), menu);
    }
}

}  // namespace jump::corridor_pilot
