/*
 * Draws the tunnel as pairs of bars leaning right and left in turn, and sets the pace of the game.
 * grow() picks the lengths of the next pair, joins it to the ends of the last one and measures the
 * way between. Pace::step() is to be called once for each sixtieth of a second of play.
 */
#include "games/runners/ball_evasion/tunnel.h"

#include <cmath>
#include <utility>

#include "engine/base/random.h"

namespace runners::ball_evasion {

namespace {
constexpr float ballWidth = 10;
constexpr float narrowest = 1.5f * ballWidth, widest = narrowest + 50;
constexpr int attempts = 6;
constexpr std::pair<int, int> kindPairs[] = {{0, 0}, {1, 1}, {2, 2}, {0, 1}, {0, 2},
                                             {1, 0}, {1, 2}, {2, 0}, {2, 1}};
constexpr int chanceUpTo[] = {10, 15, 18, 28, 32, 42, 42, 46, 50};  // of each, in fiftieths

float along(Vec2 point, Vec2 way) { return glm::dot(point, way); }
}  // namespace

Tunnel::Tunnel(std::vector<float> lengths)
    : lengths(std::move(lengths)), opening(ballWidth * randomFloat(1, 2)) {}

const BarPair& Tunnel::grow() {
    BarPair next{.leansRight = bars.empty() || !bars.back().leansRight};
    const auto [right, left] = drawKinds(next.leansRight);
    next.right = {right, lengths.at(right)};
    next.left = {left, lengths.at(left)};
    if (bars.empty()) {
        std::tie(next.right.middle, next.left.middle) = firstPlaces(next.leansRight);
    } else {
        const BarPair& last = bars.back();
        const Vec2 lastWay = last.leansRight ? upRight : upLeft, way = next.leansRight ? upRight : upLeft;
        const auto join = [&](Bar& bar, const Bar& below) {
            // From middle to middle it is half of each bar along its own lean: 200 below and 260
            // above make 100 along the old way and 130 along the new.
            bar.middle = below.middle + (lastWay * below.length + way * bar.length) * 0.5f;
        };
        join(next.right, last.right);
        join(next.left, last.left);
    }
    next.width = std::abs(along(next.right.middle - next.left.middle, next.leansRight ? upLeft : upRight));
    return bars.emplace_back(next);
}

// The lengths of a pair decide how wide the way after it will be.
std::pair<int, int> Tunnel::drawKinds(bool leansRight) const {
    if (bars.empty()) return {2, 2};
    std::vector<std::pair<int, int>> left(std::begin(kindPairs), std::end(kindPairs));
    for (int attempt = 0; attempt < attempts; attempt++) {
        const int count = int(left.size()), drawn = randomInt(0, 50 * count);
        // The chances belong to places in the list, not to pairs, so they shift when a pair is
        // struck out. With 8 left, draws from 368 to 399 pass the last limit, 46 * 8, and fall to
        // the first place.
        int choice = 0;
        while (choice < count && drawn >= chanceUpTo[choice] * count) choice++;
        if (choice == count) choice = 0;
        auto [first, second] = left[choice];
        if (!leansRight) std::swap(first, second);
        // This is the width of the pair after the one being drawn. With a last width of 40, a
        // right bar of 200 and a left one of 230 in a pair leaning right would leave 10, below the
        // narrowest 15, so that choice is struck out.
        const float width = bars.back().width + lengths.at(first) - lengths.at(second);
        if (width > narrowest && width < widest) return left[choice];
        left.erase(left.begin() + choice);
    }
    // Both of these have equal bars, which leave that width as it was.
    return kindPairs[randomInt(0, 2)];
}

std::pair<Vec2, Vec2> Tunnel::firstPlaces(bool leansRight) const {
    const float aside = float(randomInt(18, 28)), up = float(randomInt(8, 15));
    const float side = leansRight ? -1 : 1;
    return {{aside, -10}, {diagonal * (side * up - opening) - aside, diagonal * (opening - up) + 10}};
}

int Pace::step() {
    waited += 1 / 60.0f;
    if (waited >= wait) {
        level++;
        // Reaching level 4 adds 0.1 s to the wait and 0.0008 to the speed, and a step then brings
        // 2 points instead of 1.
        wait += std::sqrt(float(level)) / 20;
        waited = 0;
        speed += float(level) / 5000;
    }
    return int(std::sqrt(float(level)));
}

}  // namespace runners::ball_evasion
