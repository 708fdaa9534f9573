#pragma once
// The board of the match-three game without its screen: which sweets lie where, what falls, what a swap
// clears. Each operation notes what it did; the screen takes these notes and shows them. Row 0 is the top
// one.
#include <optional>
#include <utility>
#include <vector>

#include "engine/base/random.h"
#include "games/kit/cell_board.h"

namespace match::match_three {

class PopBoard {
public:
    enum class SweetsType { EMPTY, NORMAL, BARRIER, ROW_CLEAR, COLUMN_CLEAR, RAINBOWCANDY };
    enum class ColorType {
        YELLOW,
        PURPLE,
        RED,
        BLUE,
        GREEN,
        PINK,
        ANY
    };  // by number: see the skin's pictures

    struct Sweet {
        SweetsType type = SweetsType::EMPTY;
        ColorType color = ColorType::YELLOW;
        int id = 0;  // its own for as long as it lives

        bool CanMove() const { return type != SweetsType::EMPTY && type != SweetsType::BARRIER; }
        bool CanColor() const { return CanMove(); }
        bool CanClear() const { return type != SweetsType::EMPTY; }
    };
    struct Change {
        enum Kind { made, moved, cleared } kind;
        Sweet sweet;
        Cell cell;            // where it is now; above the board when it drops in
        bool scores = false;  // a clear that counts for the player
    };

    PopBoard() = default;
    PopBoard(int columns, int rows, int colors);

    int columns() const { return sweets.columns; }
    int rows() const { return sweets.rows; }
    bool IsMove(Cell cell) const { return sweets.contains(cell); }
    const Sweet& at(Cell cell) const { return sweets[cell]; }
    std::optional<Cell> find(int id) const;
    std::vector<Change> takeChanges() { return std::exchange(changes, {}); }

    void CreateNewSweet(Cell cell, SweetsType type, ColorType color = ColorType::YELLOW);

    // One step of falling, each sweet by one cell at most. Whether anything moved.
    bool Fill();
    // The cells of the run through this one, and of a run across it; empty without a match.
    std::vector<Cell> MatchSweets(Cell cell) const;
    bool ClearAllMatchedSweet();
    bool ClearSweet(Cell cell, ColorType clearColor = ColorType::YELLOW);
    void ClearColor(ColorType color);
    void ClearRow(int row);
    void ClearColumn(int column);

    enum class Swap { impossible, rejected, stands };
    Swap ExChangeSweets(Cell a, Cell b);  // a rejected one stays swapped until takeBack()
    void takeBack(Cell a, Cell b) { swapSweets(a, b); }

    // Whether any swap would match. Without one, the sweets change their places until there is one.
    bool hasSwap() const;
    void shuffle();

    // Set while the board clears by itself: such clears don't score.
    bool IsRefresh = true;

private:
    void move(Cell from, Cell to);
    void swapSweets(Cell a, Cell b);
    bool swapMatches(Cell a, Cell b);
    std::optional<Cell> diagonalBelow(Cell cell) const;
    void ClearBarrier(Cell cell);
    void collect(std::vector<Cell>& run, Cell from, int dx, int dy, ColorType color) const;
    std::vector<Cell> matchAlong(Cell cell, int dx, int dy) const;

    int colorCount = 0;  // that new sweets may have
    int lastId = 0;
    CellBoard<Sweet> sweets;
    std::vector<Change> changes;
};

}  // namespace match::match_three
