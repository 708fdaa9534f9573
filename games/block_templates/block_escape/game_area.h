#pragma once
// The board: it lays out the blocks, lets one finger slide them, and leads through the solution after a hint.
#include "engine/ui/lines.h"
#include "games/block_templates/block_escape/level_data.h"
#include "games/block_templates/block_kit/pools.h"
#include "games/block_templates/block_kit/ui_animation.h"

namespace block_templates::block_escape {

// Its pictures are drawn upright with their front at the bottom, and stretch in their middle.
class BlockEscapeBlock : public Component {
public:
    enum class Direction { right, up, left, down };

    Ref<Image> bkgImage;
    std::vector<Picture> ownSprites;  // taken in turn
    Picture bkgSprite;                // in their place for any colour but white
    Ref<Object> hintDirArrow;         // may be left out

    Rectangle& RectT() const { return *object().rectangle(); }
    void Setup(Color color, bool isHorizontal, int blockIndex);
    void ShowHintArrow(Direction direction);
    void HideHintArrow();
    FIELDS(bkgImage, ownSprites, bkgSprite, hintDirArrow)
};

class BlockEscapeGameArea : public Component {
public:
    Ref<Object> blockTemplate, hintBlockTemplate;
    Ref<Rectangle> container;
    float spacing = 10;
    Color blockColor, targetBlockColor;
    Ref<Text> movesText;
    bool showGridLines = true, showBorder = true;
    Color gridLineColor, borderColor;
    float gridLineThickness = 4;
    float borderThickness = 5;  // to either side
    int borderCornerRoundness = 5;
    Ref<Rectangle> exitRoad;  // is laid before the opening; may be left out
    Signal<> OnLevelCompleted;

    void Initialize();
    // Both must live until the level is solved or the next one is set up.
    void SetupLevel(const BlockEscapeLevelData& levelData, BlockEscapeLevelSaveData& levelSaveData);
    void Clear();
    void ResetActiveGame();
    void UndoLastMove();
    bool inPlay() const { return activeLevelData; }

    Object& blockObject(int index) const { return blockObjects.at(index)->object(); }
    Vec2 screenPointOf(Cell cell) const;  // of its middle

    void pointerDown(const Pointer& pointer) override;
    void drag(const Pointer& pointer) override;
    void pointerUp(const Pointer& pointer) override;
    FIELDS(blockTemplate, hintBlockTemplate, container, spacing, blockColor, targetBlockColor, movesText,
           showGridLines, showBorder, gridLineColor, borderColor, gridLineThickness, borderThickness,
           borderCornerRoundness, exitRoad, ResetActiveGame, UndoLastMove)

private:
    Vec2 cornerOf(Cell cell) const { return spacing + (spacing + gridCellSize) * Vec2(cell.x, cell.y); }
    Vec2 boardPoint(const Pointer& pointer) const;
    void SetupBorder();
    void dress(BlockEscapeBlock& block, int index, Cell cell);
    void PositionBlock(int index, Cell cell, float duration);
    void showMoves();
    void release(int index);
    void putBack();  // the held block
    void leaveThroughExit();

    void SetupHint();
    void UpdateHintArrow();
    void ShowNextHint();

    Pool blockPool;
    Ref<GridLines> gridImage;
    Ref<Polyline> borderUILine;
    Ref<BlockEscapeBlock> hintBlock;
    std::vector<Ref<BlockEscapeBlock>> blockObjects;

    const BlockEscapeLevelData* activeLevelData = nullptr;
    BlockEscapeLevelSaveData* activeLevelSaveData = nullptr;
    Vec2 gridCellSize{0};

    std::optional<int> activePointerId;
    std::optional<int> activeBlock;
    Vec2 dragOffset{0};
};

}  // namespace block_templates::block_escape
