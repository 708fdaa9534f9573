#pragma once
// What a level is made of. The bar rests on two posts in the middle of the field.
#include "engine/base/json.h"

namespace match::balloon_balance {

constexpr float barTop = -3.4f, barMass = 5;
constexpr float balloonRadius = 0.8f, threadLength = 2.6f;  // from the balloon's middle to its clip
constexpr float bladeRadius = 0.7f;

enum class LoadKind { cargo, sphere, crate };

struct Load {
    LoadKind kind = LoadKind::cargo;
    float x = 0, mass = 1;
    float above = 0;  // the height of what it stands on
    RECORD(kind, x, mass, above)

    float size() const { return 0.45f + 0.45f * std::sqrt(mass); }  // so that a child sees what is heavy
};

struct Wind {
    Vec2 at{0}, size{0};
    float force = 2;  // to the right
    RECORD(at, size, force)
};

struct Level {
    float bar = 6;     // its length
    float finish = 2;  // the height of the line
    std::vector<Load> loads;
    std::vector<Vec2> balloons, blades;
    std::vector<Wind> winds;
    std::vector<float> solution;  // where the first balloons go on the bar, in their order
    RECORD(bar, finish, loads, balloons, blades, winds, solution)
};

}  // namespace match::balloon_balance
