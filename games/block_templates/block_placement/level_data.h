#pragma once
// A level, read from one text of commas:
//
//     stamp, kind of cell (0 to 2), hexagons lie flat (True or False), rows, columns, then the cells row by
//     row
//
// A cell is 0 (none), 1 (a fixed block) or the key of the shape that covers it in the solution. Row 0 is the
// top one. The text is read when it is first needed; one that makes no sense throws, each time.
#include "games/block_templates/block_kit/catalogue.h"
#include "games/kit/cell_board.h"

namespace block_templates::block_placement {

using BlockPuzzleCellPos = Cell;

class BlockPuzzleLevelData : public PackLevel {
public:
    enum class LevelType { Square, Triangle, Hexagon };
    enum class CellType { Blank, Block, Normal };
    // Vertical: odd rows lie half a cell to the right. Horizontal: odd columns lie half a cell lower.
    enum class HexagonOrientation { Vertical, Horizontal };

    struct Shape {
        int index = 0;
        Cell boundsMin, boundsSize;
        std::vector<Cell> cellPositions;  // in the solution, row by row

        Cell Anchor() const { return cellPositions[0]; }  // by which it is placed
        bool IsAnchorFlipped() const { return isFlipped(Anchor()); }
    };
    static bool isFlipped(Cell cell) { return (cell.x + cell.y) % 2 != 0; }  // a triangle with its tip down

    using PackLevel::PackLevel;

    std::string Timestamp() const override { return parsed().timestamp; }
    LevelType Type() const { return parsed().levelType; }
    bool IsVertHexagons() const { return parsed().hexagonOrientation == HexagonOrientation::Vertical; }
    int YCells() const { return GridCellTypes().rows; }
    int XCells() const { return GridCellTypes().columns; }
    const CellBoard<CellType>& GridCellTypes() const { return parsed().gridCellTypes; }
    const std::vector<Shape>& Shapes() const { return parsed().shapes; }  // in the order of their anchors

private:
    struct Content {
        std::string timestamp;
        LevelType levelType = LevelType::Square;
        HexagonOrientation hexagonOrientation = HexagonOrientation::Vertical;
        CellBoard<CellType> gridCellTypes;
        std::vector<Shape> shapes;
    };
    const Content& parsed() const;
    static Content parse(const std::string& text);

    mutable std::optional<Content> content;
};

using Shape = BlockPuzzleLevelData::Shape;
using CellType = BlockPuzzleLevelData::CellType;

struct BlockPuzzleLevelSaveData : SavedBoard {
    std::vector<std::optional<Cell>> placedCellPositions;  // by shape: under its anchor; none in the tray
    std::vector<int> hintsPlaced;                          // shapes, in the order in which they were shown

    explicit BlockPuzzleLevelSaveData(const BlockPuzzleLevelData& level)
        : placedCellPositions(level.Shapes().size()) {}
    explicit BlockPuzzleLevelSaveData(const Json& saved);

    bool fits(const PackLevel& level) const override;
    Json Save() const override;
};

}  // namespace block_templates::block_placement
