#pragma once
#include "engine/world/signal.h"

namespace jump::speed_box {

enum class SpeedBox_LevelSides { Left, Right, Up, Down };

// What the parts of the game tell each other.
struct SpeedBox_Event {
    Signal<> OnStartPlay, OnFailGame;
    Signal<int> OnPoint;
    Signal<SpeedBox_LevelSides, bool> OnChangeSide;  // and whether by a flip
    Signal<float> OnSlowMotion;                      // real seconds

    static SpeedBox_Event Global;
};
inline SpeedBox_Event SpeedBox_Event::Global;

}  // namespace jump::speed_box
