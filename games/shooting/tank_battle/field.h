#pragma once
// The yard in squares, each as wide as a lane. Rows count from below.
#include "games/kit/cell_board.h"
#include "games/shooting/tank_battle/blocks.h"

namespace shooting::tank_battle {

constexpr int fieldSide = 9;
constexpr float laneWidth = 0.875f;
inline const CellLayout fieldCells{{fieldSide, fieldSide}, {laneWidth, laneWidth}, {0, 0}};

enum class Ground { free, breakable, water, solid };  // for the child's first drops

inline Ground groundOf(BTB_TypeBlock type) {
    switch (type) {
        case BTB_TypeBlock::Tree:
        case BTB_TypeBlock::Box:
        case BTB_TypeBlock::Ground:
            return Ground::free;
        case BTB_TypeBlock::BrickWallBase:
        case BTB_TypeBlock::Brick:
            return Ground::breakable;
        case BTB_TypeBlock::Water:
            return Ground::water;
        default:
            return Ground::solid;
    }
}

}  // namespace shooting::tank_battle
