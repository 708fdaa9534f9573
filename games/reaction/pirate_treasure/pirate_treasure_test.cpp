#include "games/reaction/pirate_treasure/pirate_treasure.h"

#include "engine/base/smoothing.h"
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

    // Seconds until the figure meets such a thing, if it goes on at this speed.
    float meets(bool treasure, float speed) {
        constexpr float step = 0.05f, spare = 0.12f;
        const Vec2 now = game().figure->position();
        for (float time = 0; time < foreseen; time += step) {
            const Vec2 place = turnAbout({0, 0, 1}, speed * time) * deep(now);
            for (const auto& one : game().things) {
                if (one.state != one.drifting || one.isTreasure != treasure) continue;
                const Vec2 there = stepTowards(one.object->position(), one.direction, 1.2f * time);
                if (glm::distance(there, place) < one.reach() + (treasure ? -spare : spare)) return time;
            }
        }
        return foreseen;
    }
    // Away from a rock, or towards a treasure that it would miss.
    bool shouldTurn() {
        constexpr float close = 1.1f, soon = 1.1f, apart = 0.8f;  // seconds
        const float speed = game().speed(), hits = meets(false, speed), hitsBack = meets(false, -speed);
        const bool wins =
            meets(true, -speed) < soon && meets(true, speed) > 2 * soon && hitsBack > soon + apart;
        return (hits < close && hitsBack > hits) || wins;
    }
    static constexpr float foreseen = 4;
};

TEST_F(PirateTreasureTest, WhoeverTapsInTimeSailsOn) {
    for (uint64_t seed = 1; seed <= 3; seed++) {
        seedRandom(seed);
        start("PirateTreasure");
        const double begun = sceneTime();
        while (shell()->running() && sceneTime() < begun + 60) {
            runSeconds(1.0 / 30);
            if (!shouldTurn()) continue;
            runSeconds(0.3);
            tap();
        }
        EXPECT_TRUE(shell()->running()) << seed;
        EXPECT_GE(score(), 10) << seed;
    }
}

TEST_F(PirateTreasureTest, EachTapTurnsItAndAnotherRoundBeginsInPlace) {
    seedRandom(1);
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
