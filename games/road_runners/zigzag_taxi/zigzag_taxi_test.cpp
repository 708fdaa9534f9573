/*
 * Checks the rules by numbers, then the game itself with a simulated hand that presses the buttons
 * of the opened scene. build() holds the button for a wanted length and lays the bridge; drive()
 * repeats that gap after gap until play is over. Levels are won, lost, revived and timed out, and
 * further tests cover the coin display, the settings and the way from home through the shop. The
 * spans that are run have to fit the game's own delays.
 */
#include "games/road_runners/zigzag_taxi/zigzag_taxi.h"
#include "games/kit/runner_shop.h"
#include "games/road_runners/road_kit/levels.h"
#include "games/road_runners/road_kit/road.h"
#include "games/road_runners/road_kit/road_test.h"

namespace road_runners::zigzag_taxi {

class ZigzagTaxiTest : public RoadTest<ZT_IngameManager> {
protected:
    void openLevel(int level) {
        road().setLevel(level);
        open("ZigzagTaxiIngame");
    }
    // Holds the button until the bridge is so long, and lays it.
    void build(PlayingHand& hand, float length) {
        hand.press(middleOnScreen(*findObject("BtnBuild")));
        hand.waitFor([&] { return bridgeLength(game().planks()) >= length; });
        hand.letGo();
        hand.tap(middleOnScreen(*game().placeButton));
        // Waits only until the bridge is on its way down; the crossing is still to come.
        hand.waitFor([&] { return !game().takesBridge(); });
    }
    // Sees how far the next middle is, off by such a part of the way.
    void drive(PlayingHand& hand, float error) {
        // Seeded by the error, so the same hand errs alike in each run.
        Random chance(int(error * 100) + 1);
        while (hand.plays()) {
            hand.waitFor([&] { return game().takesBridge(); });
            if (!hand.plays()) return;
            const Gap gap = game().gap();
            // For a gap from 3 to 5 the aim without error is 3.9, and the first length to reach it
            // is 4, the middle: the 0.1 offsets the rounding up to whole planks. An error of 0.05
            // gives 3.75 to 4.25, still inside the lens.
            build(hand, (gap.near + gap.far) / 2 * (1 + error * chance.number(-1, 1)) - 0.1f);
        }
    }
    LevelProof proof(int level, std::vector<HandKind> hands, const std::function<void(PlayingHand&)>& play) {
        return prove({.open = [=, this] { openLevel(level); },
                      .play = play,
                      .stars = [&] { return stars(); },
                      .atMost = 130,
                      .hands = std::move(hands)});
    }
};

TEST_F(ZigzagTaxiTest, ABridgeFitsOrNot) {
    struct Case {
        int planks;
        Fit fit;
        int beyond;
    };
    // Lengths of 3 and 4 land, 2.75 and 5.25 don't; just touching the near edge is enough.
    const Gap gap = gapBetween(6, 2, 1);
    EXPECT_EQ(std::pair(gap.near, gap.far), std::pair(3.0f, 5.0f));
    for (const Case& one :
         {Case{11, Fit::lands, 0}, {15, Fit::lands, 4}, {10, Fit::tooShort}, {20, Fit::tooLong}}) {
        EXPECT_EQ(fitOf(one.planks, gap), one.fit) << one.planks;
        if (one.fit == Fit::lands) EXPECT_EQ(planksBeyond(one.planks, gap), one.beyond) << one.planks;
    }
    EXPECT_EQ(lengthText(0) + lengthText(4) + lengthText(7), "0.25M1.25M2M");
    const Vec3 ahead{0, 0, 1};
    // Along the way the limit is 0.5 itself. Sideways, 0.8 is 0.94 from both shifted middles and
    // 0.9 is 1.03.
    for (auto [point, inside] : {std::pair{Vec3(0, 0, 0.5f), true},
                                 {Vec3(0, 0, 0.6f), false},
                                 {Vec3(0.8f, 0, 0), true},
                                 {Vec3(0.9f, 0, 0), false}})
        EXPECT_EQ(isInside(point, Vec3(0), ahead), inside) << point.x << " " << point.z;
}

// Or a taxi that falls short would land on the next one.
TEST_F(ZigzagTaxiTest, RoofsLieApart) {
    open("ZigzagTaxiIngame");
    const auto half = [&](ZT_PlatformSize size) {
        return game().platformControllerTemplates.at(int(size))->get<ZT_PlatformController>()->ZSize();
    };
    // Roofs are drawn at random, so many levels are tried. Each gap has to leave 1.2, the reach of
    // the taxi's front. The 5 is the first distance; later gaps are taken at their narrowest,
    // between two of the largest roofs.
    for (int level = 1; level < 200; level++)
        for (const ZT_PlatformParams& one : drawnPlatforms(recordFor(level, game().listLevelConfiguration))) {
            EXPECT_GE(5 - half(ZT_PlatformSize::Medium) - half(one.PlatformSize), 1.2f);
            EXPECT_GE(float(one.PlatformDistance) - 2 * half(ZT_PlatformSize::Huge), 1.2f);
        }
}

TEST_F(ZigzagTaxiTest, ACarefulHandWinsEachSortOfLevel) {
    open("ZigzagTaxiIngame");
    std::vector<int> levels;
    // Gathered first, because each proof opens the scene anew. A configuration is tried on its
    // first level.
    for (const ZT_LevelConfiguration& one : game().listLevelConfiguration) levels.push_back(one.minLevel);
    for (int level : levels) {
        const LevelProof careful =
            proof(level, {{"exact"}, {"late", 0.15f}}, [&](PlayingHand& hand) { drive(hand, 0.05f); });
        EXPECT_EQ(careful.won(), 1) << "level " << level << "\n" << careful;
        EXPECT_EQ(road().level(), level + 1);
    }
}

TEST_F(ZigzagTaxiTest, ABadBridgeCostsTheLevelButNotItsCoins) {
    // By the spacing in RoofsLieApart the first gap is at least 1.2 wide and its far edge less
    // than 8.8 away, so 0.5 is too short and 9 too long whatever size is drawn.
    for (float length : {0.5f, 9.0f}) {
        openLevel(30);
        const int owned = road().coins();
        PlayingHand hand({}, [&] { return !over(); });
        drive(hand, 0);  // until it is over …
        // A win moves the road on by a level, so 30 is set again.
        openLevel(30);
        const int before = road().coins();
        EXPECT_GT(before, owned);
        hand.waitFor([&] { return game().takesBridge(); });
        build(hand, length);
        // Never true, so this lasts until the fall has ended play.
        hand.waitFor([] { return false; });
        EXPECT_EQ(game().state(), IngameState::Revive);
        EXPECT_EQ(road().level(), 30);
        EXPECT_EQ(shell()->overScore->text, "本场得分：30");
        // Longer than the second in which the lost page fades in.
        runSeconds(1.2f);
        EXPECT_TRUE(isShown("Game/Over/Lost") && isShown("Game/Over/Rank"));

        game().SetContinueGame();  // the same gap once more
        const Ref<ZT_PlatformController> next = game().NextPlatform;
        runSeconds(0.5f);
        EXPECT_TRUE(game().takesBridge());
        EXPECT_EQ(game().NextPlatform, next);
        const Gap gap = game().gap();
        build(hand, (gap.near + gap.far) / 2);
        // Enough for laying, trimming, driving and a turn, after which the roof becomes the
        // current one.
        runSeconds(6);
        EXPECT_EQ(game().CurrentPlatform, next);
        game().GameOver();
        EXPECT_EQ(game().state(), IngameState::GameOver);
    }
}

TEST_F(ZigzagTaxiTest, APresentIsThereAtOnceAndCountsUp) {
    openLevel(1);
    runSeconds(0.5f);
    for (int i = 0; i < 200; i++) {
        const int coins = game().GetRewardedCoins();
        // The upper end isn't drawn and the steps are 5, so 145 is the most.
        EXPECT_TRUE(coins >= 100 && coins < 150 && coins % 5 == 0) << coins;
    }
    game().IncreaseCollectedCoins(100, 0.2f);
    EXPECT_EQ(road().CollectedCoins, 100);
    // Still within the delay of 0.2, so the number stays at 0; by 0.6 it has to be counted up.
    runSeconds(0.1f);
    EXPECT_EQ(game().coinText->text, "0");
    runSeconds(0.5f);
    EXPECT_EQ(game().coinText->text, "100");
}

TEST_F(ZigzagTaxiTest, WhoDoesNothingLosesWhenTimeIsUp) {
    openLevel(1);
    runSeconds(100);
    EXPECT_FALSE(over());
    runSeconds(30);
    EXPECT_TRUE(over());
    EXPECT_EQ(stars(), 0);
    EXPECT_TRUE(isShown("Game/Over/Lost"));
}

TEST_F(ZigzagTaxiTest, TheSettingsHoldEverything) {
    openLevel(30);
    PlayingHand hand({}, [&] { return !over(); });
    hand.waitFor([&] { return game().takesBridge(); });
    build(hand, 0.5f);
    // Each pass lets play run for 0.15 seconds, so 40 give it 6 for the whole fall. At 4 units a
    // second the taxi would cover 1.2 while the settings are open, well over the limit.
    for (int i = 0; i < 40 && !over(); i++) {  // again and again, until the taxi has fallen
        shell()->openSettings();
        const Vec3 place = game().taxi->object().position();
        runSeconds(0.3f);
        EXPECT_LT(glm::distance(game().taxi->object().position(), place), 0.3f);
        shell()->settings->setOn(false);
        runSeconds(0.15f);
    }
    EXPECT_TRUE(over());
}

TEST_F(ZigzagTaxiTest, HomeShopAndPlayLeadThroughLoading) {
    // Set before the scene opens; the purchase has to take 100 and leave 30.
    LocalPrefs::SetInt("KESTROVA_TOTAL_COINS", 130);
    open("ZigzagTaxiHome", 3, true);
    tapButton("换出租车");
    waitUntil([] { return sceneName() == "ZigzagTaxiCharacter"; });
    tapButton("BtnNext");
    runSeconds(0.5f);
    tapButton("购买");
    EXPECT_EQ(road().coins(), 30);
    EXPECT_EQ(LocalPrefs::GetInt("ZigzagTaxiMint"), 1);
    tapButton("选择");
    waitUntil([] { return sceneName() == "ZigzagTaxiHome"; });
    tapButton("开始");
    tapAt({960, 160});  // once more
    waitUntil([] { return sceneName() == "ZigzagTaxiIngame"; });
    runSeconds(0.5f);
    EXPECT_EQ(findOne<ZT_PlayerController>()->object().getBelow<RunnerCharacter>()->characterName, "Mint");

    open("CoinHoarderLoading");  // the host opens another game's
    waitUntil([] { return sceneName() == "CoinHoarderHome"; });
}

}  // namespace road_runners::zigzag_taxi
