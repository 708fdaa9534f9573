/*
 * Plays whole rounds through simulated frames and taps, and checks points, pace, streak, ending
 * and the reaction drill. The fixture finds a figure by its kind and taps it, while the tests
 * compare the score, the places in use and the texts on the shell. Time passes only when a test
 * runs frames, so the order of taps and waits decides what each check sees.
 */
#include "games/shooting/sharpshooter/sharpshooter.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/shooting/sharpshooter/reaction_drill.h"

namespace shooting::sharpshooter {

class SharpshooterTest : public GameTest {
protected:
    Ref<SharpshooterManager> game() { return findOne<SharpshooterManager>(); }
    int score() { return std::stoi(shell()->score->text); }
    int shownPlaces() {
        return int(std::ranges::count_if(game()->SkinsList, [](auto& slot) { return slot->object().on(); }));
    }

    // Waits until one stands there that won't vanish under the finger; empty when the game ends first.
    Ref<SharpshooterSkins> next(bool rascal) {
        // The shelves are searched before a frame is run, so a figure that is already up comes
        // back with no time lost.
        for (; game()->running(); runFrame(1.0 / 60, false))
            for (auto& slot : game()->SkinsList)
                if (slot->isUp() && slot->skin().IsDiRen == rascal && slot->timeLeft() > 0.2f) return slot;
        return {};
    }
    void hit(bool rascal) {
        // When the game has ended there is no tap, yet the time below still passes.
        if (auto slot = next(rascal)) tapOn(slot->picture->object());
        runSeconds(0.15);
    }
};

TEST_F(SharpshooterTest, EachLevelHasItsPaceAndItsPoints) {
    struct Case {
        int level, targets, points;
        float seconds;
    };
    // At level 2, four places are in use, a rascal gives 3 points and stays up for 1.5 seconds.
    for (const Case& one : {Case{0, 5, 1, 2.5f}, {1, 4, 2, 2}, {2, 4, 3, 1.5f}}) {
        open("Sharpshooter", one.level);
        EXPECT_EQ(shownPlaces(), one.targets);
        Ref<SharpshooterSkins> slot = next(true);
        EXPECT_NEAR(slot->timeLeft(), one.seconds, 0.05);
        tapOn(slot->picture->object());
        tapOn(slot->picture->object());
        EXPECT_EQ(score(), one.points) << "once for two taps";
        // With the one above that makes twelve hits in a row: 36 points at level 2, of which the
        // friend then takes 3, leaving 33 = 11 * 3.
        for (int i = 0; i < 11; i++) hit(true);
        EXPECT_EQ(score(), 12 * one.points);
        EXPECT_EQ(game()->ImageLianJI->text, "12");
        hit(false);
        EXPECT_EQ(score(), 11 * one.points);
        EXPECT_FALSE(game()->ImageLianJI->object().shown());
        EXPECT_EQ(shownPlaces(), one.targets) << "each gives way to just one other";
    }
}

TEST_F(SharpshooterTest, AFriendHitWithoutPointsEndsItAndPlayGoesOnAtOnceAfterwards) {
    // Stored before the game opens, so that the round starts with this series.
    LocalPrefs::SetInt("SharpshooterDropdownSkin", 2);
    open("Sharpshooter", 0);
    hit(false);
    EXPECT_FALSE(game()->running());
    // Only the 0.15 seconds of hit() have passed here; the page is expected within the next
    // second.
    EXPECT_FALSE(shell()->overPage->on()) << "first the child sees whom it hit";
    runSeconds(1);
    EXPECT_TRUE(shell()->overPage->on());
    // A friend costs one point at level 0, so a score of nothing goes below zero.
    EXPECT_EQ(GameStatic::GameTrainScore, "-1");
    goOn("再玩一次");
    ASSERT_TRUE(game()->running());
    EXPECT_EQ(next(false)->skin().Name, "seal") << "the chosen series stays";
}

TEST_F(SharpshooterTest, LastsFiveMinutesAndTheSettingsStopOnlyTheClock) {
    open("Sharpshooter", 2);
    runSeconds(0.8);
    EXPECT_EQ(shell()->time->text, "300") << "not yet 299";
    shell()->openSettings();
    Ref<SharpshooterSkins> slot =
        *std::ranges::find_if(game()->SkinsList, [](auto& one) { return one->isUp(); });
    const float before = slot->timeLeft();
    runSeconds(1);
    // The figure's own time runs on behind the settings while the clock stands at 300.
    EXPECT_LT(slot->timeLeft(), before - 0.9f);
    EXPECT_EQ(shell()->time->text, "300");
    findObject("Settings")->get<Page>()->close();
    int hits = 0;
    for (; game()->running(); hits++) hit(true);
    // Over 200 passes in about 300 seconds means a rascal at least every 1.5 seconds on average.
    EXPECT_GT(hits, 200);
    runSeconds(1.1);
    EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
    EXPECT_EQ(LocalPrefs::GetInt("SharpshooterHistory"), std::stoi(GameStatic::GameTrainScore));
}

TEST_F(SharpshooterTest, OneHitAtTheLastMomentTumblesToo) {
    open("Sharpshooter", 0);
    Ref<SharpshooterSkins> slot = next(true);
    while (slot->timeLeft() > 0.08f) runFrame(1.0 / 60, false);
    // At most 0.08 seconds are left and 0.15 more are played, so its time would run out in the
    // middle of the fall.
    tapOn(slot->picture->object());
    runSeconds(0.15);
    EXPECT_EQ(score(), 1);
    EXPECT_EQ(game()->fallen->children().size(), 2) << "the rascal and his stars";
    EXPECT_EQ(shownPlaces(), 5);
}

TEST_F(SharpshooterTest, TheDrillTimesTheShotAndKnowsOneThatCameTooEarly) {
    open("Sharpshooter", 0, true);
    tapButton("练反应");
    runSeconds(0.6);
    Ref<ReactionDrill> drill = findOne<ReactionDrill>();
    auto target = [&] { return drill->ImageFanYin->object().shown(); };
    tapButton("BtnFire");
    EXPECT_EQ(drill->TextFanYin->text, "") << "not loaded";

    for (int i = 0; i < 20; i++) {
        drill->ButShangZiDan();
        runSeconds(1);
        // Loading again must start a new wait. If the first went on, the target could come half a
        // second from now, below the 1.45 checked here.
        drill->ButShangZiDan();  // the first wait ends
        double waited = 0;
        for (; !target(); waited += 1.0 / 60) runFrame(1.0 / 60, false);
        EXPECT_GT(waited, 1.45);
        EXPECT_LT(waited, 5.1);
        runSeconds(4.5);
        drill->ButKaiQiang();
        // Only the tenths are compared, as counting in whole frames blurs the hundredths.
        EXPECT_TRUE(drill->TextFanYin->text.starts_with("你用时4.5")) << drill->TextFanYin->text;
    }
    drill->ButShangZiDan();
    // 1.2 seconds is less than the shortest wait, so the shot surely comes too early.
    runSeconds(1.2);
    drill->ButKaiQiang();
    EXPECT_EQ(drill->TextFanYin->text, "你空枪1.20秒!");
    // Longer than the longest wait: a target still on its way would have come up by now.
    runSeconds(6);
    EXPECT_FALSE(target());
}

}  // namespace shooting::sharpshooter
