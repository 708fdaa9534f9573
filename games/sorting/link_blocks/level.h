/*
 * Describes a level as plain records: its board, colours, objectives, moves and the fruit that
 * enter each column. The RECORD lines name the fields under which they are stored, and the enums'
 * order matters as much, because their values serve as indexes.
 */
#pragma once
// A level, as levels.data has it.
#include "engine/base/json.h"
#include "games/kit/cell_board.h"

namespace sorting::link_blocks {

// The order is used as a number: it picks a block's skin and line colour, and the letter in
// BlockData.
enum class FruitTowerBlockColor { A, B, C, D, E, F, G, H };
enum class FruitTowerGridSize { x3_3, x4_4, x5_5, x5_8, x6_7, x9_9 };

constexpr CellBounds GetGridSize(FruitTowerGridSize size) {
    constexpr CellBounds sizes[] = {{3, 3}, {4, 4}, {5, 5}, {5, 8}, {6, 7}, {9, 9}};
    // A value outside the table gives the 6 by 7 board instead of reading past its end.
    return size_t(size) < std::size(sizes) ? sizes[size_t(size)] : CellBounds{6, 7};
}

struct Objective {
    FruitTowerBlockColor Color = FruitTowerBlockColor::A;
    int Count = 0;
    RECORD(Color, Count)
};

using BlockDataColumn = std::string;  // the colours that enter a column, as their letters

struct FruitTowerLevelProperties {
    int LevelPrize = 0;
    int Moves = 0;
    std::vector<Objective> LevelObjectives;
    FruitTowerGridSize GridSize = FruitTowerGridSize::x3_3;
    std::vector<FruitTowerBlockColor> LevelColors;
    std::vector<BlockDataColumn> BlockData;  // one for each column
    RECORD(LevelPrize, Moves, LevelObjectives, GridSize, LevelColors, BlockData)
};
using Levels = std::vector<FruitTowerLevelProperties>;

}  // namespace sorting::link_blocks
