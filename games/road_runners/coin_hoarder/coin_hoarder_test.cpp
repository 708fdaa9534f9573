/*
 * Checks the game from its rules up to whole levels. The first tests call the rules alone, with no
 * road. Those on OnAFreeRoad put single pieces in front of a cart that is already driving, let
 * some seconds pass and compare the worth of its stack with the worth at the start. The last ones
 * play through runs, tanks, revives and the shop by taps, keys and buttons. Times matter
 * throughout: a check comes only after the seconds its effect needs.
 */
#include "games/kit/runner_shop.h"
#include "games/road_runners/coin_hoarder/test_drivers.h"

namespace road_runners::coin_hoarder {

// Eight platforms in paths of three end their paths at the third and the sixth. The two left over
// reach the end of the road before their path is full, so none of them is marked as last. The
// first and the last platform of the whole road are empty.
TEST_F(CoinHoarderTest, ARoadIsDrawnInPaths) {
    CH_LevelConfiguration level;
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
    // Stacks are written from the bottom up, so the last number is paid first. For 25 three tens
    // go, 30 in all, and the one at the bottom stays. For 1 from {1, 10} the ten on top goes,
    // though the one below would do. If the stack can't cover the price, all its coins are counted
    // and enough is false, as with 4 against three ones.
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

// ---- On the road

class OnAFreeRoad : public CoinHoarderTest {
protected:
    // The cart has driven for a second before anything is put in its way, and coins keeps what its
    // stack is worth at that moment. The tests compare with it because the amount itself doesn't
    // matter to them.
    OnAFreeRoad() {
        openLevel(1);
        runSeconds(1);
        coins = worth();
    }
    // Adds to the world's z, not to the cart's own direction, so it is in front only as long as
    // the road runs along z.
    Vec3 ahead(float way, float height = 0) { return cart().object().position() + Vec3(0, height, way); }
    Ref<CH_PiggyBankController> piggyBank(int price) {
        Ref<CH_PiggyBankController> bank = game().takePiggyBank(ahead(4), Quat(1, 0, 0, 0));
        bank->OnSetup(price);
        return bank;
    }
    int coins;
};

TEST_F(OnAFreeRoad, APiggyBankIsPaidOrItIsOver) {
    const Ref<CH_PiggyBankController> cheap = piggyBank(3);
    runSeconds(4);
    EXPECT_TRUE(cheap->IsExploded && cart().drives());
    EXPECT_EQ(worth(), coins - 3);
    // The stack is worth coins - 3 by now, so this price is 4 too high.
    const Ref<CH_PiggyBankController> dear = piggyBank(coins + 1);
    runSeconds(6);
    EXPECT_FALSE(dear->IsExploded);
    EXPECT_EQ(game().state(), IngameState::GameOver);

    // After going on, the stack is back at its initial amount, whatever was paid before, and a
    // shield is up.
    game().SetContinueGame();
    runSeconds(1);
    EXPECT_TRUE(cart().drives() && cart().shield->on());
    EXPECT_EQ(worth(), cart().playerParams.InitCoinAmount);
}

TEST_F(OnAFreeRoad, AShieldBreaksThroughForFree) {
    game().startShield();
    const Ref<CH_PiggyBankController> bank = piggyBank(3);
    const Ref<CH_BlockerController> blocker = game().take(game().blockerControllerTemplates[0], ahead(7));
    blocker->OnSetup();
    // The three stand one behind the other at 4, 7 and 9, so one shield has to last through all of
    // them.
    game().takeObstacle(ahead(9), Quat(1, 0, 0, 0));
    runSeconds(3);
    EXPECT_TRUE(bank->IsExploded);
    EXPECT_TRUE(blocker->isKnockedOff());
    EXPECT_TRUE(cart().drives());
    // Nothing was paid to the bank. More than before is fine, as the cart may pick up coins on its
    // way.
    EXPECT_GE(worth(), coins);
    // 3 + 11.5 seconds make 14.5, just before the end of the shield. The next second leads to
    // 15.5, just after it.
    runSeconds(11.5f);
    EXPECT_TRUE(cart().shield->on());
    runSeconds(1);
    EXPECT_FALSE(cart().shield->on());  // after 15 seconds
}

TEST_F(OnAFreeRoad, AMagnetPullsEnvelopesForTenSeconds) {
    using enum ItemController::ItemType;
    game().takeItem(COIN, ahead(3), Quat(1, 0, 0, 0));
    runSeconds(1.5f);
    EXPECT_EQ(road().CollectedCoins, 1);
    game().takeItem(MAGNET, ahead(3), Quat(1, 0, 0, 0));
    runSeconds(1.5f);
    EXPECT_TRUE(game().magnetic());
    // Thirty ahead and five aside is out of the magnet's reach, so a second later the envelope
    // still lies there.
    const Ref<ItemController> far = game().takeItem(COIN, ahead(30) + Vec3(5, 0, 0), Quat(1, 0, 0, 0));
    runSeconds(1);
    EXPECT_TRUE(far->object().on());
    // From 15 ahead the cart would need 50 units a second to get there by itself within 0.3
    // seconds, so the count can rise in time only by the pull.
    far->object().setPosition(ahead(15));
    runSeconds(0.3f);
    EXPECT_GE(road().CollectedCoins, 2);
    // 1 + 0.3 + 9 seconds have gone by since the magnet was seen to work, a little more than its
    // ten.
    runSeconds(9);
    EXPECT_FALSE(game().magnetic());
}

TEST_F(OnAFreeRoad, ADangerKnocksOffTheCoinsAboveIt) {
    // Two units up, the danger meets only the upper part of the stack, and the cart drives on with
    // the rest. The second one stands on the road itself and ends the run.
    game().takeObstacle(ahead(3, 2), Quat(1, 0, 0, 0));
    runSeconds(1.5f);
    EXPECT_TRUE(cart().drives());
    EXPECT_GT(worth(), 0);
    EXPECT_LT(worth(), coins);
    game().takeObstacle(ahead(3), Quat(1, 0, 0, 0));
    runSeconds(3);
    EXPECT_TRUE(over());
    EXPECT_EQ(worth(), 0);
}

TEST_F(OnAFreeRoad, ATowerLosesADrumForEachShareOfItsHealth) {
    const Ref<CH_TowerController> tower =
        game().takeTower(CH_TowerType::Tower_0, ahead(20), Quat(1, 0, 0, 0));
    // Least and most are equal, so the draw leaves nothing to chance: 100 health and three drums.
    tower->config = {
        .minHealthAmount = 100, .maxHealthAmount = 100, .minHeightAmount = 3, .maxHeightAmount = 3};
    tower->OnSetup();
    struct Hit {
        float damage;
        int standing;
    };
    // With 75 health left all three drums still stand, with 74 only two and with 14 none. Even
    // then the tower is there until its health is used up, which the final 14 does: 25 + 1 + 60 +
    // 14 = 100. Had the second hit of each pair counted, the first row would already leave 50.
    for (const Hit& hit : {Hit{25, 3}, {1, 2}, {60, 0}}) {
        tower->OnTakeDamage(hit.damage);
        tower->OnTakeDamage(hit.damage);  // too soon after the first
        // Long enough for the next hit to count again.
        runSeconds(0.3f);
        EXPECT_EQ(tower->standing(), hit.standing) << hit.damage;
        EXPECT_TRUE(tower->object().on());
    }
    tower->OnTakeDamage(14);
    runSeconds(0.3f);
    EXPECT_FALSE(tower->object().on());
}

// ---- Whole levels

TEST_F(CoinHoarderTest, EveryHandWinsTheFirstLevel) {
    const LevelProof first = proof(1, severalHands, [&](PlayingHand& hand) { drive(hand); });
    EXPECT_EQ(first.won(), 1) << first;
    // The win has to move the road on as well, not just show in the proof.
    EXPECT_EQ(road().level(), 2);
}

TEST_F(CoinHoarderTest, ALostTankEndsTheRunWhichMayGoOnWithAnother) {
    openLevel(1);
    waitUntil([&] { return cart().choosesTank(); });
    const Ref<CH_TankController> first = tanks().front();
    // A tap beside the tanks must choose nothing, or the next tap would come too late.
    tapAt({960, 100});  // no tank
    tapAt(pointOnScreen(first->priceText->object().position()));
    waitUntil([&] { return bool(game().fightingTank()); });
    EXPECT_EQ(game().fightingTank(), first);
    runSeconds(1);
    game().fightingTank()->OnTakeDamage(1000);
    EXPECT_EQ(game().state(), IngameState::GameOver);
    runSeconds(1);
    game().SetContinueGame();
    waitUntil([&] { return cart().choosesTank(); });
    // Keys only mark a tank. The pad's button then takes the marked one, so both ways of input
    // have to share markedTank.
    feed(KeyPressed{Key::left});
    feed(KeyReleased{Key::left});
    EXPECT_TRUE(game().markedTank);
    tapPad(PadButton::south);
    waitUntil([&] { return bool(game().fightingTank()); });
    EXPECT_EQ(game().fightingTank(), game().markedTank);
    waitUntil([&] { return over(); });
    EXPECT_EQ(stars(), 1);
}

TEST_F(CoinHoarderTest, WhoeverCannotPayForATankLoses) {
    openLevel(1);
    const Object& finish = game().FinishPlatformController->object();
    // Within 8 of the finish there is hardly any road left on which to gather new coins once the
    // stack is gone.
    waitUntil(
        [&] { return finish.on() && glm::distance(finish.position(), cart().object().position()) < 8; });
    // ForceFalldown() throws a coin but doesn't take it off the list, so the list is emptied here.
    // The loop runs over the vector taken out of it.
    for (auto& coin : std::exchange(cart().listActiveCoin, {})) coin->ForceFalldown();
    waitUntil([&] { return cart().choosesTank(); });
    tapAt(pointOnScreen(tanks().front()->CenterPosition()));
    runSeconds(2);
    EXPECT_EQ(game().state(), IngameState::GameOver);
    EXPECT_TRUE(isShown("Game/Over/Lost"));
}

TEST_F(CoinHoarderTest, LevelsStayWinnable) {
    for (int level : {5, 20, 700}) {
        const LevelProof played =
            proof(level, {5, {"careful", 0.05f, 5}}, [&](PlayingHand& hand) { drive(hand); });
        // One win is enough: these levels have to be possible, not easy.
        EXPECT_GT(played.won(), 0) << "level " << level << "\n" << played;
    }
}

TEST_F(CoinHoarderTest, WhoDoesNothingWinsNothing) {
    for (int level : {1, 700}) {
        openLevel(level);
        // Nothing is tapped or pressed in all that time, so no star may come from merely driving
        // on.
        runSeconds(70);
        EXPECT_NE(stars(), 1) << level;
    }
}

TEST_F(CoinHoarderTest, HomeShopAndPlayLeadThroughLoading) {
    LocalPrefs::SetInt("KESTROVA_TOTAL_COINS", 130);
    open("CoinHoarderHome", 3, true);
    tapButton("选金币车");
    waitUntil([] { return sceneName() == "CoinHoarderCharacter"; });
    tapButton("BtnNext");
    runSeconds(0.5f);
    tapButton("购买");
    // The character costs 100 of the 130.
    EXPECT_EQ(road().coins(), 30);
    EXPECT_EQ(LocalPrefs::GetInt("CoinHoarderPanda"), 1);
    tapButton("选择");
    waitUntil([] { return sceneName() == "CoinHoarderHome"; });
    tapButton("开始");
    waitUntil([] { return sceneName() == "CoinHoarderIngame"; });
    runSeconds(0.5f);
    // The choice made in the shop has to last through two changes of scene and end up on the cart.
    EXPECT_EQ(cart().object().getBelow<RunnerCharacter>()->characterName, "CoinHoarderPanda");
}

}  // namespace road_runners::coin_hoarder
