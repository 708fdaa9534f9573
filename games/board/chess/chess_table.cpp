#include "games/board/chess/chess_table.h"

#include "engine/device/pointer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "engine/world/tween.h"
#include "games/kit/glasses.h"

namespace board::chess {

namespace {

constexpr float moveTime = 0.22f;  // seconds

// By the code of the piece.
constexpr const char* signs[] = {"",   "将", "車", "马", "炮", "士", "象", "卒",
                                 "帅", "車", "马", "炮", "仕", "相", "兵"};

Color eyeOfPiece(int chess) { return eyeColor(ChineChessRules::IsRed(chess) ? 0 : 1); }

}  // namespace

// The board's middle lies in the river, on the fifth column.
CellLayout ChineChessGameManager::layout() const { return {{9, 10}, {gridWidth, -gridHeight}}; }

Vec2 ChineChessGameManager::place(ChessSteps square) const { return layout().place({square.y, square.x}); }

void ChineChessGameManager::pointerDown(const Pointer& pointer) {
    if (auto cell = layout().cellAt(localPoint(*pieces, pointer.position)))
        game.ClickCheck({cell->y, cell->x});
}

void ChineChessGameManager::lateFrame() {
    showPieces(game.chessBoard());
    showMarkers(game.markers());
}

// A piece that has left one square and is new on another has moved there.
void ChineChessGameManager::showPieces(const ChessBoard& board) {
    if (board == shown) return;
    std::multimap<int, Ref<Object>> lifted;  // by code
    for (int i = 0; i < 90; i++)
        if (shown.cells[i] && shown.cells[i] != board.cells[i]) lifted.emplace(shown.cells[i], standing[i]);

    for (int i = 0; i < 90; i++) {
        const int chess = board.cells[i];
        if (!chess || chess == shown.cells[i]) continue;
        const Vec2 goal = place({i / 9, i % 9});
        if (auto moved = lifted.extract(chess)) {
            standing[i] = moved.mapped();
            lastMover = eyeOfPiece(chess);
            standing[i]->setLast();  // it passes over the others
            endTweens(*standing[i], true);
            slideTo(*standing[i], goal, moveTime).ease(Ease::OutCubic);
        } else {
            standing[i] = CreateChess(chess, goal);
        }
    }
    for (auto& [chess, taken] : lifted) scaleTo(*taken, 0, moveTime).thenDestroy();
    shown = board;
}

Ref<Object> ChineChessGameManager::CreateChess(int chess, Vec2 at) const {
    const bool red = ChineChessRules::IsRed(chess);
    Ref<Object> piece = copy(chessGo, pieces);
    piece->name = chessNames[chess];
    piece->rectangle()->setAnchoredPosition(at);
    piece->get<Image>()->picture = red ? redChess : blackChess;
    piece->get<Image>()->color = eyeOfPiece(chess);
    piece->getBelow<Text>(true)->text = signs[chess];
    return piece;
}

Color ChineChessGameManager::eyeAt(std::optional<ChessSteps> square) const {
    return square ? eyeOfPiece(shown.cells[square->x * 9 + square->y]) : Color::white;
}

// Behind glasses a mark is for the eye that sees its piece.
void ChineChessGameManager::showMarkers(const ChessMarkers& markers) {
    put(*clickChessUIGo, markers.selected, eyeAt(markers.selected));
    put(*canEatPosUIGo, markers.canTake, eyeAt(markers.canTake));
    put(*lastPosUIGo, markers.lastPosition, lastMover);
    while (canMove.size() < markers.canMove.size())
        canMove.push_back(copy(canMovePosUIGo, clickChessUIGo->parent()));
    for (size_t i = 0; i < canMove.size(); i++)
        put(*canMove[i], i < markers.canMove.size() ? std::optional(markers.canMove[i]) : std::nullopt,
            eyeAt(markers.selected));
}

void ChineChessGameManager::put(Object& marker, std::optional<ChessSteps> square, Color eye) const {
    giveToEye(marker, eye);
    if (square) marker.rectangle()->setAnchoredPosition(place(*square));
    marker.setOn(square.has_value());
}

}  // namespace board::chess
