/*
 * Builds the board and the tray of shapes for a level, then puts saved shapes and hints back in
 * place. Initialize has to run before SetupLevel, since it makes the pools and layers from which
 * the rest is drawn. SetupLevel clears the old level, draws the grid, sizes the tray, creates the
 * shapes and lastly moves those with a saved cell onto the grid. `board` decides what may lie
 * where, while `gridTiles` holds the tile on the screen for a cell, from which shapes take their
 * position and scale.
 */
#include "games/block_templates/block_placement/game_area.h"

#include "engine/ui/canvas.h"
#include "games/block_templates/block_kit/events.h"
#include "games/block_templates/block_kit/screens.h"
#include "games/block_templates/block_kit/ui_animation.h"

namespace block_templates::block_placement {
namespace {
void placeTile(Object& tile, Vec2 position, Vec2 scale) {
    tile.rectangle()->setAnchoredPosition(position);
    tile.setLocalScale(deep(scale, 1));
}
}  // namespace

std::array<TileTemplateSet*, 5> BlockPuzzleGameArea::allSets() {
    return {&square, &triangle, &flippedTriangle, &verticalHexagon, &horizontalHexagon};
}

TileTemplateSet& BlockPuzzleGameArea::setOf(Cell cell) {
    if (tiling == Tiling::squares) return square;
    // Only triangles depend on the cell: {2, 1} adds up to 3, which is odd, so it takes the
    // flipped set.
    if (tiling == Tiling::triangles)
        return BlockPuzzleLevelData::isFlipped(cell) ? flippedTriangle : triangle;
    return tiling == Tiling::uprightHexagons ? verticalHexagon : horizontalHexagon;
}

void BlockPuzzleGameArea::Initialize() {
    Ref<Object> waiting = CreatePoolContainer(object());
    auto poolOf = [&](Ref<Object> source) {
        return makePool(source, 1, waiting, PoolBehaviour::groupOpacity);
    };
    for (TileTemplateSet* set : allSets()) {
        set->TilePool = poolOf(set->tile);
        set->EmptyGridTilePool = poolOf(set->emptyGridTile);
        set->BlockGridTilePool = poolOf(set->blockGridTile);
        set->BorderGridTilePool = poolOf(set->borderGridTile);
    }
    auto layer = [&](const char* name) {
        Ref<Object> made = makeRectangle(name, *gridContainer);
        stretchOverParent(*made);
        return made;
    };
    gridBorderTileContainer = layer("border_tile_container");
    gridEmptyTileContainer = layer("empty_tile_container");
    gridPlacedShapesContainer = layer("placed_shapes_container");
    gridPlacedHintsContainer = layer("placed_hints_container");
    // Only the pointer to the level is dropped here. The tiles and shapes stay on the screen.
    gameEvents().ActiveLevelCompleted.RegisterEventHandler(*this, [this](int) { activeLevelData = nullptr; });
}

// The level must outlive this set-up: its address is kept, and each ShapeObject points into its
// Shapes(). `saved` needs one entry per shape, as it is indexed by the shape's index without a
// check.
void BlockPuzzleGameArea::SetupLevel(const BlockPuzzleLevelData& level, BlockPuzzleLevelSaveData& saved) {
    Clear();
    activeLevelData = &level;
    // Must be set before the grid and the shapes are made, because setOf chooses their tiles by
    // it.
    tiling = tilingOf(level);
    board.emplace(level);
    CreateGrid();
    SetupShapesContainer(int(level.Shapes().size()));
    CreateShapes();
    for (const ShapeObject& shapeObject : shapeObjects) {
        std::optional<Cell>& cell = saved.placedCellPositions[shapeObject.shape->index];
        // A saved cell that no longer works is erased from the save too, and the shape stays in
        // the tray. Shapes moved earlier in this loop are already on the board when the next one
        // is tested.
        if (cell && !board->canPlace(*shapeObject.shape, *cell)) cell.reset();
        if (cell) MoveShapeToGrid(shapeObject, *cell);
    }
    for (int index : saved.hintsPlaced) DisplayHint(index);
}

void BlockPuzzleGameArea::Clear() {
    // A second finger may reset the level while the first one carries a shape.
    activeShapeObject = nullptr;
    discard(activeShapeObjectPlacement);
    for (ShapeObject& shapeObject : shapeObjects) discard(shapeObject);
    for (ShapeObject& hint : hintShapeObjects) discard(hint);
    // The fourth pool, TilePool, is left out because discard has already returned the tiles of
    // shapes and hints one by one.
    for (TileTemplateSet* set : allSets())
        for (Pool* pool : {&set->EmptyGridTilePool, &set->BlockGridTilePool, &set->BorderGridTilePool})
            pool->giveAllBack();
    shapeObjects.clear();
    hintShapeObjects.clear();
}

void BlockPuzzleGameArea::discard(ShapeObject& shapeObject) {
    // The tiles hang under tileContainer, so they go back to their pool before it is destroyed.
    // The reset at the end leaves an empty tile list, so a second call returns nothing twice.
    for (const Ref<Object>& tile : shapeObject.tiles) ReturnObjectToPool(*tile);
    destroy(shapeObject.tileContainer);
    destroy(shapeObject.shapeContainerMarker);
    shapeObject = {};
}

void BlockPuzzleGameArea::CreateGrid() {
    const CellBoard<CellType>& types = activeLevelData->GridCellTypes();
    const std::vector<Cell> cells = types.findAll([](CellType type) { return type != CellType::Blank; });
    const Vec2 size = GetTileSize(tiling, types, gridContainer->rectangle()->size(), float(maxCellSize));
    // The middle is that of the cells that are not blank, so blank margins do not push the visible
    // board aside.
    const Vec2 middle = extentOf(tiling, cells, size).center();

    gridTiles = {types.columns, types.rows};
    for (Cell cell : cells) {
        TileTemplateSet& set = setOf(cell);
        Ref<Object> tile = types[cell] == CellType::Block
                               ? set.BlockGridTilePool.takeUnder(gridPlacedShapesContainer)
                               : set.EmptyGridTilePool.takeUnder(gridEmptyTileContainer);
        const Vec2 position = GetTilePosition(tiling, cell, size) - middle;
        // Tiles are scaled, not resized: one 100 wide on a board with cells 50 wide gets 0.5.
        // MoveShapeToGrid reads this scale back from the tile.
        const Vec2 scale = size / tile->rectangle()->size();
        placeTile(*tile, position, scale);
        // The pool may give nothing, and then the cell simply has no border.
        if (Ref<Object> border = set.BorderGridTilePool.takeUnder(gridBorderTileContainer))
            placeTile(*border, position, scale);
        if (Ref<Text> label = tile->getBelow<Text>()) label->text = formatText("[{0},{1}]\n", cell.x, cell.y);
        gridTiles[cell] = tile;
    }
}

void BlockPuzzleGameArea::SetupShapesContainer(int shapeCount) {
    Grid& tray = *shapesContainer;
    const CellBounds places = trayFor(shapeCount, shapesInRow);
    const Vec2 count(places.columns, places.rows);
    const Vec2 padding(tray.padding.x + tray.padding.z, tray.padding.y + tray.padding.w);
    tray.columns = places.columns;
    // What spacing and padding leave is shared evenly. With 4 columns, a width of 440, spacing 10
    // and padding 5 on both sides, a cell is (440 - 30 - 10) / 4 = 100 wide.
    tray.cell = (tray.object().rectangle()->size() - tray.spacing * (count - 1.0f) - padding) / count;
}

void BlockPuzzleGameArea::CreateShapes() {
    // All shapes share one scale, set by the one that fits worst. In cells of 100 by 100, shapes
    // of 200 by 100 and 400 by 200 allow 0.5 and 0.25, so both get 0.25. Hence the second loop,
    // which can only start when every shape has been measured.
    shapeScale = std::numeric_limits<float>::max();
    for (const Shape& shape : activeLevelData->Shapes()) {
        // Shapes are added in the level's order, so a shape's index is also its place in
        // shapeObjects. DisplayHint relies on that.
        ShapeObject& made = shapeObjects.emplace_back(CreateShape(shape, true));
        made.shapeContainerMarker = makeRectangle("shape_marker", shapesContainer->object());
        const Vec2 room = shapesContainer->cell / made.tileContainer->rectangle()->size();
        shapeScale = std::min({shapeScale, room.x, room.y});
    }
    layOutNow(shapesContainer->object());
    for (const ShapeObject& shapeObject : shapeObjects) MoveToShapeMarker(shapeObject);
}

// Its tiles lie as they do in the solution, so that its half steps are those of the board.
auto BlockPuzzleGameArea::CreateShape(const Shape& shape, bool isActiveShape) -> ShapeObject {
    const Vec2 tileSize = setOf(shape.Anchor()).tile->rectangle()->size();
    const Bounds2D extent = extentOf(tiling, shape.cellPositions, tileSize);
    // Colours repeat when there are more shapes than colours: with 6 of them, shape 7 takes number
    // 1. The test for an empty list also prevents a division by zero.
    const Color color = shapeColors.empty() ? Color::white : shapeColors[shape.index % shapeColors.size()];

    ShapeObject made{.shape = &shape,
                     .tileContainer = makeRectangle("tile_container", object(), extent.size()),
                     .isActiveShape = isActiveShape};
    // The order matters: the anchor is cellPositions[0], so its tile becomes tiles[0], by which
    // MoveShapeToGrid aligns the whole shape.
    for (Cell cell : shape.cellPositions) {
        Ref<Object> tile = setOf(cell).TilePool.takeUnder(made.tileContainer);
        placeTile(*tile, GetTilePosition(tiling, cell, tileSize) - extent.center(), Vec2(1));
        tile->get<BlockPuzzleTile>()->tileBkg->color = color;
        made.tiles.push_back(tile);
    }
    return made;
}

void BlockPuzzleGameArea::MoveToShapeMarker(const ShapeObject& shapeObject) {
    shapeObject.tileContainer->setParent(shapeObject.shapeContainerMarker, false);
    placeTile(*shapeObject.tileContainer, Vec2(0), Vec2(shapeScale));
}

// The cell must not be blank, as its grid tile is used without a check.
void BlockPuzzleGameArea::MoveShapeToGrid(const ShapeObject& shapeObject, Cell cell) {
    const Object& under = *gridTiles[cell];
    const Vec2 scale = flat(under.localScale());
    shapeObject.tileContainer->setParent(
        shapeObject.isActiveShape ? gridPlacedShapesContainer : gridPlacedHintsContainer, false);
    // Shifts the container so that the anchor's tile covers the grid tile. With the grid tile at x
    // 100, the anchor at -20 and scale 0.5, the container goes to 110, and the anchor ends at 110
    // - 10 = 100.
    placeTile(*shapeObject.tileContainer,
              flat(under.localPosition()) - flat(shapeObject.tiles[0]->localPosition()) * scale, scale);
    // Hints are only drawn. They take no cells on the board, so they do not block the shape they
    // stand for.
    if (shapeObject.isActiveShape) board->place(*shapeObject.shape, cell);
}

void BlockPuzzleGameArea::DisplayHint(int shapeIndex) {
    const Shape& shape = *shapeObjects.at(shapeIndex).shape;
    // The hint is a second copy at the solution's anchor; the player's own shape stays where it
    // is.
    const ShapeObject& hint = hintShapeObjects.emplace_back(CreateShape(shape, false));
    groupOf(*hint.tileContainer);
    auto& pulse =
        BlockPuzzleUIAnimation::Alpha(*hint.tileContainer, hintMinAlpha, hintMaxAlpha, hintAnimDuration);
    pulse.loopType = BlockPuzzleUIAnimation::LoopType::Reverse;
    pulse.styled(Style::Custom, hintAnimCurve).atOnce().Play();
    MoveShapeToGrid(hint, shape.Anchor());
}

}  // namespace block_templates::block_placement
