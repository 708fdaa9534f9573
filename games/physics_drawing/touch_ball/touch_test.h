/*
 * Gives tests and the level maker a way to open any level and to have it played by hands of
 * varying skill. openLevel lays a level, solve plays it shot by shot through the screen, and
 * proofOf repeats both for several hands and turns each outcome into stars. All of them reach the
 * running game through TBGameManagerNew::instance, so a level must be open before the others are
 * used.
 */
#pragma once
// For this game's tests and its level maker: a child who knows what to hit, and tries another way after a
// miss.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/physics_drawing/touch_ball/shot_maker.h"
#include "games/physics_drawing/touch_ball/touch_ball.h"

namespace physics_drawing::touch_ball {

class TouchTest : public GameTest {
protected:
    // The number is static and would otherwise carry over into the next test, which expects to
    // start without a chosen level.
    ~TouchTest() override { TBLevelManager::levelnumber = 0; }

    static TBGameManagerNew& game() { return *TBGameManagerNew::instance; }
    void openLevel(int number) {
        TBLevelManager::levelnumber = number;
        open("TBLevels");
    }
    void openLevel(const Level& level) {
        openLevel(1);
        // Two copies, so that level 1 is not the last one and a win goes on to level 2 and not to
        // the menu.
        game().levels = std::make_shared<std::vector<Level>>(2, level);
        game().begin(0);
        runSeconds(0.1);
    }

    static void shoot(PlayingHand& hand, Vec2 pull) {
        hand.stroke({pointOnScreen(slingPlace), pointOnScreen(slingPlace + pull)}, 1200);
    }
    static Ref<TBPlayerController> ball() { return game().stage->player; }

    static void solve(PlayingHand& hand) {
        hand.wait(1);
        for (int shots = 0; hand.plays(); shots++) {
            // Between two balls there may be none at all, hence the test of ball() before it is
            // asked for its state.
            hand.waitFor([] { return !game().aims() || (ball() && (ball()->inBubble || ball()->waits())); });
            if (!hand.plays() || !game().aims()) return;
            if (ball()->inBubble) {
                hand.tap(placeOnScreen(ball()->object()));
                continue;
            }
            Ref<Object> target = nextTarget(*game().stage, game().level());
            if (target && target->get<TBFlipper>()) {
                hand.tap(placeOnScreen(*target));
                hand.wait(1);
                continue;
            }
            // Each pull is tried twice before the next: with three of them the rounds of this loop
            // use 0, 0, 1, 1, 2, 2 and then 0 again. Rounds spent on a bubble or a flipper count
            // too.
            const std::vector<Vec2> pulls = target ? pullsTo(*target) : std::vector<Vec2>();
            if (pulls.empty()) hand.wait(0.3f);  // something is in the way for now
            else shoot(hand, pulls[shots / 2 % pulls.size()]);
        }
    }
    // No pin falls while nobody plays.
    bool standsByItself(const Level& level) {
        openLevel(level);
        PlayingHand({}, [] { return true; }).wait(15);
        return game().noOfPins == int(level.pins.size());
    }
    LevelProof proofOf(const Level& level, std::vector<HandKind> hands = severalHands, int mayLose = 100) {
        return prove({.open = [&] { openLevel(level); },
                      .play = [&](PlayingHand& hand) { solve(hand); },
                      .stars = [outSince = 0.0]() mutable -> std::optional<int> {
                          // 0 is a loss, and a win gives one star more than there are balls left,
                          // so winning with the last ball still differs from losing. An empty
                          // result means undecided.
                          if (game().gameOver) return 0;
                          if (game().stop) return 1 + std::max(game().noOfBalls, 0);
                          // Remembers the last moment at which a ball was left. The loss is called
                          // 0.1 seconds before popupDelay ends, since after that the scene reopens
                          // and the counters start afresh.
                          if (game().noOfBalls > 0) outSince = realTime();
                          // What still falls may win it.
                          if (realTime() - outSince < game().popupDelay - 0.1) return {};
                          return 0;
                      },
                      .atMost = 60,
                      .hands = std::move(hands),
                      .mayLose = mayLose});
    }
};

}  // namespace physics_drawing::touch_ball
