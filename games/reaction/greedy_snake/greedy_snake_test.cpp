#include "games/reaction/greedy_snake/greedy_snake.h"

#include "engine/base/text.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace reaction::greedy_snake {
namespace {

class GreedySnakeTest : public GameTest {
protected:
    GreedyBattle& game() { return *findOne<GreedyBattle>(); }
    Cell head() { return game().body().front(); }
    int score() { return parseInt(shell()->score->text).value_or(-1); }
    void start(const std::string& scene, int level, int lessons) {
        open(scene, level);
        game().lessons = lessons;
        waitForPlay();
    }
    void press(int way) { tapOn(*game().buttons.at(size_t(way - up))); }
    void eat(int fruits) {
        for (int i = 0; i < 6000 && int(game().body().size()) < 3 + fruits; i++) {
            if (auto turn = game().turnWanted()) press(*turn);
            else runSeconds(1.0 / 60);
        }
        ASSERT_EQ(game().body().size(), size_t(3 + fruits));
    }
};

TEST_F(GreedySnakeTest, ItStepsByItselfAndOnceMoreWithEachPress) {
    for (auto [level, interval] : {std::pair(0, 1.0), {1, 0.75}, {2, 0.5}}) {
        start("GreedyBattle", level, 0);
        runSeconds(0.1);
        const Cell before = head();
        EXPECT_EQ(before, Cell(14, 9));
        runSeconds(interval);
        EXPECT_EQ(head(), before + Cell(-1, 0));
        press(right);  // it can't turn back
        EXPECT_EQ(head(), before + Cell(-1, 0));
        press(left);
        press(up);
        EXPECT_EQ(head(), before + Cell(-2, 1));
        tapKey(Key::down);
        tapKey(Key::right);
        EXPECT_EQ(head(), before + Cell(-1, 1));
    }
}

TEST_F(GreedySnakeTest, EdgeAndBodyEndIt) {
    start("GreedyBattle", 1, 0);
    for (int i = 0; i < 14; i++) press(left);
    EXPECT_EQ(head().x, 0);
    EXPECT_TRUE(shell()->running());
    press(left);
    EXPECT_FALSE(shell()->running());
    seedRandom(5);  // no fruit beside the snake
    runSeconds(4);
    waitForPlay();  // it begins anew by itself
    game().lessons = 0;

    for (int way : {up, right, down, left}) press(way);  // into cells that were just left
    EXPECT_TRUE(shell()->running());
    eat(4);
    EXPECT_EQ(score(), 8);
    for (int way : {up, left, down, right, up, left, down})
        if (shell()->running()) press(way);
    EXPECT_FALSE(shell()->running());
    runSeconds(1);
    EXPECT_EQ(GameStatic::GameTrainScore, "8");
    EXPECT_EQ(LocalPrefs::GetInt("GreedyBattleHistory"), 8);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：8");
}

TEST_F(GreedySnakeTest, WhoeverObeysTheHandEatsAtAnyLevelEvenWithTwoTapsEach) {
    for (int level : {0, 1, 2}) {
        for (uint64_t seed = 1; seed <= 6; seed++) {
            seedRandom(seed);
            start("GreedyBattleCute", level, 3);
            for (int i = 0; i < 3000 && shell()->running() && score() < 3 * (level + 1); i++) {
                runSeconds(1.0 / 60);
                if (!game().hand->object().on()) continue;
                runSeconds(0.5);
                if (!game().hand->object().on()) continue;
                const Vec2 place = placeOnScreen(game().hand->object());
                tapAt(place);
                if (seed % 2 == 1) continue;
                runSeconds(0.15);
                tapAt(place);
            }
            EXPECT_GE(score(), 3 * (level + 1)) << "level " << level << ", seed " << seed;
        }
        EXPECT_TRUE(eyesApart());
    }
}

TEST_F(GreedySnakeTest, WhoeverDoesNothingLastsAWhileAndGetsNoStar) {
    for (uint64_t seed = 1; seed <= 10; seed++) {
        seedRandom(seed);
        start("GreedyBattle", 2, 3);
        const double begun = sceneTime();
        waitUntil([&] { return !shell()->running(); });
        EXPECT_GT(sceneTime() - begun, 10) << seed;
        runSeconds(1);
        EXPECT_FALSE(shell()->wonSign->on()) << seed;
    }
}

TEST_F(GreedySnakeTest, TheHeadsetKeepsItsOwnLevelAndScore) {
    GameStatic::InputModel = InputModel::Gamepad;
    openAgain("GreedyBattleVR", 1);
    waitForPlay();
    EXPECT_EQ(LocalPrefs::GetInt("GreedyBattleDiffentVR"), 1);
    tapPad(PadButton::up);
    for (int i = 0; i < 20; i++) tapPad(PadButton::up);
    EXPECT_FALSE(shell()->running());
    runSeconds(1);
    EXPECT_EQ(LocalPrefs::GetInt("GreedyBattleHistoryVR"), score());
}

}  // namespace
}  // namespace reaction::greedy_snake
