#pragma once
// How fast and how crowded it is. The world grows harder for as long as the scene is open, also over a new
// game.
#include "engine/base/math.h"

namespace jump::fingertip_escape {

struct Pace {
    int level = 1;
    float speed = 5, obstacleSpeed = 2;  // units a second; the first is the player's
    int mostEnemies = 15, mostKeys = 5, mostObstacles = 30;
    float enemyEvery = 8, keyEvery = 5, obstacleEvery = 4;  // seconds
    float levelLasts = 20;

    void rise();
};

// The way through an obstacle: its middle, and how wide it is.
struct Gap {
    float middle, width;
};
// Both its ends lie within `reach` to each side of 0.
Gap drawGap(float reach, float least, float most);

}  // namespace jump::fingertip_escape
