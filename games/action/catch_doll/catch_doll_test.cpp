/*
 * Plays whole games with the simulated hands and checks who wins, what is stored and what the
 * signs say. Each test opens or starts a level, lets play() or playBlindly() cast until the game
 * stops running, then compares the money with the level's target. Progress and money pass from one
 * start to the next through LocalPrefs, so several tests write those values first to set the
 * scene, and the order of writing, leaving and waiting matters.
 */
#include "games/action/catch_doll/hands.h"

namespace action::catch_doll {
namespace {

// Five tries a level leave room for bad luck, as play(0.1f) taps up to a tenth of a second too
// early or too late. Winning a level stores the next one, yet after the last the stored number
// stays at levelCount.
TEST_F(CatchDollTest, EachLevelIsWonByWhoeverLooks) {
    for (int level = 1; level <= levelCount; level++) {
        bool won = false;
        for (int i = 0; i < 5 && !won; i++) {
            start(level);
            play(0.1f);
            won = isWon();
        }
        EXPECT_TRUE(won) << level;
    }
    EXPECT_EQ(LocalPrefs::GetInt("CatchDollMaxLevel"), levelCount);
}

TEST_F(CatchDollTest, WhoeverOnlyTapsMostlyLoses) {
    int won = 0;
    for (int level = 40; level < 80; level++) {
        start(level);
        playBlindly();
        won += isWon();
    }
    // 12 of the 40 levels are 30 in a hundred.
    EXPECT_LE(won, 12);
}

TEST_F(CatchDollTest, MoneyWonBuysSomethingForTheNextLevelAlone) {
    start(1);
    play(0.05f);
    const int won = game().money();
    // The target of level 1 is 550 + 50 * 1 = 600, so a won day brings at least that.
    ASSERT_GE(won, 600);
    EXPECT_EQ(LocalPrefs::GetInt("CatchDollMaxLevel"), 2);
    EXPECT_EQ(LocalPrefs::GetInt("CatchDollBestDollar"), won);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
    // Plenty of money, so that no offer fails for its price.
    LocalPrefs::SetInt("CatchDollMaxDollar", 5000);
    goOn("下一关");
    EXPECT_EQ(game().shopDollar->text, "分数：5000");
    std::set<std::string> names;
    for (int i = 0; i < 3; i++) {
        const CatchDollItem& offer = *game().offers[size_t(i)];
        names.insert(offer.name->text);
        offer.buy->press();
        EXPECT_EQ(offer.price->text, "✓");
        game().Buy(i);  // once is all there is
    }
    EXPECT_EQ(names.size(), 3u);
    // The three offers together, with the repeated Buy() calls, may take 3600 at most.
    EXPECT_GE(LocalPrefs::GetInt("CatchDollMaxDollar"), 5000 - 3600);
    goOn("继续");
    waitForPlay();
    EXPECT_EQ(game().target(), 650);
    EXPECT_EQ(game().money(), 0);

    // Winning an early level again locks no later one.
    LocalPrefs::SetInt("CatchDollMaxLevel", 40);
    shell()->leave(true);
    runSeconds(0.2);
    start(1);
    play(0.05f);
    EXPECT_EQ(LocalPrefs::GetInt("CatchDollMaxLevel"), 40);
}

TEST_F(CatchDollTest, TheNextDayBeginsWithoutTheMoneyWonButAgainWithIt) {
    LocalPrefs::SetInt("CatchDollMaxLevel", 2);
    open("CatchDoll", 3, true);
    tapButton("开始");
    waitForPlay();
    EXPECT_EQ(game().target(), 650);
    EXPECT_EQ(game().money(), 0);
    LocalPrefs::SetInt("CatchDollMaxDollar", 700);
    // Leaving with false begins the same day again, and this time the stored 700 count from the
    // start.
    shell()->leave(false);
    waitForPlay();
    EXPECT_EQ(game().money(), 700);
    // Nobody casts here: the day runs out, and the 700 already exceed the target of 650.
    runSeconds(63);
    EXPECT_TRUE(game().nextButton->on());
    EXPECT_TRUE(shell()->wonSign->on());
}

TEST_F(CatchDollTest, OnlyTheClockWaitsForTheSettingsAndTheLastCatchMayStillWin) {
    start(1);
    // Ten short of the target of 600, so a single small doll, worth 100, decides the day.
    LocalPrefs::SetInt("CatchDollMaxDollar", 590);
    shell()->leave(false);
    waitForPlay();
    Layout everywhere;
    // Sixteen small dolls stand in an arc five units from the hook's origin. Neighbours are about
    // 0.87 apart and each has a radius of 0.5, so no cast within the arc slips through between
    // them.
    for (float angle = -75; angle <= 75; angle += 10)
        everywhere.small.push_back(Vec2(game().dayCau->position()) + wayAt(angle - 90) * 5.0f);
    game().lay(everywhere);
    runSeconds(0.1);
    const auto hook = [&] { return Vec2(game().luoiCau->position()); };
    shell()->openSettings();
    const Vec2 before = hook();
    const std::string time = game().timeText->text;
    runSeconds(1);
    EXPECT_NE(hook(), before);
    EXPECT_EQ(game().timeText->text, time);
    shell()->settings->get<Page>()->close();
    // The cast comes so late that the day ends with the hook still out: first the lost sign shows,
    // then the catch arrives, 590 + 100 = 690, and turns it into a win.
    waitUntil([&] { return game().timeText->text == "1"; });
    runSeconds(0.6);
    tap();
    waitUntil([&] { return !shell()->running(); });
    EXPECT_TRUE(shell()->lostSign->on());
    waitUntil([&] { return shell()->wonSign->on(); });
    EXPECT_EQ(LocalPrefs::GetInt("CatchDollMaxDollar"), 690);
    runSeconds(1);
    EXPECT_TRUE(game().nextButton->shown());
}

TEST_F(CatchDollTest, WhoeverLeavesInTheShopComesBackToIt) {
    start(1);
    play(0.05f);
    const int won = game().money();
    goOn("下一关");
    open("CatchDoll", 3, true);
    EXPECT_TRUE(game().ShopPanel->on());
    EXPECT_EQ(game().shopDollar->text, "分数：" + toText(won));
    goOn("继续");
    waitForPlay();
    EXPECT_EQ(game().target(), 650);
}

}  // namespace
}  // namespace action::catch_doll
