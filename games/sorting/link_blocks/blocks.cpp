/*
 * Carries out what happens to the fruit after a line is released or a booster is fired.
 * PopTheBlocksEnum pops a line one by one up to its last block, which then goes off as a bomb;
 * bombs and boosters pop their blocks together through PopTheBlocksSpeed. Both ways lead to
 * restartFall(), whose routine moves blocks down the cells and lets new ones in at the top until
 * no gap is left. These routines overlap in time, so a block is marked isDestroyed at once, though
 * its object lives a moment longer.
 */
#include "games/sorting/link_blocks/blocks.h"

#include "engine/draw/particles.h"
#include "engine/physics/search3d.h"
#include "engine/world/timers.h"
#include "games/sorting/link_blocks/boosters.h"
#include "games/sorting/link_blocks/effects.h"
#include "games/sorting/link_blocks/objectives.h"
#include "games/sorting/sorting_kit/managers.h"
#include "games/sorting/sorting_kit/pool_manager.h"

namespace sorting::link_blocks {
namespace {
constexpr float chosenScale = 1.2f, scaleTime = 0.2f;
constexpr float vanishTime = 0.1f;
constexpr float chainStep = 0.05f, swellTime = 0.15f, fuseTime = 0.6f;
constexpr int shakingLine = 4;
constexpr float refillAfter = 0.2f, fallAfter = 0.15f, fallStep = 0.005f, slideTime = 0.1f;

// Finds blocks by the colliders of their cells, not by their own, so a block counts where it
// belongs even while it is still sliding there.
Blocks blocksInBox(Vec3 middle, float width, float depth) {
    Blocks found;
    for (auto& collider : collidersInBox(middle, {width, 2, depth}))
        if (auto grid = collider->get<FruitTowerGrid>(); grid && grid->MyBlock && !grid->MyBlock->isDestroyed)
            found.push_back(grid->MyBlock);
    return found;
}

void countAndSound(FruitTowerBlock& block) {
    FruitTowerObjectiveManager::Instance()->BlockIsPopable(block);
    FruitTowerAudioManager::Instance()->PlayBlockPopSound();
}

FruitTowerBooster& booster(int index) { return FruitTowerBoosterManager::Instance()->GetBooster(index); }
}  // namespace

// ---- A block

void FruitTowerBlock::Init(FruitTowerBlockColor color) {
    MyBlockColor = color;
    UpdateColor();
    // While the colour bomb is selected the blocks grow and tremble, to show that they can be
    // tapped.
    booster(colorBomb).OnBoosterSelected.add(*this, [this] { ScaleUp(); });
    booster(colorBomb).OnBoosterUnselected.add(*this, [this] { ScaleDown(); });
}

void FruitTowerBlock::UpdateColor() {
    // Leaves the skin whose place equals the colour's number: C is 2 and turns on the third.
    for (size_t i = 0; i < blockSkins.size(); i++) blockSkins[i]->setOn(i == size_t(MyBlockColor));
}

void FruitTowerBlock::slideTo(Vec3 place, float time) {
    // One slide at a time, otherwise the old tween and the new one would both move the object.
    slide.end();
    slide = moveTo(object(), place, time);
}

void FruitTowerBlock::ScaleUp() {
    if (isDestroyed || !active()) return;
    shakeMe.end();
    // Shakes the child, because the object itself is being scaled here and may also be sliding.
    shakeMe = shake(object().child(0), 0.1f, {0.02f, 0, 0.02f}).loop();
    scaleTo(object(), chosenScale, scaleTime).alone();
}

void FruitTowerBlock::ScaleDown() {
    if (isDestroyed || !active()) return;
    shakeMe.end();
    scaleTo(object(), 1, scaleTime).alone();
}

void FruitTowerBlock::ShakeMe() {
    if (isDestroyed) return;
    Sequence tremor = sequence(*this);
    for (float strength : {0.2f, 0.15f, 0.1f})
        tremor.add(shake(object().child(0), 0.1f, {strength, 0, strength}));
}

void FruitTowerBlock::DestroyMe() {
    // A line and a bomb may both reach the block before its object is gone; the second call must
    // not splash or schedule again.
    if (std::exchange(isDestroyed, true)) return;
    endTweens(object());
    shakeMe.end();
    if (auto splash =
            PoolManager::Instance()->GetObjectFromPool<Particles>("SplashFX", object().position(), {}, 1))
        splash->setColor(FruitTowerVisualManager::Instance()->GetLineColor(MyBlockColor));
    myCollider->setOn(false);
    scaleTo(object(), 0.3f, vanishTime);
    destroyAfter(object(), vanishTime);
}

bool FruitTowerBlock::GedReadyForBombArea() {
    const FruitTowerBlockManager& manager = *FruitTowerBlockManager::Instance();
    // A small bomb gets no swelling, and false tells the caller to skip the fuse.
    if (!manager.bomb().big()) return false;
    // Grows with the line: 8 blocks give size 2, so the block swells to 3 and settles at 2. Both
    // tweens take 0.3 seconds together, which fits into the fuse of 0.6.
    const float size = 1 + float(manager.curSelectedBlocksCount) / 8;
    for (auto& sprite : object().getAllBelow<Sprite>()) sprite->order += 2;  // over its neighbours
    sequence(*this).add(scaleTo(object(), 1.5f * size, swellTime)).add(scaleTo(object(), size, swellTime));
    return true;
}

void FruitTowerBlock::BombArea() {
    FruitTowerBlockManager& manager = *FruitTowerBlockManager::Instance();
    const Bomb bomb = manager.bomb();
    // Kept for ShakeThoseAround(), which reaches 2 further than the bomb.
    range = bomb.range;
    // Around its cell: while it slides it may be between two, and a small bomb would miss both.
    const Vec3 middle = MyGrid->object().position();
    // Two bars make a cross, one long in x and one long in z. A block that both reach is in the
    // list twice and so counts twice for the objectives, while its second DestroyMe() does
    // nothing. The bomb's own block is found through its cell and goes the same way.
    Blocks hit = blocksInBox(middle, range, bomb.thickness);
    for (auto& block : blocksInBox(middle, bomb.thickness, range)) hit.push_back(block);
    if (!hit.empty()) manager.PopTheBlocksSpeed(hit);

    if (manager.SuperCombo) {
        FruitTowerAudioManager::Instance()->PlaySuperComboSound();
        PoolManager::Instance()->take("SuperComboFX", middle, {}, 1);
    } else {
        FruitTowerAudioManager::Instance()->PlaySplashSound();
    }
    if (manager.curSelectedBlocksCount >= shakingLine) {
        ShakeThoseAround();
        FruitTowerVisualManager::Instance()->ShakeCamera(0.3f, 0.2f, 10);
    }
}

void FruitTowerBlock::ShakeThoseAround() {
    for (auto& block : blocksInBox(MyGrid->object().position(), range + 2, range + 2)) block->ShakeMe();
}

// ---- Popping

// Another line's bomb may take any of these blocks meanwhile.
Routine FruitTowerBlockManager::PopTheBlocksEnum(Blocks blocks) {
    // Marked for the whole line before the first wait, so that free() is false for its later
    // blocks too.
    for (auto& block : blocks) block->IsBusy = true;
    // Leaves out the last block, which its own bomb takes. Written as i + 1 < size because size -
    // 1 would wrap round on an empty line.
    for (size_t i = 0; i + 1 < blocks.size(); i++) {
        if (Ref<FruitTowerBlock> block = blocks[i]; block && !block->isDestroyed) {
            countAndSound(*block);
            if (blocks[i + 1]) block->slideTo(blocks[i + 1]->object().position(), chainStep);
            block->after(chainStep, "DestroyMe");  // even if a fall takes over its slide
        }
        co_await seconds(chainStep);
    }
    // The fall begins before the fuse has burnt down, so a big bomb may go off from a lower cell
    // than the one where the line ended. A small one fires at once, before the 0.15 seconds of
    // fallAfter are over.
    restartFall();
    if (blocks.empty() || !blocks.back()) co_return;
    if (blocks.back()->GedReadyForBombArea()) co_await seconds(fuseTime);
    // Asked again, as the block may have gone during the fuse.
    if (blocks.back()) blocks.back()->BombArea();
}

void FruitTowerBlockManager::PopTheBlocksSpeed(const Blocks& blocks) {
    for (auto& block : blocks) {
        countAndSound(*block);
        block->DestroyMe();
    }
    after(refillAfter, [this] { restartFall(); });
}

Blocks FruitTowerBlockManager::standing() const {
    Blocks blocks = findAll<FruitTowerBlock>();
    // Blocks that are still shrinking away are found as well, and would be counted a second time.
    std::erase_if(blocks, [](auto& block) { return block->isDestroyed; });
    return blocks;
}

void FruitTowerBlockManager::ExplodeBlocksWithThisColor(FruitTowerBlockColor color) {
    // Spends one of the booster; without any left, or outside play, the board stays as it is.
    if (!booster(colorBomb).UseBooster()) return;
    Blocks blocks = standing();
    std::erase_if(blocks, [&](auto& block) { return block->MyBlockColor != color; });
    PopTheBlocksSpeed(blocks);
}

void FruitTowerBlockManager::ExplodeAllBlocks() {
    if (!booster(clearAllBomb).UseBooster()) return;
    PoolManager::Instance()->take("AtomicBoosterFX", Vec3(0, 1, 0), {}, 2);
    PopTheBlocksSpeed(standing());
}

// ---- Falling

FruitTowerGridGroup& FruitTowerBlockManager::currentGridGroup() const {
    return *FruitTowerGameController::Instance()->CurrentGridGroup;
}

void FruitTowerBlockManager::SpawnNewBlock() {
    // Made at the first spawn and kept, so each column goes on from where its supply stopped.
    if (!curBlockDataColumn) curBlockDataColumn.emplace(FruitTowerGameController::Instance()->currentLevel());
    FruitTowerGridGroup& group = currentGridGroup();
    for (int column = 0; column < int(group.MyGrids.size()); column++) {
        FruitTowerGrid& entry = group.at({column, 0});
        // Row 0 is where blocks enter; a column takes a new one when that cell is free.
        if (entry.MyBlock) continue;
        Ref<FruitTowerBlock> block = copy(blockTemplate, &object());
        block->object().setPosition(group.SpawnPoints[column]);
        block->Init(curBlockDataColumn->next(column));
        SetBlockToGrid(*block, entry);
    }
}

void FruitTowerBlockManager::SetBlockToGrid(FruitTowerBlock& block, FruitTowerGrid& grid) {
    // Sets both directions of the link but does not clear the cell the block came from; the fall
    // does that itself with an exchange.
    grid.MyBlock = block;
    block.MyGrid = grid;
    block.slideTo(grid.object().position(), slideTime);
}

void FruitTowerBlockManager::restartFall() {
    // A single routine may move blocks. A pop during a fall starts it anew, including the pause of
    // fallAfter.
    falling.stop();
    falling = FallBlocksAnimation();
}

Routine FruitTowerBlockManager::FallBlocksAnimation() {
    co_await seconds(fallAfter);
    FruitTowerGridGroup& group = currentGridGroup();
    // With steps of 0.005 seconds, a frame of 1/60 second holds about three.
    double due = gameTime();  // a frame holds several steps, so a slow device fills the board as quickly
    do {
        for (auto& [cells] : group.MyGrids) {
            SpawnNewBlock();
            // Goes downwards, so a block moved from row 0 to 1 is met again at row 2 and can drop
            // through several free cells in one pass. Blocks above it follow in later passes.
            for (size_t row = 1; row < cells.size(); row++) {
                if (cells[row]->MyBlock || !cells[row - 1]->MyBlock) continue;
                SetBlockToGrid(*std::exchange(cells[row - 1]->MyBlock, {}), *cells[row]);
                due += fallStep;
                while (gameTime() < due) co_await nextFrame();
            }
        }
        co_await nextFrame();
    } while (group.hasGap());
}

}  // namespace sorting::link_blocks
