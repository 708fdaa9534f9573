#include "engine/physics/body.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/shooting/superior_trial/duel.h"
#include "games/shooting/superior_trial/selection.h"
#include "games/shooting/superior_trial/tutorial.h"

namespace shooting::superior_trial {
namespace {

class SuperiorTrial : public GameTest {
protected:
    SuperiorTrial() { LocalPrefs::SetInt("SuperiorTrialHasPlayed", 1); }

    static Ref<SuperiorTrialPlayerGameManager> duel() { return findOne<SuperiorTrialPlayerGameManager>(); }
    static SuperiorTrialPlayerPlayer& child() { return *duel()->player; }
    static SuperiorTrialPlayerEnemy& computer() { return *duel()->enemy; }

    // In the midst of a fight at this difficulty, without events and powers.
    void fight(int difficulty = 0, bool calm = true) {
        open("SuperiorTrial", difficulty);
        waitUntil([] { return duel() && !duel()->gameEnded; });
        if (!calm) return;
        findOne<SuperiorTrialPlayerRandomEvents>()->StopEventsForTutorial();
        findOne<SuperiorTrialPlayerPowerUpManager>()->StopPowerUps();
    }
    static void tapOther() { tapAt(pointOnScreen(computer().object().position())); }
    static void playOn(const std::function<void()>& turn) {
        for (int i = 0; i < 1000 && !duel()->gameEnded; i++) {
            turn();
            runSeconds(0.3);
        }
        ASSERT_TRUE(duel()->gameEnded);
        waitUntil([] { return isShown("Pages/Over"); });
    }
};

// ---- The way through it

TEST_F(SuperiorTrial, IsWonByShootingAtTheOther) {
    open("SuperiorTrial", 1, true);
    waitUntil([] { return isShown("Start/BtnStart"); });
    tapButton("开始");
    waitUntil([] { return isShown("Choice/BtnStart"); });
    EXPECT_EQ(findOne<SuperiorTrialPlayerSelectCharacter>()->CharacterID, 0);  // once around
    tapButton("开始");
    waitUntil([] { return duel() && !duel()->gameEnded; });
    EXPECT_EQ(settings().difficulty, "Medium");
    computer().health = 30;
    playOn(tapOther);
    EXPECT_TRUE(isShown("Over/Win"));
    EXPECT_GT(std::stoi(GameStatic::GameTrainScore), 50000);
    EXPECT_EQ(textAt("Over/Best"), "历史最佳：" + GameStatic::GameTrainScore);

    goOn("再玩一次");
    waitUntil([] { return duel() && !duel()->gameEnded; });
    EXPECT_EQ(settings().difficulty, "Medium");
}

TEST_F(SuperiorTrial, IsLostByDoingNothing) {
    fight(2);
    const double start = gameTime();
    playOn([] {});
    EXPECT_GT(gameTime() - start, 10);
    EXPECT_TRUE(isShown("Over/Lose"));
    EXPECT_FALSE(isShown("Over/Win"));
}

}  // namespace
}  // namespace shooting::superior_trial
