/*
 * Turns level text and saved boards into cells and ways, and ways back into JSON. The board of a
 * level is parsed at the first question about it and then kept. Files give a cell as row and
 * column while a Cell holds the column first, so waysIn and waysAsJson swap them in opposite
 * directions. A saved board is read without its level, and fits then holds it against that level.
 */
#include "games/block_templates/dot_connect/level_data.h"

#include <set>

#include "games/block_templates/block_kit/saving.h"

namespace block_templates::dot_connect {
namespace {
constexpr int64_t largestNumber = 1'000'000;  // that a file is believed

// The clamp works on 64 bits before the cast, so 5'000'000'000 becomes 1'000'000 instead of
// wrapping round in an int.
int numberOf(const Json& value) { return int(std::clamp(value.asInt(), -largestNumber, largestNumber)); }

std::vector<Way> waysIn(const Json& lists) {
    std::vector<Way> ways;
    for (const Json& numbers : lists.items()) {
        // At least two whole cells are required, so front() and back() of a way exist and are
        // separate entries.
        if (numbers.size() % 2 || numbers.size() < 4)
            throw std::runtime_error("a line lacks a part of its cells");
        Way& way = ways.emplace_back();
        for (int at = 0; at < numbers.size(); at += 2)
            way.push_back({numberOf(numbers[at + 1]), numberOf(numbers[at])});
    }
    return ways;
}
}  // namespace

bool areNeighbours(Cell a, Cell b) { return std::abs(a.x - b.x) + std::abs(a.y - b.y) == 1; }

Json waysAsJson(const std::vector<Way>& ways) {
    std::vector<Json> lists;
    for (const Way& way : ways) {
        Json& numbers = lists.emplace_back();
        for (Cell cell : way) {
            numbers.add(cell.y);
            numbers.add(cell.x);
        }
    }
    return jsonList(lists);
}

std::string LinePuzzleGame_LevelData::Id() const {
    const size_t feed = LevelFileText.find('\n');
    return feed == std::string::npos ? "" : LevelFileText.substr(0, feed);
}

// If the parsing throws, `content` stays unset and the next call tries again. A text without a
// line feed gives an empty board, which is kept like any other.
auto LinePuzzleGame_LevelData::parsed() const -> const Content& {
    if (content) return *content;
    const size_t feed = LevelFileText.find('\n');
    if (feed == std::string::npos) return content.emplace(Content{});

    const Json board = Json::parse(LevelFileText.substr(feed + 1));
    Content level{{numberOf(board["cols"]), numberOf(board["rows"])}, waysIn(board["line_coords"])};
    for (Cell cell : level.gridCells.cells())
        level.gridCells[cell] = numberOf(board["cells"][cell.y][cell.x]);
    return content.emplace(std::move(level));
}

bool LinePuzzleGame_LevelData::takesLine(Cell cell) const {
    return GridCells().contains(cell) && GridCells()[cell] == openCell &&
           std::ranges::none_of(LinePositions(),
                                [&](const Way& way) { return way.front() == cell || way.back() == cell; });
}

// ---- A board that was left

LevelSaveData::LevelSaveData(const Json& saved)
    : placedLineSegments(waysIn(saved["placed_line_segments"])),
      numMoves(std::max(numberOf(saved["num_moves"]), 0)) {
    for (const Json& hint : saved["hints"].items()) hintLineIndices.push_back(numberOf(hint));
}

Json LevelSaveData::Save() const {
    Json saved;
    saved.set("placed_line_segments", waysAsJson(placedLineSegments));
    saved.set("num_moves", numMoves);
    saved.set("hints", jsonList(hintLineIndices));
    return saved;
}

// Each line has its own dots, and runs from the first of them over free cells that no other one takes.
bool LevelSaveData::fits(const PackLevel& packLevel) const {
    // The cast is unchecked: the caller has to pass a level of this game.
    const auto& level = static_cast<const LinePuzzleGame_LevelData&>(packLevel);
    if (int(placedLineSegments.size()) != level.lineCount()) return false;
    std::set<Cell> taken;
    for (int index = 0; const Way& way : placedLineSegments) {
        const Way& solution = level.LinePositions()[index++];
        // A line may have been drawn from either dot, so the pair is compared without its order.
        if (std::minmax(way.front(), way.back()) != std::minmax(solution.front(), solution.back()))
            return false;
        // The step onto the last dot is not tested, as an unfinished path may stop anywhere.
        // `taken` is shared by all lines, so a cell used twice fails, even within one line.
        for (size_t at = 1; at + 1 < way.size(); at++)
            if (!level.takesLine(way[at]) || !areNeighbours(way[at - 1], way[at]) ||
                !taken.insert(way[at]).second)
                return false;
    }
    return std::ranges::all_of(hintLineIndices,
                               [&](int index) { return index >= 0 && index < level.lineCount(); });
}

}  // namespace block_templates::dot_connect
