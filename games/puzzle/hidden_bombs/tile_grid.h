#pragma once
// The rules of the hidden bombs, without a screen.
#include "games/kit/cell_board.h"

namespace puzzle::hidden_bombs {

enum class GreateThiefFlagState { Flag, Question, None };

struct TileState {
    bool bomb = false;
    bool revealed = false;
    GreateThiefFlagState FlagState = GreateThiefFlagState::None;
    int ArroundBombNum = 0;

    bool canBeOpened() const { return !revealed && FlagState == GreateThiefFlagState::None; }
};

class GreateThiefTileGrid : public CellBoard<TileState> {
public:
    using CellBoard::CellBoard;

    void AddBombsToGrid(int count);  // anywhere, so the first tap may find one; as many as fit
    void AssignBombNumbers();
    int GetNumberOfSurroundingBombs(Cell cell) const;

    // Uncovers a tile, and from one without bombs around it its neighbours. Answers all of them in that
    // order.
    std::vector<Cell> Reveal(Cell cell);
    // Plain, flag, question mark, plain. Whether the tile changed: there are only as many flags as bombs.
    bool SwitchFlag(Cell cell);

    int BombTextCount() const;  // flags that are left
    bool HasRevealedAllSafeTiles() const;

private:
    void uncover(Cell cell, std::vector<Cell>& uncovered);
};

}  // namespace puzzle::hidden_bombs
