#include "games/runners/lane_runner/lane_runner.h"

#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"

namespace runners::lane_runner {
namespace {

using Position = ER_Controller::Position;

class LaneRunnerTest : public GameTest {
protected:
    ER_GameController& game() { return *findOne<ER_GameController>(); }
    ER_Controller& runner() { return *game().runner; }
    ER_PatternSystem& road() { return *game().patSysm; }
    bool over() { return game().life <= 0; }
    float x() { return runner().object().position().x; }
    float z() { return runner().object().position().z; }

    void start(const std::string& scene = "LaneRunner") {
        open(scene);
        waitForPlay();
    }

    void put(Thing thing, float x, float z) { copy(road().item_Pref[thing - 1], Vec3(x, 0, z)); }

    // Units to the next obstacle in a lane, and how to pass it.
    std::pair<float, TypeItem> next(float lane) {
        std::pair<float, TypeItem> next{100, TypeItem::Null};
        for (const auto& item : findAll<ER_Item>()) {
            const Vec3 place = item->object().position();
            const float gap = item->get<Collider3D>()->bounds().min.z - z();
            if (item->decreaseLife > 0 && std::abs(place.x - lane) < 0.1f && place.z > z() - 0.5f &&
                gap < next.first)
                next = {gap, item->typeItem};
        }
        return next;
    }
    float lane() { return ER_Controller::laneOf(runner().positionStand); }

    // Looks at the three lanes and swipes in time.
    void run(PlayingHand& hand) {
        auto swipe = [&](Vec2 way) { hand.stroke({{960, 500}, Vec2(960, 500) + way * 120.0f}, 3000); };
        while (hand.looks(0.05f)) {
            const float speed = game().speed, late = hand.kind.late * 1.5f * speed;
            auto [gap, type] = next(lane());
            if (type == TypeItem::Moving_Obstacle && gap < 1.1f * speed + late) {
                float best = 0, side = 0;
                for (float to : {-laneWidth, 0.0f, laneWidth}) {
                    auto [there, how] = next(to);
                    const float room =
                        (how == TypeItem::Moving_Obstacle ? there : there + 12) - std::abs(to - lane()) * 2;
                    if (to != lane() && room > best) best = room, side = to - lane();
                }
                swipe({side > 0 ? 1 : -1, 0});
            } else if (type == TypeItem::Obstacle && gap > 0 && gap < 0.25f * speed + late &&
                       runner().onGround()) {
                swipe({0, 1});
            } else if (type == TypeItem::Obstacle_Roll && gap > -0.3f && gap < 0.25f * speed + late &&
                       !runner().isRoll()) {
                swipe({0, -1});
            }
        }
    }
};

TEST_F(LaneRunnerTest, WhoRunsWellGetsThroughAtAnySpeed) {
    for (int steps : {0, 12, 30}) {
        start();
        game().countAddSpeed = steps;
        game().speed = game().speedHere();
        road().Reseted();
        const double begun = gameTime();
        PlayingHand good({"exact"}, [&] { return gameTime() < begun + 60 && !over(); });
        run(good);
        EXPECT_FALSE(over()) << game().speed << " after " << game().distance;
    }
}

TEST_F(LaneRunnerTest, WhoWaitsIsSoonOverAndTheCoinsCount) {
    start();
    EXPECT_EQ(z(), -5);
    game().speedAddEveryDistance = 20;
    game().addCoins(12.5f);
    waitUntil([&] { return over(); });
    EXPECT_NEAR(game().distance, z(), 0.5f);
    EXPECT_EQ(game().speed, game().starterSpeed + float(int(z() / 20)) * game().speedAdd);
    waitUntil([&] { return shell()->overPage->on(); });
    const std::string coins = std::to_string(int(game().coin));
    EXPECT_EQ(GameStatic::GameTrainScore, coins);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + coins);
    EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
    tapButton("再玩一次");
    waitForPlay();
    EXPECT_EQ(game().coin, 0);
}

TEST_F(LaneRunnerTest, EachThingDoesWhatItShould) {
    struct Case {
        Thing thing;
        Key key;  // pressed before it
        bool ends;
    };
    for (auto [thing, key, ends] : std::initializer_list<Case>{{low, Key::space, true},
                                                               {low, Key::up, false},
                                                               {low, Key::down, true},
                                                               {high, Key::up, true},
                                                               {high, Key::down, false},
                                                               {wall, Key::up, true},
                                                               {wall, Key::right, false}}) {
        start();
        put(thing, 0, thing == wall ? 7 : 5);
        waitUntil([&] { return z() > 3.2f; });
        tapKey(key);
        runSeconds(1.5);
        EXPECT_EQ(over(), ends) << thing << ' ' << int(key);
    }

    // A change of lane ends a roll, and with it what the roll protects from.
    start();
    put(high, 0, 6), put(high, laneWidth, 6);
    waitUntil([&] { return z() > 3.2f; });
    tapKey(Key::down);
    tapKey(Key::right);
    runSeconds(1.5);
    EXPECT_TRUE(over());

    // Whoever bumps into the side of a wall goes back to the lane that it came from.
    start();
    put(wall, laneWidth, 4);
    waitUntil([&] { return z() > 3.8f; });
    tapKey(Key::right);
    runSeconds(0.6);
    EXPECT_FALSE(over());
    EXPECT_EQ(runner().positionStand, Position::Middle);
    EXPECT_NEAR(x(), 0, 0.05f);
}

TEST_F(LaneRunnerTest, PowersWorkForTheirTime) {
    start();
    put(multiplier, 0, 2), put(coin, 0, 4), put(magnet, 0, 6), put(coin, laneWidth, 9);
    runSeconds(2.5);
    EXPECT_EQ(game().coin, 4);  // each counts double, and once
    runner().Multiply(0);
    EXPECT_FALSE(runner().isMultiply());

    runner().JumpDouble(5);
    tapKey(Key::up, 0.3);
    tapKey(Key::up, 0.3);
    EXPECT_GT(runner().object().position().y, 2);
    runSeconds(1.5);

    game().countAddSpeed = 3;
    runner().Sprint(16, 1);
    runner().Sprint(16, 2);
    put(wall, 0, z() + 8);
    runSeconds(1.8);
    EXPECT_FALSE(over());
    EXPECT_EQ(game().speed, 16);
    runSeconds(0.4);
    EXPECT_EQ(game().speed, game().starterSpeed + 3 * game().speedAdd);
}

TEST_F(LaneRunnerTest, InTheHeadsetItBeginsAgainByItself) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    start("LaneRunnerVR");
    tapPad(PadButton::right);
    EXPECT_EQ(runner().positionStand, Position::Right);
    game().addCoins(12.5f);
    game().life = 0;
    runSeconds(1.9);
    EXPECT_EQ(GameStatic::GameTrainScore, "12");
    EXPECT_FALSE(shell()->running());
    runSeconds(2.7);
    EXPECT_TRUE(shell()->running());
}

}  // namespace
}  // namespace runners::lane_runner
