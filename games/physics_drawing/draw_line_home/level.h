#pragma once
#include "engine/base/json.h"
#include "engine/base/math.h"

namespace physics_drawing::draw_line_home {

// A map of roads, in units of the world.
struct Level {
    int starsTimePeriod = 20;  // seconds for three stars; twice as long gives two, four times one
    int timeBoosterValue = 10;
    float width = 0.8f;                    // of the roads
    bool snowedIn = false;                 // all homes look the same until somebody comes
    std::vector<std::vector<Vec2>> roads;  // each from an animal to its home; two may begin at the same one
    std::vector<Vec2> boosters;
    std::vector<Vec2> squares;  // beside a road: more room to walk on
    RECORD(starsTimePeriod, timeBoosterValue, width, snowedIn, roads, boosters, squares)
};

}  // namespace physics_drawing::draw_line_home
