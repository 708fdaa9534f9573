#pragma once
// The board without its screen: where cells lie, what a shape covers, and whether it fits.
#include "games/block_templates/block_placement/level_data.h"

namespace block_templates::block_placement {

enum class Tiling { squares, triangles, uprightHexagons, flatHexagons };
Tiling tilingOf(const BlockPuzzleLevelData& level);

// As large as lets the whole board into the area.
Vec2 GetTileSize(Tiling tiling, CellBounds cells, Vec2 area, float maxCellSize);
Vec2 GetTilePosition(Tiling tiling, Cell cell, Vec2 size);  // of its middle; that of [0,0] is at 0
Bounds2D extentOf(Tiling tiling, std::span<const Cell> cells, Vec2 size);
std::vector<Cell> cellsBeside(Tiling tiling, Cell cell);  // that share an edge with it

// The columns and rows of a tray for so many shapes.
CellBounds trayFor(int shapes, int shapesInRow);

class Board {
public:
    explicit Board(const BlockPuzzleLevelData& level);

    // With its anchor on this cell; they may lie beside the board.
    std::vector<Cell> cellsCovered(const Shape& shape, Cell cell) const;
    bool canPlace(const Shape& shape, Cell cell) const;
    void place(const Shape& shape, Cell cell);
    void remove(const Shape& shape);

    std::optional<int> shapeAt(Cell cell) const { return placedShapes[cell]; }
    bool holds(const Shape& shape) const;
    bool isFull() const;

private:
    Tiling tiling;
    CellBoard<CellType> cellTypes;
    CellBoard<std::optional<int>> placedShapes;
};

}  // namespace block_templates::block_placement
