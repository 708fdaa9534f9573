/*
 * Plays levels of this game in tests with a simulated hand and reports how they end. play opens
 * the scene with a single level in place of the game's own, lead follows one curve with the
 * finger, and proofOf hands both to prove, with a way to read the stars once the shell has stopped
 * running. lead reads the running manager, so the level has to be open before it is called.
 */
#pragma once
// For this game's tests: a hand that leads the animals home.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/physics_drawing/draw_line_home/draw_line_home.h"

namespace physics_drawing::draw_line_home {

class HomeTest : public GameTest {
protected:
    static constexpr float pace = 3;  // units a second

    Ref<DLGHGameManager> game() { return findOne<DLGHGameManager>(); }

    void play(const Level& level) {
        open("DrawLineGoHome", 3, true);
        game()->levels = std::make_shared<const std::vector<Level>>(1, level);
        shell()->choose(0);
        runSeconds(0.1, PlayingHand::frame);
    }
    // Where it slips off the road, it takes the line up again, or begins anew.
    void lead(PlayingHand& hand, const Ref<DLGHCurve>& curve) {
        // The points lie as far apart as the finger travels in one frame at this pace, so one
        // point a frame gives that speed.
        const std::vector<Vec2> way = evenly(curve->bezierPoints, pace * hand.frame);
        size_t at = 0;
        while (hand.plays() && !curve->isCompleted) {
            hand.press(pointOnScreen(way[at]));
            while (at < way.size() && !game()->selectedCurves.empty()) hand.moveTo(pointOnScreen(way[at++]));
            hand.letGo();
            const auto& points = game()->matchingLine->points;
            auto fromEnd = [&](Vec2 place) { return glm::distance(place, points.back()); };
            // Takes up the way at the point nearest to the end of the line so far. The check for
            // an empty line comes first, because fromEnd reads its last point.
            at = points.empty() ? 0 : size_t(std::ranges::min_element(way, {}, fromEnd) - way.begin());
        }
    }
    LevelProof proofOf(const Level& level) {
        return prove({.open = [&] { play(level); },
                      .play =
                          [&](PlayingHand& hand) {
                              const auto curves = game()->allLevelCurves;
                              for (auto& curve : curves) lead(hand, curve);
                          },
                      .stars =
                          [&] {
                              return shell()->running() ? std::nullopt
                                                        : std::optional(game()->progress->starsCount);
                          },
                      .atMost = 4.0f * float(level.starsTimePeriod) + 1});
    }
};

}  // namespace physics_drawing::draw_line_home
