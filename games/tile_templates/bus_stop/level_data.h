#pragma once
// The levels, as levels.data has them. Row 0 is the one next to the waiting slots.
#include "engine/base/json.h"
#include "engine/world/content.h"
#include "games/kit/cell_board.h"

namespace tile_templates::bus_stop {

// clang-format off
enum class ElementType {
    Empty, Wall,
    Block_Red = 10, Block_Green, Block_Pink, Block_Blue, Block_Yellow, Block_Teal, Block_Purple,
    Spawner = 100,
};
// clang-format on
constexpr int seatsInBus = 3;

constexpr bool IsCharacterElement(ElementType type) { return int(type) >= 10 && int(type) <= 99; }
std::string_view nameOf(ElementType type);
Color colorOf(ElementType type);  // of its passengers and buses
std::optional<ElementType> typeNamed(std::string_view name);
ElementType typeOfSign(char sign);

using ElementPosition = Cell;
using BusStopElementTypeMap = CellBoard<ElementType>;

enum class Direction { Forward, Right, Back, Left };
inline constexpr Cell directionSteps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
constexpr Cell GetOffset(Direction direction) { return directionSteps[int(direction)]; }

enum class SpecialEffectType { None, Hidden };

struct ElementData {
    ElementType elementType = ElementType::Empty;
    ElementPosition elementPosition;
    SpecialEffectType specialEffectType = SpecialEffectType::None;
};

struct SpawnerData {
    ElementPosition elementPosition;
    Direction direction = Direction::Forward;
    std::vector<ElementType> spawnQueue;  // the last one comes out first
};

// A level in signs. Passengers are R G P B Y T and U (purple), small when they are hidden; # is a wall, a dot
// is free, and ^ > v < are spawners.
struct WrittenLevel {
    std::vector<std::string> map;
    std::vector<std::string> spawners;  // their queues, in the order of the map
    std::string buses;
    std::vector<Vec2> tutorial;  // the cells that the hand points at
    int coinsReward = 20;
    bool useInRandomizer = true;
    RECORD(map, spawners, buses, tutorial, coinsReward, useInRandomizer)
};

struct BusStopLevelData {
    int width = 0, height = 0;
    std::vector<ElementData> elementsData;
    std::vector<SpawnerData> spawnerData;
    std::vector<ElementPosition> tutorialSteps;
    std::vector<ElementType> busSpawnQueue;
    int coinsReward = 20;

    BusStopLevelData() = default;
    explicit BusStopLevelData(const WrittenLevel& written);

    const SpawnerData* GetExtraData(ElementPosition position) const;
    int GetBlocksAmount() const;  // on the map
    int GetSpawnersAmount() const { return int(spawnerData.size()); }
    int GetCratesAmount() const;  // hidden ones
};

struct BusStopLevelDatabase {
    std::vector<WrittenLevel> levels;
    RECORD(levels)

    BusStopLevelData GetLevel(int levelIndex) const;  // the nearest that there is
    // In order to the end of the list, and by chance after it.
    int GetRandomLevelIndex(int displayLevelNumber, int lastPlayedLevelNumber, bool replayingLevel) const;
};

}  // namespace tile_templates::bus_stop

template <>
struct FieldType<tile_templates::bus_stop::ElementType> {
    using Type = tile_templates::bus_stop::ElementType;
    static void read(Type& field, const Node& node, ContentReader& reader) {
        std::optional<Type> type = tile_templates::bus_stop::typeNamed(reader.readText(node));
        if (!type) reader.fail(node, "expected the type of an element, such as Block_Red");
        field = *type;
    }
    static void copy(Type& to, const Type& from, const CopyMap&) { to = from; }
};
