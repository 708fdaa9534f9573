/*
 * Reads a level from its text of commas, and turns a half-played board into JSON and back. Shapes
 * are numbered in the order in which their keys first appear, and a save lists its cells by the
 * same numbers. A save therefore only has meaning next to its level, and `fits` compares the two
 * by shape count and hint indices.
 */
#include "games/block_templates/block_placement/level_data.h"

#include "engine/base/text.h"
#include "games/block_templates/block_kit/level_text.h"
#include "games/block_templates/block_kit/saving.h"
#include "games/kit/cell_corners.h"

namespace block_templates::block_placement {
namespace {
constexpr size_t headerTokens = 5;
constexpr int blankKey = 0, blockKey = 1;

void measure(Shape& shape) {
    const auto [low, high] = cornersOf(shape.cellPositions);
    shape.boundsMin = low;
    // Both corners belong to the shape, hence the 1: cells from {2, 1} to {4, 1} give a size of 3
    // by 1.
    shape.boundsSize = high - low + Cell{1, 1};
}
}  // namespace

auto BlockPuzzleLevelData::parsed() const -> const Content& {
    // Filled once and then kept, so references from Shapes() and GridCellTypes() stay good as long
    // as the level does.
    if (!content) content = parse(LevelFileText);
    return *content;
}

auto BlockPuzzleLevelData::parse(const std::string& text) -> Content {
    const std::vector<std::string> tokens = split(text, ",");
    if (tokens.size() < headerTokens) throw std::runtime_error("the level's header is cut short");
    Content level;
    level.timestamp = tokens[0];
    level.levelType = LevelType(numberIn(tokens[1]));
    level.hexagonOrientation = HexagonOrientation(truthIn(tokens[2]));
    // Negative sizes become 0, as the casts to size_t below would turn them into huge numbers.
    const int rows = std::max(numberIn(tokens[3]), 0), columns = std::max(numberIn(tokens[4]), 0);
    // The header check above keeps this subtraction from wrapping. A level of 3 rows and 4 columns
    // needs 5 + 12 = 17 tokens; further ones are ignored.
    if (tokens.size() - headerTokens < size_t(rows) * size_t(columns))
        throw std::runtime_error("the level has too few cells");

    level.gridCellTypes = {columns, rows};
    std::map<int, int> shapeOfKey;
    for (size_t next = headerTokens; Cell cell : level.gridCellTypes.cells()) {
        const int key = numberIn(tokens[next++]);
        level.gridCellTypes[cell] = key == blankKey   ? CellType::Blank
                                    : key == blockKey ? CellType::Block
                                                      : CellType::Normal;
        if (level.gridCellTypes[cell] != CellType::Normal) continue;
        // emplace leaves a known key as it is. Keys 7, 7, 3 give shape 0 two cells and shape 1 one
        // cell, and the first cell met becomes the anchor.
        const auto [known, isNew] = shapeOfKey.emplace(key, int(level.shapes.size()));
        if (isNew) level.shapes.emplace_back().index = known->second;
        level.shapes[known->second].cellPositions.push_back(cell);
    }
    for (Shape& shape : level.shapes) measure(shape);
    return level;
}

// ---- A board that was left

BlockPuzzleLevelSaveData::BlockPuzzleLevelSaveData(const Json& saved) {
    timestamp = saved["timestamp"].asText();
    const std::vector<std::string> numbers = split(saved["placed_cell_positions"].asText(), ",");
    if (numbers.size() % 2) throw std::runtime_error("half a cell is missing");
    for (size_t at = 0; at < numbers.size(); at += 2) {
        const Cell cell{numberIn(numbers[at]), numberIn(numbers[at + 1])};
        // A shape in the tray keeps its empty entry, because the position in the list is the
        // shape's index.
        placedCellPositions.push_back(cell.x == -1 || cell.y == -1 ? std::nullopt : std::optional(cell));
    }
    for (const Json& hint : saved["hints_placed"].items()) hintsPlaced.push_back(int(hint.asInt()));
}

bool BlockPuzzleLevelSaveData::fits(const PackLevel& level) const {
    const size_t shapes = static_cast<const BlockPuzzleLevelData&>(level).Shapes().size();
    // The cast also rejects negative indices, since -1 becomes a huge number.
    return placedCellPositions.size() == shapes &&
           std::ranges::all_of(hintsPlaced, [&](int index) { return size_t(index) < shapes; });
}

Json BlockPuzzleLevelSaveData::Save() const {
    std::string cells;
    for (const std::optional<Cell>& cell : placedCellPositions) {
        if (!cells.empty()) cells += ",";
        // Shape 0 at {3, 2} and shape 1 in the tray give "3,2,-1,-1", which the constructor above
        // reads back.
        cells += cell ? formatText("{0},{1}", cell->x, cell->y) : "-1,-1";
    }
    Json saved;
    saved.set("timestamp", timestamp);
    saved.set("placed_cell_positions", cells);
    saved.set("hints_placed", jsonList(hintsPlaced));
    return saved;
}

}  // namespace block_templates::block_placement
