#pragma once
// What the tower is built of, and how often.
#include "engine/base/json.h"

namespace theme::climber {

enum class TileKind { normal, broken, oneTime, spring, horizontal, vertical };

struct TileSetting {
    float minHeight = 0, maxHeight = 0;  // of the gap up to the next tile
    float distance = 0, speed = 0;       // of those that move
    float weight = 0;
    RECORD(minHeight, maxHeight, distance, speed, weight)
};

struct Scribblehop_GameSetting {
    TileSetting normalTile, brokenTile, oneTimeOnly, springTile, movingHorizontally, movingVertically;
    float itemProbabillity = 0, coinProbabillity = 0, enemyProbabillity = 0;  // at each attempt

    const TileSetting& of(TileKind kind) const;
    TileKind drawKind(bool isInit) const;  // by weight; the first column has no broken tiles

    RECORD(normalTile, brokenTile, oneTimeOnly, springTile, movingHorizontally, movingVertically,
           itemProbabillity, coinProbabillity, enemyProbabillity)
};

}  // namespace theme::climber
