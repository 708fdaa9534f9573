#include "games/kit/hint_hand.h"

#include "engine/device/window.h"
#include "engine/ui/canvas.h"
#include "games/kit/on_screen.h"
#include "games/kit/way.h"

FIELDS_HERE(HintHand)

namespace {
constexpr float pressedSize = 0.85f;
constexpr float sinkTime = 0.15f;  // seconds
constexpr float arrived = 20;      // pixels: a slowing hand would never get there
constexpr float ringFrom = 0.3f;   // of its size
// Parts of the screen.
constexpr Vec2 edge(0.9f, 0.2f);  // beyond it the hand comes from the other side, where it has room

// The middle of a page's thing: the pivot of a button in a corner may be its edge.
Vec2 placeOf(const HintHand::Spot& spot) {
    if (!spot.isObject) return spot.point;
    return spot.object->rectangle() ? areaOnScreen(*spot.object).center() : placeOnScreen(*spot.object);
}
}  // namespace

void HintHand::trace(std::vector<Spot> through) {
    spots = std::move(through);
    enabled();  // also while it is seen
    object().setOn(true);
    lateFrame();  // or it is seen for one frame where it was last
}

void HintHand::follow(std::vector<Spot> through) {
    if (through.empty()) hide();
    else if (!object().on()) trace(std::move(through));
    else spots = std::move(through);
}

void HintHand::enabled() {
    if (spots.empty())
        for (auto& one : way) spots.emplace_back(*one);
    part = 0;
    enter(Phase::press);
}

void HintHand::enter(Phase next) {
    phase = next;
    time = 0;
}

// Pixels that it goes in this frame.
float HintHand::advance(float left, float faster) const {
    if (slowing > 0 && left <= arrived) return left;
    return std::min((slowing > 0 ? left * slowing : speed) * faster * frameTime(), left);
}

void HintHand::lateFrame() {
    std::vector<Vec2> points;
    Vec3 side(1);
    for (const Spot& spot : spots) {
        if (spot.isObject && !spot.object) return hide();  // what it pointed at is gone
        points.push_back(placeOf(spot));
        const Vec2 place = points.back() / screenSize();
        if (place.x > edge.x) side.x = -1;
        if (place.y < edge.y) side.y = -1;
    }
    const bool seen = !points.empty() && (!spots[0].isObject || spots[0].object->shown());
    hand->setOn(seen);
    ring->object().setOn(seen);
    if (!seen) return;
    object().setLocalScale(side);

    const float length = lengthOf(points);
    time += frameTime();
    if (phase == Phase::press && time >= pressTime) {
        enter(Phase::go);
    } else if (phase == Phase::go || phase == Phase::back) {
        const bool onward = phase == Phase::go;
        const float left = (onward ? 1 - part : part) * length, step = advance(left, onward ? 1 : backFaster);
        if (step < left) {
            part += (onward ? step : -step) / length;
        } else {
            part = onward ? 1 : 0;
            enter(onward ? Phase::rest : Phase::press);
        }
    } else if (phase == Phase::rest && time >= restTime) {
        if (backFaster <= 0) part = 0;
        enter(backFaster > 0 ? Phase::back : Phase::press);
    }
    pose(pointAlong(points, part * length));
}

void HintHand::pose(Vec2 point) {
    object().setPosition(worldPoint(*object().parent(), point));
    const bool down = phase == Phase::press || phase == Phase::go;
    const float step = (1 - pressedSize) * frameTime() / sinkTime;
    hand->setLocalScale(stepTowards(hand->localScale().x, down ? pressedSize : 1, step));
    const float spread = phase == Phase::press ? std::min(time / pressTime, 1.0f) : 1;
    ring->object().setLocalScale(mix(ringFrom, 1, spread));
    ring->color.a = 1 - spread * spread;
}
