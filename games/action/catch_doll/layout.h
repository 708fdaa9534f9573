#pragma once
// What lies in the depths of the sofa at each level.
#include <vector>

#include "engine/base/json.h"
#include "engine/base/math.h"

namespace action::catch_doll {

enum class Kind { small, middle, large, huge, crumb, crust, button, mouse, gift, cracker };
constexpr int kindCount = 10;

struct Catch {
    int value = 0;
    float weight = 0;  // what it takes from the hook's speed
    float radius = 0.5f;
};
const Catch& about(Kind kind);
bool isDoll(Kind kind);
bool isCrumb(Kind kind);

struct Thing {
    Kind kind;
    Vec2 place;
};

// The places of each kind. It is what levels.data holds.
struct Layout {
    std::vector<Vec2> small, middle, large, huge, crumb, crust, button, mouse, gift, cracker;
    RECORD(small, middle, large, huge, crumb, crust, button, mouse, gift, cracker)

    std::vector<Vec2>& of(Kind kind);
    std::vector<Thing> things() const;
};

constexpr int levelCount = 110;
constexpr Vec2 fieldHalf{7.6f, 4.4f};  // from the middle of the view; the upper third is free

int GetScoreTarget(int level);

}  // namespace action::catch_doll
