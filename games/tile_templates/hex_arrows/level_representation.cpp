#include "games/tile_templates/hex_arrows/level_representation.h"

namespace tile_templates::hex_arrows {
namespace {
constexpr float flashTime = 0.6f;

template <class Entry, class Type>
const Entry* firstOf(const std::vector<Entry>& entries, Type type) {
    auto found = std::ranges::find(entries, type, &Entry::type);
    return found == entries.end() ? nullptr : &*found;
}

template <class T>
Ref<T> spawn(const Ref<T>& source, Object& parent, Vec3 position) {
    return copy(source, position, Quat(1, 0, 0, 0), Ref<Object>(parent));
}
}  // namespace

void Platform::DoColorAnimation(Color color) {
    rendererRef->own().color = color;
    count(*this, 0, 1, flashTime, [this, color](float part) {
        rendererRef->own().color = mix(color, defaultColor, part);
    }).ease(Ease::InOutSine);
}

void StrongestLevelRepresentation::SpawnLevel(const StrongestLevelData& level,
                                              const StrongestTilesVisualsData& visualsData) {
    const auto& elements = level.levelElements;
    *this = {.LevelData = level,
             .LevelTransform = makeObject("[LEVEL]"),
             .TilesGrid = {elements.columns, elements.rows},
             .InteractablesGrid = {elements.columns, elements.rows},
             .PlatformsGrid = {elements.columns, elements.rows},
             .Tiles = {},
             .LevelBounds = {}};
    for (Cell cell : elements.cells()) {
        if (elements[cell].type == ElementType::Empty) continue;
        LevelBounds.add(GetPosition(cell));
        SpawnPlatform(cell, visualsData);
        if (elements[cell].type == ElementType::Tile) SpawnTile(cell, visualsData);
        else SpawnInteractiveObjects(cell, visualsData);
    }
}

void StrongestLevelRepresentation::SpawnPlatform(Cell cell, const StrongestTilesVisualsData& visualsData) {
    auto platform =
        spawn(visualsData.platform, *LevelTransform, GetPosition(cell) + Vec3(0, PLATFORM_Y_POSITION, 0));
    platform->Position = cell;
    PlatformsGrid.Set(cell, platform);
}

void StrongestLevelRepresentation::SpawnTile(Cell cell, const StrongestTilesVisualsData& visualsData) {
    const StrongestLevelElementData& element = LevelData.levelElements[cell];
    Ref<Tile> tile = spawn(visualsData.tile, *LevelTransform, GetPosition(cell));
    tile->Init(cell, element.direction);
    if (auto color = firstOf(visualsData.colors, element.tileColor)) tile->SetColor(*color);
    for (const StrongestTileEffectData& effect : element.tileEffects)
        if (auto source = firstOf(visualsData.effects, effect.type))
            source->behavior->ApplyEffect(*tile, effect);
    Tiles.push_back(tile);
    TilesGrid.Set(cell, tile);
}

void StrongestLevelRepresentation::SpawnInteractiveObjects(Cell cell,
                                                           const StrongestTilesVisualsData& visualsData) {
    const StrongestInteractableObjectData& data = LevelData.levelElements[cell].interactableObjectData;
    auto source = firstOf(visualsData.interactableObjects, data.type);
    if (!source) return;
    Ref<BoardObject> made = spawn(source->behavior, *LevelTransform, GetPosition(cell));
    made->Init(data, cell);
    InteractablesGrid.Set(cell, made);
}

TilePath StrongestLevelRepresentation::IsMovementAllowed(Cell start, Direction direction) const {
    return findPath(start, direction, [this](Cell cell) {
        Ref<Platform> platform = PlatformsGrid.Get(cell);
        if (!platform) return CellSight();
        CellSight sight{.floor = true, .reserved = platform->IsBusy, .tile = TilesGrid.Has(cell)};
        if (Ref<BoardObject> there = InteractablesGrid.Get(cell)) sight.object = there->data;
        return sight;
    });
}

void StrongestLevelRepresentation::OnTileDestructed(Tile& tile) {
    // Another may stand by now where a travelling one set off.
    if (TilesGrid.Get(tile.MatrixPosition) == &tile) TilesGrid.Remove(tile.MatrixPosition);
    std::erase(Tiles, Ref(tile));
}

}  // namespace tile_templates::hex_arrows
