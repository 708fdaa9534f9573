#include "games/puzzle/pipe_repair/pipe_board.h"

#include "engine/base/text.h"

namespace puzzle::pipe_repair {

std::string RepairExpertLevel::pipeIdentifier(Cell cell) const {
    if (cell.y >= int(cells.size())) return {};
    const auto signs = characters(cells[cell.y]);
    return cell.x < int(signs.size()) ? std::string(signs[cell.x]) : std::string();
}

namespace RepairExpertGridUtil {

Predecessors FindPath(const CellBoard<Openings>& cells, int from, int to, bool fill) {
    const int count = cells.rows * cells.columns;
    if (from < 0 || to < 0 || from >= count || to >= count) return {};

    Predecessors map;
    for (std::deque<int> queue{from}; !queue.empty(); queue.pop_front()) {
        const int index = queue.front();
        if (!fill && index == to) break;
        const Cell cell = cellNumbered(cells, index);
        for (Side side : allSides) {
            const Cell next = cell + stepTo(side);
            const bool joined =
                cells[cell].has(side) && cells.contains(next) && cells[next].has(opposite(side));
            if (joined && map.emplace(numberOf(cells, next), index).second)
                queue.push_back(numberOf(cells, next));
        }
    }
    return map;
}

std::vector<int> GetGridPath(const Predecessors& map, int from, int to) {
    if (map.empty()) return {};
    std::vector<int> route{to};
    while (route.front() != from) {
        const auto before = map.find(route.front());
        if (before == map.end()) return {};
        route.insert(route.begin(), before->second);
    }
    return route;
}

}  // namespace RepairExpertGridUtil

PipeBoard::PipeBoard(const RepairExpertLevel& level, CellBounds size)
    : pipes(size.columns, size.rows), paths(level.paths) {
    for (Cell cell : pipes.cells()) pipes[cell] = openingsOf(level.pipeIdentifier(cell));
}

bool PipeBoard::canTurn(Cell cell) const {
    const int index = numberOf(pipes, cell);
    return pipes[cell].count() > 0 && std::ranges::none_of(paths, [&](auto& path) {
               return path.sourceIndex == index || path.destinationIndex == index;
           });
}

PipeBoard::Water PipeBoard::water() const {
    using namespace RepairExpertGridUtil;
    Water water{{pipes.columns, pipes.rows, false}, !paths.empty()};
    for (auto [source, destination] : paths) {
        const Predecessors map = FindPath(pipes, source, destination, true);
        for (auto [index, before] : map) water.reaches[cellNumbered(pipes, index)] = true;
        if (GetGridPath(map, source, destination).empty()) water.complete = false;
    }
    return water;
}

}  // namespace puzzle::pipe_repair
