#include "engine/device/window.h"
#include "engine/physics/collider3d.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/runners/sky_hover/game.h"
#include "games/runners/sky_hover/pieces.h"

namespace runners::sky_hover {

class SkyHoverTest : public GameTest {
protected:
    SkyHoverGameManager& game() { return *findOne<SkyHoverGameManager>(); }
    SkyHoverPlayerController& craft() { return *game().craft; }
    Vec3 place() { return craft().object().position(); }

    // What the child sees ahead, with the margin that it keeps.
    std::vector<Bounds> hazards(float sight) {
        constexpr Vec3 margin{7, 0, 6};
        std::vector<Bounds> found;
        for (auto& box : findAll<BoxCollider3D>())
            if (Bounds around = box->bounds();
                box->object().tag == "Finish" && around.max.z > place().z && around.min.z < place().z + sight)
                found.push_back({around.min - margin, around.max + margin});
        return found;
    }
    // How far it gets when it flies to this x and then straight on.
    float wayTo(float goal, const std::vector<Bounds>& hazards, float sight) {
        const float speed = craft().MovingSpeed / craft().movingLeftAndRightSpeed;
        for (float way = 0; way < sight; way += 4) {
            const float x = stepTowards(place().x, goal, way / speed), z = place().z + way;
            for (const Bounds& one : hazards)
                if (x > one.min.x && x < one.max.x && z > one.min.z && z < one.max.z) return way;
        }
        return sight;
    }
    void dodge(PlayingHand& hand, float sight) {
        const std::vector<Bounds> ahead = hazards(sight);
        float best = wayTo(place().x, ahead, sight), goal = place().x;
        for (float x = -90; x <= 90; x += 6)
            if (float way = wayTo(x, ahead, sight) - std::abs(x - place().x) / 4; way > best)
                best = way, goal = x;
        const float side = goal > place().x ? 1 : -1;
        if (std::abs(goal - place().x) < 2) return;
        hand.press({side < 0 ? 400 : 1500, 300});
        hand.waitFor([&] { return (goal - place().x) * side < 1; });
        hand.letGo();
    }
    // Flies where the coins lie.
    void follow(PlayingHand& hand) {
        const float aside = game().sideOfWay(), side = aside > 0 ? 1 : -1;
        if (std::abs(aside) < 4) return;
        hand.press({side < 0 ? 400 : 1500, 300});
        hand.waitFor([&] { return game().sideOfWay() * side < 1; });
        hand.wait(hand.kind.late);
        hand.letGo();
    }
    struct Pilot {
        float glance, sight;  // every so many seconds it looks so far; 0: it follows the coins
        float late = 0;
    };
    // Seconds that flights last, the shortest first.
    std::vector<float> flights(int level, Pilot pilot, int count, float most) {
        const LevelProof proof = prove({.open = [&] { open("SkyHover", level); },
                                        .play =
                                            [&](PlayingHand& hand) {
                                                while (hand.looks(pilot.glance))
                                                    if (pilot.sight > 0) dodge(hand, pilot.sight);
                                                    else follow(hand);
                                            },
                                        .stars = [&]() -> std::optional<int> {
                                            if (!game().playing() && skyHover().score > 0) return 0;
                                            return std::nullopt;
                                        },
                                        .atMost = most,
                                        .hands = std::vector<HandKind>(count, {"", pilot.late})});
        std::vector<float> times;
        for (const LevelProof::Game& one : proof.games) times.push_back(one.seconds);
        std::ranges::sort(times);
        return times;
    }
};

TEST_F(SkyHoverTest, WhoFollowsTheCoinsIsSafeAndWhoOnlyWatchesLastsTenSeconds) {
    constexpr Pilot alert{0.1f, 0}, clumsy{0.8f, 0, 0.6f}, watching{1000, 1};
    for (int level : {0, 2}) {
        EXPECT_EQ(flights(level, alert, 3, 120).front(), 120) << level;
        EXPECT_GT(flights(level, clumsy, 7, 60).front(), 8) << level;
        const std::vector<float> times = flights(level, watching, 7, 60);
        EXPECT_GT(times.front(), 9.9f) << level;
        EXPECT_LT(times.back(), 60) << level;
        EXPECT_FALSE(shell()->wonSign->on());
    }
}

TEST_F(SkyHoverTest, WhoOnlyHoldsWhatTheHandShowsGetsFar) {
    for (int level : {0, 2}) {
        open("SkyHover", level);
        const Ref<HintHand> hint = findOne<SkyHoverUIManager>()->hint;
        while (!shell()->overPage->on() && skyHover().score < 1000) {
            runSeconds(0.3);
            if (hint->object().shown()) holdAt(placeOnScreen(hint->object()), 0.7);
        }
        EXPECT_GE(skyHover().score, 1000) << level;
    }
}

TEST_F(SkyHoverTest, SteersWithTheHeldHalfAndLevelsOut) {
    for (auto [x, edge] : {std::pair(300.0f, -95.0f), {1600, 95}}) {
        open("SkyHover", 0);
        runSeconds(0.2);
        craft().flashingTime = 1000;
        craft().PlayerLiving();
        input.feed(FingerDown{1, {x, 500}});
        runSeconds(1);
        EXPECT_NEAR(place().x, edge / 95 * 30, 1);
        runSeconds(3);
        EXPECT_EQ(place().x, edge);
        EXPECT_NEAR(degrees(std::asin(craft().object().right().y)), -edge / 95 * 20, 0.1f);
        input.feed(FingerUp{1, {x, 500}});
        runSeconds(0.6);
        EXPECT_NEAR(craft().object().right().y, 0, 0.001f);
    }
}

TEST_F(SkyHoverTest, EveryThreeHundredPointsItIsFasterUpToTwoHundred) {
    struct Case {
        int level;
        float first;
        int fastestAt;
    };
    for (auto [level, first, fastestAt] : {Case{0, 45, 9300}, {1, 65, 8100}, {2, 85, 6900}}) {
        open("SkyHover", level);
        runSeconds(0.2);
        craft().flashingTime = 1000;
        craft().PlayerLiving();
        EXPECT_EQ(craft().MovingSpeed, first);
        for (int score = 300; score <= 9900; score += 300) {
            skyHover().score = score;
            runFrame(0.001, false);
            EXPECT_EQ(craft().MovingSpeed == 200, score >= fastestAt) << score;
        }
        EXPECT_EQ(textAt("Game/Play/Page/Speed"), "200 Km/h");
    }
}

TEST_F(SkyHoverTest, ARestartFliesAtTheStoredLevelUnlessTheHostGivesOne) {
    struct Case {
        std::optional<int> stored;
        int host;
        float speed;
    };
    for (auto [stored, host, speed] : {Case{{}, 3, 45}, {2, 3, 85}, {2, 1, 65}}) {
        if (stored) LocalPrefs::SetInt("SkyHovereDiffent", *stored);
        openAgain("SkyHover", host);
        runSeconds(0.3);
        EXPECT_TRUE(game().playing());
        EXPECT_EQ(craft().MovingSpeed, speed);
    }
    EXPECT_EQ(LocalPrefs::GetInt("SkyHovereDiffent"), 1);
}

TEST_F(SkyHoverTest, EachRegionBeginsWithItsFirstPiece) {
    open("SkyHover", 2);
    runSeconds(0.2);
    craft().flashingTime = 1000;
    craft().PlayerLiving();
    game().distanceToUpdateEnvironment = 200;
    std::vector<std::string> laid;
    float end = 100;  // of what was seen
    for (int i = 0; i < 1200; i++) {
        runFrame(0.05, false);
        for (auto& one : findAll<SkyHoverPathController>())
            if (one->object().position().z > end) {
                end = one->object().position().z;
                laid.push_back(one->object().name);
            }
    }
    std::vector<std::string> expected;
    size_t at = 0;
    int regions = 0;
    const auto& all = game().listEnvironmentPathTemplate;
    while (at < laid.size()) {  // follow each region as far as the land does
        const auto& pieces = all[size_t(regions) % all.size()].listPath;
        size_t count = 0;
        while (at < laid.size() && laid[at] == pieces[count % pieces.size()]->name + "(Clone)") at++, count++;
        ASSERT_GT(count, 0U) << regions << " " << laid[at];
        regions++;
    }
    EXPECT_GT(regions, int(all.size()));
}

TEST_F(SkyHoverTest, ACrashEndsTheFlightOnceAndKeepsWhatWasWon) {
    LocalPrefs::SetInt("SkyHovereHistory", 500);
    LocalPrefs::SetInt("BESTSCORE", 20);
    open("SkyHover", 1);
    runSeconds(3);
    Ref<Object> tree;
    for (auto& box : findAll<BoxCollider3D>())
        if (box->object().tag == "Finish") tree = box->object();
    auto put = [&](const Ref<Object>& thing) { thing->setPosition(place() + Vec3(0, 0, 14)); };
    const Ref<SkyHoverCoinController> coin = findOne<SkyHoverCoinController>(true);
    put(coin->object());
    coin->object().setOn(true);
    runSeconds(0.4);
    EXPECT_EQ(skyHover().coins(), 1);
    put(tree);
    runSeconds(0.4);
    EXPECT_EQ(game().GameState(), SkyHoverGameState::GameOver);
    const int score = skyHover().score;
    const Vec3 there = place();
    runSeconds(3);
    EXPECT_EQ(place(), there);
    EXPECT_GT(score, 20);
    EXPECT_EQ(skyHover().score, score);
    EXPECT_EQ(LocalPrefs::GetInt("BESTSCORE"), score);
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(score));
    EXPECT_EQ(textAt("Game/Over/Best"), "历史最佳：500");
}

