#pragma once
// A level is its id, a line feed, and then
//
//     {"rows": 2, "cols": 2, "cells": [[0, 0], [1, 0]], "line_coords": [[0, 0, 0, 1, 1, 1]]}
//
// Each line is its way in the solution from dot to dot, as row, column, row, column… Row 0 is the top one.
// The text is read when it is first needed.
#include "games/block_templates/block_kit/catalogue.h"
#include "games/kit/cell_board.h"

namespace block_templates::dot_connect {

using LinePuzzleGame_CellPos = Cell;  // x is the column, y the row
using Way = std::vector<Cell>;        // from one dot to the other, with both

// Any other value is in the way like a block, and looks open.
constexpr int openCell = 0, blockCell = 1, blankCell = 2;

bool areNeighbours(Cell a, Cell b);
Json waysAsJson(const std::vector<Way>& ways);

class LinePuzzleGame_LevelData : public PackLevel {
public:
    // The one step that can be undone. It outlasts a visit to another level, but is not saved.
    struct Snapshot {
        std::vector<Way> undoPlacedLineSegments;
        int undoNumMoves = 0, undoLastChangedLineIndex = -1;
    };
    std::optional<Snapshot> undo;

    using PackLevel::PackLevel;

    std::string Id() const override;
    int GridRows() const { return GridCells().rows; }
    int GridCols() const { return GridCells().columns; }
    const CellBoard<int>& GridCells() const { return parsed().gridCells; }
    const std::vector<Way>& LinePositions() const { return parsed().linePositions; }
    int lineCount() const { return int(LinePositions().size()); }
    bool takesLine(Cell cell) const;  // open, and without a dot

private:
    struct Content {
        CellBoard<int> gridCells;
        std::vector<Way> linePositions;
    };
    const Content& parsed() const;

    mutable std::optional<Content> content;
};

struct LevelSaveData : SavedBoard {
    std::vector<Way> placedLineSegments;  // empty until the board has been set up
    std::vector<int> hintLineIndices;
    int numMoves = 0;

    LevelSaveData() = default;
    explicit LevelSaveData(const LinePuzzleGame_LevelData&) {}
    explicit LevelSaveData(const Json& saved);

    bool fits(const PackLevel& level) const override;
    Json Save() const override;
};

}  // namespace block_templates::dot_connect
