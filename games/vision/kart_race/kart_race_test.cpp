#include "games/vision/kart_race/kart_race.h"

#include "engine/device/window.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace vision::kart_race {
namespace {

TEST(KartRaceRules, MetresAndSpareSecondsPay) {
    Race race{.CurDistance = 250, .curTime = 12, .AddScore = 5};
    race.step(70, 1);
    race.step(70, 1);
    EXPECT_EQ(race.score, 5);
    race.step(70, 0.02f);
    EXPECT_FALSE(race.over());
    race.step(70, 0.02f);
    EXPECT_TRUE(race.finished());
    EXPECT_EQ(race.CurDistance, 0);
    EXPECT_EQ(race.score, 10 + 50);
}

class KartRaceTest : public GameTest {
protected:
    KartRaceTest() { resizeWindow(1920, 1080); }
    ~KartRaceTest() override { resizeWindow(1920, 1080); }
    Ref<GoKartingManager> game() { return findOne<GoKartingManager>(); }
    Object& kart() { return findOne<GoKartingPlayer>()->object(); }

    static void hold(const std::string& button, double seconds) {
        holdAt(middleOnScreen(*findObject("Steering/" + button)), seconds, 1.0 / 60);
    }
    // Steers into the next heart or away from what is none, as soon as it is in sight.
    void drive() {
        for (int i = 0; i < 3000 && shell()->running(); i++) {
            Ref<GoKartingItem> next;
            float nearest = 900;
            for (auto& lane : findAll<GoKartingItem>()) {
                const float y = lane->touch->object().localPosition().y;
                if (lane->touch->on() && y > 0 && y < nearest) next = lane, nearest = y;
            }
            const float x = kart().localPosition().x;
            float goal = next ? next->object().localPosition().x : x;
            if (next && !next->isAccelerate) goal = std::abs(goal) > 1 ? 0 : x < 0 ? -300 : 300;
            if (std::abs(goal - x) > 40) hold(goal < x ? "Left" : "Right", 0.05);
            else runSeconds(0.05);
        }
    }
};

TEST_F(KartRaceTest, CareWinsAndWithoutSteeringNobodyDoes) {
    for (int level : {0, 1, 2})
        for (bool steers : {false, true}) {
            open("GoKarting", level);
            if (steers) drive();
            while (shell()->running()) runSeconds(0.1);
            EXPECT_EQ(shell()->wonSign->on(), steers) << level;
            EXPECT_EQ(game()->TextDistance->text == "距离终点：0米", steers);
            EXPECT_GE(LocalPrefs::GetInt("GoKartingHistory"), game()->race.score);
            EXPECT_EQ(GameStatic::GameTrainScore, "0");
        }
}

// Hearts save time, but chance needn't send any.
TEST_F(KartRaceTest, WithoutAKnockItIsWonWithoutAHeartToo) {
    for (int level : {0, 1, 2}) {
        open("GoKarting", level);
        while (shell()->running()) {
            for (auto& lane : findAll<GoKartingItem>()) lane->touch->setOn(false);
            runSeconds(0.02);
        }
        EXPECT_TRUE(shell()->wonSign->on()) << level;
    }
}

TEST_F(KartRaceTest, ANewSpeedChangeReplacesTheOld) {
    open("GoKarting", 0);
    runSeconds(4.1);
    game()->TouchAccelerate();
    runSeconds(1.5);
    EXPECT_FLOAT_EQ(game()->curSpeed, 1.4f);
    EXPECT_EQ(shell()->score->text, "20");
    game()->TouchObstacle();
    runSeconds(1.9);
    EXPECT_FLOAT_EQ(game()->AniGroup[0]->speed, 0.7f);
    runSeconds(0.2);
    EXPECT_FLOAT_EQ(game()->curSpeed, 1);
}

TEST_F(KartRaceTest, SettingsHoldTheStartAndNeverDoubleTheItems) {
    open("GoKarting", 0);
    shell()->openSettings();
    runSeconds(10);
    EXPECT_EQ(game()->race.CurDistance, game()->Distance);
    for (int i = 0; i < 4; i++) {
        shell()->openSettings();
        tapButton("继续");
    }
    EXPECT_TRUE(game()->IsGame);

    int items = 0;
    for (int frame = 0; frame < 24 * 60; frame++) {
        runSeconds(1.0 / 60);
        for (auto& lane : game()->MoveSide) items += lane->is("obstacle") && lane->progress() == 0;
    }
    EXPECT_TRUE(items >= 4 && items <= 10) << items;
}

TEST_F(KartRaceTest, TheKartStaysOnTheRoadOnAnyScreen) {
    for (auto [width, border] : {std::pair{1440, 528}, {2400, 660}}) {
        resizeWindow(width, 1080);
        open("GoKarting", 0);
        hold("Right", 6);
        EXPECT_NEAR(kart().localPosition().x, border, 1);
    }
}

TEST_F(KartRaceTest, InTheHeadsetTheStickSteersAndTheRaceComesAgain) {
    GameStatic::InputModel = InputModel::Gamepad;
    open("GoKartingVR", 3, true);
    EXPECT_EQ(shell()->time->text, "74");
    input.feed(PadPlugged{true}, PadStick{false, {-0.6f, 0}});
    runSeconds(4.3);
    input.feed(PadStick{false, {0, 0}}, PadPlugged{false});
    EXPECT_LT(kart().localPosition().x, -100);

    // Canvases stand in the world here, and things must still meet.
    kart().setLocalPosition({0, kart().localPosition().y, 0});
    while (game()->curSpeed == 1) runSeconds(0.1);
    ASSERT_TRUE(shell()->running());

    game()->race.curTime = 0;
    runSeconds(3.8);
    EXPECT_TRUE(shell()->overPage->on());
    runSeconds(0.5);
    EXPECT_TRUE(shell()->running());
}

}  // namespace
}  // namespace vision::kart_race
