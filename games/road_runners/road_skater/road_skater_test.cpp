#include "games/road_runners/road_skater/road_skater.h"
#include "games/kit/runner_shop.h"
#include "games/road_runners/road_kit/levels.h"
#include "games/road_runners/road_kit/road.h"
#include "games/road_runners/road_kit/road_test.h"
#include "games/road_runners/road_skater/test_guide.h"

namespace road_runners::road_skater {

class RoadSkaterTest : public RoadTest<H_S_IngameManager> {
protected:
    H_S_PlayerController& skater() { return *game().skater; }

    void openLevel(int level) {
        LocalPrefs::SetInt("H_S_KESTROVA_SAVED_LEVEL", level);
        open("H_S_Ingame");
    }
    RoadAhead roadAhead() {
        constexpr float farthest = 110;
        RoadAhead found;
        const float z = skater().object().position().z;
        const auto near = [&](const Object& thing) {
            return thing.position().z > z - 5 && thing.position().z < z + farthest;
        };
        for (auto& one : findAll<BoxCollider3D>()) {
            const Object& thing = one->object();
            if ((thing.layer != vehicleLayer && thing.layer != obstacleLayer) || !near(thing)) continue;
            const Ref<H_S_VehicleController> vehicle = thing.get<H_S_VehicleController>();
            found.hazards.push_back({{thing.position().x, thing.position().z},
                                     {one->size.x / 2, one->size.z / 2},
                                     vehicle ? vehicle->speed() : 0});
        }
        for (auto& one : findAll<ItemController>()) {
            const int worth = one->itemType == ItemController::ItemType::COIN ? 1 : 4;
            const Vec3 place = one->object().position();
            if (near(one->object())) found.coins.insert(found.coins.end(), worth, {place.x, place.z});
        }
        return found;
    }
    // Looks ahead by itself, and does what it wanted to do some time ago.
    void ride(PlayingHand& hand, float late, float expected) {
        Guide guide;
        std::deque<bool> wishes(size_t(late / PlayingHand::frame) + 1, false);
        for (bool down = false; hand.plays(); hand.wait(PlayingHand::frame)) {
            guide.look(skater().ride(), skater().speed(), skater().SteeringSpeed, roadAhead(), expected,
                       PlayingHand::frame);
            wishes.push_back(guide.press);
            const bool now = wishes.front();
            wishes.pop_front();
            if (now == std::exchange(down, now)) continue;
            if (now) hand.press({960, 200});
            else hand.letGo();
        }
    }
};

TEST_F(RoadSkaterTest, ALevelIsDrawnFromItsRecord) {
    const H_S_LevelConfiguration usual;
    for (int i = 0; i < 200; i++) {
        const auto roads = drawnRoads(usual);
        EXPECT_TRUE(roads.size() >= 20 && roads.size() < 30);
        for (auto& road : roads)
            EXPECT_TRUE(road.CoinAmount >= 1 && road.CoinAmount < 5 && road.VehicleMovementSpeed >= 10 &&
                        road.VehicleMovementSpeed < 30);
    }
    std::vector<float> row;
    for (int i = 0; i < 5; i++) row.push_back(coinPlace(i));
    EXPECT_EQ(row, (std::vector<float>{0, 2, -2, 4, -4}));
}

TEST_F(RoadSkaterTest, WhoRidesWellWinsEveryLevelAndACleverChildTheFirstOnes) {
    for (int level : {1, 4, 9, 56, 102, 1039}) {  // of all sorts
        const auto proof = [&](float late, float expected, int runs) {
            return prove({.open = [=, this] { openLevel(level); },
                          .play = [=, this](PlayingHand& hand) { ride(hand, late, expected); },
                          .stars = [&] { return stars(); },
                          .hands = std::vector<HandKind>(runs)});
        };
        const LevelProof well = proof(0.1f, 0.1f, 3);
        EXPECT_GE(well.won(), 0.6f) << "level " << level << "\n" << well;
        EXPECT_EQ(road().level(), level % 1039 + 1);
        if (level > 9) continue;
        const LevelProof clumsy = proof(0.35f, 0.1f, 3);
        EXPECT_EQ(clumsy.won(), 1) << "level " << level << "\n" << clumsy;
    }
}

TEST_F(RoadSkaterTest, WhoDoesNothingIsNotOutAtOnceAndWinsNothing) {
    for (int level : {1, 1039}) {
        openLevel(level);
        runSeconds(10);
        EXPECT_FALSE(over()) << level;
        runSeconds(30);
        EXPECT_EQ(stars(), 0) << level;
        EXPECT_TRUE(isShown("Game/Over/Lost"));
        EXPECT_EQ(road().level(), level);
    }
}

TEST_F(RoadSkaterTest, TwoHitsAtOnceCostTwoLivesAndOneTumble) {
    openLevel(50);
    runSeconds(0.5f);
    const auto hit = [&](bool both) {
        const Vec3 here = skater().object().position() * Vec3(1, 0, 1);
        copy(game().obstacles[0], here);
        if (both) copy(game().vehicles[0], here)->get<H_S_VehicleController>()->IsCrashed = true;
        runFrame(0.01, false);
    };
    ASSERT_EQ(skater().lifeAmount, 3);
    hit(true);
    EXPECT_EQ(skater().lifeAmount, 1);
    EXPECT_TRUE(skater().isStopControl);
    const float crashed = skater().ride().place.y;
    waitUntil([&] { return !skater().isStopControl; });
    const Vec3 place = skater().object().position();
    EXPECT_EQ(place.y, 1);
    EXPECT_LT(std::abs(place.x), 0.1f);
    EXPECT_NEAR(place.z, std::nearbyint(crashed), 0.1f);

    hit(false);  // nothing but a wall hurts now
    EXPECT_EQ(skater().lifeAmount, 1);
    runSeconds(2.1f);
    if (!skater().isStopControl) hit(true);
    EXPECT_EQ(skater().lifeAmount, 0);
    waitUntil([&] { return over(); });
    EXPECT_EQ(game().state(), IngameState::GameOver);

    game().SetContinueGame();
    runSeconds(0.2f);
    EXPECT_EQ(skater().lifeAmount, 3);
    EXPECT_TRUE(game().playing() && skater().isFlashing());
}

TEST_F(RoadSkaterTest, TheShieldKnocksVehiclesAwayAndTheMagnetBringsCoins) {
    openLevel(50);
    runSeconds(0.5f);
    const auto put = [&](const Ref<Object>& what, float ahead) {
        return copy(what, skater().object().position() * Vec3(1, 0, 1) + Vec3(0, 0, ahead));
    };
    put(game().shieldItem, 0.5f);
    runSeconds(0.1f);
    EXPECT_TRUE(game().shieldMode->lasts());
    EXPECT_EQ(road().CollectedCoins, 0);
    put(game().magnetItem, 0.5f);
    runSeconds(0.1f);
    EXPECT_EQ(road().CollectedCoins, 1);
    const int owned = road().coins();
    put(game().coinItem, 40)->move({9, 0, 0});
    runSeconds(0.5f);
    EXPECT_GE(road().CollectedCoins, 2);
    EXPECT_GT(road().coins(), owned);

    Ref<H_S_VehicleController> vehicle = put(game().vehicles[0], 1)->get<H_S_VehicleController>();
    vehicle->OnSetup(10);
    runSeconds(0.1f);
    EXPECT_TRUE(vehicle->IsCrashed);
    EXPECT_EQ(skater().lifeAmount, 3);
}

TEST_F(RoadSkaterTest, TrafficSpeedsUpAndSwerves) {
    openLevel(1);
    runSeconds(0.5f);
    const auto drive = [&](float x, float z) {
        Ref<Object> one = copy(game().vehicles[0], Vec3(x, 0, z), turnAbout({0, 1, 0}, 180));
        one->get<H_S_VehicleController>()->OnSetup(10);
        return one->get<H_S_VehicleController>();
    };
    Ref<H_S_VehicleController> free = drive(0, 200);
    runSeconds(0.25f);
    EXPECT_NEAR(free->speed(), 5, 0.7f);
    runSeconds(0.5f);
    EXPECT_EQ(free->speed(), 10);

    copy(game().obstacles[0], free->object().position() - Vec3(0, 0, 21));
    waitUntil([&] { return free->speed() < 10; });
    EXPECT_EQ(free->speed(), 5);
    runSeconds(1.5f);
    EXPECT_GT(std::abs(free->object().position().x), 1);

    for (auto [x, left, right] :
         {std::tuple{-10, false, true}, {-5, true, true}, {5, true, true}, {10, true, false}}) {
        const Ref<H_S_VehicleController> one = drive(float(x), 300);
        EXPECT_EQ(std::pair(one->IsAbleTurningLeft(), one->IsAbleTurningRight()), std::pair(left, right))
            << x;
    }
}

TEST_F(RoadSkaterTest, HomeShopAndPlayLeadThroughLoading) {
    LocalPrefs::SetInt("H_S_KESTROVA_TOTAL_COINS", 100);
    open("H_S_Home", 3, true);
    tapButton("换滑手");
    waitUntil([] { return sceneName() == "H_S_Character"; });
    tapButton("BtnNext");
    runSeconds(0.5f);
    tapButton("购买");
    EXPECT_EQ(road().coins(), 20);
    EXPECT_EQ(LocalPrefs::GetInt("H_S_Cat"), 1);
    tapButton("选择");
    waitUntil([] { return sceneName() == "H_S_Home"; });
    tapButton("开始");
    tapAt({960, 160});  // once more
    waitUntil([] { return sceneName() == "H_S_Ingame"; });
    runSeconds(0.5f);
    EXPECT_EQ(skater().look->getBelow<RunnerCharacter>()->characterName, "Cat");
}

}  // namespace road_runners::road_skater
