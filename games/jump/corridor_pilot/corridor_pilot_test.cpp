#include "games/jump/corridor_pilot/corridor_pilot.h"

#include "core/tools/utility_tool.h"
#include "engine/physics/collider3d.h"
#include "games/jump/corridor_pilot/doors.h"
#include "games/kit/game_test.h"
#include "games/kit/test_thumb.h"

namespace jump::corridor_pilot {

class CorridorPilotTest : public GameTest {
protected:
    Ref<ESPGameController> game() { return findOne<ESPGameController>(); }
    Ref<ESPPlayerManager> ship() { return findOne<ESPPlayerManager>(); }
    int level() { return game()->levels().level; }

    // A child who looks at the next obstacle and steers to where it is open.
    void fly(double seconds) {
        Thumb thumb;
        for (int frame = 0; frame < int(seconds * 60) && game()->running(); frame++) {
            const float way = openPlace() - ship()->object().position().x;
            if (std::abs(way) > 0.1f) thumb.push({way > 0 ? 1 : -1, 0});
            else thumb.lift();
            runFrame(1.0 / 60, false);
        }
    }
    void copyOntoShip(const Ref<Object>& thing) {
        copy(thing, ship()->object().position());
        runSeconds(0.1);
    }

private:
    float openPlace() {
        const Vec3 place = ship()->object().position();
        std::vector<Bounds> walls;
        for (auto& wall : findAll<BoxCollider3D>(true)) {  // also beams that rest
            if (wall->object().name != "Door" && wall->object().name != "Beam") continue;
            const Vec3 middle = wall->object().position();
            walls.push_back({middle - wall->size / 2.0f, middle + wall->size / 2.0f});
        }
        std::erase_if(walls, [&](const Bounds& wall) {
            return wall.max.z < place.z - 0.7f || wall.min.z > place.z + 6;
        });
        if (walls.empty()) return place.x;
        const float nearest =
            std::ranges::min(walls, {}, [](const Bounds& wall) { return wall.min.z; }).min.z;
        float best = place.x, least = 100;
        for (float x = -2.9f; x <= 2.9f; x += 0.1f) {
            const bool open = std::ranges::none_of(walls, [&](const Bounds& wall) {
                return wall.min.z < nearest + 1.5f && x > wall.min.x - 0.6f && x < wall.max.x + 0.6f;
            });
            if (open && std::abs(x - place.x) < least) best = x, least = std::abs(x - place.x);
        }
        return best;
    }
};

TEST_F(CorridorPilotTest, FramesCountMoreFromLevelToLevel) {
    const int points[] = {1, 2, 6, 8, 10, 12, 21, 24, 27, 30};
    for (int level = 1; level <= 10; level++) EXPECT_EQ(pointsAt(level), points[level - 1]) << level;
}

TEST_F(CorridorPilotTest, WhoeverSteersWellReachesTheLastLevel) {
    for (const char* scene : {"CorridorPilotGame", "ZuruvGame", "RiroVedozGame"})
        for (int seed : {1, 2, 3}) {
            seedRandom(uint32_t(seed));
            open(scene);
            fly(150);
            EXPECT_EQ(level(), 10) << scene << ", seed " << seed << ", " << ship()->playerScore;
        }
}

TEST_F(CorridorPilotTest, WhoeverDoesNothingLosesLateAndGetsNoStar) {
    open("CorridorPilotGame");
    const double begun = sceneTime();
    while (game()->running() && sceneTime() < begun + 600) runFrame(1.0 / 60, false);
    ASSERT_FALSE(game()->running());
    EXPECT_GT(sceneTime() - begun, 15);
    const int score = ship()->playerScore;
    runSeconds(2.5);
    EXPECT_LT(ship()->object().position().z, -15);
    EXPECT_FALSE(isShown("Game/Over/Stars"));
    EXPECT_EQ(textAt("Game/Over/Score"), UtilityTool::StringUtility::ToKMB(score));
    EXPECT_EQ(LocalPrefs::GetInt("CorridorPilotGamelastScore"), score);
    EXPECT_EQ(LocalPrefs::GetInt("CorridorPilotGamebestScore"), score);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(CorridorPilotTest, HitsCostAHeartEveryTwoSecondsAndLifeUpsGiveOneBack) {
    open("CorridorPilotGame");
    const Ref<Object> laser = game()->laserArray.back(), lifeUp = game()->helpers.front();
    copyOntoShip(lifeUp);
    EXPECT_EQ(ship()->playerHealth, 3);
    copyOntoShip(laser);
    EXPECT_EQ(ship()->playerHealth, 2);
    EXPECT_TRUE(ship()->reborn);
    copyOntoShip(laser);
    EXPECT_EQ(ship()->playerHealth, 2);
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
    EXPECT_NEAR(ship()->playerScore, score + 60, 5);
    tapKey(Key::r);
    EXPECT_LT(ship()->playerScore, 10);
}

TEST_F(CorridorPilotTest, TheHandLeadsPastDoorsUntilOneIsPassedAndAfterAHit) {
    open("CorridorPilotGame");
    auto seen = [&] { return game()->hand->hand->shown(); };
    waitUntil(seen);
    fly(40);
    EXPECT_FALSE(seen());
    copyOntoShip(game()->laserArray.back());
    waitUntil(seen);
}

TEST_F(CorridorPilotTest, EachEyeGetsItsOwnDoors) {
    for (const char* scene : {"ZuruvGame", "RiroVedozGame"}) {
        open(scene);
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
