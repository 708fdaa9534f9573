#pragma once
// The screen has three parts: whoever holds the left or the right one steers, the middle one flips.
#include <vector>

namespace jump::speed_box {

enum class Third { left, middle, right };

std::vector<Third> thirdsHeld();  // one for each finger

}  // namespace jump::speed_box
