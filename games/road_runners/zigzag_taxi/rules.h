#pragma once
// Zigzag taxi without a screen: what a level is drawn from, and whether a bridge fits its gap.
#include "engine/base/json.h"
#include "engine/base/math.h"

namespace road_runners::zigzag_taxi {

enum class ZT_PlatformSize : unsigned char { Huge, Big, Medium, Normal, Small };

struct ZT_PlatformSizeConfiguration {
    ZT_PlatformSize platformSize = ZT_PlatformSize::Huge;
    float frequency = 0.1f;  // its weight
    RECORD(platformSize, frequency)
};

// The upper ends are never drawn.
struct ZT_LevelConfiguration {
    int minLevel = 1, maxLevel = 1;
    int minPlayerMovementSpeed = 3, maxPlayerMovementSpeed = 5;     // units a second
    int minTimeToCompleteLevel = 60, maxTimeToCompleteLevel = 120;  // seconds
    int minBridgeBuildingSpeed = 3, maxBridgeBuildingSpeed = 10;    // planks a second
    int minCoinItemAmount = 1, maxCoinItemAmount = 5;               // on a bridge that ends in the middle
    int minPlatformAmount = 10, maxPlatformAmount = 20;
    int minPlatformDistance = 8, maxPlatformDistance = 15;  // from middle to middle
    std::vector<ZT_PlatformSizeConfiguration> listPlatformSize;
    RECORD(minLevel, maxLevel, minPlayerMovementSpeed, maxPlayerMovementSpeed, minTimeToCompleteLevel,
           maxTimeToCompleteLevel, minBridgeBuildingSpeed, maxBridgeBuildingSpeed, minCoinItemAmount,
           maxCoinItemAmount, minPlatformAmount, maxPlatformAmount, minPlatformDistance, maxPlatformDistance,
           listPlatformSize)
};

struct ZT_PlatformParams {
    bool IsFirstPlatform = false;
    ZT_PlatformSize PlatformSize = ZT_PlatformSize::Huge;
    int PlatformDistance = 0;  // to the one after it
    int CoinItemAmount = 0;
};
ZT_PlatformSize drawnSize(const std::vector<ZT_PlatformSizeConfiguration>& sizes);
std::vector<ZT_PlatformParams> drawnPlatforms(const ZT_LevelConfiguration& level);

// ---- The bridge is one plank longer than those that grew, for its head counts as one.
constexpr float plankLength = 0.25f;
inline float bridgeLength(int planks) { return float(planks + 1) * plankLength; }
std::string lengthText(int planks);  // "1.25M"

// From the edge on which it starts to the next platform's near and far edges.
struct Gap {
    float near = 0, far = 0;
};
Gap gapBetween(float distance, float halfWidth, float nextHalfWidth);

enum class Fit : unsigned char { tooShort, lands, tooLong };
Fit fitOf(int planks, Gap gap);
int planksBeyond(int planks, Gap gap);  // that lie on the platform and are taken away

// A small lens about the marker, along the way that it faces.
bool isInside(Vec3 point, Vec3 marker, Vec3 facing);

}  // namespace road_runners::zigzag_taxi
