/*
 * Keeps two boards in step, the rules' tiles and the pieces on screen, and turns the finger's
 * movement into moves on both. A drag onto a free neighbour slides the held tile, a tap turns it.
 * The rules' board changes at once, while `moving` bars further moves until the animation ends.
 * Then the track is tested; once it is whole, the board takes no more input and the ball gets its
 * way.
 */
#include "games/puzzle/ball_sliding/board.h"

#include "engine/device/input.h"
#include "engine/ui/canvas.h"
#include "games/kit/holds.h"

namespace puzzle::ball_sliding {

void BS_Board::LoadLevel(const TileBoard& level) {
    board = level;
    layout = {board, {tileSize, -tileSize}};
    tiles = {board.columns, board.rows};
    for (Cell cell : board.cells()) {
        copy(boardRect, boardCells)->rectangle()->setAnchoredPosition(layout.place(cell));
        if (board[cell].isFree()) continue;
        tiles[cell] = copy(tilePattern, Ref<Object>(object()));
        tiles[cell]->object().rectangle()->setAnchoredPosition(layout.place(cell));
        tiles[cell]->show(board[cell]);
    }
    ball->object().rectangle()->setAnchoredPosition(layout.place(board.start()));
    AdjustBoardSize();
}

void BS_Board::AdjustBoardSize() {
    const Vec2 size = Vec2(board.columns, board.rows) * tileSize + 2 * boardBorderWidth * pixelsToUnits;
    const Vec2 fits = room->rectangle()->size() / size;
    picture->rectangle()->setSize(size);
    // The smaller ratio fits both sides: a 3 by 3 board measures 3 * 160 + 30 = 510 pixels a side,
    // so a room of 1020 by 765 gives a scale of 1.5.
    picture->setLocalScale(std::min(fits.x, fits.y));
}

void BS_Board::UpdateLevel() {
    if (board.columns == 0 || !track.empty()) return;
    const std::optional<Cell> under = layout.cellAt(localPoint(object(), input.pointer.position));
    const bool overFreeCell = under && board[*under].isFree();

    const Press press = finger.read();
    if (press.down && !moving) {
        targetTile = overFreeCell ? std::nullopt : under;
        startSwipe = !input.pointer.down;  // only a tap in play turns a tile
    }
    // Comes before the slide test, so that a finger that has just let go slides nothing.
    if (!press.held) release(under);
    if (targetTile && !moving && overFreeCell) CheckClickPosition(*under);
}

// Also when a page takes the finger away; only a real release turns a tile.
void BS_Board::release(std::optional<Cell> under) {
    const std::optional<Cell> held = std::exchange(targetTile, std::nullopt);
    const bool tapped = !std::exchange(startSwipe, false) && input.pointer.up && held && held == under;
    if (tapped && !moving && board.allows({*held})) MoveTile({*held});
}

void BS_Board::CheckClickPosition(Cell free) {
    // Set even when the free cell is no neighbour, as after a quick jump of the finger: the tile
    // stays held, but letting go no longer turns it.
    startSwipe = true;
    const Cell from = *targetTile;
    const Side* side = std::ranges::find_if(allSides, [&](Side one) { return from + stepTo(one) == free; });
    if (side == std::end(allSides)) return;
    if (board.allows({from, *side})) {
        targetTile = free;  // the finger may take it further
        MoveTile({from, *side});
    } else {
        // With no tile held, the refusal plays once and not again in every frame.
        targetTile.reset();
        tiles[from]->refuse();
        playOnce(moveTileSound);
    }
}

void BS_Board::MoveTile(Move move) {
    const Cell to = move.towards ? move.from + stepTo(*move.towards) : move.from;
    board.make(move);
    // A slide leaves an empty reference in the old cell, which throwOffLooseTiles skips; for a
    // turn both cells are the same.
    std::swap(tiles[move.from], tiles[to]);
    moving = true;
    Tween motion = move.towards ? tiles[to]->slideTo(layout.place(to)) : tiles[to]->BeginRotation();
    motion.then(*this, [this] { FinishMove(); });
}

void BS_Board::FinishMove() {
    moving = false;
    playOnce(moveTileSound);
    CheckPathCompleted();
}

void BS_Board::CheckPathCompleted() {
    track = board.wholeTrack();
    if (track.empty()) return;
    playOnce(pathCompletedSound);
    for (size_t i = 1; i < track.size(); i++) ball->AddWaypoint(*tiles[track[i]]);
}

void BS_Board::throwOffLooseTiles() {
    for (Cell cell : tiles.cells())
        if (tiles[cell] && !holds(track, cell)) tiles[cell]->flyOff();
}

}  // namespace puzzle::ball_sliding
