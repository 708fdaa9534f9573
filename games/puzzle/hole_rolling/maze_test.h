#pragma once
// For this game's tests: a finger that turns the maze.
#include "games/kit/game_test.h"
#include "games/kit/level_proof.h"
#include "games/puzzle/hole_rolling/hole_rolling.h"
#include "games/puzzle/hole_rolling/level_maker.h"
#include "games/puzzle/hole_rolling/progress.h"

namespace puzzle::hole_rolling {

class MazeTest : public GameTest {
protected:
    using Outcome = FindHoleGameMenus::Outcome;

    ~MazeTest() override { FindHoleGameMenus::levelOf.clear(); }

    Ref<FindHoleGameMenus> menus() { return findOne<FindHoleGameMenus>(); }
    void openLevel(const std::string& set, int number) {
        FindHoleGameMenus::levelOf[set] = number - 1;
        open(set + "Game");
    }
    Vec2 fingerAt(float angle) {
        return placeOnScreen(menus()->maze->wheel->object()) + turned({0, -400}, angle);
    }
    Vec2 ballInMaze() {
        Ref<MazeBuilder> maze = menus()->maze;
        return flat(maze->wheel->object().toLocal(maze->ball->object().position()));
    }

    // Nothing while the ball rolls.
    std::optional<int> stars() {
        const Outcome outcome = menus()->outcome;
        return outcome == Outcome::open ? std::nullopt : std::optional(outcome == Outcome::won ? 3 : 0);
    }
    void steer(PlayingHand& hand, const MazeLevel& level) {
        Pilot pilot(menus()->set->shape, level, {.speed = 150, .lookEvery = 0.2f + hand.kind.late});
        hand.press(fingerAt(0));
        while (hand.plays()) hand.moveTo(fingerAt(pilot.steer(ballInMaze(), hand.frame)));
        hand.letGo();
    }
};

}  // namespace puzzle::hole_rolling