TEST_F(SkyHoverTest, AFlightCanGoOnAfterACrash) {
    open("SkyHover", 1);
    runSeconds(1);
    game().Revive();
    const int score = skyHover().score;
    runSeconds(1);
    EXPECT_EQ(skyHover().score, score);
    EXPECT_EQ(GameStatic::GameTrainScore, std::to_string(score)) << "the course may end in mid-flight";
    EXPECT_FALSE(isShown("Game/Over"));
    game().SetContinueGame();
    runSeconds(1);
    EXPECT_GT(skyHover().score, score);
    EXPECT_TRUE(craft().get<Model>()->on());
}

TEST_F(SkyHoverTest, ABoughtCraftFliesAtOnce) {
    LocalPrefs::SetInt("SkyHover_WENDRISK_COINS", 199);
    open("SkyHover", 0, true);
    tapButton("换飞机");
    runSeconds(0.2);
    const auto shop = findOne<SkyHoverCharacterScroller>();
    shop->ShowNext();
    runSeconds(0.5);
    EXPECT_FALSE(isShown("Shop/Screen/BtnBuy"));
    skyHover().addCoins(1);
    runSeconds(0.1);
    tapButton("购买");
    EXPECT_EQ(skyHover().coins(), 0);
    EXPECT_EQ(LocalPrefs::GetInt("SKYHOVERSWALLOW"), 1);
    tapButton("选择");
    runSeconds(0.2);
    EXPECT_EQ(craft().get<Model>()->mesh,
              findObject("Game")->get<SkyHoverCharacterManager>()->characters[1]->get<Model>()->mesh);
}

