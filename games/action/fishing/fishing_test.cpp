/*
 * Plays whole rounds of the fishing scene with simulated taps and pad presses. wouldBite foresees
 * where a cast made now would lead, and play uses it to fish like a child with a slow hand. The
 * tests check the length of rounds, the coming of pikes, what a pike does to the line, and the
 * round in the headset.
 */
#include "games/action/fishing/fishing.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace action::fishing {
namespace {

class FishingTest : public GameTest {
protected:
    // Looked up at each call, because start opens the scene anew.
    FishingHome& game() { return *findOne<FishingHome>(); }
    void start(int level) {
        open("FishingPlay", level);
        waitForPlay();
    }
    // If the line were cast now.
    bool wouldBite(float reach) {
        // Follows the hook in steps of 0.02 seconds along its present direction, for 3.2 of the
        // rope's units. At level 0 that is 2.5 a second and takes 1.28 seconds. Fish are moved on
        // by their present velocity, without regard to turning.
        const FishingRope& rope = *game().Rope;
        const Vec2 tip = rope.Pos1->position(), way = normalized(Vec2(rope.hook->position()) - tip);
        const float speed = 2.5f * float(1 + shell()->level());
        for (float time = 0; speed * time < 3.2f; time += 0.02f) {
            const Vec2 hook = tip + way * (rope.atRest + speed * time * rope.unit);
            const auto isNear = [&](const Vec2& place, float reach) {
                return glm::distance(hook, place) < reach;
            };
            for (auto& pike : game().Blackfish)
                if (pike->on() && isNear(pike->position(), 1.8f)) return false;
            for (auto& one : game().free())
                if (isNear(Vec2(one.object->position()) + Vec2(one.drift.velocity() * time, 0), reach))
                    return true;
        }
        return false;
    }
    // Casts whenever a fish would bite, so late.
    void play(float late, int points) {
        while (shell()->running() && game().score() < points) {
            runFrame(1.0 / 60, false);
            // 0.6 is stricter than the game's 0.85, which leaves room for the late tap.
            if (!game().mayCast() || !wouldBite(0.6f)) continue;
            runSeconds(randomFloat(late / 2, late));
            // The time may have run out during the delay.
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
    for (auto [level, seconds, least] : {std::tuple(0, 300, 50), {1, 200, 35}, {2, 100, 20}}) {
        start(level);
        const double from = sceneTime();
        // Stops one point short of the first pike at 10. The next call stops at 20, when two are
        // awake, and the last asks for more than can be caught, so the clock ends it.
        play(0.3f, 9);
        EXPECT_EQ(pikes(), 0);
        play(0.3f, 20);
        EXPECT_EQ(pikes(), 2);
        play(0.3f, 1000);
        EXPECT_NEAR(sceneTime() - from, seconds, 1);
        EXPECT_GE(game().score(), least);
        // Every fish that was hooked has been replaced.
        EXPECT_EQ(game().free().size(), size_t(game().fishes));
        EXPECT_EQ(GameStatic::GameTrainScore, toText(game().score()));
        EXPECT_GE(LocalPrefs::GetInt("FishingPlayBestScore"), game().score());
        EXPECT_EQ(LocalPrefs::GetInt("FishingPlayLevel"), level);
    }
}

TEST_F(FishingTest, WhoeverDoesNothingHasTheWholeTime) {
    start(2);
    shell()->openSettings();
    const Vec3 hook = game().Rope->hook->position();
    runSeconds(5);
    EXPECT_NE(game().Rope->hook->position(), hook) << "only the clock waits for the settings";
    shell()->settings->get<Page>()->close();
    // Level 2 lasts 100 seconds. After 5 behind the settings and 98 more it still runs, which it
    // would not if the settings counted. Another 3 end it.
    runSeconds(98);
    EXPECT_TRUE(shell()->running());
    runSeconds(3);
    EXPECT_FALSE(shell()->running() || shell()->wonSign->on() || shell()->lostSign->on());
}

TEST_F(FishingTest, APikeTakesTheCatchAndScaresAnEmptyHook) {
    start(0);
    // Ten points wake the first pike, and without delay the taps come at once.
    play(0, 10);
    Ref<Object> pike = game().Blackfish.front();
    waitUntil([&] { return game().mayCast() && wouldBite(0.3f); });
    tapAt({960, 300});
    waitUntil([&] { return game().hasCatch(); });
    const int before = game().score();
    // Put right onto the hook, the pike is within reach of the catch in the next frame.
    pike->setPosition(Vec2(game().Rope->hook->position()));
    runSeconds(0.1);
    EXPECT_FALSE(game().hasCatch());
    // Time enough for the line to come up, so a point given wrongly would show, and for it to rest
    // again, without which the next tap would not cast.
    runSeconds(3);
    EXPECT_EQ(game().score(), before);

    tapAt({960, 300});
    pike->setPosition(Vec2(game().Rope->hook->position()));
    // Now the hook is empty, so the pike sends back the line itself.
    runSeconds(0.1);
    EXPECT_FALSE(game().Rope->isCast());
}

TEST_F(FishingTest, TheHeadsetIsPlayedByGamepadAndBeginsAgainByItself) {
    GameStatic::InputModel = InputModel::Gamepad;
    open("FishingPlayVR", 2);
    waitForPlay();
    waitUntil([&] { return game().mayCast() && wouldBite(0.3f); });
    tapPad(PadButton::south);
    waitUntil([&] { return game().score() == 1; });
    runSeconds(60);
    waitUntil([&] { return !shell()->running(); });
    // Nothing is pressed after the end: the new round has to start by itself and with no points.
    runSeconds(4.5);
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(game().score(), 0);
}

}  // namespace
}  // namespace action::fishing
