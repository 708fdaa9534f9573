#pragma once
// A level and the player's state of it, without a screen. A level is one text of semicolons:
//
//     stamp; cells a side; blocks; each one's x, y, size and True if upright; moves; each one's block, x and
//     y
//
// Row 0 is the bottom one. Block 0 lies across and is to reach the right edge; the moves are a shortest way
// there. The text is read when it is first needed; one that makes no sense throws, each time.
#include "games/block_templates/block_kit/catalogue.h"
#include "games/kit/cell_board.h"

namespace block_templates::block_escape {

using BlockEscapePos = Cell;

class BlockEscapeLevelData : public PackLevel {
public:
    struct Block {
        BlockEscapePos pos;  // of its leftmost or lowest cell
        int size = 0;
        bool isVertical = false;

        Cell step() const { return isVertical ? Cell{0, 1} : Cell{1, 0}; }
        int along(Cell cell) const { return isVertical ? cell.y : cell.x; }
        Cell slidTo(int place) const { return pos + step() * (place - along(pos)); }
    };
    struct Move {
        int blockIndex = 0;
        BlockEscapePos pos;  // where the block starts after it
    };

    using PackLevel::PackLevel;

    std::string Timestamp() const override { return ParseLevelFile().timestamp; }
    int GridSize() const { return ParseLevelFile().gridSize; }
    const std::vector<Block>& Blocks() const { return ParseLevelFile().blocks; }
    const std::vector<Move>& MovesToComplete() const { return ParseLevelFile().movesToComplete; }
    int par() const { return int(MovesToComplete().size()); }

private:
    struct Content {
        std::string timestamp;
        int gridSize = 0;
        std::vector<Block> blocks;
        std::vector<Move> movesToComplete;
    };
    const Content& ParseLevelFile() const;

    mutable std::optional<Content> content;
};

using Block = BlockEscapeLevelData::Block;
using Move = BlockEscapeLevelData::Move;

struct BlockEscapeLevelSaveData : SavedBoard {
    struct Undo {  // all as it was before the move
        int blockIndex = 0;
        BlockEscapePos blockPosition;
        int movesMade = 0, lastMovedBlockIndex = -1;
    };
    std::vector<BlockEscapePos> blockPositions;
    bool hintUsed = false;  // the child is led through the solution
    int nextHintMoveIndex = 0;
    int movesMade = 0, lastMovedBlockIndex = -1;
    std::vector<Undo> undos;

    explicit BlockEscapeLevelSaveData(const BlockEscapeLevelData& level) { Reset(level); }
    explicit BlockEscapeLevelSaveData(const Json& saved);

    void Reset(const BlockEscapeLevelData& level);  // the hint stays on
    // Whether it has moved. One block moved several times running makes one move.
    bool MoveBlock(int blockIndex, BlockEscapePos pos);
    std::optional<Move> UndoMove();

    // The lowest and the highest place along its lane at which a block may start.
    std::pair<int, int> reach(const BlockEscapeLevelData& level, int blockIndex) const;
    bool isSolved(const BlockEscapeLevelData& level) const;
    const Move* hintMove(
        const BlockEscapeLevelData& level) const;  // none without a hint, or after its last move

    bool fits(const PackLevel& level) const override;
    Json Save() const override;

private:
    bool isFreeFor(const BlockEscapeLevelData& level, int blockIndex, Cell cell) const;
    bool liesWell(const BlockEscapeLevelData& level, int blockIndex) const;
};

}  // namespace block_templates::block_escape
