#include "games/kit/hand_line.h"

#include "games/kit/hint_hand.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"

void HandLine::lateFrame() {
    const HintHand& hand = *get<HintHand>();
    if (!hand.hand->on() || hand.pressedFor() > 0) line->points.clear();
    const Vec3 tip = deep(pointInWorld(placeOnScreen(object())));
    if (line->points.empty() || line->points.back() != tip) line->points.push_back(tip);
}

void HandLine::disabled() {
    if (line) line->points.clear();
}
