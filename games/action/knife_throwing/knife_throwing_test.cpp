/*
 * Plays the knife throwing through its real scenes, by taps, buttons and a gamepad. The helper
 * clear is a player who measures the target's turn, asks isFree whether there will be room when
 * the knife arrives, and taps with a random error. The other tests check how a game ends, and how
 * apples, purchases and the timed gift work together under a virtual clock.
 */
#include "games/action/knife_throwing/knife_throwing.h"

#include "engine/base/clock.h"
#include "games/action/knife_throwing/menu.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace action::knife_throwing {
namespace {

class KnifeThrowingTest : public GameTest {
protected:
    BladetossGamePlayManager& game() { return *findOne<BladetossGamePlayManager>(); }
    int score() { return std::atoi(shell()->score->text.c_str()); }
    void tap() { tapAt({1300, 200}); }
    void start(int stage) {
        // This value is static and outlives a scene, so an earlier test could leave its knife
        // here.
        knifeInHand() = -1;
        open("BladetossGame");
        waitForPlay();
        game().cLevel = stage;
        // The scene has already begun with its own stage; begin reads cLevel anew and builds the
        // wanted one.
        if (stage > 1) game().begin(0);
    }
    // Degrees by which the target will have turned, if it goes on like this.
    float turnIn(float seconds) {
        // Measures one frame and so moves the game on by it. A turn of 1.5 degrees in that frame
        // gives 1.5 * 60 * 0.32 = 28.8 degrees for 0.32 seconds.
        const float before = game().circle->localAngles().z;
        runSeconds(1.0 / 60);
        return angleBetween(before, game().circle->localAngles().z) * 60 * seconds;
    }
    // Throws where it sees room, less and less choosy, and up to so many seconds too early or too late.
    // False: it is lost.
    bool clear(float off) {
        const int stage = game().stage();
        float waited = 0;
        for (int i = 0; i < 60 * 90 && shell()->running() && game().stage() == stage; i++) {
            // The 0.32 is the flight of 0.3 seconds and about a frame more. The spare room asked
            // for falls from 15 degrees to 3 within four seconds of waiting.
            const float turn = turnIn(0.32f + off), spare = std::max(15 - 3 * waited, 3.0f);
            waited += 1.0f / 60;
            if (!game().mayThrow() || !game().isFree(turn, spare)) continue;
            // With off at 0.05 the look ahead is 0.05 longer and the wait is 0 to 0.1, so the tap
            // errs by up to 0.05 seconds either way.
            runSeconds(randomFloat(0, 2 * off));
            tap();
            waited = 0;
        }
        return game().stage() > stage;
    }
};

TEST_F(KnifeThrowingTest, EachStageCanBeCleared) {
    for (int stage = 1; stage <= 52; stage++) {
        bool cleared = false;
        for (int i = 0; i < 6 && !cleared; i++) {
            start(stage);
            cleared = clear(0.05f);
        }
        EXPECT_TRUE(cleared) << stage;
    }
}

TEST_F(KnifeThrowingTest, TheFirstKnifeThatMeetsAnotherEndsTheGame) {
    start(1);
    for (auto& one : game().circle->getAllBelow<Sprite>()) EXPECT_TRUE(one->picture) << "nobody sees it";
    const auto throwOne = [&](bool free) {
        // With -5 a knife must lie well inside the forbidden gap, so the throw surely meets it in
        // spite of small errors.
        waitUntil([&] { return game().mayThrow() && game().isFree(turnIn(0.32f), free ? 10 : -5) == free; });
        tap();
        runSeconds(0.5);
    };
    throwOne(true);
    throwOne(true);
    EXPECT_EQ(score(), 2);
    throwOne(false);
    runSeconds(1);
    EXPECT_FALSE(shell()->running());
    EXPECT_EQ(GameStatic::GameTrainScore, "2");
    EXPECT_EQ(shell()->overBest->text, "历史最高：2");
    EXPECT_EQ(LocalPrefs::GetInt("BladetossHighScore"), 2);
    EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
}

TEST_F(KnifeThrowingTest, ApplesBuyKnivesAndAGiftComesEveryEightHours) {
    useVirtualClock(1717203600000);
    // One apple short of the price, so the first purchase must fail and change nothing.
    LocalPrefs::SetInt("BladetossApple", 499);
    open("BladetossHome", 3, true);
    auto& menu = *findOne<BladetossMainMenu>();
    tapButton("Next");
    tapButton("Buy");
    EXPECT_EQ(knives().purse.amount(), 499);
    EXPECT_EQ(knifeInHand(), 0);
    menu.OnGiftClick();
    menu.OnGiftClick();
    const int now = knives().purse.amount();
    // The second click finds the gift already taken. One gift of 40 to 69 apples makes 539 to 568.
    EXPECT_GE(now, 539);
    EXPECT_LT(now, 569);
    // This is eight hours after the clock's time, counted from 1601 in steps of 10,000 to a
    // millisecond.
    EXPECT_EQ(LocalPrefs::GetString("BladetossLastBonusTime"), "133617060000000000");
    // Longer than the 2 seconds for which the gift's screen is on.
    runSeconds(3);
    EXPECT_EQ(menu.Ready_Text->text, "08:00:00");
    tapButton("Buy");
    EXPECT_EQ(knives().purse.amount(), now - 500);
    EXPECT_EQ(LocalPrefs::GetInt("BladetossUnlock1"), 1);
    EXPECT_EQ(LocalPrefs::GetInt("BladetossSelectedKnifeIndex"), 1);
    moveVirtualClock(8 * 3600);
    // The menu looks at the gift once a second, so a little more than that must pass.
    runSeconds(1.1);
    EXPECT_EQ(menu.Ready_Text->text, "惊喜礼包!");
    tapButton("开始");
    runSeconds(1);
    EXPECT_EQ(sceneName(), "BladetossGame");
}

TEST_F(KnifeThrowingTest, TheHeadsetThrowsByGamepad) {
    GameStatic::InputModel = InputModel::Gamepad;
    open("BladetossGameVR");
    waitUntil([&] { return game().mayThrow(); });
    tapPad(PadButton::south);
    waitUntil([&] { return score() == 1; });
}

}  // namespace
}  // namespace action::knife_throwing
