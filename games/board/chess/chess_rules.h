#pragma once
// The board of Chinese chess and how its pieces move.

#include <array>
#include <cstddef>
#include <optional>

namespace board::chess {

// A square: the row from the top, 0 to 9, and the column from the left, 0 to 8.
struct ChessSteps {
    int x = 0, y = 0;
    bool operator==(const ChessSteps&) const = default;
    bool onBoard() const { return x >= 0 && x <= 9 && y >= 0 && y <= 8; }
};

// Piece codes: 0 is an empty square, 1 to 7 are black's pieces and 8 to 14 red's, in this order.
enum class ChessKind { None, King, Chariot, Horse, Cannon, Advisor, Elephant, Pawn };
constexpr int blackKing = 1, redKing = 8;
constexpr ChessKind chessKind(int chess) { return ChessKind(chess > 7 ? chess - 7 : chess); }

extern const std::array<const char*, 15> chessNames;  // by code: "b_jiang" to "r_bing"

// Black stands at the top, red at the bottom.
struct ChessBoard {
    std::array<signed char, 90> cells{};  // row by row

    signed char& operator[](ChessSteps at) { return cells[at.x * 9 + at.y]; }
    int operator[](ChessSteps at) const { return cells[at.x * 9 + at.y]; }
    bool operator==(const ChessBoard&) const = default;
};
extern const ChessBoard startBoard;

template <class Visit>
void forEachSquare(Visit visit) {
    for (int x = 0; x < 10; x++)
        for (int y = 0; y < 9; y++) visit(ChessSteps{x, y});
}

// One move. The codes are those of the two squares before it.
struct Chess {
    ChessSteps from, to;
    int chessOneID = 0, chessTwoID = 0;

    void make(ChessBoard& board) const {
        board[to] = chessOneID;
        board[from] = 0;
    }
    void unmake(ChessBoard& board) const {
        board[from] = chessOneID;
        board[to] = chessTwoID;
    }
};

// The squares one piece can reach: 17 at most.
class ChessSquares {
public:
    void add(ChessSteps square) { squares[count++] = square; }
    const ChessSteps* begin() const { return squares.data(); }
    const ChessSteps* end() const { return squares.data() + count; }

private:
    std::array<ChessSteps, 17> squares;
    std::size_t count = 0;
};

// A king may be left open to capture: the game ends when one has been taken. Only one thing is forbidden:
// the two kings never face each other on an open column.
struct ChineChessRules {
    static bool IsBlack(int chess) { return chess >= 1 && chess <= 7; }
    static bool IsRed(int chess) { return chess >= 8 && chess <= 14; }
    static bool IsSameSide(int one, int two) {
        return (IsBlack(one) && IsBlack(two)) || (IsRed(one) && IsRed(two));
    }

    static std::optional<ChessSteps> findKing(const ChessBoard& position, int king);

    // Whether the kings are kept apart after this move.
    static bool KingKill(const ChessBoard& position, ChessSteps from, ChessSteps to);

    // The squares that a piece bears on: it can go there, take there, or protects its own piece there.
    static ChessSquares GetRelatePos(const ChessBoard& position, ChessSteps from);

    // The squares that a piece may go to.
    static ChessSquares targets(const ChessBoard& position, ChessSteps from);
    static bool IsValidMove(const ChessBoard& position, ChessSteps from, ChessSteps to);
};

}  // namespace board::chess
