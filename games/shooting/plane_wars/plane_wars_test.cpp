/*
 * Plays rounds in the opened scenes by taps, gamepad and moved objects, and checks levels,
 * scoring, the end, the boss's patrol and the headset scene. The helpers find planes and bullets
 * by name among the children of PerfabManager, and shootDown() clears the field so that the
 * child's bullets meet their enemy.
 */
#include "games/shooting/plane_wars/plane_wars.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace shooting::plane_wars {

class PlaneWarsTest : public GameTest {
protected:
    Ref<PlaneWars_GameManager> game() { return findOne<PlaneWars_GameManager>(); }
    Object& plane() { return game()->planeWars->object(); }
    std::string score() { return shell()->score->text; }

    std::vector<Ref<Object>> flying(const std::string& name) {
        std::vector<Ref<Object>> all;
        for (auto& one : game()->PerfabManager->children())
            if (one->on() && one->name == name) all.push_back(one);
        return all;
    }
    Ref<Object> first(const std::string& name) {
        waitUntil([&] { return !flying(name).empty(); });
        return flying(name).front();
    }
    // Loops until the enemy is off, since it may take several hits. Each turn puts the plane
    // straight below it and holds it at a height of 3 or less, so that bullets reach it though it
    // keeps flying.
    void shootDown(const Ref<Object>& enemy) {
        while (enemy->on()) {
            for (auto& one : game()->PerfabManager->children())  // nothing else is in the way
                if (one != enemy && one->name != "PlayerBullet") one->setOn(false);
            const Vec3 place = enemy->position();
            plane().setPosition(Vec3(place.x, plane().position().y, 0));
            enemy->setPosition(Vec3(place.x, std::min(place.y, 3.0f), 0));
            runSeconds(0.1);
        }
    }
};

TEST_F(PlaneWarsTest, LevelsDifferInShotsSpeedAndHits) {
    struct Level {
        size_t shots;
        float speed;
        int hits;
    };
    // The last row opens level 3, which has no settings of its own and must play like level 0.
    for (int level = 0; const Level& its : {Level{1, 1, 1}, {2, 1.5f, 2}, {3, 2, 3}, {1, 1, 1}}) {
        GameStatic::InputModel = level == 3 ? InputModel::Gamepad : InputModel::Keyboard;
        open("PlaneWars", level++);
        waitUntil([&] { return !flying("PlayerBullet").empty(); });
        EXPECT_EQ(flying("PlayerBullet").size(), its.shots);
        const Ref<Object> enemy = first("Small");
        // started() applies the level after the enemy first appears, so a frame has to pass before
        // Speed and Bloom are read.
        runFrame(0.01, false);
        EXPECT_FLOAT_EQ(enemy->get<PlaneWars_Enemy>()->Speed,
                        game()->Enemy1->get<PlaneWars_Enemy>()->Speed * its.speed);
        EXPECT_EQ(enemy->get<PlaneWars_Enemy>()->Bloom, its.hits);
        EXPECT_EQ(LocalPrefs::GetInt("PlaneWarsDifficultyDropdown"), level - 1);
    }
}

TEST_F(PlaneWarsTest, AChildShootsPlanesDownAndLosesAtTheFirstTouch) {
    open("PlaneWars", 3, true);
    tapButton("开始");
    tapButton("简单");
    while (std::stoi(score()) < 3) shootDown(first("Small"));
    plane().setPosition(first("Small")->position());
    waitUntil([&] { return !game()->running(); });
    const std::string atTheEnd = score();
    EXPECT_EQ(GameStatic::GameTrainScore, atTheEnd);
    runSeconds(2);
    EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
    EXPECT_EQ(textAt("Game/Over/Best"), "历史最佳：" + atTheEnd);
    EXPECT_EQ(score(), atTheEnd) << "shots still in flight counted";
}

TEST_F(PlaneWarsTest, ABossFarBeyondTheEdgeComesBack) {
    open("PlaneWars", 0);
    // Without the plane no shot can bring the boss down and no touch can end the round.
    plane().setOn(false);
    const Ref<Object> boss = first("Boss");
    for (float side : {-1.0f, 1.0f}) {
        // One unit outside, on either side in turn, so the boss has to choose its direction by
        // where it is.
        boss->setPosition(Vec3(side * (game()->halfView().x + 1), 2, 0));
        runSeconds(2);
        EXPECT_LT(std::abs(boss->position().x), game()->halfView().x);
    }
}

TEST_F(PlaneWarsTest, HeadsetIsSteeredByGamepadAndBeginsAgain) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    open("PlaneWarsVR", 3);
    input.feed(PadStick{false, {-1, 0}});
    waitUntil([&] { return plane().position().x < -4.4f; });
    waitUntil([&] { return plane().position().x > -0.2f; });  // whoever leaves the view is back in the middle
    input.feed(PadStick{false, {0, 0}});
    EXPECT_TRUE(eyesApart());
    // Clears what came up while the plane was steered, so that the next Small is a fresh one.
    for (auto& one : game()->PerfabManager->children()) one->setOn(false);
    shootDown(first("Small"));
    EXPECT_NE(score(), "0");
    game()->GameOver();
    // game() is checked first, as it can be empty while the round begins again.
    waitUntil([&] { return game() && game()->running(); });
    EXPECT_EQ(score(), "0");
}

}  // namespace shooting::plane_wars
