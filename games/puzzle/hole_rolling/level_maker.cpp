#include "games/puzzle/hole_rolling/level_maker.h"

#include <algorithm>

namespace puzzle::hole_rolling {
namespace {
constexpr float branching = 0.2f;  // chance to dig on from any room in place of the last one
constexpr float longTurn = 90;     // degrees

int across(const MazePlan::Wall& wall, int from) { return from == wall.room ? wall.other : wall.room; }

Vec2 middleOf(const MazePlan::Wall& wall) {
    return (wall.line[wall.line.size() / 2] + wall.line[(wall.line.size() - 1) / 2]) / 2.0f;
}

std::vector<int> wallsOf(const MazePlan& plan, int room) {
    std::vector<int> found;
    for (int wall = 0; wall < int(plan.walls.size()); wall++)
        if (plan.walls[wall].room == room || plan.walls[wall].other == room) found.push_back(wall);
    return found;
}

// For each room the open wall that leads towards the goal; -1 at the goal itself.
std::vector<int> doorsTowards(const MazePlan& plan, int goal, const MazeLevel& level) {
    std::vector<int> doors(plan.rooms.size(), -1), reached{goal};
    for (size_t i = 0; i < reached.size(); i++)
        for (int wall : wallsOf(plan, reached[i])) {
            const int next = across(plan.walls[wall], reached[i]);
            if (level.stands(wall) || next == outside || next == goal || doors[next] >= 0) continue;
            doors[next] = wall;
            reached.push_back(next);
        }
    return doors;
}

// Its rooms, with both ends.
std::vector<int> wayFrom(const MazePlan& plan, int room, const std::vector<int>& doors) {
    std::vector<int> way{room};
    while (doors[way.back()] >= 0) way.push_back(across(plan.walls[doors[way.back()]], way.back()));
    return way;
}

// Opens walls until each room is reached in exactly one way.
void dig(const MazePlan& plan, MazeLevel& level, Random& chance) {
    std::vector<int> active{randomInt(0, int(plan.rooms.size()), chance)};
    std::vector<bool> reached(plan.rooms.size());
    reached[active[0]] = true;
    while (!active.empty()) {
        const int room = randomChance(branching, chance) ? pick(active, chance) : active.back();
        std::vector<int> walls = wallsOf(plan, room);
        std::erase_if(walls, [&](int wall) {
            const int next = across(plan.walls[wall], room);
            return next == outside || reached[next];
        });
        if (walls.empty()) {
            std::erase(active, room);
            continue;
        }
        const int wall = pick(walls, chance);
        level.walls[wall] = '.';
        active.push_back(across(plan.walls[wall], room));
        reached[active.back()] = true;
    }
}

bool isDeadEnd(const MazePlan& plan, const MazeLevel& level, int room) {
    return std::ranges::count_if(wallsOf(plan, room), [&](int wall) { return !level.stands(wall); }) == 1;
}

// Both wait at the ends of wrong turns. Whether there was room for all of them.
bool addDangers(const MazePlan& plan, MazeLevel& level, const Stage& stage, Random& chance) {
    const std::vector<int> doors = doorsTowards(plan, level.hole, level);
    const std::vector<int> way = wayFrom(plan, level.start, doors);
    std::vector<int> ends;
    for (int room = 0; room < int(plan.rooms.size()); room++) {
        const std::vector<int> back = wayFrom(plan, room, doors);
        const auto joins = std::ranges::find_first_of(back, way);
        if (isDeadEnd(plan, level, room) && joins - back.begin() >= stage.safeDistance) ends.push_back(room);
    }
    int gaps = 0;
    for (int room : shuffled(ends, chance)) {
        std::vector<int> outer = wallsOf(plan, room);
        std::erase_if(outer, [&](int wall) { return plan.walls[wall].other != outside; });
        if (gaps < stage.gaps && !outer.empty()) {
            level.walls[pick(outer, chance)] = '.';
            gaps++;
        } else if (int(level.obstacles.size()) < stage.obstacles) {
            level.obstacles.push_back(room);
        }
    }
    return gaps == stage.gaps && int(level.obstacles.size()) == stage.obstacles;
}
}  // namespace

std::vector<Stage> stagesOf(MazeShape shape) {
    switch (shape) {
        case MazeShape::rings:
            return {{3, 2, 2, 3},
                    {5, 2, 4, 7},
                    {7, 2, 5, 9, 1},
                    {8, 3, 7, 12, 1},
                    {12, 3, 9, 16, 2, 0, 1},
                    {10, 4, 10, 18, 3},
                    {15, 4, 13, 24, 4, 0, 1}};
        case MazeShape::squares:
            return {{2, 1, 2, 3},
                    {5, 1, 4, 7},
                    {5, 1, 4, 6, 1},
                    {10, 2, 6, 11, 1},
                    {12, 3, 8, 15, 1, 1},
                    {12, 4, 10, 18, 2, 1, 1},
                    {14, 5, 12, 22, 3, 2, 1}};
        case MazeShape::combs:
            return {{2, 1, 2, 2},
                    {5, 1, 3, 5},
                    {8, 2, 5, 8, 1},
                    {12, 3, 7, 12, 2},
                    {15, 4, 9, 17, 3, 0, 1},
                    {18, 5, 12, 22, 4, 1, 1}};
    }
    return {};
}

std::optional<MazeLevel> drawMaze(MazeShape shape, const Stage& stage, Random& chance) {
    const MazePlan plan(shape, stage.size);
    const int rooms = int(plan.rooms.size());
    MazeLevel level{.size = stage.size, .walls = std::string(plan.walls.size(), '#')};
    dig(plan, level, chance);
    level.start = randomInt(0, rooms, chance);
    level.hole = randomInt(0, rooms, chance);
    // Rings lead out of their middle, or into it.
    if (shape == MazeShape::rings) (randomChance(0.5f, chance) ? level.start : level.hole) = 0;
    if (!isDeadEnd(plan, level, level.hole)) return {};

    const int steps = int(wayFrom(plan, level.start, doorsTowards(plan, level.hole, level)).size()) - 1;
    if (steps < stage.shortestWay || steps > stage.longestWay) return {};
    if (!addDangers(plan, level, stage, chance)) return {};
    return level;
}

Pilot::Pilot(MazeShape shape, const MazeLevel& level, Hand hand)
    : plan(shape, level.size), doors(doorsTowards(plan, level.hole, level)), hand(hand) {}

float Pilot::steer(Vec2 ball, float seconds) {
    if ((sinceLook += seconds) >= hand.lookEvery) {
        sinceLook = 0;
        const int room = plan.roomAt(ball);
        Vec2 aim = plan.rooms[room];
        if (doors[room] >= 0) {
            const MazePlan::Wall& door = plan.walls[doors[room]];
            aim = mix(middleOf(door), plan.rooms[across(door, room)], 0.5f);
        }
        float turn = angleBetween(swept, signedAngle(aim - ball, Vec2(0, -1)));
        // In a ring the ball stays at the bottom until a wall lifts it, so a long turn keeps its direction.
        if (std::abs(turn) > longTurn && turn * turnLeft < 0) turn += std::copysign(360.0f, turnLeft);
        turnLeft = turn;
    }
    const float now = std::clamp(turnLeft, -hand.speed * seconds, hand.speed * seconds);
    turnLeft -= now;
    return swept += now;
}

}  // namespace puzzle::hole_rolling
