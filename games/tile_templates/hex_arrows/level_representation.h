#pragma once
// The level on the screen: its floor, tiles and board objects, each in a grid and a list.
#include "games/tile_templates/hex_arrows/board_objects.h"
#include "games/tile_templates/hex_arrows/effects.h"

namespace tile_templates::hex_arrows {

// The floor of one cell, and the only thing on the board that takes a tap.
class StrongestPlatformBehavior : public Component {
public:
    Ref<Model> rendererRef;
    Cell Position;
    bool IsBusy = false;  // a tile is on its way to stop here

    void created() override { defaultColor = rendererRef->own().color; }
    void DoColorAnimation(Color color);
    void OnDestructed() { endTweens(*this); }
    FIELDS(rendererRef)

private:
    Color defaultColor;
};
using Platform = StrongestPlatformBehavior;

// What levels are made of.
struct StrongestTilesVisualsData {
    struct EffectSource {
        EffectType type = EffectType::None;
        Ref<Effect> behavior;
        RECORD(type, behavior)
    };
    struct ObjectSource {
        ObjectType type = ObjectType::None;
        Ref<BoardObject> behavior;
        RECORD(type, behavior)
    };
    Ref<Platform> platform;
    Ref<Tile> tile;
    std::vector<StrongestTileColorData> colors;
    std::vector<EffectSource> effects;
    std::vector<ObjectSource> interactableObjects;
    RECORD(platform, tile, colors, effects, interactableObjects)
};

class StrongestLevelRepresentation {
public:
    StrongestLevelData LevelData;
    Ref<Object> LevelTransform;
    StrongestSpatialGrid<Ref<Tile>> TilesGrid;
    StrongestSpatialGrid<Ref<BoardObject>> InteractablesGrid;
    StrongestSpatialGrid<Ref<Platform>> PlatformsGrid;
    std::vector<Ref<Tile>> Tiles;  // also those that travel, and are in no cell
    Bounds LevelBounds;            // of the cells' middles

    void SpawnLevel(const StrongestLevelData& level, const StrongestTilesVisualsData& visualsData);
    bool LevelCleared() const { return Tiles.empty(); }
    TilePath IsMovementAllowed(Cell start, Direction direction) const;
    void OnTileDestructed(Tile& tile);

    // Tells the active effects of all tiles.
    template <class Hook, class... Values>
    void tellEffects(Hook hook, Values&&... values) const {
        for (auto& tile : Tiles)
            for (auto& effect : tile->activeEffects()) (*effect.*hook)(values...);
    }

private:
    void SpawnPlatform(Cell cell, const StrongestTilesVisualsData& visualsData);
    void SpawnTile(Cell cell, const StrongestTilesVisualsData& visualsData);
    void SpawnInteractiveObjects(Cell cell, const StrongestTilesVisualsData& visualsData);
};

}  // namespace tile_templates::hex_arrows
