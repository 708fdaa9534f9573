#pragma once
// Where a level's pictures lie and what they show.
#include <vector>

#include "engine/base/math.h"

namespace vision::target_matching {

constexpr float freeCross = 100;  // on each side of the area's middle lines

// Places inside the oval that fits the area, off its middle lines and a picture's width apart. Where the area
// is too small for that, a picture gets the place with the most room.
std::vector<Vec2> GenerateUniqueRandomPositions(int count, Vec2 area, float pictureWidth);

// For each of so many places, one of the pictures. About two in five are the target, and at least one is.
std::vector<int> drawPictures(int count, int pictures, int target);

}  // namespace vision::target_matching
