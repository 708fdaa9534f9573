#pragma once
// What a level holds, and where a tapped tile goes. Nothing here needs a screen.
#include <functional>

#include "engine/base/json.h"
#include "games/tile_templates/hex_arrows/hex_grid.h"

namespace tile_templates::hex_arrows {

enum class StrongestElementType { Empty, Tile, InteractableObject };
// clang-format off
enum class StrongestTileColor {
    Red, Orange, Yellow, LightGreen, DarkGreen, LightTurquoise, DarkTurquoise, LightBlue, Blue, Purple, Pink
};
enum class StrongestInteractableObjectType {
    None, Stopper, Rotate, Shredder, Bomb, Wall, RotatorDouble, RotatorTripple, Key
};
// clang-format on
enum class StrongestTileEffectType { None, Ice, Unknown, Chain };
using ElementType = StrongestElementType;
using ObjectType = StrongestInteractableObjectType;
using EffectType = StrongestTileEffectType;

struct StrongestInteractableObjectData {
    ObjectType type = ObjectType::None;
    Direction rotateDirection = Direction::Up;

    bool isRotator() const { return type == ObjectType::RotatorDouble || type == ObjectType::RotatorTripple; }
    bool TileCanGoThrough() const { return type != ObjectType::Wall && !isRotator(); }
    bool ShouldStopMovementHere() const;
    Direction GetOverridedDirection(Direction direction) const;
    std::vector<Cell> slotsAround(Cell rotator) const;  // clockwise: each hands on to the next
};

struct StrongestTileEffectData {
    EffectType type = EffectType::None;
    // Ice: the turns until it thaws. A hidden arrow: the moves left when it shows. A chain: its keys.
    int amount = 1;
};

struct StrongestLevelElementData {
    ElementType type = ElementType::Empty;
    StrongestTileColor tileColor = StrongestTileColor::Red;
    Direction direction = Direction::Up;
    StrongestInteractableObjectData interactableObjectData{};
    std::vector<StrongestTileEffectData> tileEffects{};
};

// A level as it is written: row 0, the nearest, comes first, with a word for each cell.
//
//     .       no floor
//     c2      a tile: its colour from a to k, its direction from 0 (up) clockwise to 5
//     c2c1i3  then its effects with their amounts: i ice, u hidden arrow, c chain
//     S X B W K   stopper, shredder, bomb, wall, key
//     R2 D2 T2    direction changer, double and triple rotator, with their directions
struct WrittenLevel {
    int moves = 30;
    std::vector<std::string> rows{};
    RECORD(moves, rows)
};

struct StrongestLevelData {
    CellBoard<StrongestLevelElementData> levelElements;
    int moves = 30;

    StrongestLevelData() = default;
    explicit StrongestLevelData(const WrittenLevel& written);  // a short row leaves its last cells empty
    WrittenLevel written() const;
};

struct StrongestLevelDatabase {
    std::vector<WrittenLevel> levels;
    RECORD(levels)

    int AmountOfLevels() const { return int(levels.size()); }
    StrongestLevelData GetLevel(int index) const { return StrongestLevelData(levels.at(index)); }
};

// ---- The way of a tapped tile

enum class StrongestPathStatus { Allowed = 1, Blocked, Stopped, Busy };
using PathStatus = StrongestPathStatus;

struct TilePath {
    PathStatus status = PathStatus::Blocked;
    std::vector<Cell> cells;  // without the start; of a tile that leaves, the last one has no floor
    bool directionOverridden = false;
};

struct CellSight {
    bool floor = false, reserved = false, tile = false;
    StrongestInteractableObjectData object{};
};

// The board on the screen and the solver's both ask here.
TilePath findPath(Cell start, Direction direction, const std::function<CellSight(Cell)>& look);

}  // namespace tile_templates::hex_arrows
