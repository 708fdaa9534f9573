#include "games/kit/cell_board.h"

std::vector<Cell> CellBounds::cells() const {
    std::vector<Cell> all;
    all.reserve(size_t(columns) * size_t(rows));
    for (int y = 0; y < rows; y++)
        for (int x = 0; x < columns; x++) all.push_back({x, y});
    return all;
}

std::vector<Cell> CellBounds::neighbours(Cell cell, CellSteps steps) const {
    std::vector<Cell> found;
    for (Cell step : steps.from(cell))
        if (contains(cell + step)) found.push_back(cell + step);
    return found;
}

// Back from the goal, always to the first neighbour that is one step nearer.
std::vector<Cell> CellSearch::wayTo(Cell goal, CellSteps steps) const {
    if (!distances.contains(goal) || distances[goal] == unreached) return {};
    std::vector<Cell> way{goal};
    for (int left = distances[goal] - 1; left >= 0; left--) {
        std::vector<Cell> around = distances.neighbours(way.back(), steps);
        auto nearer =
            std::find_if(around.begin(), around.end(), [&](Cell c) { return distances[c] == left; });
        if (nearer == around.end()) return {};  // these steps don't lead back
        way.push_back(*nearer);
    }
    std::reverse(way.begin(), way.end());
    return way;
}

Vec2 CellLayout::place(Cell cell) const {
    return middle + (Vec2(cell.x, cell.y) - Vec2(board.columns - 1, board.rows - 1) * 0.5f) * pitch;
}

Cell CellLayout::nearest(Vec2 place) const {
    Vec2 fromCorner = (place - middle) / pitch + Vec2(board.columns, board.rows) * 0.5f;
    return {int(std::floor(fromCorner.x)), int(std::floor(fromCorner.y))};
}

std::optional<Cell> CellLayout::cellAt(Vec2 place) const {
    Cell cell = nearest(place);
    return board.contains(cell) ? std::optional(cell) : std::nullopt;
}
