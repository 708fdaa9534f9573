#pragma once
// The rules of a jigsaw: where its pieces lie, which ones hold together and which are in place. Places are
// those of a piece's top left corner, from the middle of the board. Pieces are numbered row by row.
#include <vector>

#include "engine/base/math.h"

namespace theme::jigsaw {

struct Grid {
    int columns = 0, rows = 0;

    int count() const { return columns * rows; }
    bool operator==(const Grid&) const = default;
};

class PieceTable {
public:
    struct Piece {
        Vec2 place{0};
        int group = 0;  // the same for all that hold together
        bool placed = false;
    };
    enum class Landing { loose, linked, placed };

    Grid grid;
    Vec2 board{1};
    float spacing = 0;  // between pieces, as a part of a cell
    int placePrecision = 12;
    bool outsideSnapping = true;
    std::vector<Piece> pieces;

    void lay(Grid grid);  // every piece loose and alone, on its own cell

    Vec2 cell() const { return board / Vec2(grid.columns, grid.rows); }
    Vec2 PiecePosition(int piece) const;          // where it belongs
    Vec2 placeBeside(int side, Vec2 part) const;  // 0 above the board, then clockwise; parts from 0 to 1
    Vec2 reach() const;                           // of scattered pieces, from the middle

    std::vector<int> groupOf(int piece) const;  // with itself
    void move(int piece, Vec2 by);              // and its group
    Landing release(int piece);
    bool solved() const;

private:
    bool isNear(Vec2 error) const;
    bool PieceInPlace(int piece) const;
    int CheckNeighbors(int piece) const;  // the one that it fits to; -1: none
};

}  // namespace theme::jigsaw
