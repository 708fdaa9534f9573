#pragma once
// Ball rescue: a ball hops on a tower of ice floors, and the child turns the tower so that it breaks the
// glass in them, one after the other. Below them a friend waits in a cage. Three towers open its three locks;
// then it comes along through a tower of coins, and is the ball to play with.
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"
#include "games/runners/ball_rescue/tower.h"

namespace runners::ball_rescue {

class BallRescueGameView : public KitGame {
public:
    Ref<BallRescueGamePlay> tower;
    Ref<Text> txtCurrentLevel, txtNextLevel, startLevel;
    std::vector<Ref<Text>> txtCoins;  // the first one is what coins fly to
    Ref<Text> txtBestScore;
    Ref<ProgressBar> imgProgress;
    Ref<Text> message;                   // template: "+1"
    Ref<Object> coin;                    // template: flies to the counter
    Ref<Text> againText;                 // on the button of the end page
    std::vector<Ref<Object>> levelOnly;  // hidden in a tower of coins

    // The next tower of this run of the app is one of coins.
    static inline bool m_Reward = false;

    void StartGame();  // from the balls, with the chosen one

    void started() override;
    void begin(int level) override;
    void frame() override;
    void ended(bool won) override;
    FIELDS_OF(KitGame, tower, txtCurrentLevel, txtNextLevel, startLevel, txtCoins, txtBestScore, imgProgress,
              message, coin, againText, levelOnly, StartGame)

private:
    void UpdateScore(int points);
    void ShowMessage(const std::string& text);
    void take(Vec3 from, int count);
    void UpdateCoins();
    void GameWin(bool isLocked);

    Ref<Text> lastMessage;
    int score = 0, flying = 0;
    bool goesOn = false;  // to the coins
};

}  // namespace runners::ball_rescue
