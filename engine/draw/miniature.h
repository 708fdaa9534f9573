#pragma once
#include "engine/draw/picture.h"

// A large picture on a small card: `shown` is how large, in game pixels. It keeps its size and looks the
// same, but takes the memory of its place only.
Picture miniature(const Picture& picture, Vec2 shown);
