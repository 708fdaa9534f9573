#include "games/tile_templates/bus_stop/map_utils.h"

#include "games/kit/holds.h"

namespace tile_templates::bus_stop {
namespace {
constexpr Cell OFFSET[] = {{-1, 0}, {0, 1}, {1, 0}, {0, -1}};

std::vector<Cell> freeCellsOfRow(const BusStopElementTypeMap& map, int y) {
    std::vector<Cell> free;
    for (int x = 0; x < map.columns; x++)
        if (map[{x, y}] == ElementType::Empty) free.push_back({x, y});
    return free;
}

void addIfPassenger(std::vector<Cell>& found, const BusStopElementTypeMap& map, Cell cell) {
    if (map.contains(cell) && IsCharacterElement(map[cell]) && !holds(found, cell)) found.push_back(cell);
}
}  // namespace

std::vector<Cell> BusStopMapUtils::GetAvailableElementsNew(const BusStopElementTypeMap& map) {
    std::vector<Cell> available;
    for (int x = 0; x < map.columns; x++) addIfPassenger(available, map, {x, 0});
    auto isFree = [&](Cell cell) { return map[cell] == ElementType::Empty; };
    for (Cell free : flood(map, freeCellsOfRow(map, 0), isFree, OFFSET))
        for (Cell step : OFFSET) addIfPassenger(available, map, free + step);
    return available;
}

std::vector<Cell> BusStopMapUtils::GetAvailableElements(const BusStopElementTypeMap& map) {
    std::vector<Cell> available;
    for (int x = 0; x < map.columns; x++)
        addIfPassenger(available, map, {x, map[{x, 0}] == ElementType::Empty});
    for (int y = 1; y < map.rows && !freeCellsOfRow(map, y - 1).empty(); y++)
        for (Cell free : freeCellsOfRow(map, y))
            for (Cell step : OFFSET) addIfPassenger(available, map, free + step);
    return available;
}

std::vector<Cell> BusStopMapUtils::CalculatePath(Cell start, const BusStopElementTypeMap& map) {
    if (start.y == 0) return {{start.x, -1}};
    auto isFree = [&](Cell cell) { return map[cell] == ElementType::Empty; };
    const CellBoard<int> distances = searchCells(map, {start}, isFree).distances;

    // The nearest exit; of equal ones the left.
    std::optional<Cell> target;
    for (Cell exit : freeCellsOfRow(map, 0))
        if (distances[exit] >= 0 && (!target || distances[exit] < distances[*target])) target = exit;
    if (!target) return {};

    std::vector<Cell> path{{target->x, -1}};
    for (Cell at = *target; distances[at] > 1;) {
        const std::vector<Cell> around = map.neighbours(at, OFFSET);
        at = *std::ranges::find(around, distances[at] - 1, [&](Cell cell) { return distances[cell]; });
        path.insert(path.begin(), at);
    }
    return path;
}

}  // namespace tile_templates::bus_stop
