#include "games/jump/watch_out_thorns/growth.h"

#include "engine/base/random.h"

namespace jump::watch_out_thorns {

namespace {
constexpr int mostOnOneSide = 2;
constexpr float closest = 0.8f;                           // at the start, on one wall
constexpr float leastToCross = 3.2f, mostToCross = 4.2f;  // time enough to change sides
}  // namespace

// Once it had to change, it goes on changing until chance does so by itself.
bool Growth::changeSide() {
    int side = randomInt(0, 2);
    if (side != lastDirection) directionCount = 0;
    else if (++directionCount >= mostOnOneSide) side = 1 - side;
    return std::exchange(lastDirection, side) != side;
}

Growth::Step Growth::first() {
    const float least = changeSide() ? minY : closest;
    return {lastDirection, randomFloat(least, maxY)};
}

Growth::Step Growth::next() {
    const bool changed = changeSide();
    return {lastDirection, changed ? randomFloat(leastToCross, mostToCross) : randomFloat(minY, maxY)};
}

}  // namespace jump::watch_out_thorns
