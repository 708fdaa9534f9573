/*
 * Plays the game in its own scene and checks the waves, the taps, the locks and how hard it is.
 * Some tests set stored best scores before the scene opens, because the stars are summed as it is
 * created. Others call Split() or ChangeStage() directly where aiming doesn't matter, and tap the
 * screen where it does. The last test plays whole stages with a made-up hand, whose slowness and
 * poor aim stand for children of different skill.
 */
#include "games/shooting/bubble_shooter/bubble_shooter.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace shooting::bubble_shooter {

class DotBubbleTest : public GameTest {
protected:
    static constexpr int stages = 20;

    Ref<PTBUICanvas> game() { return findOne<PTBUICanvas>(); }
    int score() { return std::stoi(shell()->score->text); }
    std::vector<Ref<PTBBubble>> bubbles() { return findAll<PTBBubble>(); }
    static void setBest(int stage, int points) {
        // Keys count from 1: stage 0 is stored under DotBubble1HighScore.
        LocalPrefs::SetInt(formatText("DotBubble{0}HighScore", stage + 1), points);
    }
    void playStage(int stage) {
        // 50 points are five stars, so all twenty stages together give 100 and open whichever one
        // is to be played.
        for (int i = 0; i < stages; i++) setBest(i, 50);
        LocalPrefs::SetInt("DotBubbleStage", stage);
        openAgain("DotBubble", 3);
    }
    void waitForBubble() {
        waitUntil([&] { return !bubbles().empty(); });
        runSeconds(0.4);
    }

    // A child that taps every so many seconds at the lowest bubble, where it was a moment ago and not quite
    // there.
    struct Hand {
        // Seconds between taps, seconds that it lags behind, and how far it may miss along each
        // axis. All zero is a hand that never taps.
        float every, late, off;
    };
    // How long it lasts, in seconds.
    float play(int stage, Hand hand) {
        playStage(stage);
        constexpr float frame = 1.0f / 30;
        std::deque<Vec2> seen;
        float sinceTap = 0, seconds = 0;
        // The limit of 300 seconds ends a play that the hand could otherwise keep going.
        for (; game()->running() && seconds < 300; seconds += frame) {
            runFrame(frame, false);
            sinceTap += frame;
            auto all = bubbles();
            if (all.empty() || hand.every == 0) continue;
            seen.push_back(
                flat(std::ranges::min(all, {}, [](auto& one) { return one->object().position().y; })
                         ->object()
                         .position()));
            // The queue holds the lag: at 0.5 seconds and 30 frames a second, the front place is
            // used once it is about 15 frames old.
            if (float(seen.size()) <= hand.late / frame) continue;
            const Vec2 place = seen.front();
            seen.pop_front();
            if (sinceTap < hand.every) continue;
            sinceTap = 0;
            // The lowest bubble may be another one after a tap, so the hand has to watch for its
            // whole lag again.
            seen.clear();
            tapAt(pointOnScreen(place +
                                Vec2(randomFloat(-hand.off, hand.off), randomFloat(-hand.off, hand.off))));
        }
        return seconds;
    }
};

TEST_F(DotBubbleTest, EachWaveTakesMoreTapsAndBringsAWholeFloor) {
    open("DotBubble", 0);
    const int bars = int(findAll<PTBBlock>().size());
    waitForBubble();
    // One bar is broken by hand, so the count of bars below shows that the next wave mends the
    // floor.
    findAll<PTBBlock>()[7]->object().setOn(false);
    float size = 0.7f;
    int points = 0;
    // A bubble that splits in two at every tap but the last takes 1 + 2 = 3 taps, then 1 + 2 + 4 =
    // 7, and so on. The score adds up to 3, 10, 25, 40 and 71.
    for (int taps : {3, 7, 15, 15, 31}) {
        EXPECT_NEAR(bubbles()[0]->object().localScale().x, 0.7f * size, 1e-4);
        for (int tap = 0; tap < taps; tap++) {
            // The first tap meets the whole bubble; after it, the first one found must be a
            // smaller piece until the wave is over.
            EXPECT_TRUE(tap == 0 || bubbles()[0]->object().localScale().x < 0.7f * size - 0.05f);
            bubbles()[0]->Split();
            runFrame(0.001, false);
        }
        // The last tap of a wave leaves no pieces, so the single bubble is the next wave's.
        ASSERT_EQ(bubbles().size(), 1u);
        EXPECT_EQ(int(findAll<PTBBlock>().size()), bars);
        EXPECT_EQ(score(), points += taps);
        size += 0.1f;
    }
}

