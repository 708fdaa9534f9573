#pragma once
#include "games/kit/hint_hand.h"
#include "games/kit/in_world.h"

namespace physics_drawing {

// The hand draws this line of the world.
inline Gesture strokeOf(const std::vector<Vec2>& line) {
    Gesture way;
    for (Vec2 point : line) way.emplace_back(pointOnScreen(point));
    return way;
}

}  // namespace physics_drawing
