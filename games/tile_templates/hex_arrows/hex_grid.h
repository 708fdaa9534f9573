#pragma once
// The board's geometry: hexagons with flat tops in columns, the odd ones half a cell further away.
#include <array>
#include <utility>

#include "games/kit/cell_board.h"

namespace tile_templates::hex_arrows {

constexpr float HEX_RADIUS = 0.5f, TILE_Y_POSITION = 0, PLATFORM_Y_POSITION = -0.25f;

enum class StrongestDirection { Up, UpRight, DownRight, Down, DownLeft, UpLeft };  // clockwise from above
using Direction = StrongestDirection;
constexpr int directionCount = 6;

namespace StrongestDirectionHelper {
constexpr Direction clockwise(Direction from, int sixths) {
    return Direction((int(from) + sixths) % directionCount);
}
constexpr Direction Opposite(Direction direction) { return clockwise(direction, 3); }
constexpr std::array<Direction, 2> NeighborsOfOpposite(Direction direction) {
    return {clockwise(direction, 2), clockwise(direction, 4)};
}
constexpr float Angle(Direction direction) {
    return direction == Direction::UpLeft ? -60 : 60 * float(direction);
}
constexpr Cell GetOffset(Direction direction, Cell position) {
    return hexSides.from(position)[int(direction)];
}
constexpr Cell Step(Cell from, Direction direction) { return from + GetOffset(direction, from); }

std::array<Cell, directionCount> GetNeighbors(Cell position);  // also those beside the board
Direction GetDirection(Cell first, Cell second, Direction defaultDirection);
}  // namespace StrongestDirectionHelper
namespace Hex = StrongestDirectionHelper;

Vec3 GetPosition(Cell cell);  // in the world, where a tile stands

// One layer of the board. Beside the board it reads as empty and can't be written.
template <class T>
class StrongestSpatialGrid {
public:
    StrongestSpatialGrid(int width = 0, int height = 0) : grid(width, height) {}

    bool IsInside(Cell cell) const { return grid.contains(cell); }
    T Get(Cell cell) const { return IsInside(cell) ? grid[cell] : T(); }
    bool Has(Cell cell) const { return bool(Get(cell)); }
    bool Set(Cell cell, const T& value) {
        if (IsInside(cell)) grid[cell] = value;
        return IsInside(cell);
    }
    bool Remove(Cell cell) { return Set(cell, T()); }
    T take(Cell cell) { return IsInside(cell) ? std::exchange(grid[cell], T()) : T(); }

private:
    CellBoard<T> grid;
};

}  // namespace tile_templates::hex_arrows
