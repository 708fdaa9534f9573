#include "games/physics_drawing/line_driving/line_driving.h"
#include "engine/device/input.h"
#include "engine/physics/collider.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/physics_drawing/line_driving/garage.h"
#include "games/physics_drawing/line_driving/road.h"
#include "games/physics_drawing/line_driving/track.h"

namespace physics_drawing::line_driving {

class LineDrivingTest : public GameTest {
protected:
    void openRun(int difficulty) {
        LocalPrefs::SetInt("LineDrivingDifficulty", difficulty);
        open("LineDrivingGame", difficulty);
        run = findOne<LD_GameController>();
        tank = findOne<LD_FuelManager>();
    }

    // Draws from gap to gap as long as there is a car. A good hand also fetches the fuel between them; that
    // of a small child trembles.
    struct Hand {
        bool fetches;
        float steepest, tremble;
    };
    void play(Hand hand, float seconds) {
        constexpr float ahead = 5, underCar = 0.8f;
        auto rocks = findOne<LD_ObstacleTiling>();
        Vec2 finger{ahead, -2.4f};
        input.feed(FingerDown{0, pointOnScreen(finger)});
        for (float time = 0; time < seconds && run->car; time += 1 / 60.0f) {
            float x = run->car->position().x + ahead, nearest = 1e9f, goal = finger.y;
            auto consider = [&](Vec3 place, float before, float after) {
                if (place.x + after < x || place.x - before > nearest) return;
                nearest = place.x - before;
                goal = place.y - underCar;
            };
            if (hand.fetches)
                for (auto& can : findAll<LD_FuelBoost>()) consider(can->object().position(), 0, 0);
            for (size_t i = 0; i < rocks->obstacleUp.size(); i++)
                consider((rocks->obstacleUp[i]->position() + rocks->obstacleDown[i]->position()) / 2.0f, 2.5f,
                         1.5f);
            goal += hand.tremble * std::sin(time * 5);
            float reach = std::abs(x - finger.x) * hand.steepest;
            finger = {x, finger.y + std::clamp(goal - finger.y, -reach, reach)};
            input.feed(FingerMoved{0, pointOnScreen(finger)});
            runFrame(1 / 60.0, false);
        }
        input.feed(FingerUp{0, pointOnScreen(finger)});
        runSeconds(0.1);
    }

