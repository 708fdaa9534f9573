#include "games/reaction/pirate_treasure/pirate_treasure.h"

#include "engine/base/text.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace reaction::pirate_treasure {
namespace {

class PirateTreasureTest : public GameTest {
protected:
    PirateTreasureUIController& game() { return *findOne<PirateTreasureUIController>(); }
    int score() { return parseInt(shell()->score->text).value_or(-1); }
    void tap() { tapAt({1500, 300}); }
    void start(const std::string& scene) {
        open(scene);
        tapButton("开始");
        runSeconds(1);
        tap();
        waitForPlay();
    }
};

TEST_F(PirateTreasureTest, WhoeverTapsInTimeSailsOnAndWhoeverDoesNothingIsSparedAtFirst) {
    enum Child { idle, obeys, playsWell };
    for (auto [child, least, longest] :
         {std::tuple(idle, 10.0, 60.0), {obeys, 10.0, 120.0}, {playsWell, 90.0, 90.4}})
        for (uint64_t seed = 1; seed <= 6; seed++) {
            seedRandom(seed);
            start("PirateTreasure");
            if (child == playsWell) game().lessons = 1000;
            const double begun = sceneTime();
            while (shell()->running() && sceneTime() < begun + 90) {
                runSeconds(1.0 / 60);
                if (child == idle || !game().hand->object().on()) continue;
                runSeconds(0.3);
                if (game().hand->object().on()) tap();
            }
            EXPECT_GT(sceneTime() - begun, least) << child << ", seed " << seed;
            EXPECT_LT(sceneTime() - begun, longest) << child << ", seed " << seed;
            if (child != idle) EXPECT_GE(score(), child == obeys ? 2 : 15) << seed;
            if (child != idle || shell()->running()) continue;
            runSeconds(1);
            EXPECT_FALSE(shell()->wonSign->on());
        }
}

TEST_F(PirateTreasureTest, EachTapTurnsItAndAnotherRoundBeginsInPlace) {
    open("ExorcismRescue");
    tapButton("开始");
    runSeconds(0.15);
    tapAt({960, 250});  // as some children do, who then still see the sign
    runSeconds(1);
    EXPECT_TRUE(game().clickBtn->on());
    tap();
    waitForPlay();
    runSeconds(1);
    const float speed = game().speed();
    EXPECT_EQ(std::abs(speed), 110);
    tap();
    EXPECT_EQ(game().speed(), -speed);
    tapButton("BtnSetting");
    tapAt({1500, 100});
    tapButton("继续");
    EXPECT_EQ(game().speed(), -speed);
    runSeconds(2);
    EXPECT_TRUE(eyesApart());
    waitUntil([&] { return !game().figure->on(); });
    runSeconds(0.6);
    EXPECT_TRUE(shell()->running());  // what is on its way still counts
    runSeconds(0.3);
    EXPECT_FALSE(shell()->running());
    EXPECT_EQ(LocalPrefs::GetInt("ExorcismRescueHigh Score"), score());
    goOn("再玩一次");
    tap();
    waitForPlay();
    EXPECT_EQ(score(), 0);
    EXPECT_TRUE(game().figure->on());
}

}  // namespace
}  // namespace reaction::pirate_treasure
