#pragma once
// Coin hoarder without a screen: what a level is drawn from, what a stack of coins pays, and how a finger
// steers.
#include "engine/base/json.h"
#include "engine/base/math.h"
#include "engine/base/random.h"

namespace road_runners::coin_hoarder {

// clang-format off
enum class CH_CoinType : unsigned char { COIN_1, COIN_2, COIN_3, COIN_4, COIN_5, COIN_6, COIN_7, COIN_8, COIN_9, COIN_10 };
enum class CH_PiggyBankType : unsigned char {
    RED_PIGGY_BANK, BLUE_PIGGY_BANK, YELLOW_PIGGY_BANK, GREEN_PIGGY_BANK, PINK_PIGGY_BANK, CYAN_PIGGY_BANK, MAGENTA_PIGGY_BANK
};
enum class CH_ObstacleType : unsigned char { SPIKE_OBSTACLE, SAW_OBSTACLE, SPINNER_OBSTACLE, SWINGER_OBSTACLE };
enum class CH_TankType : unsigned char {
    TANK_0, TANK_1, TANK_2, TANK_3, TANK_4, TANK_5, TANK_6, TANK_7, TANK_8,
    TANK_9, TANK_10, TANK_11, TANK_12, TANK_13, TANK_14, TANK_15, TANK_16, TANK_17
};
enum class CH_TowerType : unsigned char {
    Tower_0, Tower_1, Tower_2, Tower_3, Tower_4, Tower_5, Tower_6, Tower_7,
    Tower_8, Tower_9, Tower_10, Tower_11, Tower_12, Tower_13, Tower_14, Tower_15
};
// clang-format on

// A kind and its weight among others.
template <class Kind>
struct Weighted {
    Kind type{};
    float frequency = 0.1f;
    RECORD(type, frequency)
};
template <class Kind>
Kind drawnKind(const std::vector<Weighted<Kind>>& kinds) {
    return kinds.at(std::max(pickWeighted(kinds, &Weighted<Kind>::frequency), 0)).type;
}
// So many kinds, all equally often.
template <class Kind>
std::vector<Weighted<Kind>> anyOf(int count) {
    std::vector<Weighted<Kind>> kinds(count);
    for (int i = 0; i < count; i++) kinds[i].type = Kind(i);
    return kinds;
}

// The upper ends are never drawn.
struct CH_LevelConfiguration {
    int minLevel = 1, maxLevel = 1;
    int minPlayerMovementSpeed = 3, maxPlayerMovementSpeed = 5;  // units a second
    int minPlayerSteeringSpeed = 2, maxPlayerSteeringSpeed = 4;
    int minInitCoinAmount = 5, maxInitCoinAmount = 10;
    std::vector<Weighted<CH_CoinType>> listInitCoinConfiguration = {{CH_CoinType::COIN_1, 1}};
    int minCoinItemAmount = 1, maxCoinItemAmount = 5;  // on each platform, as all that follows
    float magnetItemFrequency = 0.05f, shieldItemFrequency = 0.01f;
    int minTotalPlatformAmount = 30, maxTotalPlatformAmount = 60;
    int minPlatformAmountPerPath = 5, maxPlatformAmountPerPath = 8;  // from corner to corner
    int minCoinAmount = 1, maxCoinAmount = 5;
    std::vector<Weighted<CH_CoinType>> listCoinConfiguration = {{CH_CoinType::COIN_1, 1}};
    float piggyBankFrequency = 0.1f;
    int minPiggyBankAmount = 1, maxPiggyBankAmount = 5;
    int minPiggyBankPrice = 3, maxPiggyBankPrice = 6;
    std::vector<Weighted<CH_PiggyBankType>> listPiggyBankConfiguration = anyOf<CH_PiggyBankType>(7);
    float blockerFrequency = 0.1f;
    int minBlockerAmount = 1, maxBlockerAmount = 2;
    float obstacleFrequency = 0.1f;
    std::vector<Weighted<CH_ObstacleType>> listObstacleConfiguration;
    RECORD(minLevel, maxLevel, minPlayerMovementSpeed, maxPlayerMovementSpeed, minPlayerSteeringSpeed,
           maxPlayerSteeringSpeed, minInitCoinAmount, maxInitCoinAmount, listInitCoinConfiguration,
           minCoinItemAmount, maxCoinItemAmount, magnetItemFrequency, shieldItemFrequency,
           minTotalPlatformAmount, maxTotalPlatformAmount, minPlatformAmountPerPath, maxPlatformAmountPerPath,
           minCoinAmount, maxCoinAmount, listCoinConfiguration, piggyBankFrequency, minPiggyBankAmount,
           maxPiggyBankAmount, minPiggyBankPrice, maxPiggyBankPrice, listPiggyBankConfiguration,
           blockerFrequency, minBlockerAmount, maxBlockerAmount, obstacleFrequency, listObstacleConfiguration)
};

// The end of the road: three tanks to choose from, and towers on the way to the finish.
struct CH_EndPathConfiguration {
    int minLevel = 1, maxLevel = 1;
    int minTankPrice = 10, maxTankPrice = 50;
    int minPlatformAmount = 4, maxPlatformAmount = 7;
    int minTowerAmountPerPlatform = 1, maxTowerAmountPerPlatform = 4;
    std::vector<Weighted<CH_TowerType>> listTowerConfiguration;
    std::vector<Weighted<CH_TankType>> listTankConfiguration = anyOf<CH_TankType>(18);
    RECORD(minLevel, maxLevel, minTankPrice, maxTankPrice, minPlatformAmount, maxPlatformAmount,
           minTowerAmountPerPlatform, maxTowerAmountPerPlatform, listTowerConfiguration,
           listTankConfiguration)
};

struct CH_PlatformParams {
    bool IsEmptyPlatform = false;
    bool IsLastPlatformOfPath = false;  // a corner comes before it
    float PiggyBankFrequency = 0;
    int PiggyBankAmount = 0, MinPiggyBankPrice = 0, MaxPiggyBankPrice = 0;
    int CoinAmount = 0, BlockerAmount = 0;
    float ObstacleFrequency = 0;
    int CoinItemAmount = 0;
    float MagnetItemFrequency = 0, ShieldItemFrequency = 0;
};
std::vector<CH_PlatformParams> drawnPlatforms(const CH_LevelConfiguration& level);

struct CH_PlayerParams {
    float PlayerMovementSpeed = 4, PlayerSteeringSpeed = 3;
    int InitCoinAmount = 5;
};

// ---- Paying

// Coins are paid from the top of the stack, and the last one may be worth more than is missing.
struct Payment {
    int coins = 0;  // all of them when they are not enough
    bool enough = false;
};
Payment paymentFor(int price, const std::vector<int>& stack);  // amounts, bottom first

// ---- Steering

// The road leads along +z and −x in turn; across it is the axis to its right.
inline bool leadsAhead(Vec3 road) { return road.z > 0.5f; }
inline float across(Vec3 place, Vec3 road) { return leadsAhead(road) ? place.x : place.z; }
inline void setAcross(Vec3& place, Vec3 road, float value) { (leadsAhead(road) ? place.x : place.z) = value; }

// What drives by itself and is steered by the finger's way from frame to frame, not by where it is.
class Steering {
public:
    // Reads the finger, or the keys and the stick. Gives the new heading.
    Vec3 steer(Vec3 heading, Vec3 road, float gain);
    void forget() { lastInput.reset(), turning = 0; }  // the finger's way so far
    // Keeps a place on the road, so far from its middle at most. Whoever heads for the edge is turned back to
    // the road's direction by `back` of the way.
    void keepOnRoad(Vec3& place, Vec3& heading, Vec3 road, float middle, float farthest, float back) const;

    float straightened = 0;  // how far the heading has come back to the road's, 0 to 1

private:
    std::optional<float> lastInput;
    float turning = 0;
};

}  // namespace road_runners::coin_hoarder
