#pragma once
// What has only just come into view: a panel that opened, a scene that began, a copy in a list.
#include "engine/world/object.h"

// Real seconds since an object on a canvas, or whatever it lies on, was last shown. More than a few are
// `longAgo`.
constexpr double longAgo = 1e9;
double inViewFor(const Object& object);
