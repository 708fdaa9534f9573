/*
 * Plays levels in the running game by touch alone. `openLevel` swaps the level in, `solve` aims
 * and taps until the hand's play is over, and `proofOf` hands both to `prove` along with a way to
 * read the stars. `standsByItself` opens a level the same way but only watches it.
 */
#pragma once
// For this game's tests and its level maker: a child who aims at a clock, and tries another way after a miss.
#include <map>

#include "engine/device/window.h"
#include "engine/physics/body.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/physics_drawing/slingshot_birds/shot_maker.h"
#include "games/physics_drawing/slingshot_birds/slingshot_birds.h"

namespace physics_drawing::slingshot_birds {

class SlingTest : public GameTest {
protected:
    static SlingfowlUICanvas& game() { return *SlingfowlUICanvas::instance; }
    static SlingfowlGameManager& level() { return *SlingfowlGameManager::_instance; }
    static SlingfowlBird& bird() { return *level().birds[0]; }

    // In place of the first one.
    void openLevel(const Level& level) {
        open("Slingfowl");
        // `begin` ignores its argument and reads the stored difficulty, so the level is put under
        // each of the three. It lays the level at once, so the swap has to come first.
        game().Levels =
            std::make_shared<std::vector<LevelConfig>>(3, LevelConfig{"SlingfowlTest", {level, level}});
        game().begin(0);
        runSeconds(0.1);
    }

    static void shoot(PlayingHand& hand, Vec2 pull) {
        hand.stroke({pointOnScreen(slingPlace), pointOnScreen(slingPlace + pull)}, 1500);
    }
    static void solve(PlayingHand& hand) {
        for (int shots = 0; hand.plays(); shots++) {
            hand.waitFor([] { return !level().birds.empty() && bird().canMove; });
            hand.wait(0.5f);
            if (!hand.plays()) return;
            Ref<SlingfowlBird> one = bird();
            // The first two shots go as worked out; after that they swing by -4, 4, -4 degrees and
            // so on, so that a miss isn't repeated for ever.
            const float other = shots < 2 ? 0 : shots % 2 ? 4 : -4;  // degrees
            // Without a good pull it shoots straight at full strength, which still uses up the
            // bird and brings the next.
            shoot(hand, turned(bestPull(*one).value_or(Vec2(-fullPull, 0)), other));
            hand.waitFor([&] {
                // `one` turns null when the bird is destroyed. `canMove` means that it can still
                // be pulled, so the stroke didn't send it off.
                return !one || one->canMove || (one->isReleased && !one->isFly) || isTimeToTap(*one);
            });
            if (one && one->isFly) hand.tap(screenSize() / 2.0f);
        }
    }
    LevelProof proofOf(const Level& one, std::vector<HandKind> hands = severalHands, int mayLose = 1) {
        return prove({.open = [&] { openLevel(one); },
                      .play = [](PlayingHand& hand) { solve(hand); },
                      .stars = []() -> std::optional<int> {
                          // No answer while the game runs. `GameOver` counts the stars before it
                          // ends the game, so `starsNum` is ready by then.
                          if (game().running()) return {};
                          return level().target.empty() ? level().starsNum : 0;
                      },
                      .atMost = 40,
                      .hands = std::move(hands),
                      .mayLose = mayLose});
    }
    // While nobody plays, nothing moves or breaks.
    bool standsByItself(const Level& one) {
        openLevel(one);
        std::map<Object*, Vec2> places;
        // Blocks carry a `SlingfowlTarget` as well as clocks, so both are watched. A broken one
        // shows in the count, a shifted one in its distance.
        for (Ref<SlingfowlTarget>& it : findAll<SlingfowlTarget>())
            places[&it->object()] = flat(it->object().position());
        PlayingHand({}, [] { return true; }).wait(6);
        const auto all = findAll<SlingfowlTarget>();
        return all.size() == places.size() && std::ranges::all_of(all, [&](auto& it) {
                   return glm::distance(places[&it->object()], flat(it->object().position())) < 0.1f;
               });
    }
};

}  // namespace physics_drawing::slingshot_birds
