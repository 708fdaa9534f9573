/*
 * Turns a level into cells on the screen and a finger's way into calls on the board. A press, its
 * moves and its lift share activePointerId and lastCellPos: the cells entered go to
 * board->reach(), and the lift settles them with release(). Lines are redrawn at each new cell,
 * but the move and line counts only when a stroke or a button is done. A solved level empties the
 * board, which shuts out fingers and buttons until SetupLevel() fills it again.
 */
#include "games/block_templates/dot_connect/game_grid.h"

#include "engine/device/pointer.h"
#include "engine/ui/canvas.h"
#include "games/block_templates/block_kit/events.h"
#include "games/block_templates/block_kit/screens.h"
#include "games/block_templates/block_kit/sounds.h"

namespace block_templates::dot_connect {
namespace {
constexpr int cellsMadeAhead = 9;
constexpr float cursorAlpha = 0.5f;
constexpr Cell stepTo[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};  // by ConnectedDirection

// The test is also asked about cells beyond the edge, so it must be able to answer for them.
template <class Test>
Sides sidesOf(Cell cell, Test holdsFor) {
    Sides sides;
    for (ConnectedDirection side : {Top, Right, Bottom, Left}) sides[side] = holdsFor(cell + stepTo[side]);
    return sides;
}
}  // namespace

void LinePuzzleGame_GameGrid::Initialize() {
    gridCellPool = makePool(gridCellTemplate, cellsMadeAhead, gridContainer);
}

void LinePuzzleGame_GameGrid::SetupLevel(LinePuzzleGame_LevelData& levelData, LevelSaveData& levelSaveData) {
    currentLevelData = &levelData;
    currentLevelSaveData = &levelSaveData;
    board.emplace(levelData, levelSaveData);
    // A finger still down from the last level is forgotten: its moves and its lift no longer
    // count.
    activePointerId.reset();
    lastCellPos.reset();
    cursorImage->setOn(false);
    layOutCells();
    showBoard();
}

void LinePuzzleGame_GameGrid::layOutCells() {
    const CellBoard<int>& values = currentLevelData->GridCells();
    // The smaller share keeps the cells square: 600 by 800 for 5 by 5 gives 120 and 160, so 120.
    // The negative height below makes rows run downwards.
    const Vec2 room = gridContainer->rectangle()->size() / Vec2(values.columns, values.rows);
    const Vec2 viewSize = gridCellTemplate->rectangle()->size();
    const float currentCellSize = std::min(room.x, room.y);
    layout = {values, {currentCellSize, -currentCellSize}};
    grid = {values.columns, values.rows};
    // Outside counts as blank, which gives the rim of the board its borders. contains() must come
    // first, as values[cell] needs a cell of the board.
    auto isBlank = [&](Cell cell) { return !values.contains(cell) || values[cell] == blankCell; };

    // Returns the last level's cells before any is taken, so that they are used again.
    gridCellPool.giveAllBack();
    for (Cell cell : values.cells()) {
        Ref<Object> view = gridCellPool.take();
        view->setLocalScale(currentCellSize / std::max(viewSize.x, viewSize.y));
        view->rectangle()->setAnchoredPosition(layout.place(cell));
        grid[cell] = view->get<LinePuzzleGame_GridCell>();
        grid[cell]->Setup(isBlank(cell), values[cell] == blockCell, sidesOf(cell, isBlank));
    }
    // Comes after the loop above, since Setup() clears the sign. With no signs the loop does not
    // run, which also avoids a remainder by 0. With 3 signs, the fourth line shows the first
    // again.
    for (size_t index = 0; index < currentLevelData->LinePositions().size() && !lineSigns.empty(); index++) {
        const Way& way = currentLevelData->LinePositions()[index];
        for (Cell dot : {way.front(), way.back()}) grid[dot]->setSign(lineSigns[index % lineSigns.size()]);
    }
}

// ---- Showing

void LinePuzzleGame_GameGrid::showBoard() {
    DrawLines();
    for (int hinted : currentLevelSaveData->hintLineIndices) {
        const Way& way = currentLevelData->LinePositions()[hinted];
        for (Cell dot : {way.front(), way.back()}) grid[dot]->SetHint(true);
    }
    undoButton->usable = board->canUndo();
    moveAmountText->text = toText(currentLevelSaveData->numMoves);
    lineAmountText->text = formatText("{0}/{1}", board->completeLines(), currentLevelData->lineCount());
}

void LinePuzzleGame_GameGrid::DrawLines() {
    // Lines can lose cells as well as gain them, so all are wiped before any is drawn.
    for (Cell cell : grid.cells()) grid[cell]->ClearLineSegment();
    for (int index = 0; index < currentLevelData->lineCount(); index++) drawLine(index);
    fillAmountText->text = formatText("{0}%", board->fillPercent());
}

void LinePuzzleGame_GameGrid::drawLine(int lineIndex) {
    const PlacedLine& line = board->lines()[lineIndex];
    // The line under the finger stays untinted until it is settled.
    const bool tinted = board->activeLine() != lineIndex && line.pathLength() > 0;
    for (int index = 0; index < line.count(); index++) {
        const LineCell& cell = line.lineSegments[index];
        if (cell.isCut) continue;
        const bool isLast = index == line.count() - 1;
        // Of the cells (0,0), (1,0), (1,1) the middle one is joined left and below. isJoined() is
        // asked first because the first cell has no cell before it and the last none after it.
        const Sides joined = sidesOf(cell.cellPos, [&](Cell beside) {
            return (line.isJoined(index - 1) && line.lineSegments[index - 1].cellPos == beside) ||
                   (line.isJoined(index) && line.lineSegments[index + 1].cellPos == beside);
        });
        grid[cell.cellPos]->SetLineSegment(index == 0 || isLast, joined, GetLineColor(lineIndex));
        // The last cell is tinted only if it is connected, so an unfinished line stays plain where
        // it stops.
        grid[cell.cellPos]->SetPlaced(tinted && (!isLast || cell.isEndConnected), GetLineColor(lineIndex));
    }
}

// ---- The finger

void LinePuzzleGame_GameGrid::pointerDown(const Pointer& pointer) {
    if (!board || activePointerId) return;
    activePointerId = pointer.id;
    HandleNewMousePosition(pointer.position);
}

void LinePuzzleGame_GameGrid::drag(const Pointer& pointer) {
    if (activePointerId == pointer.id) HandleNewMousePosition(pointer.position);
}

void LinePuzzleGame_GameGrid::HandleNewMousePosition(Vec2 screenPoint) {
    const Vec2 point = localPoint(*gridContainer, screenPoint);
    // The board hears of a cell once on entry, not at each small move within it, while the cursor
    // below follows every move.
    if (const std::optional<Cell> cell = layout.cellAt(point); cell && cell != lastCellPos) {
        lastCellPos = cell;
        board->reach(*cell);
        DrawLines();
    }
    if (!board->activeLine()) return;
    cursorImage->setOn(true);
    cursorImage->color = GetLineColor(*board->activeLine()).withAlpha(cursorAlpha);
    cursorImage->object().setPosition(worldPoint(*gridContainer, screenPoint));
    if (board->activeLineChanged()) playSound("tile-placed");
}

// Any finger that lifts ends the press. What was drawn is settled, or two lines would stay on one cell.
void LinePuzzleGame_GameGrid::pointerUp(const Pointer& pointer) {
    // The exchange lets the first lift end the press and turns away those of other fingers.
    if (!std::exchange(activePointerId, std::nullopt)) return;
    cursorImage->setOn(false);
    // Lets the next press begin on the same cell.
    lastCellPos.reset();
    if (pointer.cancelled) return board->putBack(), showBoard();
    // Read before release() settles the stroke, as the line is still needed for the sound.
    const std::optional<int> drawn = board->activeLine();
    board->release();
    if (!drawn) return;
    if (board->lines()[*drawn].isComplete()) playSound("line-connected");
    showBoard();
    // Must come last: it may empty the board, which showBoard() reads.
    endIfComplete();
}

void LinePuzzleGame_GameGrid::endIfComplete() {
    if (!board->CheckLevelComplete()) return;
    // Emptied before the event, so that handlers find the level closed. If one set up a new level,
    // a later reset would wipe out its board.
    board.reset();
    gameEvents().ActiveLevelCompleted.SendEvent(currentLevelSaveData->numMoves);
}

// ---- The buttons

void LinePuzzleGame_GameGrid::ShowHint() {
    if (!takesButtons()) return;
    board->ShowHint();
    playSound("line-connected");
    showBoard();
    // A hint may supply the last line that was missing.
    endIfComplete();
}

void LinePuzzleGame_GameGrid::UndoLastMove() {
    // Besides a finger, this turns away a solved level, where there is no board to call.
    if (!takesButtons()) return;
    board->UndoLastMove();
    showBoard();
}

void LinePuzzleGame_GameGrid::ResetBoard() {
    if (!takesButtons()) return;
    board->ResetBoard();
    showBoard();
}

}  // namespace block_templates::dot_connect
