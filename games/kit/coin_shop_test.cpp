/*
 * Runs the shop and its purse on stored settings and reads some results back by key. The first
 * test makes the same sale twice, once for each way of recording purchases, and then opens another
 * shop on the keys that the first round left behind. The others store damaged or fractional
 * numbers before they ask.
 */
#include "games/kit/coin_shop.h"

#include <climits>

#include "games/kit/game_test.h"

namespace {
using CoinShopTest = GameTest;
using Offer = CoinShop::Offer;

TEST_F(CoinShopTest, SellsOnceAndOnlyForEnoughCoins) {
    for (std::string flagsKey : {"", "HopFlags"}) {
        // Different names keep the second round from finding the coins and purchases of the first.
        const std::string name = "Hop" + flagsKey;
        CoinShop shop{Purse(name + "Coins", 99), name + "Skin", numberedWares(name, {0, 50, 100})};
        if (!flagsKey.empty()) shop.bought = boughtFlags(flagsKey, shop.wares);
        EXPECT_EQ(shop.offer(0), Offer::chosen);
        EXPECT_EQ(shop.offer(2), Offer::tooDear);
        EXPECT_FALSE(shop.buy(2));
        EXPECT_FALSE(shop.choose(2));

        shop.purse.add(101);
        // 99 + 101 = 200 coins pay for it once. The second call succeeds without paying, which
        // leaves 100.
        EXPECT_TRUE(shop.buy(2));
        EXPECT_TRUE(shop.buy(2));
        EXPECT_EQ(LocalPrefs::GetInt(name + "Coins"), 100);
        EXPECT_EQ(shop.offer(1), Offer::affordable);
        EXPECT_TRUE(shop.choose(2));
        EXPECT_EQ(shop.offer(0), Offer::owned);
        EXPECT_EQ(shop.chosen(), 2);
    }
    CoinShop fromOne{Purse("HopCoins"), "HopSkin", numberedWares("Hop", {0, 50, 100})};
    fromOne.firstNumber = 1;
    // The first round stored 2 under HopSkin; counted from one, that is ware 1.
    EXPECT_EQ(fromOne.chosen(), 1);
    EXPECT_TRUE(fromOne.choose(2));
    EXPECT_EQ(LocalPrefs::GetInt("HopSkin"), 3);
    EXPECT_EQ(LocalPrefs::GetInt("Hop2"), 1);
    EXPECT_EQ(LocalPrefs::GetString("HopFlags"), "101");
}

TEST_F(CoinShopTest, BearsDamagedSettings) {
    CoinShop shop{Purse("Coins"), "Skin", numberedWares("Owned", {0, 50})};
    LocalPrefs::SetInt("Skin", 7);
    EXPECT_EQ(shop.chosen(), 0);
    LocalPrefs::SetInt("Coins", -30);
    shop.purse.add(5);
    // A negative amount counts as nothing: 0 + 5, not -30 + 5.
    EXPECT_EQ(shop.purse.amount(), 5);
    shop.purse.add(INT_MAX);
    // Adding stops at the largest int instead of overflowing.
    EXPECT_EQ(shop.purse.amount(), INT_MAX);
}

TEST_F(CoinShopTest, PaysFromANumberWithDecimals) {
    LocalPrefs::SetFloat("Drops", 12.5f);
    const Purse drops = Purse::withDecimals("Drops");
    EXPECT_FALSE(drops.spend(13));
    EXPECT_TRUE(drops.spend(12));
    drops.add(3);
    // 12.5 - 12 + 3 = 3.5, of which amount() gives the whole part.
    EXPECT_EQ(drops.amount(), 3);
    EXPECT_EQ(drops.text(), "3.5");
    EXPECT_EQ(LocalPrefs::GetFloat("Drops"), 3.5f);

    LocalPrefs::SetFloat("Drops", 4e9f);  // damaged
    EXPECT_TRUE(drops.spend(500'000'000));
    // 4e9 does not fit into an int. What is left shows that it counted as 1,000,000,000.
    EXPECT_EQ(drops.amount(), 500'000'000);
}
}  // namespace