TEST_F(DotBubbleTest, ATapSplitsOneBubbleAndEachFingerCounts) {
    open("DotBubble", 0);
    tapAt({960, 700});
    EXPECT_EQ(score(), 0) << "not begun";
    waitForBubble();
    tapAt({300, 300});
    EXPECT_EQ(score(), 0);
    tapAt(pointOnScreen(bubbles()[0]->object().position()));
    runSeconds(0.7);
    ASSERT_EQ(bubbles().size(), 2u);
    EXPECT_EQ(score(), 1);
    // Both fingers go down before the next frame runs, and the score must rise by two.
    for (int finger = 0; finger < 2; finger++)
        input.feed(FingerDown{finger, pointOnScreen(bubbles()[finger]->object().position())});
    runSeconds(0.1);
    EXPECT_EQ(score(), 3);
    EXPECT_TRUE(game()->running());
}

TEST_F(DotBubbleTest, StarsOpenStagesAndTheLastOneLookedAtStays) {
    // 25 points are two stars and 9 are none: the bar stands at 2 / 5, and the last stage, which
    // lacks 34, asks for 36.
    setBest(0, 25);
    setBest(1, 9);
    open("DotBubble", 3, true);
    EXPECT_FLOAT_EQ(game()->ChooseStarBarFull->value, 0.4f);
    game()->ChangeStage(-1);
    EXPECT_EQ(LocalPrefs::GetInt("DotBubbleStage"), stages - 1) << "round the end, and stored";
    EXPECT_EQ(game()->TextChooseStart->text, "需要34个星解锁");
    EXPECT_FALSE(game()->buttonStartGame->usable);

    open("DotBubble", 3, true);  // the next day
    EXPECT_EQ(game()->CurrentStage, stages - 1) << "as it was left, though locked";
    // From 19, three steps on go round to (19 + 3) % 20 = 2, the third stage, which the two stars
    // must open; its score is stored as DotBubble3HighScore.
    game()->ChangeStage(3);
    tapButton("BtnStart");
    runSeconds(0.2);
    ASSERT_TRUE(game()->running());
    for (int i = 0; i < 12; i++) game()->UpdateScore(1);
    game()->GameOver();
    EXPECT_EQ(LocalPrefs::GetInt("DotBubble3HighScore"), 12);
    EXPECT_EQ(GameStatic::GameTrainScore, "12");

    // A stage may not ask for more stars than the ones before it can give: none for the first, 5
    // for the second, 10 for the third.
    for (int stage = 0, before = 0; stage < stages; stage++, before += game()->MaximumStars)
        EXPECT_LE(game()->stages[stage].starsToUnlock, before);
}

TEST_F(DotBubbleTest, IsFairToSlowHandsAndToNone) {
    for (int run = 0; run < 8; run++) {
        // A fixed seed for each run makes a failure come back the same, while eight of them vary
        // the play.
        seedRandom(run);
        // Without a single tap, the first and the last stage must both last longer than 25
        // seconds.
        for (int stage : {0, stages - 1}) EXPECT_GT(play(stage, {}), 25);
        play(0, {.every = 1.5f, .late = 0.5f, .off = 0.8f});
        EXPECT_GE(score(), 10) << "a star for a small child";
        play(stages - 1, {.every = 0.45f, .late = 0.15f, .off = 0.2f});
        EXPECT_GE(score(), 50) << "all five stars of the last stage";
    }
}

}  // namespace shooting::bubble_shooter
