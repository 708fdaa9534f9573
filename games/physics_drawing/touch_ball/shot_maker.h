#pragma once
// How to hit something, by which levels are proved.
#include "engine/world/object.h"

namespace physics_drawing::touch_ball {

class TBLevelManager;

// The ways to pull the ball back after which it meets this thing before anything else, as all stands now. The
// easiest one comes first. None while something is in the way that will soon be gone.
std::vector<Vec2> pullsTo(const Object& target);

// The next thing to hit: a pin that still stands, or what helps to bring it down.
Ref<Object> nextTarget(const TBLevelManager& stage, const struct Level& level);

}  // namespace physics_drawing::touch_ball
