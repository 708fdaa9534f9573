/*
 * Simulates players for the tests of coin hoarder. `drive` steers by what lookAhead advises, while
 * `follow` knows only the hint hand and copies its gestures. `proof` lets either of them play a
 * level with several kinds of hands, and reads the result through stars().
 */
#pragma once
// Children who play coin hoarder, for its tests.
#include "games/runner_templates_a/coin_hoarder/hoarder_game.h"
#include "games/runner_templates_a/coin_hoarder/lookout.h"
#include "games/runner_templates_a/road_kit/road.h"
#include "games/runner_templates_a/road_kit/road_test.h"

namespace runner_templates_a::coin_hoarder {

class CoinHoarderTest : public RoadTest<CH_IngameManager> {
protected:
    CH_PlayerController& cart() { return *game().PlayerController; }
    void openLevel(int level) {
        // The level is set before the scene opens, so that the scene starts with it.
        road().setLevel(level);
        open("CoinHoarderIngame");
    }
    LevelProof proof(int level, std::vector<HandKind> hands, const std::function<void(PlayingHand&)>& play) {
        return prove({.open = [=, this] { openLevel(level); },
                      .play = play,
                      .stars = [&] { return stars(); },
                      .atMost = 240,
                      .hands = std::move(hands)});
    }

    // Steers to where it is best to drive, and buys any tank.
    void drive(PlayingHand& hand) {
        constexpr Vec2 rest{960, 300};
        Vec2 finger{0};
        while (hand.looks()) {
            if (cart().choosesTank()) {
                // The steering finger must be up before the tap. Setting it to 0 makes the next
                // steering press anew.
                hand.letGo();
                finger = Vec2(0);
                hand.tap(pointOnScreen(pick(game().all(game().tankControllerTemplates))->CenterPosition()));
                continue;
            }
            if (!cart().drives() && !game().fightingTank()) continue;
            // The wanted heading, as its part across the road: 1 unit aside asks for 0.5, and 2
            // units for 0.7, the limit, so that it never turns fully across.
            const float wanted = std::clamp((lookAhead().bestPlace - game().offMiddle()) * 0.5f, -0.7f, 0.7f);
            const float missing = wanted - across(game().steered().forward(), cart().CurrentForwardDir);
            if (std::abs(missing) < 0.05f) continue;
            // Near the edge of the screen the stroke has no room left, so the finger starts again
            // in the middle. The initial 0 leads here too.
            if (finger.x < 100 || finger.x > 1820) {
                hand.letGo();
                hand.press(finger = rest);
            }
            // A cart that steers faster gets a shorter stroke for the same turn.
            finger.x += missing * 6000 / cart().playerParams.PlayerSteeringSpeed;
            hand.moveTo(finger);
        }
    }

    // Watches what the hand shows, does the same, and nothing else.
    void follow(PlayingHand& hand) {
        const Object& shown = game().hand->object();
        while (hand.looks()) {
            if (game().hand->pressedFor() <= 0) continue;
            const Vec2 from = placeOnScreen(shown);
            Vec2 to = from;
            // Watches for up to 1.2 seconds, or until the hint vanishes, and keeps the farthest
            // point from the start, so that a hand on its way back doesn't shorten the stroke.
            for (float time = 0; time < 1.2f && shown.shown(); time += hand.frame) {
                hand.wait(hand.frame);
                if (glm::distance(placeOnScreen(shown), from) > glm::distance(to, from))
                    to = placeOnScreen(shown);
            }
            // Less than 50 pixels of movement counts as a tap.
            if (glm::distance(from, to) < 50) hand.tap(from);
            else hand.stroke({from, to}, game().hand->speed);
        }
    }
};

}  // namespace runner_templates_a::coin_hoarder
