/*
 * Joins the rules of a game to the objects on the screen. A tap is turned into a grid point and
 * held until the next frame, which hands it to the game and plays the sounds. The late frame then
 * compares the grid with the one drawn last and changes only the stones that differ. Once there is
 * a winner, the result follows after a short wait.
 */
#include "games/board/gomoku/gobang_table.h"

#include "core/state/local_prefs.h"
#include "engine/base/log.h"
#include "engine/device/pointer.h"
#include "engine/ui/canvas.h"
#include "games/kit/cell_board.h"
#include "games/kit/glasses.h"
#include "games/kit/host_level.h"

namespace board::gomoku {

namespace {

constexpr float lookAtEnd = 1.2f;  // seconds until a page covers the winning row
constexpr float waiting = 0.3f;    // how bright a player is while the other one is to move

constexpr ChessType colours[] = {ChessType::Black, ChessType::White};
constexpr size_t numberOf(ChessType colour) { return colour == ChessType::White; }
constexpr std::string_view colourName(ChessType colour) { return enumNames<ChessType>[size_t(colour)]; }

constexpr const char* computerNames[] = {"AILevelOne", "AILevelTwo", "AILevelThree"};

}  // namespace

void GobangChessBoard::started() {
    game = GobangGame(LocalPrefs::GetInt("Player1"), LocalPrefs::GetInt("Player2"));
    for (const ChessType colour : colours) {
        const bool person = game.isPerson(colour);
        people.at(numberOf(colour))->setOn(person);
        if (person) continue;
        // Levels count from 0 here: player 4 gives 2, which picks AILevelThree.
        levelPlayed = game.playerOf(colour) - firstGobangComputer;
        logInfo("{}{}", colourName(colour), computerNames[*levelPlayed]);
    }
}

void GobangChessBoard::pointerDown(const Pointer& pointer) {
    // Dividing by the spacing makes the points one unit apart: at 68, a tap 136 to the right of
    // the centre gives x = 2.
    const Vec2 point = localPoint(*parent, pointer.position) / spacing;
    tapped = gobangPointAt(point.x, point.y);
}

void GobangChessBoard::frame() {
    const size_t stonesBefore = game.stones().size();
    // The exchange empties the tap, so it serves one frame only; one that comes too early is lost,
    // not saved up.
    game.frame(frameTime(), std::exchange(tapped, {}));
    if (game.stones().size() > stonesBefore) playOnce(placed);
    // The winner stays set in later frames, so `ended` sees to it that the end is booked only
    // once.
    if (game.winner() && !std::exchange(ended, true)) after(lookAtEnd, [this] { GameEnd(); });
}

void GobangChessBoard::GameEnd() {
    const ChessType winner = *game.winner();
    logInfo("{}赢了", colourName(winner));
    // True only when a computer beats a person; between two people the winning sound is played.
    const bool lostToComputer = !game.isPerson(winner) && game.isPerson(otherColour(winner));
    playOnce(lostToComputer ? lost : won);
    winners.at(numberOf(winner))->show(lostToComputer);
}

Vec2 GobangChessBoard::place(GobangPoint point) const {
    return CellLayout{{15, 15}, Vec2(spacing)}.place({point.column, point.row});
}

void GobangChessBoard::lateFrame() {
    const GobangGrid& grid = game.board();
    for (int i = 0; i < 225; i++) {
        if (grid.points[i] == shown.points[i]) continue;
        if (standing[i]) destroy(standing[i]);
        if (grid.points[i] == ChessType::Watch) continue;
        standing[i] = copy(stones.at(numberOf(grid.points[i])), parent);
        // The points run down one column after the other: i = 17 is column 1, row 2.
        standing[i]->rectangle()->setAnchoredPosition(place({i / 15, i % 15}));
    }
    shown = grid;

    lastStone->setOn(!game.stones().empty());
    if (lastStone->on()) {
        const GobangPoint last = game.stones().back();
        lastStone->rectangle()->setAnchoredPosition(place(last));
        giveToEye(*lastStone, eyeColor(int(numberOf(grid[last]))));
    }
    for (const ChessType colour : colours)
        players.at(numberOf(colour))->alpha = game.colourToMove() == colour ? 1 : waiting;
}

}  // namespace board::gomoku
