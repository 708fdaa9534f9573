#pragma once
// For this game's tests: a finger that turns the maze.
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/puzzle/hole_rolling/game_menus.h"
#include "games/puzzle/hole_rolling/level_maker.h"
#include "games/puzzle/hole_rolling/progress.h"

namespace puzzle::hole_rolling {

class MazeTest : public GameTest {
protected:
    using Outcome = FindHoleGameMenus::Outcome;
    static constexpr float step = 0.02f;
    static constexpr Pilot::Hand hands[] = {{150, 0.2f}, {120, 0.3f}, {200, 0.15f}, {90, 0.25f}};

    ~MazeTest() override {
        FindHoleGameMenus::level = 0;
        FindHoleVars::levelTimer = FindHoleVars::gauge;
    }

    Ref<FindHoleGameMenus> menus() { return findOne<FindHoleGameMenus>(); }
    void openLevel(const std::string& scene, int number) {
        FindHoleGameMenus::level = number - 1;
        FindHoleVars::levelTimer = FindHoleVars::start;
        open(scene);
    }
    Vec2 fingerAt(float angle) {
        return placeOnScreen(menus()->maze->wheel->object()) + turned({0, -400}, angle);
    }
    Vec2 ballInMaze() {
        Ref<MazeBuilder> maze = menus()->maze;
        return flat(maze->wheel->object().toLocal(maze->ball->object().position()));
    }

    // The seconds until the ball was in the hole; nothing when it was lost or took longer.
    std::optional<float> steer(const MazeLevel& level, Pilot::Hand hand, float atMost) {
        Ref<FindHoleGameMenus> game = menus();
        Pilot pilot(game->set->shape, level, hand);
        input.feed(FingerDown{1, fingerAt(0)});
        float seconds = 0, angle = 0;
        for (; seconds < atMost && game->outcome == Outcome::open; seconds += step) {
            angle = pilot.steer(ballInMaze(), step);
            runFrame(step, false);
            input.feed(FingerMoved{1, fingerAt(angle)});
        }
        input.feed(FingerUp{1, fingerAt(angle)});
        runFrame(0, false);
        return game->outcome == Outcome::won ? std::optional(seconds) : std::nullopt;
    }
};

}  // namespace puzzle::hole_rolling
