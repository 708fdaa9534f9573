#pragma once
// For this game's tests and its level maker: a child who knows the solution.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/physics_drawing/bottle_tap/game.h"

namespace physics_drawing::bottle_tap {

class BottleTest : public GameTest {
protected:
    static BTGameManager& game() { return *BTGameManager::instance; }
    static Ref<BTBottleScript> bottle(int number) { return game().LevelManager->bottles[number]; }

    void openLevel(int number) {
        LocalPrefs::SetInt("LevelCount", number);
        open("BottleTapLoad");
    }
    void openLevel(const Level& level) {
        openLevel(1);
        game().levels = std::make_shared<std::vector<Level>>(1, level);
        game().begin(0);
        runSeconds(0.1);
    }

    static void tapBottle(PlayingHand& hand, int number) {
        if (Ref<BTBottleScript> one = bottle(number)) hand.tap(placeOnScreen(one->object()));
    }
    // One after the other, and a swinging one as it gets where it should be.
    static void solve(PlayingHand& hand, const Level& level) {
        constexpr float almost = 4;  // degrees
        int last = -1;
        for (const Tap& tap : level.solution) {
            hand.wait(tap.bottle == last ? 0.2f : 1.5f);
            last = tap.bottle;
            if (level.bottles[tap.bottle].swing > 0 && bottle(tap.bottle)->taps() == 0)
                hand.waitFor([&] {
                    const float lean = bottle(tap.bottle)->object().angles().z;
                    return std::abs(angleBetween(lean, tap.lean)) < almost;
                });
            tapBottle(hand, tap.bottle);
        }
    }
    // Taps where the hand shows, as soon as it does.
    static void obey(PlayingHand& hand, const Level&) {
        while (hand.plays()) {
            hand.waitFor([] { return game().hand->pressedFor() > 0; });
            hand.tap(placeOnScreen(game().hand->object()));
        }
    }
    using Play = void (*)(PlayingHand&, const Level&);
    LevelProof proofOf(const Level& level, std::vector<HandKind> hands = severalHands, Play play = solve) {
        return prove({.open = [&] { openLevel(level); },
                      .play = [&](PlayingHand& hand) { play(hand, level); },
                      .stars = [&]() -> std::optional<int> {
                          if (game().running()) return {};
                          return game().starsCollect == int(level.stars.size());
                      },
                      .hands = std::move(hands),
                      .mayLose = 0});
    }
};

}  // namespace physics_drawing::bottle_tap
