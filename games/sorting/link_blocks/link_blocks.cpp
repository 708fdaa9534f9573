/*
 * Chooses a level's board, builds its cells and reports what lies in them. When the game starts,
 * startBoard shows the template that fits the level; the first showing makes the group copy its
 * cells, and only then is the block manager called, with an empty line, to begin on the new board.
 */
#include "games/sorting/link_blocks/link_blocks.h"

#include "engine/draw/camera.h"
#include "engine/physics/search3d.h"
#include "games/sorting/link_blocks/blocks.h"
#include "games/sorting/link_blocks/boosters.h"
#include "games/sorting/sorting_kit/managers.h"

namespace sorting::link_blocks {
namespace {
constexpr float cameraSizes[] = {4.6f, 6, 6.6f, 6.6f, 7, 7};  // by the board's size
constexpr float crateRim = 0.45f;
constexpr float aboveEntry = 1.2f;  // new blocks appear there, behind the awning
constexpr float awningHeight = 1.5f;
}  // namespace

// A block that the scene has put here joins the board.
void FruitTowerGrid::started() {
    if (MyBlock) return;
    // All layers are searched, so the name is what tells a block from other colliders here.
    for (auto& collider : collidersInBox(object().position(), Vec3(0.5f), Quat(1, 0, 0, 0), {.layers = ~0u}))
        if (collider->object().name == "Block") {
            MyBlock = collider->get<FruitTowerBlock>();
            MyBlock->MyGrid = *this;
        }
}

// While the bomb booster is on, line input takes no blocks, so the press is free to choose a
// colour here.
void FruitTowerGrid::pointerDown(const Pointer&) {
    if (FruitTowerBoosterManager::Instance()->ColorBombBooster && MyBlock && !MyBlock->isDestroyed)
        FruitTowerBlockManager::Instance()->ExplodeBlocksWithThisColor(MyBlock->MyBlockColor);
}

void FruitTowerGridGroup::created() {
    const CellLayout layout{GetGridSize(size), {1, -1}};
    MyGrids.resize(layout.board.columns);
    for (Cell place : layout.board.cells()) {
        const Vec2 spot = layout.place(place);
        Ref<FruitTowerGrid> grid = copy(cell, &object());
        grid->object().setLocalPosition({spot.x, 0, spot.y});
        grid->ColumnIdx = place.x;
        // Relies on cells() giving each column's rows from 0 up, because at() uses the row as the
        // index.
        MyGrids[place.x].Grids.push_back(grid);
        if (place.y == 0) SpawnPoints.push_back(grid->object().position() + Vec3(0, 0, aboveEntry));
    }
    const Vec2 inside(layout.board.columns, layout.board.rows);
    crate->size = inside + 2 * crateRim;
    awning->size = {inside.x + 2, awningHeight};
    // For 5 by 5 the centre is at 3.25 and the height 1.5, so the awning covers 2.5 to 4 and
    // begins where the cells end.
    awning->object().setLocalPosition({0, 0, (inside.y + awningHeight) / 2});
}

Fruits FruitTowerGridGroup::fruits() const {
    Fruits seen(GetGridSize(size).columns, GetGridSize(size).rows);
    for (Cell place : seen.cells())
        if (Ref<FruitTowerBlock> block = at(place).MyBlock; block && block->free())
            seen[place] = block->MyBlockColor;
    return seen;
}

// Asks only whether each cell has a block. One that is not free fills its cell here, though
// fruits() leaves it out.
bool FruitTowerGridGroup::hasGap() const {
    return std::ranges::any_of(GetGridSize(size).cells(), [&](Cell place) { return !at(place).MyBlock; });
}

const FruitTowerLevelProperties& FruitTowerGameController::currentLevel() const {
    return LevelManager::Instance()->CurrentLevel(*levels);
}

void FruitTowerGameController::created() {
    Manager::created();
    GameManager::Instance()->OnGameStart.add(*this, [this] { startBoard(); });
}

void FruitTowerGameController::startBoard() {
    const size_t size = size_t(currentLevel().GridSize);
    for (auto& group : GridTemplates) group->object().setOn(false);
    CurrentGridGroup = GridTemplates.at(size);
    CurrentGridGroup->object().setOn(true);
    // A size beyond the table leaves the camera as it was; one without a template has already
    // thrown in at().
    if (size < std::size(cameraSizes)) mainCamera()->size = cameraSizes[size];
    FruitTowerBlockManager::Instance()->PopTheBlocksEnum({});
}

}  // namespace sorting::link_blocks
