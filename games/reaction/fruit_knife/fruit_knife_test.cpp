/*
 * Plays whole rounds of the fruit knife game by scene name and level, then checks score, lives,
 * signs and stored results. The fixture works from outside: it finds fruit by sprite position,
 * taps the screen, and joins both into a player with a fixed delay. A scene has to be open before
 * the helpers are used, since they look up the running game and its shell.
 */
#include "games/reaction/fruit_knife/fruit_knife.h"

#include "engine/base/text.h"
#include "games/kit/game_test.h"
#include "games/kit/name_has.h"
#include "games/kit/test_play.h"

namespace reaction::fruit_knife {
namespace {

class FruitKnifeTest : public GameTest {
protected:
    CFFManager& game() { return *findOne<CFFManager>(); }
    // Text that is no number gives -1, so it can't pass for a score of 0.
    int score() { return parseInt(shell()->score->text).value_or(-1); }
    void tap() { tapAt({1300, 300}); }
    bool fruitNear() {
        // True for x between -1.8 and 0, that is 0.9 to either side of -0.9.
        for (auto& sprite : findAll<Sprite>())
            if (nameHas(sprite->object(), "Fruit") && std::abs(sprite->object().position().x + 0.9f) < 0.9f)
                return true;
        return false;
    }
    // Taps whenever a fruit is there, so late.
    void play(double late) {
        // The round can end during the delay, so it is asked again before the tap. The 0.3 seconds
        // afterwards keep one fruit from drawing a tap on each look.
        while (shell()->running()) {
            runSeconds(1.0 / 60);
            if (!fruitNear()) continue;
            runSeconds(late);
            if (shell()->running()) tap();
            runSeconds(0.3);
        }
    }
};

TEST_F(FruitKnifeTest, WhoeverCutsInTimePlaysToTheEnd) {
    for (auto [scene, level] : {std::pair("FruitKnife", 0), {"FruitKnife", 2}, {"FruitKnifeAll", 1}}) {
        open(scene, level);
        waitForPlay();
        const double start = sceneTime();
        play(0.1);
        EXPECT_NEAR(sceneTime() - start, game().Difficultys[size_t(level)].Countdown, 1);
        runSeconds(1);
        EXPECT_EQ(score() % (level + 1), 0);
        EXPECT_GE(score(), 18 * (level + 1));
        EXPECT_EQ(LocalPrefs::GetInt(std::string(scene) + "History"), score());
        EXPECT_EQ(LocalPrefs::GetInt(std::string(scene) + "Difficulty"), level);
        EXPECT_TRUE(shell()->wonSign->on());
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
    }
}

TEST_F(FruitKnifeTest, TheThirdMissLosesIt) {
    for (int level : {0, 1, 2}) {
        open("FruitKnife", level);
        waitForPlay();
        // Nobody taps here, so the count falls from 3 by misses alone.
        waitUntil([&] { return game().lives() == 2; });
        waitUntil([&] { return !shell()->running(); });
        EXPECT_EQ(game().lives(), 0);
        EXPECT_TRUE(shell()->lostSign->on());
    }
}

TEST_F(FruitKnifeTest, SettingsHoldTheKnifeAndTwoTapsCutOnce) {
    open("FruitKnife", 0);
    waitUntil([&] { return fruitNear(); });
    tapButton("BtnSetting");
    tapAt({1300, 60});
    EXPECT_EQ(score(), 0);
    tapButton("继续");
    tap();
    tap();  // twice, as some children do
    runSeconds(0.2);
    // One cut is worth 1 at level 0, and the second tap costs no life.
    EXPECT_EQ(score(), 1);
    EXPECT_EQ(game().lives(), 3);
}

TEST_F(FruitKnifeTest, EachFruitIsForOneEye) {
    open("FruitKnifeAll", 0);
    for (int i = 0; i < 6; i++) {
        waitUntil([&] { return fruitNear(); });
        tap();
        runSeconds(0.3);
    }
    // With fruit of both eyes on the belt.
    const auto colors = [] {
        // The red part of the colour tells the two kinds of fruit apart.
        std::set<float> reds;
        for (auto& sprite : findAll<Sprite>())
            if (nameHas(sprite->object(), "Fruit") && sprite->object().position().x < 7.5f)
                reds.insert(sprite->color.r);
        return reds.size();
    };
    waitUntil([&] { return colors() == 2; });
    EXPECT_TRUE(eyesApart());
}

}  // namespace
}  // namespace reaction::fruit_knife
