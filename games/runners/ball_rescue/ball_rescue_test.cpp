#include "games/runners/ball_rescue/ball_rescue.h"

#include "engine/physics/collider3d.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/runners/ball_rescue/skin_view.h"

namespace runners::ball_rescue {

// ---- What stands on a layer

TEST(BallRescueSpawner, GroupsOfSpikesGrowOverFiveLevels) {
    const std::vector<BallRescueLevelMessage> table{{.level = 5, .jianciduiRange = {1, 2}},
                                                    {.level = 10, .jianciduiRange = {2, 3}}};
    const std::vector<std::pair<int, int>> groups{{0, 1}, {1, 1}, {2, 2}, {4, 2},
                                                  {5, 2}, {7, 2}, {9, 3}, {99, 3}};
    for (auto [level, count] : groups)
        EXPECT_EQ(messageFor(table, level).spikeGroups(level), count) << "level " << level;
}

TEST(BallRescueSpawner, NothingAppearsUnderTheBallAndWhateverFindsNoPlaceIsLeftOut) {
    seedRandom(1);
    const BallRescueSpawnLevel full(
        {.jianciduiRange = {3, 3}, .jianciMaxNum = 4, .wall = true, .locked = true}, 0);
    const LayerPlaces all{{0, 30, 60, 90, 120, 150, 180, -150, -120, -90, -60, -30}, {15, 75}, 100.0f};
    const LayerPlaces near{{-30, 0, 30}, {-15, 15}, 100.0f};
    int spikes = 0, buttons = 0;
    for (int i = 0; i < 300; i++) {
        const LayerFilling filling = full.Spwan(all);
        std::vector<int> taken = filling.spikes;
        taken.insert(taken.end(), filling.coins.begin(), filling.coins.end());
        if (filling.button) taken.push_back(*filling.button);
        for (int point : taken) EXPECT_GT(std::abs(all.points[size_t(point)]), 30);
        EXPECT_EQ(std::set<int>(taken.begin(), taken.end()).size(), taken.size());
        EXPECT_FALSE(filling.wall) << "the nearest place is too near";
        spikes += int(filling.spikes.size());
        buttons += filling.button.has_value();

        const LayerFilling none = full.Spwan(near);
        EXPECT_TRUE(none.spikes.empty() && none.coins.empty() && !none.button && !none.wall);
    }
    EXPECT_GT(spikes, 300);
    EXPECT_GT(buttons, 50);
}

// ---- The game

class BallRescueTest : public GameTest {
protected:
    Ref<BallRescueGamePlay> tower() { return findOne<BallRescueGamePlay>(); }
    Ref<BallRescueBallController> ball() { return tower()->ballController; }
    int layers() { return int(tower()->m_tierList.size()); }
    int points() { return std::stoi(shell()->score->text); }
    int level() { return LocalPrefs::GetInt("BallRescue_CURRENT_LEVEL"); }

    void openLevel(int level) {
        LocalPrefs::SetInt("BallRescue_CURRENT_LEVEL", level);
        BallRescueGameView::m_Reward = false;
        open("BallRescue", 3, true);
        shell()->play();
        runSeconds(0.1);
    }

