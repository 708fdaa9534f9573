/*
 * Hops a coin from the height it had when enabled, so it has to be placed before that.
 */
#include "games/kit/runner_coin.h"

void RunnerCoin::enabled() {
    stop = false;
    time = 0;
    ground = object().position().y;
}

void RunnerCoin::frame() {
    object().rotate({0, turnSpeed * frameTime(), 0});
    if (stop || hop == 0) return;
    time += frameTime();
    Vec3 place = object().position();
    place.y = ground + pingPong(time / hopTime, 1) * hop;
    object().setPosition(place);
}

Routine RunnerCoin::GoUp(Ref<Object> home) {
    // Otherwise frame() would set the height back to the hop each time, and the coin would not
    // rise.
    stop = true;
    for (float left = flightTime; left > 0; left -= frameTime()) {
        object().move({0, flight * frameTime() / flightTime, 0});
        co_await nextFrame();
    }
    object().setParent(home);
    object().setOn(false);
}

FIELDS_HERE(RunnerCoin)
