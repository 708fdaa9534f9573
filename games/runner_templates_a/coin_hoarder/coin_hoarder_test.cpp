/*
 * Tests coin hoarder on two levels. Two tests call plain functions, for the platforms of a road
 * and for payment from a stack of coins, and compare exact results. The other two run scenes:
 * simulated hands play level 1, and taps lead from home through the shop into play.
 */
#include "games/kit/runner_shop.h"
#include "games/runner_templates_a/coin_hoarder/test_drivers.h"

namespace runner_templates_a::coin_hoarder {

TEST_F(CoinHoarderTest, ARoadIsDrawnInPaths) {
    CH_LevelConfiguration level;
    // Equal bounds leave nothing to chance, so the marks can be compared as whole strings. Eight
    // platforms in paths of three end a path at the third and the sixth; the two left over end
    // none.
    level.minTotalPlatformAmount = level.maxTotalPlatformAmount = 8;
    level.minPlatformAmountPerPath = level.maxPlatformAmountPerPath = 3;
    std::string empty, last;
    for (const CH_PlatformParams& one : drawnPlatforms(level)) {
        empty += one.IsEmptyPlatform ? "x" : "-";
        last += one.IsLastPlatformOfPath ? "x" : "-";
    }
    EXPECT_EQ(empty, "x------x");
    EXPECT_EQ(last, "--x--x--");
}

TEST_F(CoinHoarderTest, CoinsArePaidFromTheTop) {
    struct Case {
        int price;
        std::vector<int> stack;
        int coins;
        bool enough;
    };
    // The top is the back of the vector: 25 takes three tens, where from the front it would take
    // four coins. If the stack is too small, all its coins are counted and `enough` is false.
    for (const Case& one : {Case{25, {1, 10, 10, 10}, 3, true},
                            {3, {1, 1, 1}, 3, true},
                            {4, {1, 1, 1}, 3, false},
                            {1, {}, 0, false},
                            {1, {1, 10}, 1, true}}) {
        const Payment payment = paymentFor(one.price, one.stack);
        EXPECT_EQ(payment.coins, one.coins) << one.price;
        EXPECT_EQ(payment.enough, one.enough) << one.price;
    }
}

TEST_F(CoinHoarderTest, EveryHandWinsTheFirstLevelAndACarefulOneAll) {
    const LevelProof first = proof(1, severalHands, [&](PlayingHand& hand) { drive(hand); });
    EXPECT_EQ(first.won(), 1) << first;
    // These hands do only what the hint hand shows, so the hints alone must suffice to win.
    const LevelProof shown =
        proof(1, {{"late", 0.3f}, {"trembling", 0.3f, 25}}, [&](PlayingHand& hand) { follow(hand); });
    EXPECT_EQ(shown.won(), 1) << shown;
}

TEST_F(CoinHoarderTest, HomeShopAndPlayLeadThroughLoading) {
    // Of 130 coins 30 are left after the purchase, so this skin costs 100.
    LocalPrefs::SetInt("KESTROVA_TOTAL_COINS", 130);
    open("CoinHoarderHome", 3, true);
    tapButton("选金币车");
    waitUntil([] { return sceneName() == "CoinHoarderCharacter"; });
    tapButton("BtnNext");
    runSeconds(0.5f);
    tapButton("购买");
    EXPECT_EQ(road().coins(), 30);
    EXPECT_EQ(LocalPrefs::GetInt("CoinHoarderPanda"), 1);
    tapButton("选择");
    waitUntil([] { return sceneName() == "CoinHoarderHome"; });
    tapButton("开始");
    waitUntil([] { return sceneName() == "CoinHoarderIngame"; });
    runSeconds(0.5f);
    EXPECT_EQ(cart().object().getBelow<RunnerCharacter>()->characterName, "CoinHoarderPanda");
}

}  // namespace runner_templates_a::coin_hoarder
