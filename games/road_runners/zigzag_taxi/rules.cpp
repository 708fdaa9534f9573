/*
 * Draws a level's road at random and reckons how a bridge fits. Roofs come from the level's ranges
 * and weights; a gap becomes two lengths from the starting edge, against which a bridge is judged
 * and trimmed. Nothing is kept between calls.
 */
#include "games/road_runners/zigzag_taxi/rules.h"

#include "engine/base/smoothing.h"
#include "games/road_runners/road_kit/levels.h"

namespace road_runners::zigzag_taxi {

namespace {
constexpr float lensRadius = 1, lensShift = 0.5f;

float hundredths(float length) { return rounded(length, 2); }
}  // namespace

ZT_PlatformSize drawnSize(const std::vector<ZT_PlatformSizeConfiguration>& sizes) {
    const int found = pickWeighted(sizes, &ZT_PlatformSizeConfiguration::frequency);
    // A pick below zero falls back to the first size; an empty list throws from at().
    return sizes.at(std::max(found, 0)).platformSize;
}

std::vector<ZT_PlatformParams> drawnPlatforms(const ZT_LevelConfiguration& level) {
    std::vector<ZT_PlatformParams> platforms(drawn(level.minPlatformAmount, level.maxPlatformAmount));
    for (ZT_PlatformParams& one : platforms) {
        one.IsFirstPlatform = &one == &platforms.front();
        one.PlatformSize = drawnSize(level.listPlatformSize);
        one.PlatformDistance = drawn(level.minPlatformDistance, level.maxPlatformDistance);
        one.CoinItemAmount = drawn(level.minCoinItemAmount, level.maxCoinItemAmount);
    }
    return platforms;
}

std::string lengthText(int planks) { return toText(hundredths(bridgeLength(planks))) + "M"; }

// With a distance of 6 and half widths of 2 and 1 the edges are at 3 and 5. Without rounding, a
// tiny float error could fail a bridge that just reaches.
Gap gapBetween(float distance, float halfWidth, float nextHalfWidth) {
    return {hundredths(distance - halfWidth - nextHalfWidth),
            hundredths(distance - halfWidth + nextHalfWidth)};
}

Fit fitOf(int planks, Gap gap) {
    const float length = bridgeLength(planks);
    return length < gap.near ? Fit::tooShort : length > gap.far ? Fit::tooLong : Fit::lands;
}

int planksBeyond(int planks, Gap gap) {
    int beyond = 0;
    // One plank at least stays. With 15 planks the length is 4, which is 1 past a near edge at 3,
    // so four go.
    for (float extra = hundredths(bridgeLength(planks) - gap.near); extra > 0 && beyond < planks - 1;
         extra = hundredths(extra - plankLength))
        beyond++;
    return beyond;
}

bool isInside(Vec3 point, Vec3 marker, Vec3 facing) {
    // The point lies within both spheres, so it may be 0.5 off along the way and about 0.87 to the
    // side.
    return glm::distance(point, marker + facing * lensShift) <= lensRadius &&
           glm::distance(point, marker - facing * lensShift) <= lensRadius;
}

}  // namespace road_runners::zigzag_taxi
