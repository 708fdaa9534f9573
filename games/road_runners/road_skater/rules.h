#pragma once
// Road skater without a screen: what a level is drawn from, and how a skater rides.
#include "engine/base/json.h"
#include "engine/base/math.h"

namespace road_runners::road_skater {

constexpr float roadWidth = 30, roadLength = 25;             // of one section
constexpr std::array<float, 5> lanes = {0, -5, -10, 5, 10};  // from its middle

enum class H_S_EnvironmentType : unsigned char { FOREST, DESERT, CEMETERY, SNOWY, CITY };

// The upper ends of whole numbers are never drawn.
struct H_S_LevelConfiguration {
    int minLevel = 1, maxLevel = 1;
    int minRoadAmount = 20, maxRoadAmount = 30;
    int minPlayerMovementSpeed = 20, maxPlayerMovementSpeed = 35;  // units a second
    float minPlayerSteeringSpeed = 0.1f, maxPlayerSteeringSpeed = 1.1f;
    int playerLifeAmount = 3;
    // Chances for each section, and what comes with them.
    float coinItemFrequency = 0.25f;
    int minCoinItemAmount = 1, maxCoinItemAmount = 5;
    float magnetItemFrequency = 0.1f;
    int magnetModeActiveTime = 15;
    float shieldItemFrequency = 0.1f;
    int shieldModeActiveTime = 10;
    float vehicleFrequency = 0.1f;
    int minVehicleMovingSpeed = 10, maxVehicleMovingSpeed = 30;
    float obstacleFrequency = 0.1f;
    RECORD(minLevel, maxLevel, minRoadAmount, maxRoadAmount, minPlayerMovementSpeed, maxPlayerMovementSpeed,
           minPlayerSteeringSpeed, maxPlayerSteeringSpeed, playerLifeAmount, coinItemFrequency,
           minCoinItemAmount, maxCoinItemAmount, magnetItemFrequency, magnetModeActiveTime,
           shieldItemFrequency, shieldModeActiveTime, vehicleFrequency, minVehicleMovingSpeed,
           maxVehicleMovingSpeed, obstacleFrequency)
};

// What one section carries.
struct H_S_RoadParametersConfiguration {
    int CoinAmount = 0, VehicleMovementSpeed = 0;
};
std::vector<H_S_RoadParametersConfiguration> drawnRoads(const H_S_LevelConfiguration& level);

// Of a row of coins, from its first one: 0, 2, -2, 4, -4 …
float coinPlace(int number);

// The skater on the ground: x and z. He always steers to one side or the other.
struct Ride {
    Vec2 place{0};
    float steering = 0;  // -1 to 1; at either end he rides at 45 degrees

    void steer(float to, float steeringSpeed, float time) {
        steering += (to - steering) * std::clamp(steeringSpeed * time, 0.0f, 1.0f);
    }
    Vec2 facing() const { return normalize(Vec2(steering, 1)); }
    void move(float speed, float time) { place += facing() * speed * time; }
};

}  // namespace road_runners::road_skater
