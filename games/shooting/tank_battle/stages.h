#pragma once
#include "games/shooting/tank_battle/bases.h"

namespace shooting::tank_battle {

// What a stage has besides its blocks.
struct Stage {
    std::vector<BaseSettings> bases;
    bool tutorial = false;
    int ground = 0;  // how the yard looks
    RECORD(bases, tutorial, ground)
};

}  // namespace shooting::tank_battle
