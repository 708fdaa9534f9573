#include "games/reaction/dungeon_explorer/cave.h"

#include <map>

#include "games/kit/holds.h"

namespace reaction::dungeon_explorer {

namespace {
constexpr int around = 12, below = 7, above = 7;  // cells of ground, as far as a camera may see
constexpr int highestClimb = 2, longestLeap = 3;  // cells
constexpr int headroom = 3;                       // above where a leap begins or ends

int heightOf(const Room& room) { return int(room.rows.size()); }
// Above the room's lowest row.
int doorOf(const Room& room, size_t column) {
    int y = 0;
    while (y < heightOf(room) && room.rows[size_t(heightOf(room) - 1 - y)][column] == '#') y++;
    return y;
}
}  // namespace

Cave::Cave(const std::vector<Room>& rooms) {
    std::vector<int> floors;  // of each room's lowest row
    int door = 0, lowest = 0, highest = 0, width = 0;
    for (const Room& room : rooms) {
        floors.push_back(door - doorOf(room, 0));
        door = floors.back() + doorOf(room, room.rows[0].size() - 1);
        lowest = std::min(lowest, floors.back());
        highest = std::max(highest, floors.back() + heightOf(room));
        width += int(room.rows[0].size());
    }
    rows.assign(size_t(highest - lowest + below + above), std::string(size_t(width + 2 * around), '#'));
    int x = around;
    for (size_t i = 0; i < rooms.size(); i++) {
        const int height = heightOf(rooms[i]), wide = int(rooms[i].rows[0].size());
        for (int y = 0; y < height; y++)
            for (int column = 0; column < wide; column++)
                at({x + column, floors[i] - lowest + below + y}) =
                    rooms[i].rows[size_t(height - 1 - y)][size_t(column)];
        x += wide;
    }
}

std::vector<Cell> Cave::find(char sign) const {
    std::vector<Cell> found;
    for (int x = 0; x < int(rows[0].size()); x++)
        for (int y = 0; y < int(rows.size()); y++)
            if (rows[rows.size() - 1 - size_t(y)][size_t(x)] == sign) found.push_back({x, y});
    return found;
}

bool Cave::open(Cell cell) const {
    const CellBounds bounds{int(rows[0].size()), int(rows.size())};
    return bounds.contains(cell) && rows[rows.size() - 1 - size_t(cell.y)][size_t(cell.x)] != '#';
}

bool Cave::stands(Cell cell) const {
    return open(cell) && open(cell + Cell{0, 1}) && !open(cell - Cell{0, 1});
}

Cell Cave::footing(Cell cell) const {
    while (open(cell - Cell{0, 1})) cell.y--;
    return cell;
}

bool Cave::free(Cell from, Cell to) const {
    for (int x = std::min(from.x, to.x); x <= std::max(from.x, to.x); x++)
        for (int y = from.y; y <= to.y; y++)
            if (!open({x, y})) return false;
    return true;
}

// Leaps only where walking doesn't lead on.
std::vector<Step> Cave::stepsFrom(Cell cell) const {
    std::vector<Step> steps;
    for (int way : {-1, 1}) {
        const Cell beside = cell + Cell{way, 0};
        if (free(beside, beside + Cell{0, 1})) {
            steps.push_back({footing(beside), {way}});
            if (stands(beside)) continue;
        }
        for (int up = 1; up <= highestClimb; up++) {
            const Cell to = beside + Cell{0, up};
            if (stands(to) && free(cell, cell + Cell{0, up + 1})) steps.push_back({to, {way, true}});
        }
        for (int far = 2; far <= longestLeap; far++)
            for (int up = 0; up <= highestClimb; up++) {
                const Cell to = cell + Cell{far * way, up};
                if (!stands(to) || !free(cell, {to.x - way, cell.y + headroom}) ||
                    !free(to, to + Cell{0, headroom - up}))
                    continue;
                steps.push_back({to, {way, true}});
            }
    }
    return steps;
}

std::vector<Step> Cave::wayTo(Cell from, const std::vector<Cell>& goals) const {
    from = footing(from);
    std::map<Cell, Step> cameBy{{from, {}}};  // `to` is where it came from
    std::vector<Cell> reached{from};
    for (size_t i = 0; i < reached.size(); i++) {
        Cell cell = reached[i];
        if (std::ranges::any_of(goals, [&](Cell goal) { return footing(goal) == cell; })) {
            std::vector<Step> way;
            for (; cell != from; cell = cameBy[cell].to) way.push_back({cell, cameBy[cell].push});
            std::ranges::reverse(way);
            return way;
        }
        for (const Step& step : stepsFrom(cell))
            if (cameBy.try_emplace(step.to, Step{cell, step.push}).second) reached.push_back(step.to);
    }
    return {};
}

std::vector<Cell> Cave::reachable(Cell from) const {
    std::vector<Cell> reached{footing(from)};
    for (size_t i = 0; i < reached.size(); i++)
        for (const Step& step : stepsFrom(reached[i]))
            if (std::ranges::find(reached, step.to) == reached.end()) reached.push_back(step.to);
    return reached;
}

bool Cave::fair() const {
    const auto starts = find('s');
    const auto reached = reachable(starts.at(0));
    const auto isReached = [&](Cell cell) { return holds(reached, footing(cell)); };
    return std::ranges::all_of(find('*'), isReached) && std::ranges::all_of(starts, isReached) &&
           std::ranges::all_of(reached, [&](Cell cell) { return holds(reachable(cell), starts[0]); });
}

}  // namespace reaction::dungeon_explorer