TEST_F(SkyHoverTest, WallsSlideFromLimitToLimitAndBoxesRollBack) {
    openScene(R"(  - Piece:
      SkyHoverMovingWallsPathController: {leftWall: Left, rightWall: Right}
      SkyHoverRollingBoxsPathController: {rollingBoxs: [Box], minRotatingTime: 1, maxRotatingTime: 1}
      children:
        - Wall: {Model: {mesh: {box: [4, 4, 4]}}}
        - Box: {at: [50, 1, 0], Model: {mesh: {box: [2, 2, 2]}}}
  - Left: {at: [-20, 0, 0]}
  - Right: {at: [20, 0, 0]})");
    const Ref<Object> wall = findObject("Wall"), box = findObject("Box");
    findOne<SkyHoverMovingWallsPathController>()->Move(wall, 20, -1);
    constexpr float frame = 1 / 64.0f;
    for (int second = 1; second <= 8; second++) {
        for (int i = 0; i < 64; i++) runFrame(frame, false);
        EXPECT_NEAR(wall->position().x, second % 2 ? -18 : 18, 1.2f) << second;
        const float rolled[]{-2, -4, -2, 0, 2, 4, 2, 0};
        EXPECT_NEAR(box->position().x, 50 + rolled[second - 1], 0.2f) << second;
        EXPECT_NEAR(box->position().y, 1, 0.1f) << second;
    }
}

}  // namespace runners::sky_hover
