/*
 * Checks the quiz flow in a real scene, and the dealing of questions without one. The flow tests
 * share a quiz of 10 seconds and 3 lives, whose answer() keeps it busy for 2 seconds, and let
 * simulated time pass with runSeconds(). The draw tests repeat random deals, so that they check
 * rules and not one lucky order.
 */
#include "games/kit/quiz.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/quiz_draws.h"

namespace {

class TenSecondQuiz : public QuizGame {
public:
    int questions = 0;
    void begin(int) override { startQuiz(10, 3); }
    void answer() {
        // Counts only when the pause runs to its end, which shows whether a pending step was
        // dropped.
        busyFor(2, [this] { questions++; });
    }
    FIELDS_OF(QuizGame)
};

class QuizFlowTest : public GameTest {
protected:
    void SetUp() override {
        GameStatic::IsGameMain = false;
        openScene(R"(
  - Game:
      use: ui/game
      GameShell: {restart: inPlace}
      TenSecondQuiz: {hearts: Lives, answers: Play/Board, clock: {bar: TimeBar/Track}}
      change:
        Play/Board: {OpacityGroup: {}, children: [{Lives: {use: ui/lives}}, {TimeBar: {use: ui/time-bar}}]}
)");
        runFrame(0, false);
        quiz = findOne<TenSecondQuiz>();
    }
    Ref<TenSecondQuiz> quiz;
};

TEST_F(QuizFlowTest, ClosingTheSettingsBringsBackWhatWasThere) {
    quiz->answer();
    shell()->openSettings();
    runSeconds(1);
    shell()->settings->setOn(false);
    // 1.5 of the 2 busy seconds are over, those behind the settings included, so the quiz is still
    // busy.
    runSeconds(0.5);
    EXPECT_FALSE(quiz->asking());
    EXPECT_FALSE(quiz->answers->touchable);

    shell()->openSettings();
    runSeconds(3);  // the pause ends behind them, and opens nothing
    EXPECT_FALSE(quiz->asking());
    // Nothing was spent: the clock halts both while busy and behind the settings.
    EXPECT_EQ(quiz->clock.left, 10);
    shell()->settings->setOn(false);
    runSeconds(4);
    EXPECT_TRUE(quiz->asking() && quiz->answers->touchable);
    // Only the last 4 seconds counted: 6 of 10 are left.
    EXPECT_NEAR(quiz->clock.bar->value, 0.6f, 0.01f);
}

TEST_F(QuizFlowTest, WhatIsPendingEndsWithTheGameAndTheNextOneStartsAfresh) {
    quiz->clock.runsWhenBusy = true;
    quiz->setScore(5);
    EXPECT_FALSE(quiz->loseLife());
    // One life is gone, so marks 0 and 1 stay and mark 2 has had time to shrink and hide.
    runSeconds(9);
    EXPECT_TRUE(quiz->hearts->marks->child(1).on());
    EXPECT_FALSE(quiz->hearts->marks->child(2).on());
    quiz->answer();
    // The clock runs out at 10 seconds, one before the answer's pause would end at 11, so its step
    // must not run.
    runSeconds(5);
    EXPECT_EQ(quiz->questions, 0);
    EXPECT_EQ(shell()->overScore->text, "5");
    // Taking 5 from the 2 lives left stops at 0. It also sets the last hearts shrinking, which the
    // restart must undo.
    EXPECT_TRUE(quiz->loseLife(5));
    EXPECT_EQ(quiz->lives(), 0);

    shell()->leave(false);
    runSeconds(1);
    EXPECT_TRUE(quiz->asking());
    // The new round has no points, and one of its 10 seconds is spent.
    EXPECT_EQ(shell()->score->text + " " + shell()->time->text, "0 9");
    for (auto& heart : quiz->hearts->marks->children())
        EXPECT_TRUE(heart->on() && heart->localScale().x == 1);
}

TEST_F(QuizFlowTest, TheClockShowsWholeSecondsItsOwnWay) {
    using enum QuizClock::Shown;
    // What is left of 10 is 0.6, 0.4, 0.2, 0.9 and, after overspending, 0 rather than -5.
    for (auto [shown, spent, text] : {std::tuple{nearest, 9.4f, "1"},
                                      {nearest, 9.6f, "0"},
                                      {roundedUp, 9.8f, "1"},
                                      {cutOff, 9.1f, "0"},
                                      {nearest, 15.0f, "0"}}) {
        quiz->clock.shown = shown;
        quiz->clock.refill(10);
        quiz->clock.spend(spent);
        EXPECT_EQ(shell()->time->text, text) << spent;
    }
}

TEST_F(QuizFlowTest, TheClockWarnsInEachFillingAlsoWhenAPenaltyJumpsOverTheMark) {
    quiz->clock.warnAt = 3;
    quiz->clock.warning = findSound("fx/hurry");
    // 3.1 seconds are left here, just above the mark; the next 0.2 bring it to 2.9.
    runSeconds(6.9);
    EXPECT_FALSE(quiz->clock.warned);
    runSeconds(0.2);
    EXPECT_TRUE(quiz->clock.warned);
    quiz->clock.refill(10);
    EXPECT_FALSE(quiz->clock.warned);
    // Goes from 10 to 2 in one step, never landing on 3.
    quiz->clock.spend(8);
    EXPECT_TRUE(quiz->clock.warned);
}

// Games wait for as long as these last.
TEST_F(QuizFlowTest, PraiseAndWarningTakeOneToTwoSeconds) {
    for (int i = 0; i < 30; i++)
        for (float length : {quiz->praise(), quiz->warn()}) EXPECT_NEAR(length, 1.5f, 0.5f);
}

TEST(QuizDraws, APassHoldsEveryItemOnce) {
    using Pass = ShuffledPass<int>;
    const std::vector<int> items{1, 2, 3, 4, 5, 6, 7};
    Pass anew{items}, alike{items, Pass::Then::sameOrder};
    // The second call finds nothing left and restarts in the same order.
    EXPECT_EQ(alike.next(7), alike.next(7));
    for (int pass = 0; pass < 20; pass++) {
        std::set<int> single, inThrees;
        for (int i = 0; i < 7; i++) single.insert(anew.next());
        // Two threes use 6 of the 7 items; the one left over is skipped when the next pass asks
        // for three.
        for (int i = 0; i < 2; i++)
            for (int item : alike.next(3)) inThrees.insert(item);
        EXPECT_EQ(single.size(), 7u);
        EXPECT_EQ(inThrees.size(), 6u);
    }
    EXPECT_EQ(Pass().next(), 0);
    // Asking for 9 gives one whole pass of 7, with no repeats to fill up.
    EXPECT_EQ(anew.next(9).size(), 7u);
}

TEST(QuizDraws, ChoicesDifferAndTooFewDoNotHang) {
    // Only 0, 1 and 2 can come, and 2 is there already, so it gives up at three after 5 * 200
    // tries.
    EXPECT_EQ(drawDistinct(5, [] { return randomInt(0, 3); }, {2}).size(), 3u);
    std::set<int> places;
    for (int i = 0; i < 200; i++) {
        // Compared by last digit, 1 is like 11, 2 like 12 and 3 like 13, so one of each is left:
        // three options, whose digits add up to 6.
        const auto [options, right] = choicesFor(11, {1, 2, 3, 11, 12, 13}, 4, [](int n) { return n % 10; });
        ASSERT_EQ(options.size(), 3u);
        EXPECT_EQ(options[right], 11);
        EXPECT_EQ(options[0] % 10 + options[1] % 10 + options[2] % 10, 6);
        places.insert(right);
    }
    EXPECT_EQ(places.size(), 3u);
}

}  // namespace
