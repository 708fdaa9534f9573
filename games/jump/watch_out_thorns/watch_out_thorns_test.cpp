#include "games/jump/watch_out_thorns/watch_out_thorns.h"

#include "games/jump/watch_out_thorns/growth.h"
#include "games/kit/game_test.h"
#include "games/kit/glasses.h"
#include "games/kit/name_has.h"
#include "games/kit/test_play.h"

namespace jump::watch_out_thorns {
namespace {

TEST(GrowthTest, NeverThreeInARowAndTimeToCross) {
    Growth growth;
    int last = 0, row = 0;
    for (int i = 0; i < 2000; i++) {
        const bool early = i < 10;
        const auto [side, gap] = early ? growth.first() : growth.next();
        const bool crosses = side != last;
        row = crosses ? 1 : row + 1;
        EXPECT_LE(row, 2);
        EXPECT_GE(gap, crosses ? (early ? 4.2f : 3.2f) : (early ? 0.8f : 4.2f));
        EXPECT_LE(gap, crosses && !early ? 4.2f : 5.4f);
        last = side;
    }
}

class WatchOutThornsTest : public GameTest {
protected:
    Ref<WOTUIController> game() { return findOne<WOTUIController>(); }
    void tap() { tapAt({960, 300}); }
    int side() { return game()->player->object().position().x > 0; }
    // What a good player would do now.
    bool shouldCross() {
        constexpr float besides = 0.75f;  // a thorn that is no further below the player still harms
        constexpr float farAway = 5;      // one that can wait
        const float height = game()->player->object().position().y;
        float free[] = {100, 100};
        std::optional<int> bonus;
        for (auto& thing : findObject("Things")->children()) {
            const Vec3 place = thing->position();
            const float way = place.y - height;
            const int at = place.x > 0;
            if (nameHas(*thing, "Spike") && way > -besides) free[at] = std::min(free[at], way);
            else if (!nameHas(*thing, "Spike") && thing->on() && way > 0 && way < farAway) bonus = at;
        }
        if (std::min(free[0], free[1]) > farAway) return bonus.value_or(side()) != side();
        return free[1 - side()] > free[side()];
    }
    // Behind glasses until chance gives something to each eye.
    void start(const std::string& scene) {
        do {
            open(scene, 3, true);
            tapButton("开始");
        } while (behindGlasses() &&
                 game()->background->color == game()->player->object().get<OneEye>()->color);
    }
    // Sees what to do, and taps a little later.
    void play(double seconds) {
        for (double end = sceneTime() + seconds; sceneTime() < end && game()->running();) {
            if (shouldCross()) {
                runSeconds(randomFloat(0.1f, 0.3f));
                tap();
            }
            runFrame(1.0 / 60, false);
        }
    }
};

TEST_F(WatchOutThornsTest, ACarefulChildHoldsOutAndAThornEndsIt) {
    for (const char* scene : {"WatchOutThorns", "ZazeruvUzezi", "ZizezurerAzevoze"}) {
        start(scene);
        play(120);
        ASSERT_TRUE(game()->running()) << scene;
        const int score = std::stoi(shell()->score->text);
        EXPECT_GT(score, 130);
        if (behindGlasses()) EXPECT_TRUE(eyesApart()) << scene;

        waitUntil([&] { return !game()->running(); });
        EXPECT_FALSE(shell()->overPage->on());
        runSeconds(1);
        EXPECT_TRUE(shell()->overPage->on());
        EXPECT_GE(LocalPrefs::GetInt(std::string(scene) + "History"), score);
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
    }
    tapButton("再玩一次");
    runSeconds(0.5);
    EXPECT_TRUE(game()->running());
}

TEST_F(WatchOutThornsTest, AStarCountsAtTheNextSecondAndSettingsTakeTheTaps) {
    start("WatchOutThorns");
    while (!shouldCross()) runFrame(1.0 / 60, false);
    tap();
    waitUntil([&] { return game()->BonusText->object().on(); });
    EXPECT_EQ(game()->BonusText->text, "+5");
    const int score = std::stoi(shell()->score->text);
    runSeconds(1.1);
    EXPECT_GE(std::stoi(shell()->score->text), score + 6);
    runSeconds(0.5);
    EXPECT_FALSE(game()->BonusText->object().on());

    tapButton("BtnSetting");
    const int before = side();
    tap();
    runSeconds(2);
    EXPECT_EQ(side(), before);
}

}  // namespace
}  // namespace jump::watch_out_thorns
