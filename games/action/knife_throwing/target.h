#pragma once
// What a stage is made of: how its target turns, and what sticks in it from the start.
#include <string>
#include <vector>

#include "engine/base/curves.h"
#include "engine/base/json.h"
#include "engine/draw/picture.h"

namespace action::knife_throwing {

struct RotationVariation {
    float time = 1, z = 90;  // so many degrees in so many seconds, clockwise below 0
    Ease curve = Ease::Linear;
    RECORD(time, z, curve)
};

// Angles run clockwise from the right; 90 is where thrown knives arrive.
struct LevelVariation {
    float applePosibility = 0.5f;
    std::vector<float> AppleAngles, KnifeAngles;
    RECORD(applePosibility, AppleAngles, KnifeAngles)
};

struct StageTarget {
    Picture sprite;  // of a boss; else it is wood
    float radius = 1.8f;
    int totalKnife = 5;
    std::vector<RotationVariation> RandomRotation;
    std::vector<LevelVariation> RandomLevels;
    RECORD(sprite, radius, totalKnife, RandomRotation, RandomLevels)
};

}  // namespace action::knife_throwing
