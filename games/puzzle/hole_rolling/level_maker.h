#pragma once
// Draws mazes, and steers through them as a child would. levels_test.cpp plays each drawn one in the game
// itself and keeps those that are won in good time. To write the three sets anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter='*MazeLevels.DISABLED_Write*'
#include <optional>

#include "engine/base/random.h"
#include "games/puzzle/hole_rolling/maze.h"

namespace puzzle::hole_rolling {

// Some levels that are alike.
struct Stage {
    int levels, size;
    int shortestWay, longestWay;  // in rooms
    int obstacles = 0, gaps = 0;  // gaps in the outer wall
    int safeDistance = 2;         // of both from the way, in rooms
};
std::vector<Stage> stagesOf(MazeShape shape);

// Nothing when this draw does not fit the stage.
std::optional<MazeLevel> drawMaze(MazeShape shape, const Stage& stage, Random& chance);

// Looks at the ball now and then, and turns so that its next door lies below it.
class Pilot {
public:
    struct Hand {
        float speed;      // degrees a second
        float lookEvery;  // seconds
    };
    Pilot(MazeShape shape, const MazeLevel& level, Hand hand);

    // The angle that the finger has swept by now. The ball's place is that within the maze.
    float steer(Vec2 ball, float seconds);

private:
    MazePlan plan;
    std::vector<int> doors;
    Hand hand;
    float sinceLook = 0, turnLeft = 0, swept = 0;
};

}  // namespace puzzle::hole_rolling
