#pragma once
// The board of Chinese chess as it is seen and tapped.

#include "engine/ui/image.h"
#include "games/board/chess/chess_game.h"
#include "games/kit/glasses.h"

class ChineChessGameManager : public Component {
public:
    Glasses glasses = Glasses::none;
    ChineChessGame game;

    void frame() override { game.frame(frameTime()); }
    FIELDS(glasses)
};
// The same for eyes behind coloured glasses.
class DisChessGameManager : public ChineChessGameManager {
public:
    DisChessGameManager() { glasses = Glasses::redGreen; }
    FIELDS_OF(ChineChessGameManager)
};
class FuseChessGameManager : public ChineChessGameManager {
public:
    FuseChessGameManager() { glasses = Glasses::redBlue; }
    FIELDS_OF(ChineChessGameManager)
};

// Shows pieces and marks as the game has them. A tap counts for the square under it, whatever lies there.
class ChineChessTable : public Component {
public:
    static constexpr bool onRectangle = true;

    float gridWidth = 73, gridHeight = 72;
    Ref<Object> pieces, chessGo;  // where they go, their template
    Picture redChess, blackChess;
    Ref<Object> clickChessUIGo, canEatPosUIGo, lastPosUIGo;  // the marks
    Ref<Object> canMovePosUIGo;                              // the template of those on free squares

    void created() override { gameManager = findOne<ChineChessGameManager>(true); }
    void pointerDown(const Pointer& pointer) override;
    void lateFrame() override;
    FIELDS(gridWidth, gridHeight, pieces, chessGo, redChess, blackChess, clickChessUIGo, canEatPosUIGo,
           lastPosUIGo, canMovePosUIGo)

private:
    Vec2 place(ChessSteps square) const;
    void showPieces(const ChessBoard& board);
    Ref<Object> CreateChess(int chess, Vec2 at) const;
    void showMarkers(const ChessMarkers& markers);
    void put(Object& marker, std::optional<ChessSteps> square) const;

    Ref<ChineChessGameManager> gameManager;
    ChessBoard shown;
    std::array<Ref<Object>, 90> standing;  // in the order of the board's cells
    std::vector<Ref<Object>> canMove;
};
