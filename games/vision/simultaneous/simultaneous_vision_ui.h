#pragma once
// The base of the simultaneous-vision games: score, lives and countdown on the screen of simultaneous/game.
// A game says in its scene which of them it has, and writes what happens at the start and in each frame:
//
//     class StarRain : public SimultaneousVisionUI {      // StarRain: {startTime: 60, lowestScore: 0}
//     public:
//         void GameStart() override { round.add(every(0, 2, [this] { drop(); })); }
//         void playFrame() override { net->move({steering() * speed * frameTime(), 0, 0}); }
//         void caught() { setScore(Score() + 1); }
//         FIELDS_OF(SimultaneousVisionUI, net)
//     };
#include <optional>

#include "games/kit/kit_game.h"

namespace vision {

class SimultaneousVisionUI : public KitGame {
public:
    // Where a score below 0 is shown as it is; elsewhere it reads 0.
    enum class Negative { nowhere, inPlay, everywhere };

    bool hasScore = true;
    int startScore = 0;
    std::optional<int> lowestScore;  // a score below it ends the game
    Negative showsNegative = Negative::inPlay;
    float startTime = 0;  // seconds; 0: no countdown
    int startBlood = 0;   // lives; 0: it counts none

    // ---- Hooks, besides those of KitGame
    virtual void GameStart() = 0;  // the counters and the training's choice are set
    virtual void playFrame() {}    // each frame while it runs, before the countdown

    // ---- For the game. Once it is over, score and lives stay as they are.
    int Score() const { return _score; }
    void setScore(int score);
    int Blood() const { return _blood; }
    void setBlood(int blood);  // exactly 0 ends the game
    float RemainingTime() const { return _remainingTime; }
    void setRemainingTime(float seconds);
    bool IsPause() const { return !running(); }
    bool inPlay() const { return playing; }  // also while the settings are open
    virtual void GameOver();                 // neither won nor lost

    void begin(int level) final;
    void frame() override;  // for what goes on in a pause: override it, and call this one
    void leaving(bool toStartPage) override { playing = false; }
    FIELDS_OF(KitGame, hasScore, startScore, lowestScore, showsNegative, startTime, startBlood)

private:
    void Tick();
    Object& livesPill() const;

    int _score = 0, _blood = 0;
    float _remainingTime = 0;
    bool playing = false;
};

}  // namespace vision
