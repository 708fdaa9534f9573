/*
 * Does the geometry and the bookkeeping of a board without drawing anything. The level's tiling
 * decides how large a tile may be, where its middle lies and which cells touch. A shape is moved
 * by mapping its solution cells to a new anchor, and canPlace tests that mapping against the cell
 * types and the shapes already there. Place and remove only update the occupancy, so canPlace has
 * to be asked first.
 */
#include "games/block_templates/block_placement/board.h"

namespace block_templates::block_placement {
namespace {
constexpr float narrow = 0.8660254f;  // a triangle's height to its side; a hexagon's width to its length
constexpr float wide = 1.1547005f;    // and the other way round
constexpr float hexPitch = 0.75f;     // of its length: hexagons reach into each other's row

// Compared with 0 and not with 1, because the remainder of a negative odd number is -1, and shapes
// may be tried beyond the board's edge.
bool isOdd(int index) { return index % 2 != 0; }
}  // namespace

Tiling tilingOf(const BlockPuzzleLevelData& level) {
    using LevelType = BlockPuzzleLevelData::LevelType;
    if (level.Type() == LevelType::Triangle) return Tiling::triangles;
    if (level.Type() != LevelType::Hexagon) return Tiling::squares;
    return level.IsVertHexagons() ? Tiling::uprightHexagons : Tiling::flatHexagons;
}

Vec2 GetTileSize(Tiling tiling, CellBounds cells, Vec2 area, float maxCellSize) {
    const float columns = float(cells.columns), rows = float(cells.rows);
    auto capped = [&](float size) { return std::min(size, maxCellSize); };
    switch (tiling) {
        case Tiling::squares:
            // The tighter direction decides: 5 columns and 4 rows in 500 by 300 give min(100, 75)
            // = 75, unless the cap is lower.
            return Vec2(capped(std::min(area.x / columns, area.y / rows)));
        case Tiling::triangles: {
            // Neighbouring triangles overlap by half a width, so 5 columns span 3 widths. In 300
            // by 300 with 4 rows the width could be 100, but 4 rows of 86.6 are too high, so the
            // height of 75 leads and the width becomes 86.6.
            const float width = capped(area.x / ((columns + 1) / 2)), height = capped(area.y / rows);
            return width * narrow * rows > area.y ? Vec2(height * wide, height) : Vec2(width, width * narrow);
        }
        case Tiling::uprightHexagons: {
            // The odd rows are shifted sideways by half a tile, which takes half a column more.
            const float width = capped(area.x / (columns + 0.5f));
            const float height = capped(area.y / (rows + 0.25f) / hexPitch);
            const bool tooHigh = width * wide * (1 - hexPitch + hexPitch * rows) > area.y;
            return tooHigh ? Vec2(height * narrow, height) : Vec2(width, width * wide);
        }
        case Tiling::flatHexagons: {
            const float width = capped(area.x / (columns + 0.25f) / hexPitch);
            // Here it is the odd columns that are shifted, so half a row is added.
            const float height = capped(area.y / (rows + 0.5f));
            const bool tooHigh = width * narrow * (rows + 0.5f) > area.y;
            return tooHigh ? Vec2(height * wide, height) : Vec2(width, width * narrow);
        }
    }
    return {};
}

Vec2 GetTilePosition(Tiling tiling, Cell cell, Vec2 size) {
    Vec2 steps(cell.x, cell.y);
    if (tiling == Tiling::triangles) steps.x /= 2;
    if (tiling == Tiling::uprightHexagons) steps = {steps.x + (isOdd(cell.y) ? 0.5f : 0), steps.y * hexPitch};
    if (tiling == Tiling::flatHexagons) steps = {steps.x * hexPitch, steps.y + (isOdd(cell.x) ? 0.5f : 0)};
    // Rows run downwards while y grows upwards, hence the minus. For upright hexagons of 80 by
    // 100, cell [2,3] takes 2.5 steps across and 2.25 down, which gives (200, -225).
    return {steps.x * size.x, -steps.y * size.y};
}

Bounds2D extentOf(Tiling tiling, std::span<const Cell> cells, Vec2 size) {
    Bounds middles;
    for (Cell cell : cells) middles.add(deep(GetTilePosition(tiling, cell, size)));
    // The bounds reach only from middle to middle, so one whole tile is added: two squares of 50
    // side by side measure 50 by 0, then 100 by 50.
    return Bounds2D::around(flat(middles.center()), flat(middles.size()) + size);
}

std::vector<Cell> cellsBeside(Tiling tiling, Cell cell) {
    std::vector<Cell> beside;
    if (tiling == Tiling::squares)
        for (Cell step : fourSides) beside.push_back(cell + step);
    // Besides left and right, a triangle touches one more across its level edge: the one above if
    // it is flipped, otherwise the one below.
    if (tiling == Tiling::triangles)
        for (Cell step : {Cell{-1, 0}, Cell{1, 0}, Cell{0, BlockPuzzleLevelData::isFlipped(cell) ? -1 : 1}})
            beside.push_back(cell + step);
    if (tiling == Tiling::flatHexagons)
        for (Cell step : hexSides.from(cell)) beside.push_back(cell + step);
    // Upright hexagons are flat ones with x and y exchanged, so the cell is swapped on the way in
    // and each step on the way out.
    if (tiling == Tiling::uprightHexagons)
        for (Cell step : hexSides.from({cell.y, cell.x})) beside.push_back(cell + Cell{step.y, step.x});
    return beside;
}

CellBounds trayFor(int shapes, int shapesInRow) {
    CellBounds tray{std::max(shapesInRow, 1), 1};
    // Grows by a row and a column in turn, the row first. For 7 shapes and 3 in a row: 3 by 1
    // holds 3, 3 by 2 holds 6, and 4 by 2 is enough.
    for (bool addsRow = true; tray.columns * tray.rows < shapes; addsRow = !addsRow)
        (addsRow ? tray.rows : tray.columns)++;
    return tray;
}

Board::Board(const BlockPuzzleLevelData& level)
    : tiling(tilingOf(level)),
      cellTypes(level.GridCellTypes()),
      placedShapes(level.XCells(), level.YCells()) {}

std::vector<Cell> Board::cellsCovered(const Shape& shape, Cell cell) const {
    const Cell anchor = shape.Anchor(), way = cell - anchor;
    std::vector<Cell> covered;
    for (Cell own : shape.cellPositions) {
        // On upright hexagons, a shape with anchor [0,0] and a cell [0,1] that is moved to [0,1]
        // first gives [0,2]. That would lie half a tile left of the anchor instead of right, so it
        // is corrected to [1,2].
        Cell target = own + way;
        // Moved by an odd number of lines, a hexagon shape's shifted lines become the unshifted ones.
        if (tiling == Tiling::uprightHexagons && isOdd(way.y) && isOdd(own.y - anchor.y))
            target.x += isOdd(anchor.y) ? -1 : 1;
        if (tiling == Tiling::flatHexagons && isOdd(way.x) && isOdd(own.x - anchor.x))
            target.y += isOdd(anchor.x) ? -1 : 1;
        covered.push_back(target);
    }
    return covered;
}

bool Board::canPlace(const Shape& shape, Cell cell) const {
    if (!cellTypes.contains(cell)) return false;
    // Shapes are never turned, so a triangle fits only where the cell points the same way as its
    // anchor.
    if (tiling == Tiling::triangles && BlockPuzzleLevelData::isFlipped(cell) != shape.IsAnchorFlipped())
        return false;
    // Covered cells may lie outside, so contains has to come before the lookups.
    return std::ranges::all_of(cellsCovered(shape, cell), [&](Cell covered) {
        return cellTypes.contains(covered) && cellTypes[covered] == CellType::Normal &&
               !placedShapes[covered];
    });
}

void Board::place(const Shape& shape, Cell cell) {
    // Nothing is checked here: a covered cell outside the board or already taken must have been
    // ruled out by canPlace.
    for (Cell covered : cellsCovered(shape, cell)) placedShapes[covered] = shape.index;
}

void Board::remove(const Shape& shape) {
    // Looks through the whole board, so the caller need not know where the shape lies; if it is
    // not there, nothing changes.
    for (Cell cell : placedShapes.cells())
        if (placedShapes[cell] == shape.index) placedShapes[cell].reset();
}

bool Board::holds(const Shape& shape) const {
    return placedShapes.find([&](std::optional<int> index) { return index == shape.index; }).has_value();
}

bool Board::isFull() const {
    // Only normal cells have to be covered; cells of other types may stay empty.
    return std::ranges::none_of(cellTypes.cells(), [&](Cell cell) {
        return cellTypes[cell] == CellType::Normal && !placedShapes[cell];
    });
}

}  // namespace block_templates::block_placement
