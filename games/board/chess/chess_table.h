#pragma once
// The board of Chinese chess as it is seen and tapped.

#include "engine/ui/image.h"
#include "games/board/chess/chess_game.h"
#include "games/kit/cell_board.h"

namespace board::chess {

// Shows pieces and marks as the game has them. A tap counts for the square under it, whatever lies there.
class ChineChessGameManager : public Component {
public:
    static constexpr bool onRectangle = true;

    float gridWidth = 73, gridHeight = 72;
    Ref<Object> pieces, chessGo;  // where they go, their template
    Picture redChess, blackChess;
    Ref<Object> clickChessUIGo, canEatPosUIGo, lastPosUIGo;  // the marks
    Ref<Object> canMovePosUIGo;                              // the template of those on free squares

    ChineChessGame game;

    void pointerDown(const Pointer& pointer) override;
    void frame() override { game.frame(frameTime()); }
    void lateFrame() override;
    FIELDS(gridWidth, gridHeight, pieces, chessGo, redChess, blackChess, clickChessUIGo, canEatPosUIGo,
           lastPosUIGo, canMovePosUIGo)

private:
    CellLayout layout() const;
    Vec2 place(ChessSteps square) const;
    void showPieces(const ChessBoard& board);
    Ref<Object> CreateChess(int chess, Vec2 at) const;
    void showMarkers(const ChessMarkers& markers);
    Color eyeAt(std::optional<ChessSteps> square) const;
    void put(Object& marker, std::optional<ChessSteps> square, Color eye) const;

    ChessBoard shown;
    Color lastMover;                       // its eye
    std::array<Ref<Object>, 90> standing;  // in the order of the board's cells
    std::vector<Ref<Object>> canMove;
};

}  // namespace board::chess
