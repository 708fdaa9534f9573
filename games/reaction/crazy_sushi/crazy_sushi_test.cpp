#include "core/state/local_prefs.h"
#include "games/reaction/crazy_sushi/test_player.h"

namespace reaction::crazy_sushi {
namespace {

class CrazySushiTest : public SushiPlayer {
protected:
    const Level& level(int number) { return (*game().ListLevel)[size_t(number - 1)]; }
    void throwIn(int number) {
        PlayingHand hand({"exact"}, plays);
        throwBlade(hand, level(number));
        hand.waitFor([] { return false; });
        runSeconds(1.5);
    }
};

TEST_F(CrazySushiTest, EveryLevelCanBeWon) {
    openLevel(1);
    ASSERT_EQ(game().ListLevel->size(), 60u);
    for (int number = 1; number <= 60; number++) {
        const LevelProof proof =
            proofOf(level(number), number % 10 == 1 ? severalHands : std::vector<HandKind>{{"exact"}});
        EXPECT_GE(proof.won(), 0.8f) << "level " << number << "\n" << proof;
    }
}

TEST_F(CrazySushiTest, AWinOpensTheNextLevel) {
    open("CrazySushi", 3, true);
    EXPECT_EQ(openTiles(), 1);
    tapButton("1");
    throwIn(1);
    EXPECT_TRUE(won());
    EXPECT_EQ(LocalPrefs::GetInt("CrazySLevelLock"), 1);
    tapButton("下一关");
    runSeconds(0.1);
    EXPECT_EQ(textAt("Score"), "第2关");
    EXPECT_EQ(LocalPrefs::GetInt("CrazySLevelPlay"), 1);

    // A mere tap drops the blade. What is lost is played again.
    tapAt({600, 400});
    runSeconds(4);
    EXPECT_FALSE(won());
    tapButton("再玩一次");
    runSeconds(0.1);
    EXPECT_EQ(textAt("Score"), "第2关");
    open("CrazySushi", 3, true);
    EXPECT_EQ(openTiles(), 2);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");

    // After the last comes the first, and all stay open.
    LocalPrefs::SetInt("CrazySLevelLock", 59);
    openLevel(60);
    throwIn(60);
    tapButton("下一关");
    runSeconds(0.1);
    EXPECT_EQ(textAt("Score"), "第1关");
    EXPECT_EQ(LocalPrefs::GetInt("CrazySLevelLock"), 59);
}

TEST_F(CrazySushiTest, TheBladeFliesAsItsDotsShow) {
    openLevel(1);
    lay({});
    runSeconds(1);
    input.feed(FingerDown{1, {900, 300}}, FingerMoved{1, {951, 368}});  // half of the way
    runSeconds(0.1, 0.02);
    const auto points = game().ParentLevel->getBelow<CrazySBladeControl>()->parentPoin->children();
    const Vec3 goal = points.at(20)->position();
    EXPECT_GT(goal.x, throwPlace.x + 1.8f);
    input.feed(FingerUp{1, {951, 368}});
    runSeconds(0.02 + 0.6, 0.02);
    EXPECT_LT(glm::distance(flat(CrazySBladeControl::Instance->object().position()), flat(goal)), 0.25f);
}

TEST_F(CrazySushiTest, ALevelIsWonOnceAllBallsHaveComeAndAreCut) {
    const Level close{.pours = {{.at = throwPlace + Vec2(0.9f, 0), .balls = 3}}};
    lay(close);
    runSeconds(0.12, 0.02);
    EXPECT_TRUE(plays()) << "two are still to come";
    runSeconds(0.2, 0.02);
    EXPECT_TRUE(won());

    // Whatever else a ball touches leaves it whole, and a child who waits loses nothing.
    openLevel(3);
    runSeconds(60, 0.02);
    EXPECT_TRUE(plays());
    EXPECT_EQ(game().ListBall.size(), level(3).pours.size());

    // A throw waits while the settings are open.
    const Vec2 place{700, 400};
    input.feed(FingerDown{1, place}, FingerMoved{1, place + Vec2(200, 0)});
    runSeconds(0.1);
    shell()->openSettings();
    runSeconds(0.1);
    input.feed(FingerUp{1, place});
    runSeconds(0.5);
    EXPECT_FALSE(CrazySBladeControl::Instance->thrown());
}

TEST_F(CrazySushiTest, ABladeThatLiesStillOrBouncesForEverIsLost) {
    for (const std::vector<Vec2>& tray :
         {std::vector<Vec2>{{-7, -2}, {-3, -2}}, {{-6.2f, 3}, {-6.2f, -3}, {-4.4f, -3}, {-4.4f, 3}}}) {
        lay({.trays = {tray}, .pours = {{.at = {4, -1}}}, .aim = {0, 1}});
        PlayingHand hand({"exact"}, plays);
        throwBlade(hand, {.aim = {0, 1}});
        runSeconds(12, 0.02);
        EXPECT_FALSE(plays() || won());
    }
}

}  // namespace
}  // namespace reaction::crazy_sushi
