#include "games/action/catch_doll/catch_doll.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace action::catch_doll {
namespace {

class CatchDollTest : public GameTest {
protected:
    CatchDollGamePlayScript& game() { return *findOne<CatchDollGamePlayScript>(); }
    void tap() { tapAt({300, 200}); }
    void start(int level) {
        if (!findOne<CatchDollGamePlayScript>()) open("CatchDoll", 3, true);
        game().LevelLoadTemplate(level);
        waitForPlay();
    }
    // Casts at what is worth most for its weight of all that the swing passes, so late.
    void play(double late) {
        const auto worth = [](const Thing& one) {
            return float(about(one.kind).value) / (1 + about(one.kind).weight);
        };
        while (shell()->running()) {
            runSeconds(1.0 / 60);
            if (game().action() != CatchDollGamePlayScript::TypeAction::Nghi) continue;
            const Thing* one = game().pointedAt();
            if (!one || worth(*one) < 30) continue;
            runSeconds(late);
            if (shell()->running()) tap();
        }
    }
};

TEST_F(CatchDollTest, EachLevelIsWonByAHandThatTapsLate) {
    for (int level = 1; level <= levelCount; level++) {
        start(level);
        play(0.1);
        EXPECT_GE(game().money(), game().target()) << level;
        runSeconds(1);
        shell()->leave(true);
        runSeconds(0.2);
    }
    EXPECT_EQ(LocalPrefs::GetInt("CatchDollMaxLevel"), levelCount);
}

TEST_F(CatchDollTest, MoneyWonBuysSomethingForTheNextLevelAlone) {
    start(1);
    play(0);
    const int won = game().money();
    ASSERT_GE(won, 600);
    EXPECT_EQ(LocalPrefs::GetInt("CatchDollMaxLevel"), 2);
    EXPECT_EQ(LocalPrefs::GetInt("CatchDollBestDollar"), won);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
    LocalPrefs::SetInt("CatchDollMaxDollar", 5000);
    goOn("下一关");
    EXPECT_EQ(game().shopDollar->text, "分数：5000");
    std::set<std::string> names;
    for (int i = 0; i < 3; i++) {
        names.insert(game().offers[size_t(i)]->name->text);
        game().Buy(i);
        game().Buy(i);  // once is all there is
    }
    EXPECT_EQ(names.size(), 3u);
    EXPECT_GE(LocalPrefs::GetInt("CatchDollMaxDollar"), 5000 - 3600);
    goOn("继续");
    waitForPlay();
    EXPECT_EQ(game().target(), 650);
    EXPECT_EQ(game().money(), 0);

    // Winning an early level again locks no later one.
    LocalPrefs::SetInt("CatchDollMaxLevel", 40);
    shell()->leave(true);
    runSeconds(0.2);
    start(1);
    play(0);
    EXPECT_EQ(LocalPrefs::GetInt("CatchDollMaxLevel"), 40);
}

TEST_F(CatchDollTest, WhoeverObeysTheHandCatchesAndWhoeverDoesNothingWinsNothing) {
    start(1);
    for (int i = 0; i < 1800 && game().money() == 0; i++) {
        runSeconds(1.0 / 60);
        if (!game().hand->object().on()) continue;
        runSeconds(0.6);
        tap();
        tap();  // twice, as some children do
    }
    EXPECT_GT(game().money(), 0);
    shell()->leave(true);
    runSeconds(0.2);
    start(1);
    runSeconds(62);
    runSeconds(1);
    EXPECT_EQ(game().money(), 0);
    EXPECT_FALSE(shell()->wonSign->on());
}

}  // namespace
}  // namespace action::catch_doll