    Ref<LD_GameController> run;
    Ref<LD_FuelManager> tank;
};

TEST_F(LineDrivingTest, CarDrivesAsLongAsItGetsARoad) {
    openRun(0);
    play({false, 0.5f, 0.5f}, 20);
    EXPECT_TRUE(run->car);
    EXPECT_NE(GameStatic::GameTrainScore, "0") << "the host hears of it on the way";

    LocalPrefs::SetInt("LD_Coins", 7);
    LocalPrefs::SetInt("LineDrivingHistory", 50);
    openRun(0);
    play({true, 0.3f, 0}, 20);
    runSeconds(12);  // without a hand
    EXPECT_TRUE(run->PanelOver->on());
    EXPECT_EQ(GameStatic::GameTrainScore, toText(int(run->distance)));
    EXPECT_EQ(LocalPrefs::GetInt("LineDrivingHistory"), int(run->distance));
    EXPECT_GT(run->currentCoins, 0);
    EXPECT_EQ(LocalPrefs::GetInt("LD_Coins"), 7 + run->currentCoins);
}

TEST_F(LineDrivingTest, FuelLastsForWhoeverFetchesIt) {
    int far = 0;
    for (int seed = 1; seed <= 6; seed++) {
        seedRandom(seed);
        openRun(0);
        play({true, 0.3f, 0}, 40);
        far += run->distance > 150;
    }
    EXPECT_GT(far, 3);
}

TEST_F(LineDrivingTest, WaitsForTheFirstPressAndEndsWithoutFuel) {
    openRun(1);
    auto tap = [&](Vec2 place) { holdAt(place, 0.1, 0.1); };
    tap({112, 970});  // the pause button
    EXPECT_EQ(timeScale(), 0);
    run->ResumeButton();
    runSeconds(2);
    EXPECT_NEAR(run->distance, 0, 0.1f);
    EXPECT_EQ(tank->fuelPercent->text, "100%");

    tank->currentFuel = 0.7f;
    // What is fetched counts once, and the tank never holds more than it can.
    Vec3 car = run->car->position();
    for (const Ref<Object>& thing : {findOne<LD_FuelSpawn>()->coin, findOne<LD_FuelSpawn>()->fuel})
        copy(thing, car);
    tap({1000, 100});
    EXPECT_EQ(run->currentCoins, 1);
    EXPECT_EQ(LocalPrefs::GetInt("LD_Coins"), 1);
    EXPECT_NEAR(tank->currentFuel, 0.99f, 0.01f);

    run->cc->speed = 0;
    runSeconds(9);
    EXPECT_TRUE(run->car);
    runSeconds(1.2);
    EXPECT_FALSE(run->car);
    EXPECT_TRUE(run->PanelOver->on());
}

TEST_F(LineDrivingTest, BecomesFasterUntilItsTopSpeed) {
    openRun(0);
    run->cc->speed = -2700;
    for (float speed : {-2900, -3100, -3100}) {
        run->car->move({201, 0, 0});
        run->frame();
        EXPECT_EQ(run->cc->speed, speed);
    }
}

TEST_F(LineDrivingTest, LongStrokesLoseTheirBeginning) {
    openRun(0);
    const auto drawing = findOne<LD_LineCreation>();
    input.feed(FingerDown{0, {400, 500}});
    runFrame(1 / 60.0, false);
    setTimeScale(0);  // the car waits
    const Ref<DrawnStroke> stroke = drawing->stroke;
    for (int i = 1; i < 400; i++) {
        input.feed(FingerMoved{0, {400 + float(i), i % 2 ? 600 : 500}});
        runFrame(1 / 60.0, false);
    }
    EXPECT_EQ(stroke->points.size(), 400u);
    const Vec2 kept = stroke->points[300];
    input.feed(FingerMoved{0, {800, 800}});
    runFrame(1 / 60.0, false);
    EXPECT_EQ(stroke->points.size(), 101u);
    EXPECT_EQ(stroke->points[0], kept);
    EXPECT_EQ(stroke->get<EdgeCollider>()->points, stroke->points);
    EXPECT_EQ(stroke->get<Line>()->points.size(), 101u);
}

TEST_F(LineDrivingTest, GapsWanderButStayWithinReach) {
    openRun(2);
    auto rocks = findOne<LD_ObstacleTiling>();
    findOne<LD_CarFollow>()->setOn(false);
    float lowest = 9, highest = -9;
    for (int i = 0; i < 300; i++) {
        float up = rocks->obstacleUp[0]->position().y, down = rocks->obstacleDown[0]->position().y;
        EXPECT_NEAR(up - down, 9.8f, 1e-3f);
        lowest = std::min(lowest, (up + down) / 2);
        highest = std::max(highest, (up + down) / 2);
        mainCamera()->object().move({rocks->distance, 0, 0});
        runFrame(0.01, false);
    }
    EXPECT_GE(lowest, rocks->middles.x - 1e-3f);
    EXPECT_LE(highest, rocks->middles.y + 1e-3f);
    EXPECT_GT(highest - lowest, 2);
}

TEST_F(LineDrivingTest, ShopSellsWheelsAndPaintForTheNextRun) {
    open("LineDrivingMain", 1);
    auto shop = findOne<LD_WheelChanger>();
    LocalPrefs::SetInt("LD_Coins", shop->wheelsPrice.back() + shop->paintPrice[1] - 1);
    shop->OpenShopPanel();
    EXPECT_EQ(LocalPrefs::GetInt("LD_Owned0"), 1);
    shop->LeftWheelButton();
    EXPECT_EQ(shop->TextPrige->text, toText(shop->wheelsPrice.back()));
    shop->ConfirmWheelButton();
    EXPECT_EQ(shop->TextPrige->text, "定制成功");
    EXPECT_EQ(LocalPrefs::GetInt("LD_Coins"), shop->paintPrice[1] - 1);

    shop->RightPaintButton();
    shop->ConfirmPaintButton();  // one coin is missing
    EXPECT_EQ(shop->TextPrige->text, toText(shop->paintPrice[1]));
    EXPECT_EQ(LocalPrefs::GetInt("LD_SelectedCarIndex"), 0);
    drivingPurse().add(1);
    shop->ConfirmPaintButton();
    EXPECT_EQ(LocalPrefs::GetInt("LD_Coins"), 0);
    EXPECT_EQ(LocalPrefs::GetInt("LD_OwnedPaint1"), 1);

    std::vector<Picture> wheels = shop->wheelSprites, paints = shop->colors;
    shop->OnPlayButtonOnClick();  // at the host's difficulty
    runSeconds(0.1);
    EXPECT_EQ(sceneName(), "LineDrivingGame");
    EXPECT_EQ(LocalPrefs::GetInt("LineDrivingDifficulty"), 1);
    EXPECT_EQ(findObject("Car")->get<Sprite>()->picture, paints[1]);
    EXPECT_EQ(findObject("FrontWheel")->get<Sprite>()->picture, wheels.back());
}

}  // namespace physics_drawing::line_driving
