/*
 * Draws the coins and the vehicle speed for each section of a level's road, and spaces out the
 * coins of a row.
 */
#include "games/road_runners/road_skater/rules.h"

#include "games/road_runners/road_kit/levels.h"

namespace road_runners::road_skater {

std::vector<H_S_RoadParametersConfiguration> drawnRoads(const H_S_LevelConfiguration& level) {
    std::vector<H_S_RoadParametersConfiguration> roads(drawn(level.minRoadAmount, level.maxRoadAmount));
    for (auto& road : roads) {
        road.CoinAmount = drawn(level.minCoinItemAmount, level.maxCoinItemAmount);
        road.VehicleMovementSpeed = drawn(level.minVehicleMovingSpeed, level.maxVehicleMovingSpeed);
    }
    return roads;
}

// Whole division pairs the numbers: 3 and 4 both give 4, and the odd one keeps the plus sign.
float coinPlace(int number) { return float((number + 1) / 2 * 2) * (number % 2 == 1 ? 1.0f : -1.0f); }

}  // namespace road_runners::road_skater
