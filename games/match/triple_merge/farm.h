#pragma once
// The rules of the farm's board, without its screen. Row 0 is the top one.
#include <string>

#include "games/kit/cell_board.h"

namespace match::triple_merge {

// What a cell or a slot holds; the numbers are stored. Farm items are 1 to maxN.
namespace Code {
constexpr int empty = 0, maxN = 10;
constexpr int wildcard = 101, bomb = 102, shovel = 103;
constexpr int bucket = 200, milk = 201, reward = 202;
constexpr int cow = 1001;

constexpr bool isItem(int code) { return (code >= 1 && code <= maxN) || (code >= bucket && code <= reward); }
constexpr bool isTool(int code) { return code == bomb || code == shovel; }
constexpr bool canLie(int code) { return isItem(code) || code == cow; }
constexpr bool canBeHeld(int code) { return canLie(code) || isTool(code) || code == wildcard; }
}  // namespace Code

// All that one item sets off on its cell, with the merges that follow from the first.
struct Merge {
    Cell at;
    std::vector<Cell> joined{};  // the other cells
    int result = Code::empty;
    int score = 0;

    explicit operator bool() const { return !joined.empty(); }
};

// A picture of the rim between the lawn and the beds.
struct BorderPiece {
    int number;
    float angle;
    bool operator==(const BorderPiece&) const = default;
};

class Farm {
public:
    static constexpr int side = 6;
    CellBoard<int> MapData{side, side};

    static std::optional<Farm> fromText(const std::string& text);  // none when it is damaged
    std::string text() const;

    std::vector<Cell> cellsWith(int code) const;
    bool isEmpty() const { return cellsWith(Code::empty).size() == side * side; }
    bool isFull() const { return cellsWith(Code::empty).empty(); }

    void CreateJews();   // strews the first items
    int GetRnd() const;  // the next item; cows get rarer with each one on the board

    Merge CheckCombine(Cell cell, int code) const;  // if this code lay there
    void CombineJews(const Merge& merge);

    std::vector<Cell> trappedHerd(
        Cell cow) const;                       // empty while one of them can move; they merge on the first
    std::optional<Cell> DetectMove(Cell cow);  // takes a step, if it can

    std::vector<BorderPiece> borderOf(Cell cell) const;

private:
    std::vector<Cell> groupAround(Cell cell, int code) const;  // without the cell itself
    std::vector<Cell> freeAround(Cell cell) const;
};

}  // namespace match::triple_merge
