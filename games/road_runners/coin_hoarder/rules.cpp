/*
 * Draws the platforms of a level, works out which coins pay a price, and turns finger, keys or
 * stick into a heading. Only Steering keeps something between calls: the finger's last place and
 * how far the heading has straightened. Its steer() gives a heading, and keepOnRoad() then
 * corrects that heading and the place at the edge.
 */
#include "games/road_runners/coin_hoarder/rules.h"

#include "engine/device/input.h"
#include "engine/world/time.h"
#include "games/road_runners/road_kit/levels.h"

namespace road_runners::coin_hoarder {

namespace {
constexpr float pixelsPerStep = 100;
constexpr float usualFrame = 1 / 60.0f;  // for which the gain is meant, so that slow machines steer alike
constexpr float keysPerSecond = 6;       // steps
}  // namespace

std::vector<CH_PlatformParams> drawnPlatforms(const CH_LevelConfiguration& level) {
    std::vector<CH_PlatformParams> platforms;
    int remaining = drawn(level.minTotalPlatformAmount, level.maxTotalPlatformAmount);
    while (remaining >= 1) {
        // At least 1, or the loop might never end, and at most what remains: with 3 left, a drawn
        // 6 becomes 3.
        const int length =
            std::clamp(drawn(level.minPlatformAmountPerPath, level.maxPlatformAmountPerPath), 1, remaining);
        for (int i = 0; i < length; i++) {
            // So many are still to come. Of 12 platforms in paths of 5 and 7, the first and the
            // twelfth are empty, and only the fifth ends a path, as no corner follows the last.
            const int after = --remaining;
            platforms.push_back({
                .IsEmptyPlatform = platforms.empty() || after == 0,
                .IsLastPlatformOfPath = i == length - 1 && after > 0,
                .PiggyBankFrequency = level.piggyBankFrequency,
                .PiggyBankAmount = drawn(level.minPiggyBankAmount, level.maxPiggyBankAmount),
                .MinPiggyBankPrice = level.minPiggyBankPrice,
                .MaxPiggyBankPrice = level.maxPiggyBankPrice,
                .CoinAmount = drawn(level.minCoinAmount, level.maxCoinAmount),
                .BlockerAmount = randomChance(level.blockerFrequency)
                                     ? drawn(level.minBlockerAmount, level.maxBlockerAmount)
                                     : 0,
                .ObstacleFrequency = level.obstacleFrequency,
                .CoinItemAmount = drawn(level.minCoinItemAmount, level.maxCoinItemAmount),
                .MagnetItemFrequency = level.magnetItemFrequency,
                .ShieldItemFrequency = level.shieldItemFrequency,
            });
        }
    }
    return platforms;
}

// For a price of 5, the stack {1, 1, 2, 4} pays 4 and then 2, so two coins are enough. A price of
// 10 takes all four and fails; a price of 0 takes none.
Payment paymentFor(int price, const std::vector<int>& stack) {
    int sum = 0;
    for (int coins = 0;; coins++) {
        if (sum >= price) return {coins, true};
        if (coins == int(stack.size())) return {coins, false};
        sum += stack[stack.size() - 1 - coins];
    }
}

Vec3 Steering::steer(Vec3 heading, Vec3 road, float gain) {
    const float now = input.pointer.position.x / pixelsPerStep;
    const float keys = input.stick().x;
    if (input.pointer.down) {
        straightened = 0;
        forget();
    }
    if (input.pointer.held) {
        // The first frame of a touch gives 0. Later, 50 pixels give 0.5, which at a gain of 3 adds
        // 0.025 to the right. Frame time is left out, as the finger's way already grows with it.
        turning = now - lastInput.value_or(now);
        lastInput = now;
    } else if (keys != 0) {
        straightened = 0;
        turning = keys * keysPerSecond * frameTime();
    } else {
        forget();
        straightened = std::min(straightened + frameTime(), 1.0f);
        heading = mix(heading, road, straightened);
    }
    const Vec3 right = leadsAhead(road) ? Vec3(1, 0, 0) : Vec3(0, 0, 1);
    return normalized(heading + right * turning * gain * usualFrame);
}

void Steering::keepOnRoad(Vec3& place, Vec3& heading, Vec3 road, float middle, float farthest,
                          float back) const {
    const float at = across(place, road) - middle, to = std::clamp(at, -farthest, farthest);
    setAcross(place, road, middle + to);
    // clamp() returns the bound itself, so the exact comparison holds at the edge. A heading that
    // leads back inwards is left alone.
    if (std::abs(to) == farthest && across(heading, road) * to > 0)
        heading = normalized(mix(heading, road, back));
}

}  // namespace road_runners::coin_hoarder
