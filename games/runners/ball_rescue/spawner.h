#pragma once
// What stands on a layer when it comes up under the ball, apart from any screen. Angles go around the tower,
// as seen from the ball: it stands at 0.
#include <optional>

#include "engine/base/json.h"

namespace runners::ball_rescue {

// A row of the level table.
struct BallRescueLevelMessage {
    int level = 0;           // it holds for the levels before this one
    Vec2 jianciduiRange{0};  // groups of spikes on a layer, in the first and in the last of five levels
    int jianciMaxNum = 1;    // of the places in a group; the first one stays free
    bool yidongjianci = false, wall = false, yidongwall = false, locked = false;
    RECORD(level, jianciduiRange, jianciMaxNum, yidongjianci, wall, yidongwall, locked)

    int spikeGroups(int currentLevel) const;
};
const BallRescueLevelMessage& messageFor(const std::vector<BallRescueLevelMessage>& table, int currentLevel);

struct LayerPlaces {
    std::vector<float> points, walls;
    std::optional<float> lock;  // a layer that can be locked
};

// Numbers in the lists of places.
struct LayerFilling {
    std::vector<int> spikes, coins;
    std::optional<int> wall, button;  // a button opens the lock
    bool rotatingSpikes = false, rotatingWall = false;
};

class BallRescueSpawnLevel {
public:
    BallRescueSpawnLevel() = default;
    BallRescueSpawnLevel(const BallRescueLevelMessage& message, int currentLevel)
        : message(message), m_jianduiNum(message.spikeGroups(currentLevel)) {}
    LayerFilling Spwan(const LayerPlaces& places) const;

private:
    BallRescueLevelMessage message;
    int m_jianduiNum = 0;
};

}  // namespace runners::ball_rescue
