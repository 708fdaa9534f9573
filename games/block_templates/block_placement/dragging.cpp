/*
 * Carries a shape from the touch to the drop. A touch picks a shape from the grid or the tray and
 * makes a faint copy of it, each move shows that copy where the shape would land, and lifting the
 * finger puts the shape on that cell or back in the tray. Three records must agree in the end: the
 * board's occupancy, the objects on the screen and the manager's placements. Picking up changes
 * only the first two, so a drag that is broken off can be undone from the third.
 */
#include "engine/device/pointer.h"
#include "engine/ui/canvas.h"
#include "games/block_templates/block_kit/sounds.h"
#include "games/block_templates/block_kit/utilities.h"
#include "games/block_templates/block_placement/block_placement.h"
#include "games/block_templates/block_placement/game_area.h"

namespace block_templates::block_placement {

void BlockPuzzleGameArea::pointerDown(const Pointer& pointer) {
    if (activePointerId || !activeLevelData) return;
    // The finger is noted even if it picks nothing up, so a second one is ignored until the first
    // is lifted.
    activePointerId = pointer.id;
    ShapeObject* picked = nullptr;
    if (containsScreenPoint(*gridContainer, pointer.position))
        picked = TryStartDraggingShapeOnGrid(pointer.position);
    else if (containsScreenPoint(shapesContainer->object(), pointer.position))
        picked = TryStartDraggingShapeInContainer(pointer.position);
    if (!picked) return;

    SetShapeObjectAsActive(*picked, pointer.position);
    activeShapeObjectPlacement = CreateShape(*picked->shape, false);
    groupOf(*activeShapeObjectPlacement.tileContainer).alpha = shapePlacementAlpha;
    // Hidden until a move finds a cell where the shape fits.
    activeShapeObjectPlacement.tileContainer->setOn(false);
    playSound("shape-selected");
}

void BlockPuzzleGameArea::drag(const Pointer& pointer) {
    if (activePointerId != pointer.id || !activeShapeObject) return;
    UpdateActiveShapeObjectPosition(pointer.position);
    const std::optional<Cell> cell = TryGetValidGridCellPos();
    activeShapeObjectPlacement.tileContainer->setOn(cell.has_value());
    if (cell) MoveShapeToGrid(activeShapeObjectPlacement, *cell);
}

void BlockPuzzleGameArea::pointerUp(const Pointer& pointer) {
    if (activePointerId != pointer.id) return;
    if (pointer.cancelled) return letGo();
    activePointerId.reset();
    if (!activeShapeObject) return;
    // The finger may be lifted at a point for which no move was reported, so the landing cell is
    // worked out anew.
    UpdateActiveShapeObjectPosition(pointer.position);
    const std::optional<Cell> cell = TryGetValidGridCellPos();
    // Letting go beside the board is a plain return to the tray and not a refusal.
    if (!cell && isOverBoard()) playSound("shape-refused");
    putDown(cell);
    playSound("shape-placed");
}

void BlockPuzzleGameArea::letGo() {
    activePointerId.reset();
    if (!activeShapeObject) return;
    // The manager still has the cell from before the pick-up, or none if the shape came from the
    // tray, so the shape goes back to where it was.
    const auto& placed = BlockPuzzleGameManager::Instance()->activeBoard().placedCellPositions;
    putDown(placed.at(activeShapeObject->shape->index));
}

void BlockPuzzleGameArea::putDown(std::optional<Cell> cell) {
    // The drag is ended before the manager hears of the placement, because that call may complete
    // the level and must not find a shape still in the air.
    const ShapeObject& carried = *std::exchange(activeShapeObject, nullptr);
    discard(activeShapeObjectPlacement);
    if (cell) MoveShapeToGrid(carried, *cell);
    else MoveToShapeMarker(carried);
    BlockPuzzleGameManager::Instance()->SetShapePlaced(*carried.shape, cell);
}

// ---- Picking up

auto BlockPuzzleGameArea::TryStartDraggingShapeOnGrid(Vec2 screenPoint) -> ShapeObject* {
    const std::optional<Cell> cell = GetClosestGridTile(localPoint(*gridContainer, screenPoint));
    const std::optional<int> index = cell ? board->shapeAt(*cell) : std::nullopt;
    if (!index) return nullptr;
    // Its cells are freed at once, so that the shape can be put down again over part of its old
    // place.
    board->remove(*shapeObjects[*index].shape);
    return &shapeObjects[*index];
}

auto BlockPuzzleGameArea::TryStartDraggingShapeInContainer(Vec2 screenPoint) -> ShapeObject* {
    const Vec2 point = localPoint(shapesContainer->object(), screenPoint);
    // The nearest marker decides, however far from it the touch was. If its shape is on the board,
    // that place is empty and nothing is picked up; the next nearest is not tried.
    auto nearest = std::ranges::min_element(shapeObjects, {}, [&](const ShapeObject& one) {
        return glm::distance(flat(one.shapeContainerMarker->localPosition()), point);
    });
    return nearest == shapeObjects.end() || board->holds(*nearest->shape) ? nullptr : &*nearest;
}

void BlockPuzzleGameArea::SetShapeObjectAsActive(ShapeObject& shapeObject, Vec2 screenPoint) {
    activeShapeObject = &shapeObject;
    shapeObject.tileContainer->setParent(object(), false);
    // Takes the scale of a grid tile, so the shape is carried at the size it will have on the
    // board.
    shapeObject.tileContainer->setLocalScale(gridTiles[shapeObject.shape->Anchor()]->localScale());
    UpdateActiveShapeObjectPosition(screenPoint);
}

// Above the finger, which would hide it.
void BlockPuzzleGameArea::UpdateActiveShapeObjectPosition(Vec2 screenPoint) {
    Object& carried = *activeShapeObject->tileContainer;
    // Half the height as it appears: a shape 200 high at a scale of 0.5 is lifted by 50.
    const float lift = carried.rectangle()->height() * carried.localScale().y / 2;
    carried.setLocalPosition(deep(localPoint(object(), screenPoint) + Vec2(0, lift)));
}

// ---- Where it would land

std::optional<Cell> BlockPuzzleGameArea::GetClosestGridTile(Vec2 point, std::optional<bool> flipped) const {
    std::optional<Cell> closest;
    float least = std::numeric_limits<float>::max();
    for (Cell cell : gridTiles.cells()) {
        // Skips cells without a tile and, when asked for, triangles that point the other way. If
        // nothing remains, the answer is empty.
        if (!gridTiles[cell] || (flipped && BlockPuzzleLevelData::isFlipped(cell) != *flipped)) continue;
        const float distance = glm::distance(flat(gridTiles[cell]->localPosition()), point);
        if (distance >= least) continue;
        least = distance;
        closest = cell;
    }
    return closest;
}

Vec2 BlockPuzzleGameArea::anchorOnBoard() const {
    // Landing is judged by the anchor tile, not by the finger, which is some way below it.
    return BlockPuzzleUtilities::SwitchToRect(*activeShapeObject->tiles[0], *gridContainer);
}

bool BlockPuzzleGameArea::isOverBoard() const {
    const Vec2 anchor = anchorOnBoard();
    const Bounds2D area = gridContainer->rectangle()->area();
    // The two far edges are left out, so a point exactly on them counts as beside the board.
    return area.contains(anchor) && anchor.x < area.max.x && anchor.y < area.max.y;
}

std::optional<Cell> BlockPuzzleGameArea::TryGetValidGridCellPos() const {
    if (!isOverBoard()) return {};
    const Shape& shape = *activeShapeObject->shape;
    // For triangles the nearest tile may point the wrong way and would be refused, so only those
    // that match the anchor are considered.
    const std::optional<Cell> cell = GetClosestGridTile(
        anchorOnBoard(), tiling == Tiling::triangles ? std::optional(shape.IsAnchorFlipped()) : std::nullopt);
    // Only the nearest cell is tried; if the shape does not fit there, no other is searched for.
    return cell && board->canPlace(shape, *cell) ? cell : std::nullopt;
}

}  // namespace block_templates::block_placement
