/*
 * Moves a hook that swings below its rod while the line is short and keeps its direction while it
 * runs out. move() settles the length first, then swings if rests() still holds, and last places
 * hook and line. cast() and pullBack() merely set a flag that the next move() reads.
 */
#include "games/action/fishing/rope.h"

#include "engine/base/heading.h"

namespace action::fishing {

namespace {
constexpr float castFactors[] = {1, 2, 3}, swingFactors[] = {1, 3, 5};  // level by level
constexpr float turnsAt = 40;                                           // degrees to either side
constexpr float longestStep = 1 / 60.0f;
}  // namespace

float Drift::pass(float seconds) {
    SU = up ? std::min(SU + SPEED * seconds, HighSpeed) : std::max(SU - STOP * seconds, 0.0f);
    SD = up ? std::max(SD - STOP * seconds, 0.0f) : std::min(SD + SPEED * seconds, HighSpeed);
    return velocity() * seconds;
}

void FishingRope::InitRopeDiff(int level) {
    rSpeed = castFactors[level];
    lSpeed = swingFactors[level];
    // No time passes, so this just places hook and line.
    move(0);
}

void FishingRope::cast() { Fishing = true; }

void FishingRope::move(float seconds) {
    if (End) Fishing = false;
    else if (Fishing) length += rSpeed * castSpeed * seconds;
    else length = std::max(length - rSpeed * backSpeed * seconds, shortest);
    if (length >= longest) Fishing = false;
    // Short steps keep a long frame from swinging far past the turning point: 0.04 s becomes two
    // full steps and a rest.
    for (; seconds > 0 && rests(); seconds -= longestStep) {
        if (angle >= turnsAt) swing.up = false;
        if (angle <= -turnsAt) swing.up = true;
        angle += lSpeed * swing.pass(std::min(seconds, longestStep));
    }
    const Vec2 way = wayAt(angle - 90);
    hook->setPosition(Vec2(Pos1->position()) + way * (atRest + (length - shortest) * unit));
    hook->setAngles({0, 0, angle});
    line->points = {Pos1->position(), hook->position()};
}

}  // namespace action::fishing
