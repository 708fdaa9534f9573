#include "games/runners/lane_runner/patterns.h"

namespace runners::lane_runner {

namespace {
constexpr int middle = 15;  // the slot in the middle of a floor
constexpr int drawnOfEach = 6;

// How a lane is passed at a row of obstacles.
enum class Past { freely, over, under, not_at_all };
using Lanes = std::array<Past, 3>;

enum class Kind {
    oneWall,
    twoWalls,
    hurdle,  // over which all must jump
    gate,    // under which all must roll
    any,     // each lane in its own way
};

// The rows of a floor. At full speed only those with a single one can be passed.
const std::vector<std::vector<Kind>>& floors() {
    using enum Kind;
    static const std::vector<std::vector<Kind>> all{
        {},
        {oneWall},
        {twoWalls},
        {hurdle},
        {gate},
        {any},
        {oneWall, twoWalls},
        {twoWalls, hurdle},
        {hurdle, gate},
        {twoWalls, gate},
        {any, twoWalls},
        {any, any},
        {twoWalls, any, oneWall},
        {any, twoWalls, any},
    };
    return all;
}

Lanes drawRow(Kind kind) {
    using enum Past;
    Lanes lanes{freely, freely, freely};
    const int one = randomInt(0, 3);
    switch (kind) {
        case Kind::oneWall:
            lanes[one] = not_at_all;
            break;
        case Kind::twoWalls:
            lanes = {not_at_all, not_at_all, not_at_all};
            lanes[one] = freely;
            break;
        case Kind::hurdle:
            lanes = {over, over, over};
            break;
        case Kind::gate:
            lanes = {under, under, under};
            break;
        case Kind::any:
            for (Past& lane : lanes) lane = pick({freely, over, under, not_at_all, not_at_all});
            lanes[one] = pick({over, under});
            break;
    }
    return lanes;
}

void put(SetItem& pattern, int column, int place, int thing, float height = 0) {
    if (std::abs(place) > middle) return;
    Vec2& slot = pattern.itemType[column][middle - place];
    if (slot.x == 0) slot = {thing, height};
}

// A lane in the middle of a floor, and coins to its side to go and get.
SetItem drawFreeFloor() {
    SetItem pattern;
    const int side = pick({0, 4});
    for (int place : {-9, -7, -5, -3, -1}) put(pattern, side, place, coin);
    for (int place : {7, 9, 11, 13}) put(pattern, 4 - side, place, coin);
    return pattern;
}

void putRow(SetItem& pattern, int place, const Lanes& lanes) {
    const int look = randomInt(0, 2);
    for (int lane = 0; lane < 3; lane++) {
        const Past past = lanes[lane];
        if (past == Past::freely) continue;
        const int thing = past == Past::over ? low : past == Past::under ? high : wall;
        put(pattern, lane * 2, place, thing + look);
    }
}

// Coins lead to the row and past it; where the child jumps, in an arc.
void putCoins(SetItem& pattern, int place, int lane, Past past) {
    for (int step : {-4, -2, 2, 4})
        put(pattern, lane * 2, place + step, coin, past == Past::over && std::abs(step) < 3 ? 0.7f : 0);
    if (past == Past::freely) put(pattern, lane * 2, place, coin);
}

SetItem draw(const std::vector<Kind>& rows) {
    const int count = int(rows.size());
    const std::vector<int> places = count == 1   ? std::vector{0}
                                    : count == 2 ? std::vector{-8, 8}
                                                 : std::vector{-11, 0, 11};
    SetItem pattern{.rows = count};
    std::vector<int> way;  // the lane in each row
    for (Kind kind : shuffled(rows)) {
        const int place = places[way.size()];
        const Lanes lanes = drawRow(kind);
        std::vector<int> open;
        for (int lane = 0; lane < 3; lane++)
            if (lanes[lane] != Past::not_at_all) open.push_back(lane);
        way.push_back(pick(open));
        putRow(pattern, place, lanes);
        putCoins(pattern, place, way.back(), lanes[way.back()]);
    }
    if (randomFloat() < 0.3f)
        put(pattern, way[0] * 2, places[0] + 5, pick({magnet, multiplier, doubleJump, sprint}));
    for (int i = 1; i < count; i++)  // and from one lane to the next
        if (std::abs(way[i] - way[i - 1]) == 1)
            put(pattern, way[i] + way[i - 1], (places[i] + places[i - 1]) / 2, coin);
    return pattern;
}
}  // namespace

std::vector<SetItem> drawPatterns() {
    std::vector<SetItem> patterns;
    for (const auto& rows : floors())
        for (int i = 0; i < drawnOfEach; i++) patterns.push_back(rows.empty() ? drawFreeFloor() : draw(rows));
    return patterns;
}

}  // namespace runners::lane_runner
