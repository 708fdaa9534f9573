#pragma once
// Link blocks: the child draws lines through fruit of one kind, until enough of what is wanted has popped.
// Here are the cells and the choice of a level's board. It lies flat, and the camera looks down on it.
#include "engine/draw/sprite.h"
#include "engine/world/content.h"
#include "games/sorting/link_blocks/rules.h"
#include "games/sorting/sorting_kit/manager.h"

namespace sorting::link_blocks {

class FruitTowerBlock;

class FruitTowerGrid : public Component {
public:
    int ColumnIdx = 0;
    Ref<FruitTowerBlock> MyBlock;

    void started() override;
    void pointerDown(const Pointer&) override;
    FIELDS()
};

// One of the six boards: a fruit stall that lays out its cells when it is first shown.
class FruitTowerGridGroup : public Component {
public:
    struct GridColumn {
        std::vector<Ref<FruitTowerGrid>> Grids;  // from the entry cell downward
    };
    std::vector<GridColumn> MyGrids;
    std::vector<Vec3> SpawnPoints;

    FruitTowerGridSize size = FruitTowerGridSize::x3_3;
    Ref<FruitTowerGrid> cell;
    Ref<Sprite> crate, awning;

    FruitTowerGrid& at(Cell place) const { return *MyGrids.at(place.x).Grids.at(place.y); }
    Fruits fruits() const;  // those that a line may take now
    bool hasGap() const;

    void created() override;
    FIELDS(size, cell, crate, awning)
};

class FruitTowerGameController : public Manager<FruitTowerGameController> {
public:
    Data<Levels> levels;
    std::vector<Ref<FruitTowerGridGroup>> GridTemplates;  // in the order of the sizes
    Ref<FruitTowerGridGroup> CurrentGridGroup;

    const FruitTowerLevelProperties& currentLevel() const;

    void created() override;
    FIELDS(levels, GridTemplates)

private:
    void startBoard();
};

}  // namespace sorting::link_blocks
