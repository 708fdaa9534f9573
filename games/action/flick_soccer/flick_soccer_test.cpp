#include "games/action/flick_soccer/match.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace action::flick_soccer {
namespace {

class FlickSoccerTest : public GameTest {
protected:
    FSK_GlobalGameManager& game() { return *findOne<FSK_GlobalGameManager>(); }
    void start() {
        open("FlickSoccer", 3, true);
        tapButton("单人游戏");
        goOn("开赛");
        waitForPlay();
    }
    // Pulls the disc back against this direction, as far as the hand shows, and lets go.
    void flick(Object& disc, Vec2 direction, float length = 3) {
        const Vec2 place = disc.position();
        carry(pointOnScreen(place),
              {pointOnScreen(place - direction * length / 2.0f), pointOnScreen(place - direction * length)});
        letGo();
    }
    void playWith(float error) {
        while (shell()->running()) {
            waitUntil([&] { return !shell()->running() || game().turn() == 1; });
            if (!shell()->running()) return;
            runSeconds(1);
            const auto shot = game().bestShot();
            const float off = glm::radians(randomFloat(-error, error));
            const Vec2 d = shot.direction;
            flick(*shot.disc,
                  {d.x * std::cos(off) - d.y * std::sin(off), d.x * std::sin(off) + d.y * std::cos(off)});
            runSeconds(1);
        }
    }
};

TEST_F(FlickSoccerTest, WhoeverShootsAsTheHandShowsWinsAndWinsAreCounted) {
    int won = 0;
    for (uint64_t seed = 1; seed <= 5; seed++) {
        seedRandom(seed);
        start();
        playWith(2);
        EXPECT_GE(game().goals(1), game().goals(2));
        won = std::max(won + (game().goals(1) > game().goals(2) ? 1 : -1), 0);
        runSeconds(1.5);
        EXPECT_EQ(LocalPrefs::GetInt("FSK_PlayerWins"), won);
        EXPECT_EQ(GameStatic::GameTrainScore, toText(won));
        EXPECT_EQ(shell()->overScore->text, toText(won));
    }
    EXPECT_GE(LocalPrefs::GetInt("FSK_PlayerWinsHistory"), 2);
    goOn("再玩一次");
    waitForPlay();  // without the pages before it
    EXPECT_EQ(LocalPrefs::GetInt("FSK_LoadSceneAsync"), 1);
}

TEST_F(FlickSoccerTest, OnlyAPullOfTheSideOnTurnShootsAndAGoalCountsOnce) {
    start();
    waitUntil([&] { return game().turn() == 1; });
    const auto speed = [](const Ref<Object>& disc) { return glm::length(disc->get<Body>()->velocity); };
    flick(*game().team(2)[0], {-1, 0});
    EXPECT_EQ(speed(game().team(2)[0]), 0);
    flick(*game().team(1)[0], {0, 1}, 0.5f);
    EXPECT_EQ(speed(game().team(1)[0]), 0);
    EXPECT_EQ(game().turn(), 1);
    flick(*game().team(1)[0], {0, 1}, 5);
    EXPECT_NEAR(speed(game().team(1)[0]), 36 / 1.6f, 2);
    flick(*game().team(1)[1], {0, 1});
    EXPECT_EQ(speed(game().team(1)[1]), 0);
    waitUntil([&] { return game().turn() == 2; });

    game().ball->setPosition(Vec2(18.2f, -0.75f));
    runSeconds(0.5);
    EXPECT_EQ(game().turn(), 0);
    runSeconds(5);
    EXPECT_EQ(game().goals(1), 1);
    EXPECT_EQ(game().turn(), 2);  // who conceded it kicks off
    EXPECT_NEAR(game().team(2)[0]->position().x, 15, 0.01f);
}

TEST_F(FlickSoccerTest, TwoCanPlayAndChooseHowTheyStand) {
    open("FlickSoccer", 3, true);
    tapButton("双人游戏");
    tapButton("FieldBack");
    tapButton("TimeNext");
    EXPECT_EQ(LocalPrefs::GetInt("FSK_intAvailableFormations1"), 4);
    EXPECT_EQ(LocalPrefs::GetInt("FSK_GameMode"), 1);
    goOn("开赛");
    waitUntil([&] { return game().turn() == 1; });
    EXPECT_EQ(game().gameTimer, 300);
    EXPECT_EQ(Vec2(game().team(1)[4]->position()), getPositionInFormation(4, 4));
    flick(*game().team(1)[0], {0, -1});
    waitUntil([&] { return game().turn() == 2; });
    runSeconds(3);
    EXPECT_EQ(game().turn(), 2);
    flick(*game().team(2)[0], {0, -1});
    waitUntil([&] { return game().turn() == 1; });
}

}  // namespace
}  // namespace action::flick_soccer
