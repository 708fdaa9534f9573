#include "games/jump/line_up/row.h"

#include <cmath>

namespace jump::line_up {

namespace {
constexpr float level = 0.05f;  // part of a block's height
}

Fit fitOf(float y, float before, float height) {
    if (std::abs(y - before) < level * height) return Fit::perfect;
    return y > before || before - y > height ? Fit::miss : Fit::good;
}

}  // namespace jump::line_up
