/*
 * Ties the views of the cells to the rules of one level at a time. Initialize() comes once, before
 * the first SetupLevel(), and the fingers and buttons act on the board made there.
 */
#pragma once
// Shows the board and its three numbers, and hands the finger's way to the rules.
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "games/block_templates/block_kit/pools.h"
#include "games/block_templates/dot_connect/grid_cell.h"
#include "games/block_templates/dot_connect/line_board.h"

namespace block_templates::dot_connect {

class LinePuzzleGame_GameGrid : public Component {
public:
    Ref<Object> gridContainer, gridCellTemplate;
    // Must not be empty, since GetLineColor() divides by its size. The signs below may be.
    std::vector<Color> lineColors{Color::grey};
    std::vector<Picture> lineSigns;
    Ref<Image> cursorImage;
    Ref<Text> moveAmountText, lineAmountText, fillAmountText;
    Ref<Button> undoButton;

    void Initialize();
    // Both must live until the next level is set up.
    void SetupLevel(LinePuzzleGame_LevelData& levelData, LevelSaveData& levelSaveData);

    bool takesButtons() const {
        return board && !activePointerId;
    }  // not under a finger, nor once it is solved
    void ShowHint();
    void UndoLastMove();
    void ResetBoard();

    Color GetLineColor(int lineIndex) const { return lineColors[lineIndex % lineColors.size()]; }
    // Needs a cell of the level that is set up.
    LinePuzzleGame_GridCell& viewAt(Cell cell) const { return *grid[cell]; }

    void pointerDown(const Pointer& pointer) override;
    void drag(const Pointer& pointer) override;
    void pointerUp(const Pointer& pointer) override;
    FIELDS(gridContainer, gridCellTemplate, lineColors, lineSigns, cursorImage, moveAmountText,
           lineAmountText, fillAmountText, undoButton, UndoLastMove, ResetBoard)

private:
    void layOutCells();
    void HandleNewMousePosition(Vec2 screenPoint);
    void showBoard();
    void DrawLines();
    void drawLine(int lineIndex);
    void endIfComplete();

    Pool gridCellPool;
    const LinePuzzleGame_LevelData* currentLevelData = nullptr;
    // Only read here. The board is handed the same data in SetupLevel() and its changes show
    // through this pointer.
    const LevelSaveData* currentLevelSaveData = nullptr;
    // Empty before the first level and again once a level is solved.
    std::optional<LineBoard> board;
    CellLayout layout;
    CellBoard<Ref<LinePuzzleGame_GridCell>> grid;
    std::optional<int> activePointerId;
    // The cell that the finger entered last, empty between presses.
    std::optional<Cell> lastCellPos;
};

}  // namespace block_templates::dot_connect
