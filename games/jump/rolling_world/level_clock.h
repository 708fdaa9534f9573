#pragma once

namespace jump {

// Ten levels, each faster than the one before.
struct LevelClock {
    float levelJump;      // seconds a level lasts
    float speedStep;      // from level to level
    float cloneInterval;  // seconds from one thing in the way to the next
    float intervalStep;

    float moveSpeed = 1.2f;
    int level = 1;
    float sinceLevel = 0;

    bool advance(float seconds);  // true when a level begins
};

}  // namespace jump
