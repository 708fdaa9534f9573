#include "games/action/fishing/fishing.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace action::fishing {
namespace {

class FishingTest : public GameTest {
protected:
    FishingHome& game() { return *findOne<FishingHome>(); }
    void start(int level) {
        open("FishingPlay", level);
        waitForPlay();
    }
    // Casts whenever a fish would bite, so late.
    void play(float late, int points) {
        while (shell()->running() && game().score() < points) {
            runFrame(1.0 / 60, false);
            if (game().hasCatch() || game().Rope->isCast() || !game().Rope->isUp() || !game().wouldBite(0.6f))
                continue;
            runSeconds(randomFloat(late / 2, late));
            if (shell()->running()) tapAt({960, 300});
        }
    }
    int pikes() {
        int count = 0;
        for (auto& one : game().Blackfish) count += one->on();
        return count;
    }
};

TEST_F(FishingTest, EachLevelIsFishedToItsEnd) {
    for (auto [level, seconds, least] : {std::tuple(0, 300, 70), {1, 200, 45}, {2, 100, 25}}) {
        start(level);
        const double from = sceneTime();
        play(0.3f, 9);
        EXPECT_EQ(pikes(), 0);
        play(0.3f, 20);
        EXPECT_EQ(pikes(), 2);
        play(0.3f, 1000);
        EXPECT_NEAR(sceneTime() - from, seconds, 1);
        EXPECT_GE(game().score(), least);
        EXPECT_EQ(game().free().size(), size_t(game().fishes));
        EXPECT_EQ(GameStatic::GameTrainScore, toText(game().score()));
        EXPECT_GE(LocalPrefs::GetInt("FishingPlayBestScore"), game().score());
        EXPECT_EQ(LocalPrefs::GetInt("FishingPlayLevel"), level);
    }
}

TEST_F(FishingTest, WhoeverObeysTheHandCatchesAndWhoeverDoesNothingHasTheWholeTime) {
    start(2);
    for (int points : {1, 2, 3}) {
        waitUntil([&] { return game().hand->object().on(); });
        runSeconds(1.3);
        const Vec2 place = placeOnScreen(game().hand->object());
        tapAt(place);
        tapAt(place);  // is no second cast
        waitUntil([&] { return !game().Rope->isCast() && game().Rope->isUp(); });
        runSeconds(0.1);
        EXPECT_EQ(game().score(), points);
    }
    start(2);
    runSeconds(98);
    EXPECT_TRUE(shell()->running());
    runSeconds(3);
    EXPECT_TRUE(shell()->lostSign->on());
}

TEST_F(FishingTest, APikeTakesTheCatchAndScaresAnEmptyHook) {
    start(0);
    game().lessons = 0;
    play(0, 10);
    Ref<Object> pike = game().Blackfish.front();
    waitUntil([&] { return game().Rope->isUp() && game().wouldBite(0.3f); });
    tapAt({960, 300});
    waitUntil([&] { return game().hasCatch(); });
    const int before = game().score();
    pike->setPosition(Vec2(game().Rope->hook->position()));
    runSeconds(0.1);
    EXPECT_FALSE(game().hasCatch());
    runSeconds(3);
    EXPECT_EQ(game().score(), before);

    tapAt({960, 300});
    pike->setPosition(Vec2(game().Rope->hook->position()));
    runSeconds(0.1);
    EXPECT_FALSE(game().Rope->isCast());
}

TEST_F(FishingTest, TheHeadsetIsPlayedByGamepadAndBeginsAgainByItself) {
    GameStatic::InputModel = InputModel::Gamepad;
    open("FishingPlayVR", 2);
    waitForPlay();
    waitUntil([&] { return game().hand->object().on(); });
    tapPad(PadButton::south);
    waitUntil([&] { return game().score() == 1; });
    runSeconds(60);
    waitUntil([&] { return !shell()->running(); });
    runSeconds(4.5);
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(game().score(), 0);
}

}  // namespace
}  // namespace action::fishing
