#pragma once
// The fruit: how it comes in, falls, and pops.
#include "engine/physics/collider3d.h"
#include "engine/world/tween.h"
#include "games/sorting/link_blocks/link_blocks.h"

namespace sorting::link_blocks {

class FruitTowerBlock : public Component {
public:
    std::vector<Ref<Object>> blockSkins;  // one for each colour
    Ref<BoxCollider3D> myCollider;
    FruitTowerBlockColor MyBlockColor = FruitTowerBlockColor::A;
    Ref<FruitTowerGrid> MyGrid;
    bool isDestroyed = false;
    bool IsBusy = false;  // its line is being popped

    bool free() const { return !IsBusy && !isDestroyed; }
    void Init(FruitTowerBlockColor color);
    void UpdateColor();
    void slideTo(Vec3 place, float time);
    void ScaleUp();
    void ScaleDown();
    void ShakeMe();
    void DestroyMe();

    // As the last one of a line.
    bool GedReadyForBombArea();
    void BombArea();

    void started() override { UpdateColor(); }
    FIELDS(blockSkins, myCollider, MyBlockColor, DestroyMe)

private:
    void ShakeThoseAround();

    Tween shakeMe, slide;
    float range = 0;
};
using Blocks = std::vector<Ref<FruitTowerBlock>>;

class FruitTowerBlockManager : public Manager<FruitTowerBlockManager> {
public:
    Ref<FruitTowerBlock> blockTemplate;
    // Of the line that was released last.
    bool SuperCombo = false;
    int curSelectedBlocksCount = 0;

    Bomb bomb() const { return bombFor(curSelectedBlocksCount, SuperCombo); }
    Routine PopTheBlocksEnum(Blocks blocks);       // a line: one after the other, then the bomb
    void PopTheBlocksSpeed(const Blocks& blocks);  // all at once

    void ExplodeBlocksWithThisColor(FruitTowerBlockColor color);
    void ExplodeAllBlocks();

    FIELDS(blockTemplate, ExplodeAllBlocks)

private:
    FruitTowerGridGroup& currentGridGroup() const;
    Blocks standing() const;
    void SpawnNewBlock();
    void SetBlockToGrid(FruitTowerBlock& block, FruitTowerGrid& grid);
    void restartFall();
    Routine FallBlocksAnimation();

    Routine falling;
    std::optional<Supply> curBlockDataColumn;
};

}  // namespace sorting::link_blocks
