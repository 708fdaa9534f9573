/*
 * Holds what each kind is worth, weighs and measures, and turns a layout's separate lists into one
 * list of things.
 */
#include "games/action/catch_doll/layout.h"

namespace action::catch_doll {

namespace {
// Indexed by Kind, so the rows must keep the order of the enum.
constexpr Catch catches[kindCount] = {
    {100, 0.8f, 0.5f}, {200, 1.4f, 0.6f},  {350, 2.1f, 0.74f}, {600, 2.8f, 0.92f},  // dolls
    {20, 2.6f, 0.56f}, {60, 3.3f, 0.76f},                                           // what somebody ate here
    {800, 0.6f, 0.5f}, {300, 0.5f, 0.55f}, {0, 1.6f, 0.58f},   {0, 0, 0.6f},
};
}  // namespace

const Catch& about(Kind kind) { return catches[size_t(kind)]; }
// Relies on the dolls standing first in Kind, with huge as their last.
bool isDoll(Kind kind) { return kind <= Kind::huge; }
bool isCrumb(Kind kind) { return kind == Kind::crumb || kind == Kind::crust; }

std::vector<Vec2>& Layout::of(Kind kind) {
    std::vector<Vec2>* all[kindCount] = {&small, &middle, &large, &huge, &crumb,
                                         &crust, &button, &mouse, &gift, &cracker};
    return *all[size_t(kind)];
}

std::vector<Thing> Layout::things() const {
    std::vector<Thing> all;
    // of() is not const, hence the copy.
    Layout copy = *this;
    for (int kind = 0; kind < kindCount; kind++)
        for (Vec2 place : copy.of(Kind(kind))) all.push_back({Kind(kind), place});
    return all;
}

// The rise ends without a jump: level 81 gives 550 + 50 * 81 = 4600 too.
int GetScoreTarget(int level) { return level <= 81 ? 550 + 50 * level : 4600; }

}  // namespace action::catch_doll
