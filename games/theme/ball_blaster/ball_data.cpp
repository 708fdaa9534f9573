#include "games/theme/ball_blaster/ball_data.h"

#include <algorithm>
#include <climits>
#include <cmath>

#include "core/state/local_prefs.h"
#include "engine/base/random.h"

namespace theme::ball_blaster {

namespace {
constexpr int firstCoins = 1000, pricePerLevel = 100;
constexpr int highestSpeedLevel = 100, highestPowerLevel = 999;
constexpr float harmlessShootSpeed = 0.1f;  // only a quicker cannon makes the stones tougher
constexpr float hpDivisor = 0.7f, hpFactor = 1.3f;
}  // namespace

Purse Ball_Data::coins() const { return Purse(SceneName("CoinsCount"), firstCoins); }

int Ball_Data::GetShootPower() const {
    return std::max(LocalPrefs::GetInt(SceneName("Power"), firstShootPower), firstShootPower);
}
void Ball_Data::SetShootPower(int value) const { LocalPrefs::SetInt(SceneName("Power"), value); }

float Ball_Data::GetShootSpeed() const {
    const float stored = LocalPrefs::GetFloat(SceneName("Speed"), firstShootSpeed);
    return stored > 0 && stored <= firstShootSpeed ? stored : firstShootSpeed;
}
void Ball_Data::SetShootSpeed(float value) const { LocalPrefs::SetFloat(SceneName("Speed"), value); }

int Upgrade::price() const { return wholePart(std::trunc(double(level)) * pricePerLevel); }
int Upgrade::shownLevel() const { return wholePart(std::ceil(level)); }

Upgrade speedUpgrade(float secondsBetweenShots, float step) {
    return {(Ball_Data::firstShootSpeed - secondsBetweenShots) / step, highestSpeedLevel};
}

Upgrade powerUpgrade(int power, int step) {
    return {float(power - Ball_Data::firstShootPower) / float(step), highestPowerLevel};
}

int wholePart(double number) { return int(std::clamp(number, 0.0, double(INT_MAX))); }

int grownHP(int hp, int brokenStones, int power, float secondsBetweenShots) {
    const float byPower = float(power) * float(brokenStones);
    const float bySpeed = (harmlessShootSpeed - secondsBetweenShots) * float(brokenStones);
    return wholePart(double(hp) + std::trunc(byPower + bySpeed));
}

int drawHP(int baseHP) { return wholePart(randomFloat(float(baseHP) / hpDivisor, float(baseHP) * hpFactor)); }

}  // namespace theme::ball_blaster
