/*
 * Reads a level from its text and keeps the player's state on it: positions, move count, hint
 * progress and undo steps. The level is parsed once and cached, while the save data refers to its
 * blocks by index and takes the level as an argument where it needs it. MoveBlock and UndoMove
 * change the state without asking whether a move is possible; callers get the allowed range from
 * reach. A state loaded from JSON has to pass fits before it is played, since the constructor does
 * no more than limit its numbers.
 */
#include "games/block_templates/block_escape/level_data.h"

#include "engine/base/text.h"
#include "games/block_templates/block_kit/level_text.h"
#include "games/block_templates/block_kit/saving.h"

namespace block_templates::block_escape {
namespace {
constexpr int64_t largestSaved = 1'000'000;  // no sum of saved numbers overflows

int numberAt(const Json& saved, std::string_view key) {
    // Clamped while still 64 bits wide, so the cast to int can't wrap: 5,000,000,000 becomes
    // 1,000,000.
    return int(std::clamp(saved[key].asInt(), -largestSaved, largestSaved));
}

Cell cellIn(const Json& saved) { return {numberAt(saved, "x"), numberAt(saved, "y")}; }

void setCell(Json& to, Cell cell) {
    to.set("x", cell.x);
    to.set("y", cell.y);
}

bool DoesBlockOccupyCell(const Block& block, Cell start, Cell cell) {
    // The last cell, itself included: an upright block of size 3 from (2, 1) ends at (2, 3).
    const Cell end = start + block.step() * (block.size - 1);
    return start.x <= cell.x && cell.x <= end.x && start.y <= cell.y && cell.y <= end.y;
}
}  // namespace

auto BlockEscapeLevelData::ParseLevelFile() const -> const Content& {
    if (content) return *content;
    const std::vector<std::string> values = split(LevelFileText, ";");
    size_t next = 0;
    auto field = [&]() -> const std::string& {
        if (next == values.size()) throw std::runtime_error("the level is cut short");
        return values[next++];
    };
    auto number = [&] { return numberIn(field()); };

    // Values inside braces are evaluated from left to right, which keeps the reads in the order of
    // the text. Ordinary call arguments would not promise that. For example,
    // "s;6;1;0;2;2;False;1;0;4;2" is a board of side 6, one block of size 2 at (0, 2), and one
    // move that takes it to (4, 2).
    Content level{.timestamp = field(), .gridSize = number()};
    for (int left = number(); left > 0; left--)
        level.blocks.push_back({{number(), number()}, number(), truthIn(field())});
    for (int left = number(); left > 0; left--)
        level.movesToComplete.push_back({number(), {number(), number()}});
    // Stored only once the whole text has been read, so a failed parse leaves no half-filled level
    // behind.
    return content.emplace(std::move(level));
}

// ---- Playing

void BlockEscapeLevelSaveData::Reset(const BlockEscapeLevelData& level) {
    movesMade = nextHintMoveIndex = 0;
    // No block has index -1, so the first move counts whichever block makes it.
    lastMovedBlockIndex = -1;
    undos.clear();
    blockPositions.clear();
    for (const Block& block : level.Blocks()) blockPositions.push_back(block.pos);
}

bool BlockEscapeLevelSaveData::MoveBlock(int blockIndex, BlockEscapePos pos) {
    BlockEscapePos& current = blockPositions.at(blockIndex);
    if (pos == current) return false;
    // Recorded before anything changes, including the count and the last block, so that an undo
    // also restores how the next move is counted.
    undos.push_back({blockIndex, current, movesMade, lastMovedBlockIndex});
    current = pos;
    // Moving blocks 2, 2 and 5 in turn brings the count to 1, 1 and 2.
    if (std::exchange(lastMovedBlockIndex, blockIndex) != blockIndex) movesMade++;
    return true;
}

std::optional<Move> BlockEscapeLevelSaveData::UndoMove() {
    if (undos.empty()) return {};
    // A copy, because pop_back ends the life of the element.
    const Undo undo = undos.back();
    undos.pop_back();
    blockPositions.at(undo.blockIndex) = undo.blockPosition;
    movesMade = undo.movesMade;
    lastMovedBlockIndex = undo.lastMovedBlockIndex;
    return Move{undo.blockIndex, undo.blockPosition};
}

bool BlockEscapeLevelSaveData::isFreeFor(const BlockEscapeLevelData& level, int blockIndex, Cell cell) const {
    for (int other = 0; other < int(blockPositions.size()); other++)
        if (other != blockIndex && DoesBlockOccupyCell(level.Blocks()[other], blockPositions[other], cell))
            return false;
    // Cells off the board are not free, which is also what ends the loops in reach.
    return CellBounds{level.GridSize(), level.GridSize()}.contains(cell);
}

// Tries the cell just before the block and the one just past its end until each is blocked. On a
// side of 6, a block of size 2 at x = 2 with another block at x = 5 gives {0, 3}.
std::pair<int, int> BlockEscapeLevelSaveData::reach(const BlockEscapeLevelData& level, int blockIndex) const {
    const Block& block = level.Blocks()[blockIndex];
    int low = block.along(blockPositions[blockIndex]), high = low;
    while (isFreeFor(level, blockIndex, block.slidTo(low - 1))) low--;
    while (isFreeFor(level, blockIndex, block.slidTo(high + block.size))) high++;
    return {low, high};
}

bool BlockEscapeLevelSaveData::isSolved(const BlockEscapeLevelData& level) const {
    // Block 0 touches the right edge when it starts at side minus size, such as 6 - 2 = 4.
    return !blockPositions.empty() && blockPositions[0].x == level.GridSize() - level.Blocks()[0].size;
}

const Move* BlockEscapeLevelSaveData::hintMove(const BlockEscapeLevelData& level) const {
    // The index may come from a save file, so both ends are checked before it is used.
    if (!hintUsed || nextHintMoveIndex < 0 || nextHintMoveIndex >= level.par()) return nullptr;
    return &level.MovesToComplete()[nextHintMoveIndex];
}

// ---- The save file

BlockEscapeLevelSaveData::BlockEscapeLevelSaveData(const Json& saved)
    : hintUsed(saved["hint_used"].asBool()),
      nextHintMoveIndex(numberAt(saved, "hint_index")),
      movesMade(numberAt(saved, "moves_made")),
      lastMovedBlockIndex(numberAt(saved, "last_index")) {
    timestamp = saved["timestamp"].asText();
    for (const Json& position : saved["block_positions"].items()) blockPositions.push_back(cellIn(position));
    for (const Json& undo : saved["undos"].items())
        undos.push_back(
            {numberAt(undo, "i"), cellIn(undo), numberAt(undo, "moves_made"), numberAt(undo, "last_index")});
}

// The keys have to match those the constructor from Json reads, so change both together.
Json BlockEscapeLevelSaveData::Save() const {
    std::vector<Json> positions, steps;
    for (Cell position : blockPositions) setCell(positions.emplace_back(), position);
    for (const Undo& undo : undos) {
        Json& step = steps.emplace_back();
        step.set("i", undo.blockIndex);
        setCell(step, undo.blockPosition);
        step.set("moves_made", undo.movesMade);
        step.set("last_index", undo.lastMovedBlockIndex);
    }
    Json saved;
    saved.set("timestamp", timestamp);
    saved.set("block_positions", jsonList(positions));
    saved.set("hint_used", hintUsed);
    saved.set("hint_index", nextHintMoveIndex);
    saved.set("moves_made", movesMade);
    saved.set("last_index", lastMovedBlockIndex);
    saved.set("undos", jsonList(steps));
    return saved;
}

bool BlockEscapeLevelSaveData::liesWell(const BlockEscapeLevelData& level, int blockIndex) const {
    const Block& block = level.Blocks()[blockIndex];
    const Cell start = blockPositions[blockIndex];
    for (int part = 0; part < block.size; part++)
        if (!isFreeFor(level, blockIndex, start + block.step() * part)) return false;
    // slidTo keeps the level's own row or column, so a block off its lane fails: one across from
    // (1, 2) but saved at (3, 4) gives (3, 2).
    return start == block.slidTo(block.along(start));
}

// Each block lies in its own lane and on no other, now and after any number of undos.
bool BlockEscapeLevelSaveData::fits(const PackLevel& packLevel) const {
    const auto& level = static_cast<const BlockEscapeLevelData&>(packLevel);
    const int count = int(level.Blocks().size());
    // The count is compared first, because the checks after it index positions and blocks alike. A
    // solved board is refused, as is a hint with no move left.
    if (int(blockPositions.size()) != count || isSolved(level) || (hintUsed && !hintMove(level)))
        return false;
    for (int index = 0; index < count; index++)
        if (!liesWell(level, index)) return false;
    // Steps back on a copy, leaving the real undo list alone. Only the block that moved is tested
    // again, as the others stand where they have already passed.
    for (BlockEscapeLevelSaveData earlier = *this; !earlier.undos.empty();) {
        const int index = earlier.undos.back().blockIndex;
        // Tested before UndoMove, whose at() would throw on a bad index.
        if (index < 0 || index >= count) return false;
        earlier.UndoMove();
        if (!earlier.liesWell(level, index)) return false;
    }
    return true;
}

}  // namespace block_templates::block_escape
