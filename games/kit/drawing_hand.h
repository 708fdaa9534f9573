#pragma once
// The hint hand where a line is to be drawn in the world: told in each frame whether the child needs it.
//
//     showDrawing(*hand, mayDraw && idle > patience, level.solution);
#include "games/kit/hint_hand.h"
#include "games/kit/in_world.h"

inline void traceInWorld(HintHand& hand, const std::vector<Vec2>& line) {
    std::vector<HintHand::Spot> spots;
    for (Vec2 point : line) spots.emplace_back(pointOnScreen(point));
    hand.trace(std::move(spots));
}

inline void showDrawing(HintHand& hand, bool needed, const std::vector<Vec2>& line) {
    if (!needed) hand.hide();
    else if (!hand.object().on()) traceInWorld(hand, line);
}
