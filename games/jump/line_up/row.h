#pragma once
// How a row grows, apart from the screen.

namespace jump::line_up {

// How a block stands beside the one before it: as high, up to its own height lower, or wrong.
enum class Fit { miss, good, perfect };
Fit fitOf(float y, float before, float height);
inline int pointsFor(Fit fit) { return int(fit); }

}  // namespace jump::line_up
