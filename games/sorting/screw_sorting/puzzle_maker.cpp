#include "games/sorting/screw_sorting/puzzle_maker.h"

#include <bit>

#include "games/sorting/screw_sorting/levels.h"

namespace sorting::screw_sorting {
namespace {
constexpr int extraHoles = 5;
constexpr unsigned firstBoxes = 0b11;

int firstOf(Screws screws) { return std::countr_zero(screws); }
}  // namespace

Puzzle::Puzzle(std::vector<Screws> above, int colors) : before(std::move(above)), ofColor(size_t(colors)) {
    const int count = int(before.size());
    for (int screw = 0; screw < count; screw++) ofColor[colorOf(screw)] |= only(screw);
    for (int between = 0; between < count; between++)
        for (Screws& earlier : before)
            if (earlier & only(between)) earlier |= before[between];
}

int Puzzle::colorOf(int screw) const { return screw / boxHoles % int(ofColor.size()); }

std::optional<int> Puzzle::nextTap(const Position& position) const {
    Screws wanted = 0;
    for (size_t color = 0; color < ofColor.size(); color++)
        if (position.open >> color & 1) wanted |= ofColor[color] & position.inToy;

    Screws shortest = 0;
    for (Screws rest = wanted; rest; rest &= rest - 1) {
        const Screws inTheWay = before[firstOf(rest)] & position.inToy;
        if (!inTheWay) return firstOf(rest);
        if (!shortest || std::popcount(inTheWay) < std::popcount(shortest)) shortest = inTheWay;
    }
    for (Screws rest = shortest; rest; rest &= rest - 1)
        if (!(before[firstOf(rest)] & position.inToy)) return firstOf(rest);
    return {};
}

bool Puzzle::alwaysWon() { return wins({.inToy = only(int(before.size())) - 1, .open = firstBoxes}); }

bool Puzzle::wins(Position position) {
    while (std::optional<int> screw = nextTap(position)) {
        const int color = colorOf(*screw);
        position.inToy &= ~only(*screw);
        if (!(position.open >> color & 1)) {
            position.waiting |= only(*screw);
            if (std::popcount(position.waiting) > extraHoles) return false;
        } else if (std::popcount(ofColor[color] & position.inToy) % boxHoles == 0) {
            position.open &= ~(1u << color);
            return winsWithAnyBox(position);
        }
    }
    return !position.inToy && !position.waiting;
}

bool Puzzle::winsWithAnyBox(const Position& position) {
    if (won.contains(position)) return true;
    bool needed = false;
    for (size_t color = 0; color < ofColor.size(); color++) {
        if (position.open >> color & 1 || !(ofColor[color] & (position.inToy | position.waiting))) continue;
        needed = true;
        Position next = position;
        int taken = 0;
        for (; taken < boxHoles && next.waiting & ofColor[color]; taken++)
            next.waiting &= ~only(firstOf(next.waiting & ofColor[color]));
        if (taken < boxHoles) next.open |= 1u << color;
        if (!(taken < boxHoles ? wins(next) : winsWithAnyBox(next))) return false;
    }
    if (!needed && !wins(position)) return false;
    won.insert(position);
    return true;
}

}  // namespace sorting::screw_sorting
