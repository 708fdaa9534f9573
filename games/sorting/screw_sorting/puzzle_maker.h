#pragma once
// A level without its screen: which screw lies below which, and whether a careful player clears it.
#include <cstdint>
#include <optional>
#include <set>
#include <vector>

namespace sorting::screw_sorting {

using Screws = uint64_t;  // a bit for each
constexpr Screws only(int screw) { return Screws(1) << screw; }

struct Position {
    Screws inToy = 0, waiting = 0;
    unsigned open = 0;  // a bit for each colour that has a box
    auto operator<=>(const Position&) const = default;
};

class Puzzle {
public:
    // For each screw in the level's order: those that hold the plates right above it.
    Puzzle(std::vector<Screws> above, int colors);

    // A screw that has its box, else the one that uncovers such a screw soonest.
    std::optional<int> nextTap(const Position& position) const;
    // By those taps, whichever colours the new boxes get.
    bool alwaysWon();

private:
    bool wins(Position position);
    bool winsWithAnyBox(const Position& position);
    int colorOf(int screw) const;

    std::vector<Screws> before;  // all that must go before each
    std::vector<Screws> ofColor;
    std::set<Position> won;
};

}  // namespace sorting::screw_sorting
