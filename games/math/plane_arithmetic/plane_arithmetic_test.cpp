/*
 * Checks the equations and the plane's lean by themselves, then plays the real scene with
 * simulated drags and taps. The scene tests search the tray for four numbers that solve the round,
 * carry those boxes to the slots and read the outcome from the shell, the stored progress and the
 * round results. Time passes through runSeconds, so the waits decide what has settled.
 */
#include "games/math/plane_arithmetic/plane_arithmetic.h"

#include <array>
#include <set>

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace math::plane_arithmetic {
namespace {
using enum AirMathOperations;

// Four places among these numbers that make two equations of one value, or of different ones.
std::optional<std::array<int, 4>> fourOf(const std::vector<int>& numbers, AirMathOperations operation,
                                         bool equal = true) {
    const int n = int(numbers.size());
    // Counts through all choices of four places, read as the digits of code in base n. With 8
    // numbers, code 83 is 3 + 2 * 8 + 1 * 64, so a = 3, b = 2, c = 1 and d = 0.
    for (int code = 0; code < n * n * n * n; code++) {
        const int a = code % n, b = code / n % n, c = code / n / n % n, d = code / n / n / n;
        // A box can fill one slot at a time, so the places must differ, though the numbers on them
        // may be equal.
        if (a == b || a == c || a == d || b == c || b == d || c == d) continue;
        const AirEquation left{numbers[a], numbers[b], operation}, right{numbers[c], numbers[d], operation};
        if ((left.Solve() == right.Solve()) == equal) return std::array{a, b, c, d};
    }
    return {};
}

TEST(PlaneEquations, AResultIsSplitInEveryAllowedWay) {
    using Splits = std::set<std::pair<int, int>>;
    // Zero is expected for the result 1 alone, as 0 + 1 and 1 - 0. The order counts: 5 comes as 4
    // + 1 but not as 1 + 4.
    const std::tuple<AirMathOperations, int, Splits> cases[] = {
        {ADDITION, 5, {{4, 1}, {3, 2}, {2, 3}}},
        {SUBTRACTION, 5, {{9, 4}, {8, 3}, {7, 2}}},
        {MULTIPLICATION, 12, {{6, 2}, {4, 3}, {3, 4}, {2, 6}}},
        {MULTIPLICATION, 4, {{2, 2}}},
        {ADDITION, 2, {{1, 1}}},
        {SUBTRACTION, 2, {{3, 1}}},
        {ADDITION, 1, {{0, 1}}},
        {SUBTRACTION, 1, {{1, 0}}}};
    for (auto& [operation, result, expected] : cases) {
        Splits seen;
        // The splits are random, so it takes many draws until all the expected ones can be relied
        // on to turn up. A split that is not expected fails the comparison too.
        for (int i = 0; i < 300; i++) {
            const AirEquation equation = AirEquationFactory::GetEquation(operation, result);
            seen.emplace(equation.lhs, equation.rhs);
        }
        EXPECT_EQ(seen, expected) << result;
    }
    // 1 has no allowed split into factors, which must show as an exception and not as some
    // equation.
    EXPECT_THROW(AirEquationFactory::GetEquation({MULTIPLICATION}, 1, 4), std::domain_error);
}

TEST(PlaneEquations, ThePlaneLeansByBoxesFirstAndThenBySums) {
    // The second number wins where the two disagree: {-5, 1} leans by 10, not by -10. If it is 0,
    // the sign of the first decides, so 1 and -3 give 10 and -10. A first number of 0 gives no
    // lean, even in {0, 1}.
    for (auto [pair, lean] : {std::pair{AirWeightPair{7, 2}, 20},
                              {{-7, -2}, -20},
                              {{1, 0}, 10},
                              {{-3, 0}, -10},
                              {{-5, 1}, 10},
                              {{0, 1}, 0}})
        EXPECT_EQ(pair.lean(), lean);
}

// Plays whole rounds by hand. The helpers look up the current plane at each call, because a solved
// round moves the game on to another one.
class PlaneArithmeticTest : public GameTest {
protected:
    void SetUp() override { open("AirArithmetist"); }
    Ref<AirDemo> field() { return findOne<AirDemo>(); }
    AirGameFlowTracker& tracker() { return *findOne<AirGameManager>()->GameFlowTracker; }
    Vec2 slot(int number) { return placeOnScreen(field()->_currentPlane->Slots[number]->object()); }
    Ref<AirNumberBox> inSlot(int number) { return field()->_currentPlane->Slots[number]->Value(); }
    void carry(Ref<AirNumberBox> box, Vec2 to) {
        dragOver(box->object(), {Vec2(960, 300), to});
        runSeconds(0.5);
    }
    void load(bool equal) {
        // The slots are aimed at by their place on the screen, which changes while the field pans
        // to a new plane.
        runSeconds(1);
        // A copy, since the fourth box may solve the round, and that replaces the field's list
        // with the next round's boxes.
        const auto boxes = field()->_numberBoxes;
        std::vector<int> numbers;
        for (auto& box : boxes) numbers.push_back(box->Value());
        const auto four =
            fourOf(numbers, tracker().ActiveEquations().at(field()->_currentRound).operation, equal);
        for (int i = 0; i < 4; i++) carry(boxes[four.value()[i]], slot(i));
    }
    void win(int rounds) {
        for (int round = 0; round < rounds; round++) {
            // A failed ASSERT leaves this helper but not the test that called it.
            ASSERT_TRUE(shell()->running());
            load(true);
        }
        runSeconds(0.5);
        ASSERT_TRUE(shell()->wonSign->shown());
    }
};

TEST_F(PlaneArithmeticTest, EveryTrayOfEveryBandHoldsASolution) {
    // A level and the bound that its band's results stay below: 11 allows results up to 10. There
    // is one level for each of the seven bands, and 10 and 11 lie on both sides of an edge.
    const std::pair<int, int> bounds[] = {{10, 11}, {11, 21}, {30, 21}, {31, 31},
                                          {60, 51}, {61, 37}, {100, 61}};
    for (auto [level, bound] : bounds) {
        const AirConfiguration& band = findOne<AirLevelManager>()->GetConfiguration(level);
        EXPECT_EQ(band.MaxResultSize, bound);
        // Games are drawn at random, so a tray without a solution might show up rarely; hence so
        // many fresh ones.
        for (int draw = 0; draw < 700; draw++) {
            AirGameFlowTracker game(band);
            for (int round = 0; round < band.AmountOfRounds; round++) {
                const AirEquation drawn = game.ActiveEquations()[round];
                const std::vector<int> tray = game.GetChoiceOptions(round, band.OptionsAmount);
                ASSERT_TRUE(drawn.Solve() >= 1 && drawn.Solve() < bound && std::ranges::min(tray) >= 0);
                // value() throws if no four numbers of the tray fit, which is the proof that the
                // test is after.
                const auto [a, b, c, d] = fourOf(tray, drawn.operation).value();
                ASSERT_TRUE(game.SolveEquation(round, {tray[a], tray[b], drawn.operation},
                                               {tray[c], tray[d], drawn.operation}));
            }
            // Rounds count from 0, so this is the first one past the end.
            ASSERT_THROW(game.GetChoiceOptions(band.AmountOfRounds, 4), std::out_of_range);
        }
    }
}

TEST_F(PlaneArithmeticTest, AWinOpensTheNextLevelAndTheClockRunsOnlyInPlay) {
    // Longer than the clock's 100 seconds, which would run out here if it ticked on the level
    // page.
    runSeconds(110);
    EXPECT_FALSE(canRead("2"));
    tapButton("1");
    EXPECT_EQ(shell()->time->text, "100");
    win(3);
    EXPECT_EQ(LocalPrefs::GetInt("AirArithmetistLevel"), 1);
    tapButton("下一关");
    EXPECT_EQ(shell()->score->text + shell()->time->text, "第2关100");

    tapButton("BtnSetting");
    // Again longer than the whole clock, yet the game has to be running afterwards.
    runSeconds(110);
    tapButton("继续");
    EXPECT_TRUE(shell()->running() && shell()->settings->on());  // it is still fading
    runSeconds(101);
    EXPECT_TRUE(shell()->lostSign->shown());
    EXPECT_FALSE(canRead("下一关"));
    tapButton("再玩一次");
    EXPECT_EQ(shell()->score->text + shell()->time->text, "第2关100");
    tapButton("BtnSetting");
    tapButton("BtnHome");
    runSeconds(0.3);
    // Winning level 1 opened level 2; losing level 2 opened nothing more.
    EXPECT_TRUE(canRead("2") && !canRead("3"));
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(PlaneArithmeticTest, TheLastLevelLeadsOnAndAnEarlierOneLowersNothing) {
    LocalPrefs::SetInt("AirArithmetistLevel", 99);
    // SetUp has already opened the scene, so it is opened again for the level page to read the new
    // progress.
    open("AirArithmetist");
    tapButton("5");
    win(3);
    EXPECT_EQ(LocalPrefs::GetInt("AirArithmetistLevel"), 99);
    tapButton("BtnHome");
    tapButton("BtnBefore");
    tapButton("100");
    win(5);
    tapButton("下一关");
    EXPECT_EQ(shell()->score->text, "第101关");
    // Level 101 lies past the last band and falls back to the first configuration, so three rounds
    // win it, where level 100 took five.
    win(3);
}

TEST_F(PlaneArithmeticTest, AWrongPlaneStaysUntilItIsLoadedAnew) {
    tapButton("1");
    load(false);
    EXPECT_EQ(field()->_currentRound, 0);
    // With slots 2 and 3 empty, one side has two boxes more and the plane leans by 20. The six
    // seconds let it come to rest and also count towards the round's duration below.
    for (int i : {3, 2}) carry(inSlot(i), {960, 150});
    runSeconds(6);
    EXPECT_NEAR(field()->_currentPlane->get<AirSwayer>()->Offset, 20, 0.2);

    // Kept here, because inSlot(1) gives nothing once the box has been lifted.
    const Ref<AirNumberBox> moved = inSlot(1);
    carry(moved, (slot(0) + slot(1)) / 2.0f);  // the taken slot is tried before the free one
    EXPECT_FALSE(inSlot(1));
    EXPECT_EQ(moved->Target, moved->placeholder);
    carry(inSlot(0), {960, 150});
    load(true);
    // One wrong load and one right one leave the count at 1, not at 2.
    EXPECT_EQ(tracker().Results()[0].amountOfTries, 1);
    EXPECT_GT(tracker().Results()[0].duration, 6);
    // The new round's eight; the boxes of the solved round must be gone.
    EXPECT_EQ(findAll<AirNumberBox>().size(), 8u);
}

TEST_F(PlaneArithmeticTest, TheTrayTakesABoxBackWhereItIsLetGo) {
    tapButton("1");
    const auto boxes = field()->_numberBoxes;
    // Looks the place up at each call, since the row shifts with each drop.
    auto x = [&](int box) { return placeOnScreen(boxes[box]->object()).x; };
    carry(boxes[5], {60, 150});
    EXPECT_LT(x(5), x(0));
    carry(boxes[5], {1860, 150});
    EXPECT_GT(x(5), x(7));
    carry(boxes[0], {960, 150});  // exactly on the middle one of the seven that are left
    // The others stand as 1 2 3 4 6 7 5 by now, with 4 in the middle. Rounding may put box 0 on
    // either side of 4, so it is compared with 3 and 6, which hold in both cases.
    EXPECT_TRUE(x(3) < x(0) && x(0) < x(6));
    carry(boxes[0], slot(2));
    EXPECT_EQ(inSlot(2), boxes[0]);

    // The settings open under the finger.
    input.feed(FingerDown{1, placeOnScreen(boxes[0]->object())});
    runSeconds(0.1);
    // Cuts the lift short without a drop, so the box has to return to the slot it was lifted from,
    // not to the tray.
    shell()->openSettings();
    runSeconds(1);
    EXPECT_EQ(inSlot(2), boxes[0]);
}

}  // namespace
}  // namespace math::plane_arithmetic
