/*
 * Builds a level's blocks from a pool, lets one finger slide a block along its lane, and writes
 * the cell where it comes to rest into the save data. Initialize has to run first, since
 * SetupLevel uses its pool and hint block. A touch goes from pointerDown through drag to
 * pointerUp; release then snaps the block, records the move, advances the hint and looks for the
 * win. One index means the same block in blockObjects, in the level's Blocks() and in
 * blockPositions. Null level pointers mean that no game is running.
 */
#include "games/block_templates/block_escape/game_area.h"

#include "engine/device/pointer.h"
#include "engine/ui/canvas.h"
#include "games/block_templates/block_kit/screens.h"
#include "games/block_templates/block_kit/sounds.h"
#include "games/block_templates/block_kit/utilities.h"

namespace block_templates::block_escape {
namespace {
using Animation = BlockPuzzleUIAnimation;

constexpr float snapTime = 0.15f, exitTime = 0.35f;
constexpr int blocksMadeAhead = 2;
}  // namespace

void BlockEscapeBlock::Setup(Color color, bool isHorizontal, int blockIndex) {
    // A block that lies across shows the upright picture turned by 90 degrees, so width and height
    // are swapped first: a rect of 210 by 100 gets a picture of 100 by 210.
    const Vec2 size = isHorizontal ? Vec2(RectT().height(), RectT().width()) : RectT().size();
    bkgImage->picture = color == Color::white ? ownSprites.at(blockIndex % ownSprites.size()) : bkgSprite;
    bkgImage->cornerScale = size.x / bkgImage->nativeSize().x;
    bkgImage->object().rectangle()->setSize(size);
    bkgImage->object().setLocalAngles({0, 0, isHorizontal ? 90 : 0});
    HideHintArrow();
}

void BlockEscapeBlock::ShowHintArrow(Direction direction) {
    showPart(hintDirArrow, true);
    // The angle follows the order of the enum (right 0, up 90, left 180, down 270), so its values
    // can't be reordered alone.
    if (hintDirArrow) hintDirArrow->setLocalAngles({0, 0, 90 * int(direction)});
}

void BlockEscapeBlock::HideHintArrow() { showPart(hintDirArrow, false); }

// ---- Laying out

void BlockEscapeGameArea::Initialize() {
    blockPool = makePool(blockTemplate, blocksMadeAhead, CreatePoolContainer(object(), "block_pool"));
    auto sheet = [this](const char* name) {
        Ref<Object> made = makeRectangle(name, container->object());
        made->rectangle()->setPivot({0, 0});
        stretchOverParent(*made);
        return made;
    };
    if (showGridLines) {
        gridImage = sheet("grid_lines")->add<GridLines>();
        gridImage->color = gridLineColor;
        gridImage->width = gridLineThickness;
        gridImage->padding = spacing;
    }
    if (showBorder) {
        borderUILine = sheet("border")->add<Polyline>();
        borderUILine->color = borderColor;
        borderUILine->width = 2 * borderThickness;
        borderUILine->roundEnds = borderCornerRoundness > 0;
    }
    hintBlock = copy(hintBlockTemplate, container->object())->get<BlockEscapeBlock>();
    hintBlock->object().setOn(false);
}

void BlockEscapeGameArea::SetupLevel(const BlockEscapeLevelData& levelData,
                                     BlockEscapeLevelSaveData& levelSaveData) {
    Clear();
    activeLevelData = &levelData;
    activeLevelSaveData = &levelSaveData;
    const int side = levelData.GridSize();
    // The cells share what side + 1 gaps leave over: a width of 670 with gaps of 10 and 6 cells
    // gives (670 - 70) / 6 = 100.
    gridCellSize = (container->size() - spacing * float(side + 1)) / float(side);
    if (gridImage) gridImage->columns = gridImage->rows = side;
    SetupBorder();

    for (int index = 0; Cell start : levelSaveData.blockPositions) {
        blockObjects.push_back(blockPool.takeUnder(container->object())->get<BlockEscapeBlock>());
        dress(*blockObjects.back(), index++, start);
    }
    showMoves();
    // Has to follow the loop, as the hint arrow belongs to one of the blocks just made.
    SetupHint();
}

void BlockEscapeGameArea::Clear() {
    // A slide still running could go on moving a block after the pool has handed it out again.
    for (const Ref<BlockEscapeBlock>& block : blockObjects) Animation::DestroyAllAnimations(block->object());
    blockPool.giveAllBack(true);
    blockObjects.clear();
    activeLevelData = nullptr;
    activeLevelSaveData = nullptr;
    activePointerId = activeBlock = std::nullopt;
}

void BlockEscapeGameArea::SetupBorder() {
    const Vec2 size = container->size();
    const Cell exit = activeLevelData->Blocks().at(0).pos;
    // With cells of 100 and gaps of 10, an exit in row 2 opens from 220 to 340: the cell and the
    // gap on either side of it.
    const float below = cornerOf(exit).y - spacing, above = cornerOf(exit + Cell{0, 1}).y;
    if (borderUILine)
        borderUILine->points = {{size.x, above}, size, {0, size.y}, {0, 0}, {size.x, 0}, {size.x, below}};
    if (!exitRoad) return;
    exitRoad->setHeight(above - below);
    exitRoad->setAnchoredPosition({0, (above + below - size.y) / 2});
}

void BlockEscapeGameArea::dress(BlockEscapeBlock& block, int index, Cell cell) {
    const Block& data = activeLevelData->Blocks().at(index);
    // For size 2 across, with cells of 100 and gaps of 10, this is 120 - 10 + 100 = 210 wide and
    // 10 - 10 + 100 = 100 high.
    block.RectT().setSize(cornerOf(data.step() * (data.size - 1)) - spacing + gridCellSize);
    block.RectT().setAnchoredPosition(cornerOf(cell));
    block.Setup(index == 0 ? targetBlockColor : blockColor, !data.isVertical, index);
}

// Moves only the picture. The saved cell changes in MoveBlock and UndoMove, so a block can also be
// sent to a place off the board.
void BlockEscapeGameArea::PositionBlock(int index, Cell cell, float duration) {
    easedOut(Animation::PositionX(blockObject(index), {}, cornerOf(cell).x, duration));
    easedOut(Animation::PositionY(blockObject(index), {}, cornerOf(cell).y, duration));
}

void BlockEscapeGameArea::showMoves() {
    movesText->text = formatText("{0} / {1}", activeLevelSaveData->movesMade, activeLevelData->par());
}

Vec2 BlockEscapeGameArea::screenPointOf(Cell cell) const {
    return screenPoint(container->object(), container->area().min + cornerOf(cell) + gridCellSize / 2.0f);
}

void BlockEscapeGameArea::ResetActiveGame() {
    if (!inPlay()) return;
    activeLevelSaveData->Reset(*activeLevelData);
    // SetupLevel clears both pointers before it sets them again, but these references are bound to
    // the objects themselves and stay valid.
    SetupLevel(*activeLevelData, *activeLevelSaveData);
}

void BlockEscapeGameArea::UndoLastMove() {
    // An undo record doesn't hold nextHintMoveIndex, so a step back while hints are on would leave
    // the hint ahead of the board.
    if (!inPlay() || activeLevelSaveData->hintUsed) return;
    putBack();  // what another finger holds may stand where the undone block belongs
    if (const std::optional<Move> undone = activeLevelSaveData->UndoMove())
        PositionBlock(undone->blockIndex, undone->pos, snapTime);
    showMoves();
}

void BlockEscapeGameArea::putBack() {
    // Dragging never touches the saved cell, so that is where the block returns. With activeBlock
    // emptied, lifting the finger later releases nothing.
    if (const std::optional<int> held = std::exchange(activeBlock, std::nullopt))
        PositionBlock(*held, activeLevelSaveData->blockPositions[*held], snapTime);
}

// ---- The finger

Vec2 BlockEscapeGameArea::boardPoint(const Pointer& pointer) const {
    return localPoint(container->object(), pointer.position) - container->area().min;
}

void BlockEscapeGameArea::pointerDown(const Pointer& pointer) {
    if (activePointerId || !inPlay()) return;
    // Taken even if the finger then hits no block, so a second finger is ignored until this one
    // lifts.
    activePointerId = pointer.id;
    const Vec2 point = boardPoint(pointer);
    const auto hit = std::ranges::find_if(blockObjects, [&](const Ref<BlockEscapeBlock>& block) {
        return Bounds2D{Vec2(0), block->RectT().size()}.contains(point - block->RectT().anchoredPosition());
    });
    const int index = int(hit - blockObjects.begin());
    const Move* hint = activeLevelSaveData->hintMove(*activeLevelData);
    // While a hint is pending, only the block it names can be picked up.
    if (hit == blockObjects.end() || (hint && hint->blockIndex != index)) return;

    activeBlock = index;
    // Stopped before the offset is measured, so that a block caught in mid-slide stays under the
    // finger and isn't pulled away by its old animation.
    Animation::DestroyAllAnimations(blockObject(index));
    dragOffset = (*hit)->RectT().anchoredPosition() - point;
    drag(pointer);
}

void BlockEscapeGameArea::drag(const Pointer& pointer) {
    if (activePointerId != pointer.id || !activeBlock) return;
    const Block& data = activeLevelData->Blocks()[*activeBlock];
    // The two limits differ only along the lane. Across it they are equal, so the clamp below also
    // keeps the block from leaving its row or column.
    const auto [low, high] = activeLevelSaveData->reach(*activeLevelData, *activeBlock);
    blockObjects[*activeBlock]->RectT().setAnchoredPosition(glm::clamp(
        boardPoint(pointer) + dragOffset, cornerOf(data.slidTo(low)), cornerOf(data.slidTo(high))));
    UpdateHintArrow();
}

void BlockEscapeGameArea::pointerUp(const Pointer& pointer) {
    if (activePointerId != pointer.id) return;
    activePointerId.reset();
    if (pointer.cancelled) return putBack();
    if (const std::optional<int> held = std::exchange(activeBlock, std::nullopt)) release(*held);
}

void BlockEscapeGameArea::release(int index) {
    playSound("block-moved");
    const Block& data = activeLevelData->Blocks()[index];
    const Vec2 corner = blockObjects[index]->RectT().anchoredPosition();
    // Rounds to the nearest cell. With cells of 100 and gaps of 10, a corner at 170 gives (170 +
    // 45) / 110 = 1.95, so cell 1; one at 176 gives 2.01, so cell 2.
    const Vec2 nearest = glm::floor((corner + (gridCellSize - spacing) / 2.0f) / (gridCellSize + spacing));
    const Cell cell = data.slidTo(data.along({int(nearest.x), int(nearest.y)}));
    PositionBlock(index, cell, snapTime);
    // A block dropped where it started still snaps into place, but counts as no move.
    if (!activeLevelSaveData->MoveBlock(index, cell)) return;

    showMoves();
    const Move* hint = activeLevelSaveData->hintMove(*activeLevelData);
    // Comparing the cell is enough, because pointerDown lets no other block be taken while a hint
    // is pending. If the block stops short, the same hint stays.
    if (hint && hint->pos == cell) ShowNextHint();
    if (activeLevelSaveData->isSolved(*activeLevelData)) leaveThroughExit();
}

void BlockEscapeGameArea::leaveThroughExit() {
    PositionBlock(0, activeLevelData->Blocks()[0].slidTo(activeLevelData->GridSize() + 1), exitTime);
    // Cleared before the signal, so that a listener which sets up the next level doesn't have its
    // pointers wiped afterwards. The blocks stay in place for the exit slide.
    activeLevelData = nullptr;
    activeLevelSaveData = nullptr;
    if (OnLevelCompleted.empty()) logError("OnLevelCompletedIsNull!");
    OnLevelCompleted();
}

// ---- Hints

void BlockEscapeGameArea::SetupHint() {
    const Move* hint = activeLevelSaveData->hintMove(*activeLevelData);
    hintBlock->object().setOn(hint);
    if (hint) dress(*hintBlock, hint->blockIndex, hint->pos);
    UpdateHintArrow();
}

void BlockEscapeGameArea::UpdateHintArrow() {
    using enum BlockEscapeBlock::Direction;
    const Move* hint = activeLevelSaveData->hintMove(*activeLevelData);
    if (!hint) return;
    BlockEscapeBlock& block = *blockObjects[hint->blockIndex];
    // Measured from where the block is on the screen, so the arrow turns round once the block is
    // dragged past its goal.
    const Vec2 way = cornerOf(hint->pos) - block.RectT().anchoredPosition();
    if (activeLevelData->Blocks()[hint->blockIndex].isVertical) block.ShowHintArrow(way.y >= 0 ? up : down);
    else block.ShowHintArrow(way.x >= 0 ? right : left);
}

void BlockEscapeGameArea::ShowNextHint() {
    // Needs a pending hint. The arrow is hidden before the index goes up, while hintMove still
    // names the old block.
    blockObjects[activeLevelSaveData->hintMove(*activeLevelData)->blockIndex]->HideHintArrow();
    activeLevelSaveData->nextHintMoveIndex++;
    SetupHint();
}

}  // namespace block_templates::block_escape
