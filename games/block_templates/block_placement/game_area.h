#pragma once
// The board and the tray on the screen, and the finger that carries shapes between them.
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "games/block_templates/block_kit/pools.h"
#include "games/block_templates/block_placement/board.h"

namespace block_templates::block_placement {

class BlockPuzzleTile : public Component {
public:
    Ref<Image> tileBkg;  // takes its shape's colour
    FIELDS(tileBkg)
};

// The tiles for one kind of cell. A shape's tile, an empty cell and a block are equally large.
struct TileTemplateSet {
    Ref<Object> tile, emptyGridTile, blockGridTile, borderGridTile;
    RECORD(tile, emptyGridTile, blockGridTile, borderGridTile)

    Pool TilePool, EmptyGridTilePool, BlockGridTilePool, BorderGridTilePool;
};

class BlockPuzzleGameArea : public Component {
public:
    TileTemplateSet square, triangle, flippedTriangle, verticalHexagon, horizontalHexagon;
    Ref<Object> gridContainer;
    Ref<Grid> shapesContainer;  // the tray
    int maxCellSize = 0;
    int shapesInRow = 4;
    float shapePlacementAlpha = 0.5f;
    std::vector<Color> shapeColors;
    float hintMinAlpha = 0.5f, hintMaxAlpha = 0.5f, hintAnimDuration = 1;
    KeyCurve hintAnimCurve;

    struct ShapeObject {
        const Shape* shape = nullptr;
        Ref<Object> tileContainer;
        Ref<Object> shapeContainerMarker;  // its place in the tray
        std::vector<Ref<Object>> tiles;    // the anchor's first
        bool isActiveShape = false;        // not a hint, nor the preview
    };

    void Initialize();
    void SetupLevel(const BlockPuzzleLevelData& level, BlockPuzzleLevelSaveData& saved);
    void DisplayHint(int shapeIndex);
    void letGo();  // a carried shape goes back to where it was

    const std::vector<ShapeObject>& shapes() const { return shapeObjects; }
    Ref<Object> tileAt(Cell cell) const { return gridTiles[cell]; }  // none for a blank cell

    void pointerDown(const Pointer& pointer) override;
    void drag(const Pointer& pointer) override;
    void pointerUp(const Pointer& pointer) override;
    FIELDS(square, triangle, flippedTriangle, verticalHexagon, horizontalHexagon, gridContainer,
           shapesContainer, maxCellSize, shapesInRow, shapePlacementAlpha, shapeColors, hintMinAlpha,
           hintMaxAlpha, hintAnimDuration, hintAnimCurve)

private:
    // Building: game_area.cpp
    std::array<TileTemplateSet*, 5> allSets();
    TileTemplateSet& setOf(Cell cell);
    void Clear();
    void CreateGrid();
    void SetupShapesContainer(int shapeCount);
    void CreateShapes();
    ShapeObject CreateShape(const Shape& shape, bool isActiveShape);
    void discard(ShapeObject& shapeObject);
    void MoveToShapeMarker(const ShapeObject& shapeObject);
    void MoveShapeToGrid(const ShapeObject& shapeObject, Cell cell);

    // Carrying: dragging.cpp
    ShapeObject* TryStartDraggingShapeOnGrid(Vec2 screenPoint);
    ShapeObject* TryStartDraggingShapeInContainer(Vec2 screenPoint);
    void SetShapeObjectAsActive(ShapeObject& shapeObject, Vec2 screenPoint);
    void UpdateActiveShapeObjectPosition(Vec2 screenPoint);
    std::optional<Cell> GetClosestGridTile(Vec2 point, std::optional<bool> flipped = {}) const;
    std::optional<Cell> TryGetValidGridCellPos() const;
    Vec2 anchorOnBoard() const;  // of the carried shape
    bool isOverBoard() const;
    void putDown(std::optional<Cell> cell);

    Ref<Object> gridBorderTileContainer, gridEmptyTileContainer, gridPlacedShapesContainer,
        gridPlacedHintsContainer;
    const BlockPuzzleLevelData* activeLevelData = nullptr;  // none once it is solved
    Tiling tiling = Tiling::squares;
    std::optional<Board> board;
    CellBoard<Ref<Object>> gridTiles;
    std::vector<ShapeObject> shapeObjects, hintShapeObjects;
    float shapeScale = 1;  // of all in the tray

    std::optional<int> activePointerId;
    ShapeObject* activeShapeObject = nullptr;
    ShapeObject activeShapeObjectPlacement;  // shows where it would land
};

}  // namespace block_templates::block_placement
