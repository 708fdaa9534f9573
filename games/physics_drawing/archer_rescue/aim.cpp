/*
 * Solves the flight of an arrow under gravity alone: the angle that hits a place, the place after
 * some time, and the pull of the finger that gives an angle.
 */
#include "games/physics_drawing/archer_rescue/aim.h"

#include "engine/device/window.h"
#include "engine/physics/physics.h"

namespace physics_drawing::archer_rescue {
namespace {
constexpr float fullPull = 0.36f;  // of the screen's sides, and a little more than needed
}

std::optional<float> angleTo(Vec2 way) {
    const float g = -gravity().y, square = arrowSpeed * arrowSpeed;
    const float root = square * square - g * (g * way.x * way.x + 2 * way.y * square);
    if (root < 0) return {};
    // Taking the root away gives the flatter of two possible shots. Left and right count alike, so
    // a target on the left gets the angle of its mirror image.
    return degrees(std::atan2(square - std::sqrt(root), g * std::abs(way.x)));
}

Vec2 placeAfter(float seconds, float angle) {
    return turned({arrowSpeed, 0}, angle) * seconds + gravity() * seconds * seconds / 2.0f;
}

Vec2 pullTowards(float angle) { return turned({-fullPull, 0}, angle) * screenSize(); }

}  // namespace physics_drawing::archer_rescue
