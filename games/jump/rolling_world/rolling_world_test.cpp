#include <gtest/gtest.h>

#include "games/jump/rolling_world/level_clock.h"

namespace jump {

TEST(LevelClockTest, TheWorldGetsFasterTenTimes) {
    for (auto [clock, lastStart, speed, interval] :
         {std::tuple(LevelClock{.levelJump = 15, .speedStep = 0.5f, .cloneInterval = 6, .intervalStep = 0.3f},
                     135, 5.7f, 3.3f),
          {LevelClock{.levelJump = 25, .speedStep = 0.6f, .cloneInterval = 2, .intervalStep = 0.18f}, 225,
           6.6f, 0.38f}}) {
        const LevelClock first = clock;
        int levelNine = 0;
        for (int second = 1; second <= 600; second++) {
            const bool begins = clock.advance(1);
            EXPECT_EQ(begins,
                      second <= lastStart + 1 && second > 1 && (second - 1) % int(first.levelJump) == 0);
            if (clock.level == 9 && levelNine == 0) levelNine = second;
        }
        EXPECT_EQ(levelNine, lastStart - int(first.levelJump) + 1);
        EXPECT_EQ(clock.level, 10);
        EXPECT_NEAR(clock.moveSpeed, speed, 1e-4);
        EXPECT_NEAR(clock.cloneInterval, interval, 1e-4);
    }
}

}  // namespace jump
