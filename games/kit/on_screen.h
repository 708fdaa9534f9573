#pragma once
// Between the screen and any object, whether it lies on a canvas or stands in the main camera's world.
#include "engine/world/object.h"

Vec2 placeOnScreen(const Object& object);  // of its pivot
// The box around its rectangle, else its collider, else what it draws.
Bounds2D areaOnScreen(const Object& object);
Ray rayTowards(const Object& object, Vec2 screenPoint);  // into the world that the object is in
