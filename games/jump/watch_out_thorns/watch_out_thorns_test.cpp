#include "games/jump/watch_out_thorns/watch_out_thorns.h"

#include "games/kit/game_test.h"
#include "games/kit/glasses.h"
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
            if (game()->shouldCross()) {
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
        EXPECT_TRUE(shell()->wonSign->on());
        EXPECT_GE(LocalPrefs::GetInt(std::string(scene) + "History"), score);
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
    }
    tapButton("再玩一次");
    runSeconds(0.5);
    EXPECT_TRUE(game()->running());
}

TEST_F(WatchOutThornsTest, TheFirstThornsComeLateAndTheHandShowsStarsBefore) {
    start("WatchOutThorns");
    runSeconds(1);
    EXPECT_TRUE(game()->hint->object().on());
    runSeconds(8.8);
    EXPECT_TRUE(game()->running());
    waitUntil([&] { return !game()->running(); });
    runSeconds(1);
    EXPECT_FALSE(shell()->wonSign->on());

    tapButton("BtnHome");
    runSeconds(0.5);
    tapButton("开始");
    while (!game()->shouldCross()) runFrame(1.0 / 60, false);
    tap();
    waitUntil([&] { return game()->BonusText->object().on(); });
    EXPECT_EQ(game()->BonusText->text, "+5");
    const int before = std::stoi(shell()->score->text);
    runSeconds(1.1);
    EXPECT_GE(std::stoi(shell()->score->text), before + 6);
    runSeconds(0.5);
    EXPECT_FALSE(game()->BonusText->object().on());

    tapButton("BtnSetting");
    const int side = game()->player->side();
    tap();
    runSeconds(2);
    EXPECT_EQ(game()->player->side(), side);
}

}  // namespace
}  // namespace jump::watch_out_thorns
