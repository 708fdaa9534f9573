/*
 * Turns a held pointer into a line over blocks of one colour. Each frame drops destroyed blocks,
 * redraws the line, and then either offers it the cell under the pointer or releases it. A release
 * that pops spends a move and passes the blocks to the block manager; any other only shrinks them
 * back. The selected blocks are the state these steps share, and the drawn points are rebuilt from
 * them. The tutorial swaps its overlay with the objects it hides.
 */
#include "games/sorting/link_blocks/line_input.h"

#include "core/state/local_prefs.h"
#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/physics/search3d.h"
#include "games/sorting/link_blocks/boosters.h"
#include "games/sorting/link_blocks/effects.h"
#include "games/sorting/link_blocks/objectives.h"
#include "games/sorting/sorting_kit/managers.h"

namespace sorting::link_blocks {
namespace {
constexpr float rayLength = 20;
constexpr float neighbourDistance = 1.5f;  // diagonal ones too
constexpr float lineHeight = 0.25f, clearStep = 0.05f;
constexpr const char* tutorialKey = "FruitTowerTutorial";

Ref<FruitTowerGrid> cellAt(Vec2 point) {
    const std::optional<CastHit3D> hit = castRay(mainCamera()->ray(point), rayLength);
    return hit ? hit->object().get<FruitTowerGrid>() : Ref<FruitTowerGrid>();
}
}  // namespace

void FruitTowerInputController::frame() { CheckInput(); }

void FruitTowerInputController::CheckInput() {
    // Read before the clean-up below: if every block of the line has just been destroyed, the line
    // must still be redrawn, now with no points.
    const bool drawing = !curSelectedBlocks.empty();
    if (std::erase_if(curSelectedBlocks, [](auto& block) { return !block || block->isDestroyed; }))
        FruitTowerObjectiveManager::Instance()->UpdateSuperComboBar(int(curSelectedBlocks.size()));
    if (drawing) UpdateLine();  // its blocks may be falling

    const bool allowed =
        GameManager::Instance()->IsPlaying() && !FruitTowerBoosterManager::Instance()->ColorBombBooster;
    if (allowed && input.pointer.held) {
        if (Ref<FruitTowerGrid> cell = cellAt(input.pointer.position)) passOver(*cell);
    } else if (drawing) {
        // When play stops or the bomb booster comes on in mid-line, allowed is false, so the line
        // is dropped without costing a move.
        release(allowed && input.pointer.up && curSelectedBlocks.size() >= shortestLine);
    }
}

void FruitTowerInputController::passOver(FruitTowerGrid& cell) {
    if (!cell.MyBlock || !cell.MyBlock->free()) return;
    if (continuesLine(cell)) {
        AddBlockToList(cell);
    } else if (curSelectedBlocks.size() >= 2 && cell.MyBlock == curSelectedBlocks.end()[-2]) {
        // A block already in the line can't continue it, so going back to the one before the last
        // ends up here and takes the last one off.
        curSelectedBlocks.back()->ScaleDown();
        curSelectedBlocks.pop_back();
        lineChanged();
    }
}

bool FruitTowerInputController::continuesLine(FruitTowerGrid& cell) const {
    if (curSelectedBlocks.empty()) return true;
    const FruitTowerGrid& lastGrid = *curSelectedBlocks.back()->MyGrid;
    // Cells lie one unit apart, so a diagonal neighbour at about 1.41 passes and a cell two away
    // does not.
    return glm::distance(lastGrid.object().position(), cell.object().position()) < neighbourDistance &&
           cell.MyBlock->MyBlockColor == curSelectedBlocks[0]->MyBlockColor &&
           !std::ranges::count(curSelectedBlocks, cell.MyBlock);
}

void FruitTowerInputController::AddBlockToList(FruitTowerGrid& cell) {
    if (curSelectedBlocks.empty()) {
        // The previous line may still be vanishing, and its routine would eat points from the
        // front of the new one.
        clearing.stop();
        const FruitTowerVisualManager& visuals = *FruitTowerVisualManager::Instance();
        line->color = visuals.GetLineColor(cell.MyBlock->MyBlockColor);
        FruitTowerObjectiveManager::Instance()->UpdateSuperComboBarSprite(
            visuals.GetBlockSprite(cell.MyBlock->MyBlockColor));
    }
    curSelectedBlocks.push_back(cell.MyBlock);
    cell.MyBlock->ScaleUp();
    lineChanged();
}

void FruitTowerInputController::lineChanged() {
    const int count = int(curSelectedBlocks.size());
    UpdateLine();
    FruitTowerObjectiveManager::Instance()->UpdateSuperComboBar(count);
    FruitTowerAudioManager::Instance()->PlayPopMallet(count - 1);
}

void FruitTowerInputController::release(bool pops) {
    const Blocks blocks = std::exchange(curSelectedBlocks, {});  // the next press begins a line of its own
    FruitTowerObjectiveManager& objectives = *FruitTowerObjectiveManager::Instance();
    if (pops) {
        FruitTowerBlockManager& manager = *FruitTowerBlockManager::Instance();
        objectives.UseMoves();
        // Read before the bar goes back to 0 below, because that also ends the super combo.
        manager.SuperCombo = objectives.SuperCombo();
        manager.curSelectedBlocksCount = int(blocks.size());
        manager.PopTheBlocksEnum(blocks);
    } else {
        for (auto& block : blocks) block->ScaleDown();
    }
    objectives.UpdateSuperComboBar(0);
    clearing = ClearLine();
}

void FruitTowerInputController::UpdateLine() {
    line->points.clear();
    for (auto& block : curSelectedBlocks)
        line->points.push_back(block->object().position() + Vec3(0, lineHeight, 0));
}

Routine FruitTowerInputController::ClearLine() {
    while (!line->points.empty()) {
        // Goes from the first point to the last, so five points take about a quarter of a second.
        line->points.erase(line->points.begin());
        co_await seconds(clearStep);
    }
}

// ---- The tutorial

bool FruitTowerTutorialManager::TutorialCompleted() { return LocalPrefs::GetInt(tutorialKey) == 1; }
bool FruitTowerTutorialManager::due() { return !TutorialCompleted() && LevelManager::loadLastIndex() == 1; }

void FruitTowerTutorialManager::StartTutorial() { show(due()); }

void FruitTowerTutorialManager::CompleteTutorial() {
    // due() looks at the saved level, so completion is recorded only if this runs while that is
    // still 1.
    if (due()) LocalPrefs::SetInt(tutorialKey, 1);
    show(false);
}

void FruitTowerTutorialManager::show(bool tutorial) {
    object().child(0).setOn(tutorial);
    for (auto& other : deactiveObjects) other->setOn(!tutorial);
}

}  // namespace sorting::link_blocks
