#pragma once
// What the ball blaster keeps from game to game, and the sums that go with it. Every kind of scene has its
// own coins, best score and upgrades.
#include <string>

#include "games/kit/purse.h"

namespace theme::ball_blaster {

struct Ball_Data {
    static constexpr float firstShootSpeed = 0.07f;  // seconds between shots
    static constexpr int firstShootPower = 1;

    std::string prefix;

    std::string SceneName(const std::string& suffix) const { return prefix + suffix; }
    Purse coins() const;
    int GetShootPower() const;
    void SetShootPower(int value) const;
    float GetShootSpeed() const;
    void SetShootSpeed(float value) const;
};

// Where an upgrade stands. Its level has decimals, since the stored seconds drift a little with each
// purchase.
struct Upgrade {
    float level = 0;
    int highest = 0;

    bool atMost() const { return level >= float(highest); }
    int price() const;
    int shownLevel() const;
};
Upgrade speedUpgrade(float secondsBetweenShots, float step);
Upgrade powerUpgrade(int power, int step);

// Hit points and the score grow without end, so they stop at the largest whole number.
int wholePart(double number);
int grownHP(int hp, int brokenStones, int power, float secondsBetweenShots);
int drawHP(int baseHP);

}  // namespace theme::ball_blaster
