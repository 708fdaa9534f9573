#include "games/runners/sky_hover/sky_hover.h"

#include "engine/physics/collider3d.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/runners/sky_hover/pieces.h"

namespace runners::sky_hover {

class SkyHoverTest : public GameTest {
protected:
    SkyHoverGameManager& game() { return *findOne<SkyHoverGameManager>(); }
    SkyHoverPlayerController& craft() { return *game().craft; }
    Vec3 place() { return craft().object().position(); }

    // Where the free way leads, in half a second: below 0 to the left.
    float sideOfWay() { return game().way.at(place().z + craft().MovingSpeed / 2) - place().x; }
    // Flies where the coins lie.
    void follow(PlayingHand& hand) {
        const float aside = sideOfWay(), side = aside > 0 ? 1 : -1;
        if (std::abs(aside) < 4) return;
        hand.press({side < 0 ? 400 : 1500, 300});
        hand.waitFor([&] { return sideOfWay() * side < 1; });
        hand.wait(hand.kind.late);
        hand.letGo();
    }
};

TEST_F(SkyHoverTest, WhoFollowsTheCoinsIsSafeAtAnySpeed) {
    for (int score : {0, 9300}) {
        for (int seed : {1, 2, 3}) {
            seedRandom(seed);
            open("SkyHover", 0);
            runSeconds(0.2);
            skyHover().score = score;
            PlayingHand hand({}, [&] { return game().playing() && skyHover().score < score + 2400; });
            while (hand.looks()) follow(hand);
            EXPECT_TRUE(game().playing()) << score << ' ' << seed << ' ' << skyHover().score;
        }
    }
    EXPECT_EQ(craft().MovingSpeed, 200);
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
