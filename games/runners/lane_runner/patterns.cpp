#include "games/runners/lane_runner/patterns.h"

namespace runners::lane_runner {

namespace {
constexpr float thinking = 0.3f;                    // seconds before each move
constexpr float jumpTime = 0.95f, rollTime = 0.8f;  // until the next one can begin
constexpr int fromFloorToFloor = 11;                // units between their rows, at least
constexpr int middle = 15;                          // the slot in the middle of a floor

using Lanes = std::array<Past, 3>;

// What may stand in a row.
enum class Kind {
    middleWall,  // in the way of whoever does nothing
    oneWall,
    twoWalls,
    hurdle,  // over which all must jump
    gate,    // under which all must roll
    any,     // each lane in its own way
};
struct Stage {
    std::vector<Kind> rows;
    std::vector<Thing> powers;  // one of them may lie there
};

// Each new thing comes alone first.
const std::vector<Stage>& course() {
    using enum Kind;
    static const std::vector<Stage> all{
        {{}, {}},
        {{middleWall}, {}},
        {{oneWall, twoWalls}, {}},
        {{hurdle}, {}},
        {{twoWalls, hurdle}, {magnet}},
        {{gate}, {}},
        {{hurdle, gate}, {magnet, multiplier}},
        {{twoWalls, gate}, {multiplier, doubleJump}},
        {{any, twoWalls}, {doubleJump, sprint}},
        {{any, any}, {magnet, multiplier, doubleJump, sprint}},
        {{twoWalls, any, oneWall}, {magnet, multiplier, doubleJump, sprint}},
        {{any, twoWalls, any}, {magnet, multiplier, doubleJump, sprint}},
    };
    return all;
}

Lanes drawRow(Kind kind) {
    using enum Past;
    Lanes lanes{freely, freely, freely};
    const int one = randomInt(0, 3);
    switch (kind) {
        case Kind::middleWall:
            lanes[1] = not_at_all;
            break;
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

float busy(Past past) { return past == Past::over ? jumpTime : past == Past::under ? rollTime : 0; }

// From a lane in one row to a lane in the next one, so many seconds later.
bool canGo(int from, Past before, int to, Past next, float seconds) {
    if (next == Past::not_at_all) return false;
    const float change = thinking + float(std::abs(to - from)) / lanesPerSecond;
    const float rest = next == Past::freely ? 0 : busy(before);  // lanes can be changed in the air
    return seconds >= std::max(change, rest);
}

float secondsBefore(const std::vector<Row>& rows, size_t row, float speed) {
    return float(row > 0 ? rows[row].place - rows[row - 1].place : fromFloorToFloor) / speed;
}

// A way that was found: the lane in each row.
std::vector<int> drawWay(const std::vector<Row>& rows, float speed) {
    std::vector<int> way;
    int lane = randomInt(0, 3);
    Past before = Past::over;
    for (size_t i = 0; i < rows.size(); i++) {
        std::vector<int> open;
        for (int to = 0; to < 3; to++)
            if (canGo(lane, before, to, rows[i].lanes[to], secondsBefore(rows, i, speed))) open.push_back(to);
        if (open.empty()) return {};
        lane = pick(open);
        before = rows[i].lanes[lane];
        way.push_back(lane);
    }
    return way;
}

void put(SetItem& pattern, int column, int place, int thing, float height = 0) {
    if (std::abs(place) > middle) return;
    Vec2& slot = pattern.itemType[column][middle - place];
    if (slot.x == 0) slot = {thing, height};
}

// A lane in the middle of a floor, and coins to its side to go and get.
SetItem drawFirstFloor() {
    SetItem pattern;
    const int side = pick({0, 4});
    for (int place : {-9, -7, -5, -3, -1}) put(pattern, side, place, coin);
    for (int place : {7, 9, 11, 13}) put(pattern, 4 - side, place, coin);
    return pattern;
}

void putRow(SetItem& pattern, const Row& row) {
    const int look = randomInt(0, 2);
    for (int lane = 0; lane < 3; lane++) {
        const Past past = row.lanes[lane];
        if (past == Past::freely) continue;
        const int thing = past == Past::over ? low : past == Past::under ? high : wall;
        put(pattern, lane * 2, row.place, thing + look);
    }
}

// Coins lead to the row and past it; where the child jumps, in an arc.
void putCoins(SetItem& pattern, const Row& row, int lane) {
    const bool jump = row.lanes[lane] == Past::over;
    for (int step : {-4, -2, 2, 4})
        put(pattern, lane * 2, row.place + step, coin, jump && std::abs(step) < 3 ? 0.7f : 0);
    if (row.lanes[lane] == Past::freely) put(pattern, lane * 2, row.place, coin);
}

std::optional<SetItem> draw(const Stage& stage, float topSpeed) {
    const int count = int(stage.rows.size());
    const std::vector<int> places = count == 1   ? std::vector{0}
                                    : count == 2 ? std::vector{-8, 8}
                                                 : std::vector{-11, 0, 10};
    std::vector<Row> rows;
    for (Kind kind : shuffled(stage.rows)) rows.push_back({places[rows.size()], drawRow(kind)});
    if (!hasWay(rows, topSpeed)) return {};
    const std::vector<int> way = drawWay(rows, topSpeed);
    if (way.empty()) return {};

    SetItem pattern;
    for (const Row& row : rows) putRow(pattern, row);
    if (!stage.powers.empty() && randomFloat() < 0.4f)
        put(pattern, way.back() * 2, rows.back().place + 5, pick(stage.powers));
    for (size_t i = 0; i < rows.size(); i++) putCoins(pattern, rows[i], way[i]);
    for (size_t i = 1; i < rows.size(); i++)  // and from one lane to the next
        if (std::abs(way[i] - way[i - 1]) == 1)
            put(pattern, way[i] + way[i - 1], (rows[i].place + rows[i - 1].place) / 2, coin);
    return pattern;
}
}  // namespace

bool hasWay(const std::vector<Row>& rows, float speed) {
    for (int first = 0; first < 3; first++) {
        std::array<std::optional<Past>, 3> there;  // how the row before was passed, where one can be
        there[first] = Past::over;
        for (size_t i = 0; i < rows.size(); i++) {
            std::array<std::optional<Past>, 3> next;
            for (int from = 0; from < 3; from++)
                for (int to = 0; to < 3; to++)
                    if (there[from] &&
                        canGo(from, *there[from], to, rows[i].lanes[to], secondsBefore(rows, i, speed)))
                        next[to] = rows[i].lanes[to];
            there = next;
        }
        if (std::ranges::none_of(there, [](auto& lane) { return lane.has_value(); })) return false;
    }
    return true;
}

std::vector<SetItem> drawPatterns(float topSpeed) {
    std::vector<SetItem> patterns;
    for (const Stage& stage : course()) {
        for (int i = 0; i < patternsInStage; i++) {
            std::optional<SetItem> pattern;
            for (int tries = 0; !pattern && tries < 1000; tries++)
                pattern = stage.rows.empty() ? drawFirstFloor() : draw(stage, topSpeed);
            patterns.push_back(pattern.value_or(SetItem()));
        }
    }
    return patterns;
}

std::vector<Row> rowsOf(const SetItem& pattern) {
    std::vector<Row> rows;
    for (int slot = SetItem::slots - 1; slot >= 0; slot--) {
        Row row{middle - slot, {}};
        for (int lane = 0; lane < 3; lane++) {
            const int thing = int(pattern.itemType[lane * 2][slot].x);
            if (thing >= low && thing < magnet)
                row.lanes[lane] = thing < high ? Past::over : thing < wall ? Past::under : Past::not_at_all;
        }
        if (row.lanes != Lanes{}) rows.push_back(row);
    }
    return rows;
}

}  // namespace runners::lane_runner
