#pragma once
// The rules of the doubling tiles, without a screen. Row 0 is the top one.
#include "engine/base/random.h"
#include "games/kit/cell_board.h"

namespace puzzle::merge_2048 {

constexpr int boardSide = 4;
constexpr int lastLevel = 11;  // the tile 4096

constexpr int valueOf(int level) { return 2 << level; }

struct Tile {
    int level = 0;
    bool isShow = false;  // its next merge lifts it by two levels
};

// What one tile did in a move.
struct Slide {
    Cell from, to;
    std::optional<int> mergedTo;  // the new level of the tile that took it in
};

class TileBoard {
public:
    CellBoard<std::optional<Tile>> gameLIst{boardSide, boardSide};
    int Score = 0;

    // Towards the edge that `step` points at. A merged tile goes on taking in equal ones that come after it.
    std::vector<Slide> move(Cell step);
    // After every move, also one that changed nothing. A move on a full board brings no tile.
    std::optional<Cell> InitPosition(Tile fresh = {}, Random& source = sharedRandom());

    bool CheckGameOver() const;  // of a full board: no two neighbours are equal
    bool stuck() const { return IsFail; }
    int highestLevel() const;

private:
    std::optional<Slide> slide(Cell from, Cell step);

    bool IsFail = false;
    bool isNull = true;  // there was room after the move before
};

}  // namespace puzzle::merge_2048
