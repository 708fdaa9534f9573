#include "games/tile_templates/hex_arrows/level_data.h"

#include <sstream>

namespace tile_templates::hex_arrows {
namespace {
constexpr int longestPath = 100;  // direction changers may form a loop
constexpr std::string_view objectSigns = ".SRXBWDTK", effectSigns = ".iuc";  // in the order of their kinds

StrongestLevelElementData readElement(const std::string& word) {
    StrongestLevelElementData element;
    std::istringstream text(word);
    char sign = 0;
    int number = 0;
    text >> sign >> number;
    const Direction direction = Hex::clockwise(Direction::Up, number);
    if (sign == '.') return element;
    if (const size_t kind = objectSigns.find(sign); kind != objectSigns.npos)
        return {.type = ElementType::InteractableObject,
                .interactableObjectData = {ObjectType(kind), direction}};

    element = {
        .type = ElementType::Tile, .tileColor = StrongestTileColor(sign - 'a'), .direction = direction};
    while (text >> sign >> number)
        if (const size_t kind = effectSigns.find(sign); kind != effectSigns.npos)
            element.tileEffects.push_back({EffectType(kind), number});
    return element;
}

std::string wordOf(const StrongestLevelElementData& element) {
    if (element.type != ElementType::Tile) {
        const StrongestInteractableObjectData& object = element.interactableObjectData;
        const bool points = object.isRotator() || object.type == ObjectType::Rotate;
        return objectSigns[int(object.type)] + (points ? std::to_string(int(object.rotateDirection)) : "");
    }
    std::string word = char('a' + int(element.tileColor)) + std::to_string(int(element.direction));
    for (auto& effect : element.tileEffects)
        word += effectSigns[int(effect.type)] + std::to_string(effect.amount);
    return word;
}
}  // namespace

bool StrongestInteractableObjectData::ShouldStopMovementHere() const {
    return type == ObjectType::Stopper || type == ObjectType::Shredder || type == ObjectType::Bomb;
}

Direction StrongestInteractableObjectData::GetOverridedDirection(Direction direction) const {
    return type == ObjectType::Rotate ? rotateDirection : direction;
}

std::vector<Cell> StrongestInteractableObjectData::slotsAround(Cell rotator) const {
    std::vector<Cell> slots;
    const int apart = type == ObjectType::RotatorDouble ? 3 : 2;
    for (int turn = 0; turn < directionCount; turn += apart)
        slots.push_back(Hex::Step(rotator, Hex::clockwise(rotateDirection, turn)));
    return slots;
}

StrongestLevelData::StrongestLevelData(const WrittenLevel& written) : moves(written.moves) {
    std::vector<std::vector<std::string>> words;
    size_t width = 0;
    for (const std::string& row : written.rows) {
        std::istringstream text(row);
        words.emplace_back();
        for (std::string word; text >> word;) words.back().push_back(word);
        width = std::max(width, words.back().size());
    }
    levelElements = {int(width), int(words.size())};
    for (Cell cell : levelElements.cells())
        if (cell.x < int(words[cell.y].size())) levelElements[cell] = readElement(words[cell.y][cell.x]);
}

WrittenLevel StrongestLevelData::written() const {
    WrittenLevel level{moves, std::vector<std::string>(levelElements.rows)};
    for (Cell cell : levelElements.cells())
        level.rows[cell.y] += (cell.x ? " " : "") + wordOf(levelElements[cell]);
    return level;
}

TilePath findPath(Cell start, Direction direction, const std::function<CellSight(Cell)>& look) {
    TilePath path;
    auto ended = [&](PathStatus status) {
        path.status = status;
        return path;
    };
    for (Cell at = start; path.cells.size() < longestPath;) {
        at = Hex::Step(at, direction);
        const CellSight next = look(at);
        if (next.reserved) return ended(PathStatus::Busy);
        if ((next.tile && at != start) || !next.object.TileCanGoThrough()) break;
        path.cells.push_back(at);
        if (!next.floor) return ended(PathStatus::Allowed);
        if (next.object.ShouldStopMovementHere()) return ended(PathStatus::Stopped);
        const Direction onward = next.object.GetOverridedDirection(direction);
        path.directionOverridden |= onward != direction;
        direction = onward;
    }
    return ended(PathStatus::Blocked);
}

}  // namespace tile_templates::hex_arrows
