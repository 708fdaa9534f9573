#include "games/kit/swipe.h"

#include "engine/base/heading.h"
#include "engine/device/input.h"

namespace {
bool isSwipe(const SwipeReader& reader, Vec2 way) {
    using Along = SwipeReader::Along;
    float length = glm::length(way), across = 0;
    if (reader.along == Along::x) length = std::abs(way.x), across = std::abs(way.y);
    if (reader.along == Along::y) length = std::abs(way.y), across = std::abs(way.x);
    if (reader.drift > 0 && across > reader.drift) return false;
    return reader.orEqual ? length >= reader.threshold : length > reader.threshold;
}
}  // namespace

Swipe::Direction Swipe::ofFour() const {
    if (std::abs(way.x) > std::abs(way.y)) return way.x > 0 ? right : left;
    return way.y > 0 ? up : down;
}

Swipe::Direction Swipe::ofEight() const { return Direction((std::lround(angleOf(way) / 45) + 8) % 8); }

Cell Swipe::stepOf(Direction direction) {
    constexpr Cell steps[] = {{1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}};
    return steps[direction];
}

std::optional<Swipe> SwipeReader::read() {
    const Press press = finger.read();
    if (press.down) again(), state.spent = false;
    state.held = press.held;
    if (!press.held && !press.up) return {};

    // A quick flick may have all its way in the frame of the release.
    Swipe swipe = soFar();
    if (state.spent || (when == When::released && press.held) || !isSwipe(*this, swipe.way)) return {};
    if (when == When::repeated) again();
    else state.spent = true;
    return swipe;
}

Swipe SwipeReader::soFar() const {
    return {state.from, input.pointer.position - state.from, float(gameTime() - state.since)};
}

void SwipeReader::again() {
    state.from = input.pointer.position;
    state.since = gameTime();
}