    // How far it is to the nearest way down, or to the button that opens a lock: to the side on which no wall
    // and the fewest spikes are in the way.
    float goal() {
        const auto angleAt = [](Vec3 place) { return degrees(std::atan2(place.x, place.z)); };
        const auto to = [&](const Object& thing) {
            return angleBetween(angleAt(ball()->object().position()), angleAt(thing.position()));
        };
        if (layers() == 0) return to(tower()->m_LastPlatformObj->m_AnNuiObj->object());
        const BallRescuePlatformObj& top = *tower()->m_tierList.back();
        const auto all = [&](const std::string& name) {
            std::vector<float> ways;
            for (const auto& thing : top.object().children())
                if (thing->name.starts_with(name)) ways.push_back(to(*thing));
            return ways;
        };
        const std::vector<float> spikes = all("ZhangAiWu"), walls = all("Wall");
        const auto otherWay = [](float way) { return way > 0 ? way - 360 : way + 360; };
        const auto inTheWay = [&](const std::vector<float>& things, float way) {
            return float(std::ranges::count_if(things, [&](float there) {
                return std::abs(there * way > 0 ? there : otherWay(there)) < std::abs(way);
            }));
        };
        float best = 0, least = 1e9f;
        for (float nearer : all(top.locked ? "AnNui" : top.isReward ? "Medal" : "Star")) {
            for (float way : {nearer, otherWay(nearer)}) {
                const float cost = std::abs(way) + 150 * inTheWay(spikes, way) + 1000 * inTheWay(walls, way);
                if (cost < least) least = cost, best = way;
            }
        }
        return best;
    }
    // While the ball is in the air the hand brings it under it.
    void play(PlayingHand& hand) {
        while (hand.plays()) {
            hand.waitFor([&] { return ball()->get<Body3D>()->velocity.y > 3; });
            const float way = goal();
            if (std::abs(way) < 4) hand.wait(0.1f);
            else hand.stroke(swipeFor(way), 900);
        }
    }
    std::vector<Vec2> swipeFor(float angle) {
        const Vec2 half{angle / tower()->touch->speed / 2, 0}, middle{960, 300};
        return {middle - half, middle + half};
    }
    // To the end of the tower; whether it was won.
    bool win(HandKind kind = {"exact"}, int seed = 1) {
        const Ref<BallRescueGamePlay> now = tower();
        bool won = false;
        now->won.add(*shell(), [&](bool) { won = true; });
        const double end = realTime() + 150;
        PlayingHand hand(
            kind, [&] { return !won && shell()->running() && realTime() < end; }, seed);
        play(hand);
        return won;
    }
    // The layer under the ball breaks, perfectly or not.
    void breakTop(bool perfect) {
        const Ref<BallRescuePlatformObj> top = tower()->m_tierList.back();
        ball()->broke(top, Vec3(0), perfect);
        runFrame(0.001, false);
    }
    int turned() {
        return int(std::ranges::count_if(tower()->m_tierList, [](auto& one) { return one->turned; }));
    }
};

TEST_F(BallRescueTest, HandsOfAllKindsReachTheCage) {
    for (int level : {0, 8, 13, 18, 23, 60}) {
        int won = 0;
        for (const HandKind& kind : severalHands)
            for (int seed = 1; seed <= 3; seed++) {
                seedRandom(seed);
                openLevel(level);
                won += win(kind, seed);
            }
        EXPECT_GE(won, level == 0 ? 15 : 12) << "of 15, level " << level;
    }
}

TEST_F(BallRescueTest, ThreeTowersFreeAFriendWhoComesAlongAndIsPlayedWith) {
    open("BallRescue", 3, true);
    tapButton("开始");
    for (int left : {2, 1, 0}) {
        ASSERT_TRUE(win());
        EXPECT_EQ(LocalPrefs::GetInt("BallRescue_LOCKED_NUM19"), left);
        EXPECT_EQ(BallRescueCarManager::Locked(19), left > 0);  // at once, as the course may end here
        runSeconds(4.5);
        if (left > 0) tapButton("下一关");
        runSeconds(0.5);
        ASSERT_TRUE(shell()->running());
    }
    EXPECT_EQ(level(), 3);
    ASSERT_TRUE(tower()->player1);
    EXPECT_FALSE(isShown("Game/Play/Page/BtnSetting"));
    const int coins = ballRescue().coins();
    breakTop(false);
    EXPECT_EQ(ballRescue().coins(), coins + 2);
    EXPECT_TRUE(win());
    EXPECT_EQ(points(), 25);
    runSeconds(4);
    tapButton("下一关");
    runSeconds(0.5);
    EXPECT_EQ(level(), 3);
    EXPECT_FALSE(tower()->player1);
    EXPECT_TRUE(isShown("Game/Play/Page/BtnSetting"));
    EXPECT_EQ(tower()->ballId(), 19);
    EXPECT_EQ(cars().nextCar(), 18);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(BallRescueTest, PerfectHitsInARowTurnTheNextLayers) {
    openLevel(0);
    for (bool perfect : {true, true, false, true, true}) breakTop(perfect);
    EXPECT_EQ(points(), 9);
    EXPECT_EQ(turned(), 0);
    breakTop(true);
    EXPECT_EQ(turned(), 5);
    while (layers() > 7) breakTop(false);
    EXPECT_EQ(turned(), 0);
    breakTop(false);
    EXPECT_EQ(turned(), 6);
    EXPECT_EQ(LocalPrefs::GetInt("BallRescue_SCORE"), points());  // at once
}

TEST_F(BallRescueTest, WaitingCostsNothing) {
    for (int seed = 1; seed <= 6; seed++) {
        SCOPED_TRACE(seed);
        seedRandom(seed);
        openLevel(0);
        tapAt({300, 500});
        tapAt({300, 500});
        runSeconds(10);
        EXPECT_TRUE(shell()->running());
        EXPECT_EQ(points(), 0);
    }
}

TEST_F(BallRescueTest, WhoeverMeetsASpikeBeginsTheSameTowerAnew) {
    openLevel(7);
    breakTop(false);
    copy(tower()->things.ZhangAiWu, ball()->object().position());
    runSeconds(0.1);
    ASSERT_FALSE(shell()->running());
    EXPECT_FALSE(ball()->object().shown());
    runSeconds(1);
    EXPECT_EQ(textAt("Game/Over/Best"), "历史最佳: 1");
    tapButton("再玩一次");
    runSeconds(0.3);
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(level(), 7);
    EXPECT_EQ(layers(), 25);
    EXPECT_EQ(points(), 0);
}

TEST_F(BallRescueTest, TheTowerTurnsWithTheFingerUntilAWallStandsBesideTheBall) {
    openLevel(0);
    Object& body = *tower()->m_RotateTransform;
    const auto turnedBy = [&](float pixels) {
        const float before = body.localAngles().y;
        trace({{900, 300}, {900 + pixels, 300}});
        letGo();
        return angleBetween(before, body.localAngles().y);
    };
    const float speed = tower()->touch->speed;
    EXPECT_NEAR(turnedBy(10), -10 * speed, 0.01);
    EXPECT_NEAR(turnedBy(-100), 20 * speed, 0.01);
    for (float side : {1.0f, -1.0f}) {
        SCOPED_TRACE(side);
        Ref<Object> wall = copy(tower()->things.Wall, tower()->m_RotateTransform);
        wall->setAngles({0, 180 + side * 60, 0});
        wall->setPosition(wall->forward() * BallRescuePlatformObj::ballPlace);
        trace(evenly({{960, 300}, {960 + side * 600, 300}}, 15));
        letGo();
        EXPECT_NEAR(wall->angles().y, side > 0 ? 195 : 160, 1);
        destroy(wall);
        runFrame(0.01, false);
    }
}

TEST_F(BallRescueTest, AButtonOpensALockedLayerOnce) {
    for (int seed = 1; seed < 50; seed++) {
        seedRandom(seed);
        openLevel(7);
        while (layers() > 8 && !tower()->m_tierList.back()->locked) breakTop(false);
        if (tower()->m_tierList.back()->locked) break;
    }
    BallRescuePlatformObj& layer = *tower()->m_tierList.back();
    ASSERT_TRUE(layer.locked);
    const int before = layers();
    runSeconds(2);
    EXPECT_EQ(layers(), before);
    layer.object().getBelow<BallRescueAnNuiObj>()->OnCollision();
    EXPECT_FALSE(layer.locked);
}

TEST_F(BallRescueTest, ABallIsBoughtOnceAndPlayedWithAtOnce) {
    for (int id = 2; id < BallRescueCarManager::count; id++) BallRescueCarManager::free(id);
    LocalPrefs::SetInt("BallRescue_COINS", 199);
    open("BallRescue", 3, true);
    tapButton("BtnSkin");
    runSeconds(0.3);
    tapButton("BtnNext");
    runSeconds(0.6);
    EXPECT_FALSE(isShown("Shop/Screen/BtnBuy"));
    EXPECT_FALSE(isShown("Shop/Screen/BtnSelect"));
    ballRescue().addCoins(1);
    runSeconds(0.1);
    tapButton("购买");
    EXPECT_EQ(ballRescue().coins(), 0);
    EXPECT_EQ(LocalPrefs::GetString("BallRescue_LOCKED1"), "false");
    tapButton("BtnSelect");
    runSeconds(0.5);
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(tower()->ballId(), 1);
    EXPECT_FALSE(cars().nextCar()) << "it has left the cage";
}

TEST_F(BallRescueTest, WithoutAFriendInNeedTheTowerEndsWithItsLastLayer) {
    for (int id = 0; id < BallRescueCarManager::count; id++) BallRescueCarManager::free(id);
    openLevel(3);
    ASSERT_TRUE(win());
    EXPECT_EQ(layers(), 0);
    EXPECT_FALSE(tower()->m_LastPlatformObj->waits());
    runSeconds(4);
    EXPECT_TRUE(isShown("Game/Over/Stars"));
    EXPECT_EQ(level(), 4);
}

TEST_F(BallRescueTest, StoredValuesOutOfRangePlayTheNearestOnes) {
    LocalPrefs::SetInt("BallRescue_CURRENT_CAR", 99);
    LocalPrefs::SetInt("BallRescue_LOCKED_NUM19", 0);
    openLevel(-5);
    EXPECT_EQ(tower()->ballId(), 19);
    ASSERT_TRUE(win());
    EXPECT_FALSE(BallRescueCarManager::Locked(19));
    EXPECT_EQ(level(), 1);
}

}  // namespace runners::ball_rescue
