#include "games/tile_templates/bus_stop/level_data.h"

namespace tile_templates::bus_stop {
namespace {
constexpr std::string_view spawnerSigns = "^>v<";  // by direction

struct Kind {
    ElementType type;
    std::string_view name;
    char sign;
    unsigned color = 0xFFFFFF;
};
// Neighbouring hues differ in brightness too, for children who see colours badly.
constexpr Kind kinds[] = {
    {ElementType::Empty, "Empty", '.'},
    {ElementType::Wall, "Wall", '#'},
    {ElementType::Block_Red, "Block_Red", 'R', 0xF23A2E},
    {ElementType::Block_Green, "Block_Green", 'G', 0x2FAE36},
    {ElementType::Block_Pink, "Block_Pink", 'P', 0xFF9FD6},
    {ElementType::Block_Blue, "Block_Blue", 'B', 0x2A66F5},
    {ElementType::Block_Yellow, "Block_Yellow", 'Y', 0xFFD91F},
    {ElementType::Block_Teal, "Block_Teal", 'T', 0x3DF0E6},
    {ElementType::Block_Purple, "Block_Purple", 'U', 0xA23FE0},
    {ElementType::Spawner, "Spawner", '^'},
};

const Kind& kindOf(ElementType type) { return *std::ranges::find(kinds, type, &Kind::type); }

std::vector<ElementType> typesOf(const std::string& signs) {
    std::vector<ElementType> types;
    for (char sign : signs) types.push_back(typeOfSign(sign));
    return types;
}
}  // namespace

std::string_view nameOf(ElementType type) { return kindOf(type).name; }
Color colorOf(ElementType type) { return Color::hex(kindOf(type).color); }

std::optional<ElementType> typeNamed(std::string_view name) {
    auto found = std::ranges::find(kinds, name, &Kind::name);
    return found == std::end(kinds) ? std::nullopt : std::optional(found->type);
}

ElementType typeOfSign(char sign) {
    if (spawnerSigns.find(sign) != spawnerSigns.npos) return ElementType::Spawner;
    auto found = std::ranges::find(kinds, std::toupper(sign), &Kind::sign);
    if (found == std::end(kinds))
        throw std::invalid_argument(formatText("no element has the sign {0}", sign));
    return found->type;
}

BusStopLevelData::BusStopLevelData(const WrittenLevel& written)
    : width(int(written.map.at(0).size())),
      height(int(written.map.size())),
      busSpawnQueue(typesOf(written.buses)),
      coinsReward(written.coinsReward) {
    for (Cell cell : CellBounds{width, height}.cells()) {
        const char sign = written.map[cell.y].at(cell.x);
        const ElementType type = typeOfSign(sign);
        const bool hidden = IsCharacterElement(type) && std::islower(sign);
        if (type != ElementType::Empty)
            elementsData.push_back(
                {type, cell, hidden ? SpecialEffectType::Hidden : SpecialEffectType::None});
        if (type == ElementType::Spawner)
            spawnerData.push_back(
                {cell, Direction(spawnerSigns.find(sign)), typesOf(written.spawners.at(spawnerData.size()))});
    }
    for (Vec2 step : written.tutorial) tutorialSteps.push_back({int(step.x), int(step.y)});
}

const SpawnerData* BusStopLevelData::GetExtraData(ElementPosition position) const {
    auto found = std::ranges::find(spawnerData, position, &SpawnerData::elementPosition);
    return found == spawnerData.end() ? nullptr : &*found;
}

int BusStopLevelData::GetBlocksAmount() const {
    return int(std::ranges::count_if(elementsData, IsCharacterElement, &ElementData::elementType));
}

int BusStopLevelData::GetCratesAmount() const {
    return int(std::ranges::count(elementsData, SpecialEffectType::Hidden, &ElementData::specialEffectType));
}

BusStopLevelData BusStopLevelDatabase::GetLevel(int levelIndex) const {
    return BusStopLevelData(levels.at(std::clamp(levelIndex, 0, int(levels.size()) - 1)));
}

int BusStopLevelDatabase::GetRandomLevelIndex(int displayLevelNumber, int lastPlayedLevelNumber,
                                              bool replayingLevel) const {
    const int count = int(levels.size());
    if (displayLevelNumber >= 0 && displayLevelNumber < count) return displayLevelNumber;
    if (replayingLevel) return lastPlayedLevelNumber;
    std::vector<int> candidates;
    for (int i = 0; i < count; i++)
        if (levels[i].useInRandomizer || i == lastPlayedLevelNumber) candidates.push_back(i);
    return candidates.empty() ? count - 1 : pick(candidates);
}

}  // namespace tile_templates::bus_stop
