/*
 * Shows a board of colours as tiles and lets a finger draw chains on it. `board` holds the colour
 * numbers and `Elements` the tiles at the same cells, so the steps of a turn have to change both
 * alike. WaitForSelection() leaves a finished chain behind, DespawnSelection() empties its cells,
 * WaitForMovement() closes the gaps and RespawnElements() fills what is left. Tiles are hidden and
 * used again, not destroyed.
 */
#include "games/match/colour_chain/game_grid.h"

#include "engine/base/random.h"
#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/world/tween.h"
#include "games/kit/in_world.h"

namespace match::colour_chain {

namespace {
// A straight diagonal way passes the centres of the two side neighbours at about 0.71 of a cell,
// well outside this circle.
constexpr float reach = 0.46f;  // of a cell: a finger on its way to a corner passes between the neighbours
constexpr float smallScale = 0.1f, scaleSeconds = 0.25f;
constexpr float stepSeconds = 0.4f;  // of removal, fall and refill each
constexpr float chosenScale = 1.16f, swellSeconds = 0.1f;
constexpr float scaleSteps[] = {0, 2, 4, 5, 7, 9, 11, 12};  // semitones: a growing chain sings up the scale
constexpr int sparksEach = 5;
}  // namespace

void GameGrid::SetUpGrid() {
    board = {columnCount, rowCount};
    Elements = {columnCount, rowCount};
    layout = {board, Vec2(cellSize), flat(object().position())};
    const Picture skin = pick(SkinSprites);
    for (Cell cell : board.cells()) {
        const Ref<Sprite> element = Elements[cell] = copy(gridElementTemplate, Ref<Object>(object()));
        element->object().setPosition(layout.place(cell));
        element->picture = skin;
        element->size *= cellSize;
        drawColor(cell);
    }
}

// The board keeps an index into `colors`, and the tile is tinted to match it.
void GameGrid::drawColor(Cell cell) {
    board[cell] = randomInt(0, int(colors.size()));
    Elements[cell]->color = colors[board[cell]];
}

// ---- Drawing a chain

Routine GameGrid::WaitForSelection() {
    chain = {};
    showChain();
    while (true) {
        co_await nextFrame();
        if (input.pointer.held) {
            if (const std::optional<Cell> cell = cellUnderPointer()) ProcessGridElement(*cell);
        } else if (input.pointer.up && chain.IsValidInput()) break;
        else if (chain.length() > 0) Clear();
    }
    // Only the line goes here. The chain stays, as DespawnSelection() and the score still need it.
    selectionLine->points.clear();
}

std::optional<Cell> GameGrid::cellUnderPointer() const {
    const Vec2 point = pointerInWorld();
    const std::optional<Cell> cell = layout.cellAt(point);
    return cell && glm::distance(point, layout.place(*cell)) <= reach * cellSize ? cell : std::nullopt;
}

void GameGrid::ProcessGridElement(Cell cell) {
    // Read before touch(), which drops this cell from the chain when the finger goes back.
    const Cell last = chain.cells.empty() ? cell : chain.cells.back();
    const Chain::Change change = chain.touch(board, cell);
    if (change == Chain::Change::none) return;
    const bool added = change == Chain::Change::added;
    swell(added ? cell : last, added);
    if (added && chain.length() > 1) {
        // The second tile sounds step 0, at the clip's own pitch. The fourth sounds step 2, 4
        // semitones up, a factor of 2^(4/12) = 1.26. From the ninth on it stays at the octave, a
        // factor of 2.
        const int step = std::min(chain.length() - 2, int(std::size(scaleSteps)) - 1);
        playOnce(SelectionClip, 1, std::exp2(scaleSteps[step] / 12));
    }
    showChain();
}

void GameGrid::Clear() {
    // The chain is already empty while its old cells shrink back; the loop keeps the exchanged
    // chain alive until it ends.
    for (Cell cell : std::exchange(chain, {}).cells) swell(cell, false);
    showChain();
}

void GameGrid::swell(Cell cell, bool chosen) {
    scaleTo(Elements[cell]->object(), chosen ? chosenScale : 1, swellSeconds).alone();
}

void GameGrid::showChain() {
    selectionLine->points.clear();
    for (Cell cell : chain.cells) selectionLine->points.push_back(deep(layout.place(cell)));
    if (!chain.cells.empty()) selectionLine->color = colors[board[chain.cells[0]]];
    OnSelectionChanged(chain.length());
}

// ---- What follows

Routine GameGrid::DespawnSelection() {
    playOnce(DespawnClip);
    for (Cell cell : chain.cells) {
        sparks->object().setPosition(layout.place(cell));
        sparks->color = colors[board[cell]];
        sparks->emit(sparksEach);
        scaleTo(Elements[cell]->object(), smallScale, scaleSeconds).alone().thenHide();
        // Comes last, because the sparks look up their colour by the old value.
        board[cell] = emptyCell;
    }
    // Longer than the 0.25 seconds of shrinking, so the tiles are hidden before WaitForMovement()
    // places them anew.
    co_await seconds(stepSeconds);
}

Routine GameGrid::WaitForMovement() {
    const std::vector<Fall> falls = MoveElements(board);
    for (const Fall& fall : falls) {
        // The hidden tile takes the place that the falling one leaves. The order of the falls
        // matters: with 1 to 0 and then 4 to 1, the second swap needs the hidden tile that the
        // first one put at 1.
        std::swap(Elements[fall.from], Elements[fall.to]);
        Elements[fall.from]->object().setPosition(layout.place(fall.from));
        moveTo(Elements[fall.to]->object(), layout.place(fall.to), stepSeconds);
    }
    if (!falls.empty()) co_await seconds(stepSeconds);
}

Routine GameGrid::RespawnElements() {
    playOnce(SpawnClip);
    for (Cell cell : board.findAll([](int color) { return color == emptyCell; })) {
        // Coloured before it is switched on, so the tile does not reappear in its old colour.
        drawColor(cell);
        Elements[cell]->object().setOn(true);
        scaleTo(Elements[cell]->object(), 1, scaleSeconds).from(smallScale);
    }
    co_await seconds(stepSeconds);
}

}  // namespace match::colour_chain
