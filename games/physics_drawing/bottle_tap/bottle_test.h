/*
 * Opens a level in the running game, taps its bottles in the order of its solution and reports
 * whether that took all the stars. A drawn level gets in by the back door: level 1 is opened as
 * usual, then the manager's list is replaced by one that holds just the given level, which is
 * begun as index 0.
 */
#pragma once
// For this game's tests and its level maker: a child who knows the solution.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/physics_drawing/bottle_tap/bottle_tap.h"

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

    static void solve(PlayingHand& hand, const Level& level) {
        int last = -1;
        for (int one : level.solution) {
            // A repeated number means bursting, so 2, 2, 2 is tapped 0.2 seconds apart, while a
            // change of bottle leaves the last cap 1.5 seconds to fly.
            hand.wait(one == last ? 0.2f : 1.5f);
            last = one;
            if (Ref<BTBottleScript> it = bottle(one)) hand.tap(placeOnScreen(it->object()));
        }
    }
    LevelProof proofOf(const Level& level, std::vector<HandKind> hands = severalHands) {
        return prove({.open = [&] { openLevel(level); },
                      .play = [&](PlayingHand& hand) { solve(hand, level); },
                      .stars = [&]() -> std::optional<int> {
                          // No verdict while the game still runs; after that, 1 for all stars and
                          // 0 for fewer.
                          if (game().running()) return {};
                          return game().starsCollect == int(level.stars.size());
                      },
                      .hands = std::move(hands),
                      .mayLose = 0});
    }
};

}  // namespace physics_drawing::bottle_tap
