#pragma once
// For this game's tests: a hand that draws the strokes of a level.
#include "engine/device/window.h"
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/physics_drawing/fast_lines/fast_lines.h"

namespace physics_drawing::fast_lines {

class LinesTest : public GameTest {
protected:
    static constexpr float speed = 6;  // of the hand, in units a second

    Ref<FastLinesUIEvents> game() { return findOne<FastLinesUIEvents>(); }

    void play(const Level& level, const std::string& scene = "FastLines") {
        open(scene, 3, true);
        game()->Levels = std::make_shared<const std::vector<Level>>(1, level);
        shell()->choose(0);
        runSeconds(0.1, PlayingHand::frame);
    }
    // None while it is open. A lost one has been opened anew by the game itself.
    std::optional<int> stars() {
        if (!game() || game()->Levels->size() > 1) return 0;
        if (game()->isOver) return 3;
        return game()->isLost ? std::optional(0) : std::nullopt;
    }
    void draw(PlayingHand& hand, const Level& level) {
        for (const std::vector<Vec2>& way : level.ways) {
            // What a vehicle comes to is drawn once it is in sight.
            hand.waitFor([&] { return pointOnScreen(way.back()).x < screenSize().x - 40; });
            hand.press(pointOnScreen(way.front()));
            for (Vec2 place : evenly(way, speed * hand.frame)) hand.moveTo(pointOnScreen(place));
            hand.letGo();
        }
        if (!level.truck) go(hand);
    }
    void go(PlayingHand& hand) { hand.tap(middleOnScreen(*game()->goButton)); }
    LevelProof proofOf(const Level& level) {
        return prove({.open = [&] { play(level); },
                      .play = [&](PlayingHand& hand) { draw(hand, level); },
                      .stars = [&] { return stars(); },
                      .atMost = level.truck ? 40.0f : 20.0f,
                      .mayLose = 1});
    }
    bool winsWithoutStroke(const Level& level) {
        const float wait = level.truck ? 25.0f : 6.0f;
        return prove({.open = [&] { play(level); },
                      .play =
                          [&](PlayingHand& hand) {
                              if (!level.truck) go(hand);
                          },
                      .stars = [&] { return stars(); },
                      .atMost = wait,
                      .hands = {{"idle"}}})
                   .won() > 0;
    }
};

}  // namespace physics_drawing::fast_lines
