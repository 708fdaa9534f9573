#pragma once
// A game inside the common shell. It writes the hooks that it needs and tells when it is over:
//
//     class StarTap : public KitGame {
//     public:
//         void begin(int level) override { left = 60 - 10 * level; }
//         void frame() override {
//             if (running() && (left -= frameTime()) <= 0) end(score);
//         }
//         FIELDS_OF(KitGame)
//     };
#include "engine/base/random.h"
#include "engine/world/round.h"

class GameShell;

class KitGame : public Component {
public:
    // ---- Hooks, in their order
    virtual Task<bool> prepare();              // fetches what play needs; false: the start page stays
    virtual Task<> intro();                    // a page between start page and play; ends when it is closed
    virtual void begin(int level) = 0;         // 0 for games without levels
    virtual void ended(bool won) {}            // the end page has its texts, and the game may write others
    virtual void leaving(bool toStartPage) {}  // by a restart or the way home; in place it clears the board

    // ---- For the game
    GameShell& shell() const;
    bool running() const;  // begun, not over, and the settings are closed
    // The first end counts. Without `won` the end page doesn't judge: nothing is won or lost here.
    void end(double score, std::optional<bool> won = {});
    void showScore(int points);
    void showTime(float seconds);  // "01:26"
    Round round;                   // timed calls, tweens and routines that must not outlive this round

    // ---- What controls are bound to in most games
    void OnPlayButtonOnClick();
    void LoadScene(bool isMain);  // anew: true opens the start page, false plays at once
    void Toggle_Music(bool toggle);

    FIELDS(OnPlayButtonOnClick, LoadScene, Toggle_Music)

private:
    mutable Ref<GameShell> around;
};
FIELDS_IN_SOURCE(KitGame)
