#pragma once
// For tests: a child who plays a rolling game for some time.
#include "engine/world/test_world.h"
#include "games/jump/rolling_world/rolling_world.h"

namespace jump {

// `act` sees the game and feeds a finger, every `slowness` frames.
template <class Act>
void playRolling(double seconds, int slowness, const Act& act) {
    const Ref<RollingGame> game = findOne<RollingGame>();
    for (int frame = 0; frame < int(seconds * 60) && game->running(); frame++) {
        if (frame % slowness == 0) act();
        runFrame(1.0 / 60, false);
    }
}

}  // namespace jump
