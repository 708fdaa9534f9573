#pragma once
// The gomoku board: 15 by 15 points, five stones in a row win.

#include <array>
#include <optional>
#include <vector>

namespace board::gomoku {

// A colour, and also what stands on a point. A player of colour Watch never moves.
enum class ChessType : signed char { Watch, Black, White };
constexpr ChessType otherColour(ChessType colour) {
    return colour == ChessType::Black ? ChessType::White : ChessType::Black;
}

struct GobangPoint {
    int column = 0, row = 0;
    bool operator==(const GobangPoint&) const = default;
    bool onBoard() const { return column >= 0 && column < 15 && row >= 0 && row < 15; }
};
constexpr GobangPoint operator+(GobangPoint a, GobangPoint b) { return {a.column + b.column, a.row + b.row}; }
constexpr GobangPoint operator-(GobangPoint a, GobangPoint b) { return {a.column - b.column, a.row - b.row}; }

constexpr GobangPoint gobangCentre{7, 7};
constexpr GobangPoint gobangLines[] = {{1, 0}, {0, 1}, {1, 1}, {1, -1}};

struct GobangGrid {
    std::array<ChessType, 225> points{};  // column by column

    ChessType& operator[](GobangPoint at) { return points[at.column * 15 + at.row]; }
    ChessType operator[](GobangPoint at) const { return points[at.column * 15 + at.row]; }
    bool operator==(const GobangGrid&) const = default;
};

template <class Visit>
void forEachEmptyPoint(const GobangGrid& grid, Visit visit) {
    for (int column = 0; column < 15; column++)
        for (int row = 0; row < 15; row++)
            if (const GobangPoint point{column, row}; grid[point] == ChessType::Watch) visit(point);
}

// Whether the stone at this point stands in a row of five or more.
bool CheckWinner(const GobangGrid& grid, GobangPoint at);

}  // namespace board::gomoku
