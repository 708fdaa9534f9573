#pragma once
// The screen has three parts: whoever holds the left or the right one steers, the middle one flips.
#include "engine/device/input.h"

namespace jump::speed_box {

enum class Third { left, middle, right };

struct Touch {
    Third third;
    bool down;  // else it was lifted in this frame
};

// All fingers, or the mouse in their place. Those on a button don't steer.
std::vector<Touch> touches();

}  // namespace jump::speed_box
