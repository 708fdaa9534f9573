#pragma once
// Throws the blade, for the tests and the level maker.
#include "engine/device/window.h"
#include "games/kit/game_test.h"
#include "games/kit/in_world.h"
#include "games/kit/level_proof.h"
#include "games/reaction/crazy_sushi/crazy_sushi.h"

namespace reaction::crazy_sushi {

class SushiPlayer : public GameTest {
protected:
    static constexpr float pull = 400;         // pixels
    static constexpr float timeToLook = 1.6f;  // until the balls lie still

    SushiPlayer() { resizeWindow(1920, 1080); }

    static CrazySGameControl& game() { return *CrazySGameControl::Instance; }
    static bool plays() { return game().running(); }
    static bool won() { return game().btNext->on(); }
    static std::optional<int> stars() { return plays() ? std::nullopt : std::optional(int(won())); }

    void openLevel(int number) {
        open("CrazySushi");
        shell()->choose(number);
        runFrame(0.02, false);
    }
    // In a scene that stands, which is quicker.
    void lay(const Level& level) {
        if (sceneName() != "CrazySushi") openLevel(1);
        shell()->leave(false);
        runFrame(0.02, false);
        game().lay(level);
        ASSERT_TRUE(plays());
    }

    static void throwBlade(PlayingHand& hand, const Level& level) {
        hand.wait(timeToLook);
        const Vec2 from = pointOnScreen(level.turned(throwPlace)), aim = level.turned(level.aim);
        hand.press(from);
        hand.moveTo(from + aim * pull / 2.0f);
        hand.moveTo(from + aim * pull);
        hand.letGo();
    }
    LevelProof proofOf(const Level& level, const std::vector<HandKind>& hands = severalHands,
                       int mayLose = 100) {
        return prove({.open = [&] { lay(level); },
                      .play = [&](PlayingHand& hand) { throwBlade(hand, level); },
                      .stars = [] { return stars(); },
                      .atMost = 16,
                      .hands = hands,
                      .mayLose = mayLose});
    }
};

}  // namespace reaction::crazy_sushi
