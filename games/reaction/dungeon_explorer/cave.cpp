#include "games/reaction/dungeon_explorer/cave.h"

namespace reaction::dungeon_explorer {

namespace {
constexpr size_t beside = 12, above = 7;  // cells of ground, as far as a camera may see
}  // namespace

Cave::Cave(const Level& level) {
    const std::string side(beside, '#'), solid(level.rows[0].size() + 2 * beside, '#');
    rows.assign(above, solid);
    for (const std::string& row : level.rows) rows.push_back(side + row + side);
    rows.insert(rows.end(), above, solid);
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

}  // namespace reaction::dungeon_explorer
