#pragma once
// What lies in the depths of the sofa at each level.
#include <vector>

#include "engine/base/math.h"

namespace action::catch_doll {

enum class Kind { small, middle, large, huge, crumb, crust, button, mouse, gift, bottle };

struct Catch {
    int value = 0;
    float weight = 0;  // what it takes from the hook's speed
    float radius = 0.5f;
};
const Catch& about(Kind kind);

struct Thing {
    Kind kind;
    Vec2 place;
};
constexpr int levelCount = 110;
constexpr Vec2 fieldHalf{7.2f, 4.3f};  // from the middle of the view; the upper third is free

int GetScoreTarget(int level);
std::vector<Thing> layoutOf(int level);  // always the same

}  // namespace action::catch_doll
