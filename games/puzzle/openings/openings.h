#pragma once
// Square pieces that are open on some of their sides: pipes, tracks. Row 0 is the top one.
#include <bit>
#include <string>

#include "games/kit/cell_board.h"

namespace puzzle {

enum class Side { top, right, bottom, left };  // clockwise
inline constexpr Side allSides[] = {Side::right, Side::left, Side::top, Side::bottom};

constexpr Side opposite(Side side) { return Side((int(side) + 2) % 4); }
constexpr Cell stepTo(Side side) {
    constexpr Cell steps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
    return steps[int(side)];
}

struct Openings {
    unsigned char bits = 0;  // one for each side

    bool operator==(const Openings&) const = default;
    constexpr bool has(Side side) const { return bits >> int(side) & 1; }
    constexpr int count() const { return std::popcount(bits); }
    constexpr void open(Side side) { bits |= 1 << int(side); }
    // By quarters, clockwise.
    constexpr Openings turned(int quarters = 1) const {
        const int moved = bits << quarters % 4;
        return {static_cast<unsigned char>((moved | moved >> 4) & 15)};
    }
};

// Levels count their cells row by row.
constexpr Cell cellNumbered(const CellBounds& board, int index) {
    return {index % board.columns, index / board.columns};
}
constexpr int numberOf(const CellBounds& board, Cell cell) { return cell.y * board.columns + cell.x; }

// Levels are written in line signs such as ┌ ─ ┤. Every other sign is closed all round, and written as a dot.
Openings openingsOf(std::string_view sign);
std::string_view signOf(Openings openings);

// Five pictures serve all pieces. They are drawn like ╵ end, │ straight, └ bend, ├ tee and ┼ cross.
struct PieceLook {
    std::string shape;
    float angle = 0;
};
PieceLook lookOf(Openings openings);

}  // namespace puzzle
