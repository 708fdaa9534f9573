#include "games/match/triple_merge/farm.h"

#include "engine/base/random.h"
#include "engine/base/text.h"

namespace match::triple_merge {
namespace {
constexpr size_t smallestGroup = 3;
constexpr int pointsEach = 100;  // times the level
constexpr int firstItems = 6, highestFirstLevel = 3;
constexpr Cell aboveBelowLeftRight[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}};
constexpr int mergingCodes[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, Code::bucket, Code::milk};

// By the closed sides as four bits: above, below, left, right.
constexpr BorderPiece sidePieces[] = {{0, 0},  {13, 180}, {13, 0},   {11, 0}, {16, -90}, {2, -90},
                                      {5, 0},  {6, 90},   {13, -90}, {2, 0},  {7, 0},    {6, -90},
                                      {14, 0}, {1, 0},    {6, 0},    {3, 0}};
constexpr std::pair<Cell, BorderPiece> cornerPieces[] = {
    {{-1, -1}, {111, 0}}, {{1, -1}, {112, 0}}, {{-1, 1}, {111, 90}}, {{1, 1}, {112, -90}}};

Cell storedCell(int number) { return {number / Farm::side, number % Farm::side}; }
}  // namespace

std::optional<Farm> Farm::fromText(const std::string& text) {
    const std::vector<std::string> parts = split(text, "_");
    if (parts.size() < side * side) return {};
    Farm farm;
    for (int i = 0; i < side * side; i++) {
        const std::optional<int> code = parseInt(parts[i]);
        if (!code || (*code != Code::empty && !Code::canLie(*code))) return {};
        farm.MapData[storedCell(i)] = *code;
    }
    // A full board is never stored, and nothing could be placed on it.
    return farm.isFull() ? std::nullopt : std::optional(farm);
}

std::string Farm::text() const {
    std::string text;
    for (int i = 0; i < side * side; i++) text += std::to_string(MapData[storedCell(i)]) + "_";
    return text;
}

std::vector<Cell> Farm::cellsWith(int code) const {
    return MapData.findAll([code](int there) { return there == code; });
}

void Farm::CreateJews() {
    for (Cell cell : pickDistinct(MapData.cells(), firstItems))
        MapData[cell] = randomInt(1, highestFirstLevel + 1);
}

int Farm::GetRnd() const {
    const int drawn = randomInt(1, 100);
    if (drawn < 30 || drawn > 63) return 1;
    if (drawn < 50) return 2;
    if (drawn == 63) return pick({Code::wildcard, Code::bomb});
    if (drawn >= 60) return randomInt(3, 6);
    for (size_t cows = cellsWith(Code::cow).size(); cows > 0; cows--)
        if (randomInt(0, 3) == 0) return 1;
    return Code::cow;
}

std::vector<Cell> Farm::groupAround(Cell cell, int code) const {
    auto group = flood(
        MapData, {cell}, [&](Cell next) { return MapData[next] == code; }, aboveBelowLeftRight);
    group.erase(group.begin());
    return group;
}

Merge Farm::CheckCombine(Cell cell, int code) const {
    Merge merge{cell};
    if (code == Code::wildcard) {
        for (int tier : mergingCodes)
            if ((merge = CheckCombine(cell, tier))) break;
        return merge;
    }
    for (int tier = code; std::ranges::count(mergingCodes, tier); tier++) {
        const std::vector<Cell> others = groupAround(cell, tier);
        if (others.size() + 1 < smallestGroup) break;
        merge.joined.insert(merge.joined.end(), others.begin(), others.end());
        merge.score +=
            int(others.size() + 1) * (tier < Code::bucket ? tier : tier - Code::bucket + 1) * pointsEach;
        merge.result = tier + 1;
    }
    return merge;
}

void Farm::CombineJews(const Merge& merge) {
    for (Cell cell : merge.joined) MapData[cell] = Code::empty;
    MapData[merge.at] = merge.result;
}

std::vector<Cell> Farm::freeAround(Cell cell) const {
    std::vector<Cell> free = MapData.neighbours(cell);
    std::erase_if(free, [this](Cell next) { return MapData[next] != Code::empty; });
    return free;
}

std::vector<Cell> Farm::trappedHerd(Cell cow) const {
    if (MapData[cow] != Code::cow) return {};
    std::vector<Cell> herd = groupAround(cow, Code::cow);
    herd.push_back(cow);
    if (std::ranges::any_of(herd, [this](Cell cell) { return !freeAround(cell).empty(); })) return {};
    return herd;
}

std::optional<Cell> Farm::DetectMove(Cell cow) {
    const std::vector<Cell> free = freeAround(cow);
    if (free.empty()) return {};
    const Cell goal = pick(free);
    std::swap(MapData[cow], MapData[goal]);
    return goal;
}

std::vector<BorderPiece> Farm::borderOf(Cell cell) const {
    auto closed = [&](Cell step) {
        return !MapData.contains(cell + step) || Code::isItem(MapData[cell + step]);
    };
    std::vector<BorderPiece> pieces;
    if (Code::isItem(MapData[cell])) return pieces;
    int sides = 0;
    for (Cell step : aboveBelowLeftRight) sides = sides * 2 + closed(step);
    if (sides) pieces.push_back(sidePieces[sides]);
    for (auto [corner, piece] : cornerPieces)
        if (closed(corner) && !closed({corner.x, 0}) && !closed({0, corner.y})) pieces.push_back(piece);
    return pieces;
}

}  // namespace match::triple_merge
