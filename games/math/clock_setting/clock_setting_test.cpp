/*
 * Tests how exactly the hands must stand, then plays a game from its first points to its end. The
 * fixture turns the minute hand with a simulated finger and remembers in shown where the hands
 * are, so every turn has to go through turnBy to keep the two in step. The table of cases sets the
 * angles itself and needs no finger.
 */
#include "games/math/clock_setting/clock_setting.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace math::clock_setting {
namespace {

class ClockSettingTest : public GameTest {
protected:
    void SetUp() override {
        open("ClockSetting");  // the host's flag doesn't start it
        tapButton("开始");
    }
    Ref<DitaaGameManager> game() { return findOne<DitaaGameManager>(); }
    DitaaHandController& hand() { return *game()->HandController; }

    // With a finger, forwards or back.
    void turnBy(int minutes) {
        const Vec2 middle = placeOnScreen(hand().object());
        // A minute is 6 degrees and clockwise is negative: with shown at 15 the finger is to the
        // right of the middle.
        auto finger = [&] { return middle + turned({0, 250}, float(-6 * shown)); };
        input.feed(FingerDown{1, finger()});
        for (const int goal = shown + minutes; shown != goal;) {
            runSeconds(0.01);
            // Ten minutes are 60 degrees. drag adds the short way round, so a step of more than
            // half a turn would count backwards.
            shown += std::clamp(goal - shown, -10, 10);
            input.feed(FingerMoved{1, finger()});
        }
        runSeconds(0.01);
        input.feed(FingerUp{1, finger()});
        runSeconds(0.01);
    }
    int minutesAsked() {
        // 12 o'clock gives 720 and more. That is one full turn of the hour hand, so the hands
        // stand as they would for 0.
        return std::stoi(game()->HourText->text) * 60 + std::stoi(game()->MinuteText->text);
    }
    int shown = 0;  // minutes after 12:00
};

TEST_F(ClockSettingTest, TheHandsMayBeALittleOff) {
    struct Case {
        int hour, minute;
        float hourHand, minuteHand;  // clockwise
        bool right;
    };
    for (const Case& one : {Case{3, 0, 90, 5, true},
                            {3, 0, 90, 6, false},
                            {3, 0, 92.9f, 0, true},
                            {3, 0, 93, 0, false},
                            {6, 0, 178, 0, true},
                            {6, 0, 182, 355, true},
                            {12, 30, 15, 175, true},
                            {12, 30, 15, 185, true},
                            {12, 30, 0, 180, false},
                            {12, 0, 358, 0, true},
                            {12, 0, 2, 0, true}}) {
        // Set one by one, the hands can also stand as no drag would leave them, such as at 12:30
        // with the hour hand still on 12.
        hand().HourHand->setLocalAngles({0, 0, -one.hourHand});
        hand().object().setLocalAngles({0, 0, -one.minuteHand});
        EXPECT_EQ(hand().IsHandInCorrectPosition(one.hour, one.minute), one.right)
            << one.hourHand << " " << one.minuteHand;
    }
}

TEST_F(ClockSettingTest, RightClocksScoreAndAWrongOneWithoutPointsEndsTheGame) {
    turnBy(-60);
    EXPECT_TRUE(hand().IsHandInCorrectPosition(11, 0));
    // Longer than the clock's 120 seconds.
    runSeconds(130);
    EXPECT_EQ(shell()->time->text, "0");  // and nothing happens

    for (int points = 3; points <= 15; points += 3) {
        turnBy(minutesAsked() - shown);
        // The second tap meets the verdict of the first and mustn't score again.
        for (int twice = 0; twice < 2; twice++) tapOn(game()->ButtonOK->object());
        runSeconds(1.5);
        EXPECT_EQ(game()->score(), points);
        EXPECT_EQ(shell()->time->text, "120");
    }

    const int asked = minutesAsked();
    // An hour too late: the minute hand fits, but the hour hand is 30 degrees off.
    turnBy(asked + 60 - shown);
    // The fifth mistake takes the last points and the sixth ends the game, though only after its
    // verdict has been seen.
    for (int points : {12, 9, 6, 3, 0, 0}) {
        tapButton("BtnOK");
        runSeconds(1.3);
        EXPECT_TRUE(game()->running() && game()->mark->wrong->shown());
        EXPECT_EQ(game()->score(), points);
    }
    runSeconds(0.3);
    EXPECT_EQ(minutesAsked(), asked);
    EXPECT_TRUE(shell()->overPage->shown());
    tapButton("再玩一次");
    EXPECT_TRUE(game()->asking());
}

}  // namespace
}  // namespace math::clock_setting
