/*
 * Draws by lot what a layer carries: spikes first, then at most one moving or standing obstacle,
 * then a button and coins. Spikes, button and coins take their points from one shrinking list, so
 * no two of them share a place. The result holds indexes into the given places, not angles.
 */
#include "games/runners/ball_rescue/spawner.h"

#include <algorithm>

#include "engine/base/random.h"

namespace runners::ball_rescue {

namespace {
constexpr float besideBall = 30;  // nothing appears as near to it
constexpr int levelsInCycle = 5;

// The draw gives 0 to 9, so 4 in ten means 6, 7, 8 or 9.
bool happens(int timesInTen) { return randomInt(0, 10) >= 10 - timesInTen; }

int takeOut(std::vector<int>& free, size_t at) {
    const int point = free[at];
    free.erase(free.begin() + long(at));
    return point;
}

// The one that lies nearest to an angle.
template <class List, class AngleOf>
auto nearest(List& list, float angle, AngleOf angleOf) {
    return std::ranges::min_element(
        list, {}, [&](const auto& one) { return std::abs(angleBetween(angle, angleOf(one))); });
}
}  // namespace

int BallRescueLevelMessage::spikeGroups(int currentLevel) const {
    // Levels 5 to 9 give 0, 0.25, 0.5, 0.75 and 1, and level 10 starts at 0 again.
    const float part = float(currentLevel % levelsInCycle) / (levelsInCycle - 1);
    return rounded(mix(jianciduiRange.x, jianciduiRange.y, part));
}

const BallRescueLevelMessage& messageFor(const std::vector<BallRescueLevelMessage>& table, int currentLevel) {
    // Rows must rise by level, as the first one above the current level wins. The last row serves
    // all later levels, so the table must not be empty.
    for (const auto& message : table)
        if (message.level > currentLevel) return message;
    return table.back();
}

LayerFilling BallRescueSpawnLevel::Spwan(const LayerPlaces& places) const {
    const auto angleOf = [&](int point) { return places.points[size_t(point)]; };
    LayerFilling filling;
    std::vector<int> free;
    for (int i = 0; i < int(places.points.size()); i++)
        if (std::abs(angleBetween(0, angleOf(i))) > besideBall) free.push_back(i);

    for (int group = 0; group < m_jianduiNum; group++) {
        const int size = randomInt(1, message.jianciMaxNum + 1);
        for (int i = 0; i < size && !free.empty(); i++) {
            // A group's first point is used up without a spike, which leaves a gap: size 3 gives
            // two spikes.
            const int point = takeOut(free, 0);
            if (i > 0) filling.spikes.push_back(point);
        }
    }

    // Only a layer that can be locked can draw 2, the standing wall.
    const int kind = randomInt(0, places.lock ? 3 : 2);
    if (kind == 0) filling.rotatingSpikes = message.yidongjianci && happens(4);
    else if (kind == 1) filling.rotatingWall = message.yidongwall && happens(4);
    else if (message.wall && happens(4) && !places.walls.empty()) {
        const auto wall = nearest(places.walls, 0, [](float angle) { return angle; });
        if (std::abs(angleBetween(0, *wall)) > besideBall) filling.wall = int(wall - places.walls.begin());
    }

    if (message.locked && places.lock && happens(5) && !free.empty())
        filling.button = takeOut(free, size_t(nearest(free, *places.lock, angleOf) - free.begin()));

    if (!happens(6)) return filling;
    for (int i = 0, coins = randomInt(1, 3); i < coins && i < int(free.size()); i++)
        filling.coins.push_back(takeOut(free, size_t(randomInt(0, int(free.size())))));
    return filling;
}

}  // namespace runners::ball_rescue
