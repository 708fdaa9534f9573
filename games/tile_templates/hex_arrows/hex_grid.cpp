#include "games/tile_templates/hex_arrows/hex_grid.h"

namespace tile_templates::hex_arrows {
namespace {
constexpr float columnPitch = 1.5f * HEX_RADIUS, rowPitch = 1.7320508f * HEX_RADIUS;
}

std::array<Cell, directionCount> Hex::GetNeighbors(Cell position) {
    std::array<Cell, directionCount> around;
    for (int i = 0; i < directionCount; i++) around[i] = Step(position, Direction(i));
    return around;
}

Direction Hex::GetDirection(Cell first, Cell second, Direction defaultDirection) {
    for (int i = 0; i < directionCount; i++)
        if (Step(first, Direction(i)) == second) return Direction(i);
    return defaultDirection;
}

Vec3 GetPosition(Cell cell) {
    return {float(cell.x) * columnPitch, TILE_Y_POSITION,
            (float(cell.y) + (cell.x & 1 ? 0.5f : 0)) * rowPitch};
}

}  // namespace tile_templates::hex_arrows
