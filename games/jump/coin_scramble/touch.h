#pragma once
// What happens when two things meet stands in the scene: operations by name, on whom, and a number.
#include "engine/base/json.h"
#include "engine/world/object.h"

namespace jump::coin_scramble {

struct CFGTouchFunction {
    std::string functionName = "ChangeScore";
    std::string targetTag = "GameController";  // or "TouchTarget": whoever did the touching
    float functionParameter = 0;
    RECORD(functionName, targetTag, functionParameter)
};

// False when one of them names nobody.
bool callAll(const std::vector<CFGTouchFunction>& functions, Component& touched, Object& toucher);

// The part of the ground on which all of them stay.
struct AreaLimits {
    float left = -6, back = 6, right = 6, front = -2;
    RECORD(left, back, right, front)

    Vec3 place() const;  // anywhere in it
    Vec3 nearest(Vec3 point) const;
};

}  // namespace jump::coin_scramble
