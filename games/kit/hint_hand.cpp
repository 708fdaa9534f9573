#include "games/kit/hint_hand.h"

#include "engine/device/leading_finger.h"
#include "engine/ui/canvas.h"
#include "games/kit/on_screen.h"
#include "games/kit/played_with.h"
#include "games/kit/way.h"

FIELDS_HERE(HintHand)

namespace {
constexpr float pressedSize = 0.85f;
constexpr float sinkTime = 0.15f;           // seconds
constexpr float arrived = 20;               // pixels: a slowing hand would never get there
constexpr float ringFrom = 0.3f;            // of its size
constexpr float reach = 160, dragged = 40;  // pixels
constexpr float afterDrag = 0.4f;           // seconds: what was dropped may yet be a success
constexpr double longestTry = 1.5;          // seconds: a longer drag may well lead to one

// Where and when the finger came down.
Vec2 landed{0};
double landedAt = 0;

// The middle of a page's thing: the pivot of a button in a corner may be its edge.
Vec2 placeOf(const HintHand::Spot& spot) {
    if (!spot.isObject) return spot.point;
    return spot.object->rectangle() ? areaOnScreen(*spot.object).center() : placeOnScreen(*spot.object);
}

// Until it is seen.
float waitOf(const HintHand& hand, bool touched) {
    return std::max({touched ? hand.returnAfter : 0, hand.waitFirst, hand.thinkingTime});
}
}  // namespace

void HintHand::trace(std::vector<Spot> through) {
    spots = std::move(through);
    find = {};
    const float soFar = waited, sooner = waitOf(*this, touched) - waitOf(*this, false);
    const bool goesOn = object().on() && successes == successesBefore, before = touched;
    setOut();
    if (goesOn) waited = std::max(soFar, sooner), touched = before;
    object().setOn(true);
    lateFrame();  // or it is seen for one frame where it was last
}

void HintHand::search(std::function<std::vector<Spot>()> forWay) {
    trace({});
    find = std::move(forWay);
}

void HintHand::keepTapping(const Ref<Object>& thing) {
    const bool does = object().on() && spots.size() == 1 && spots[0].object == thing;
    if (!thing) hide();
    else if (!does) tap(*thing);
}

void HintHand::follow(std::vector<Spot> through) {
    if (through.empty()) hide();
    else if (!object().on()) trace(std::move(through));
    else spots = std::move(through);
}

void HintHand::enabled() {
    if (!spots.empty()) return;
    for (auto& one : way)
        if (one) spots.emplace_back(*one);
    setOut();
}

void HintHand::setOut() {
    part = waited = 0;
    touched = false;
    successesBefore = successes;
    enter(Phase::press);
}

void HintHand::enter(Phase next) {
    phase = next;
    time = 0;
}

// The first touch sends it away until nothing was achieved for some seconds. Then it stays, or a child who
// keeps tapping the wrong thing would never see it: it only makes room for a finger that drags what it drags.
bool HintHand::isSeen() {
    const auto& finger = input.pointer;
    if (finger.down) {
        landed = finger.position;
        landedAt = gameTime();
        if (hidesOnTouch && !touched) waited = 0, touched = true;
    }
    const float wait = waitOf(*this, touched);
    const bool isBack = waited >= wait;
    if (!touched || !pointerActs() || gameTime() - landedAt < longestTry) waited += frameTime();
    const bool drags = touched && finger.held && glm::distance(landed, finger.position) > dragged;
    if (drags && (!isBack || (!spots.empty() && glm::distance(landed, placeOf(spots[0])) < reach)))
        waited = std::min(waited, wait - afterDrag);
    if (waited >= wait) return true;
    part = 0;
    enter(Phase::press);
    return false;
}

// Pixels that it goes in this frame.
float HintHand::advance(float left, float faster) const {
    if (slowing > 0 && left <= arrived) return left;
    return std::min((slowing > 0 ? left * slowing : speed) * faster * frameTime(), left);
}

void HintHand::lateFrame() {
    std::vector<Vec2> points;
    for (const Spot& spot : spots) {
        if (spot.isObject && !spot.object) return hide();  // what it pointed at is gone
        points.push_back(placeOf(spot));
    }
    if (touched && successes != successesBefore) return hide();

    const bool isThere = points.empty() || !spots[0].isObject || spots[0].object->shown();
    const bool isDue = isThere && isSeen(), seen = isDue && !points.empty();
    if (isDue && find) {
        aim(std::exchange(find, {})());
        return spots.empty() ? hide() : lateFrame();
    }
    const bool onPad = orGamepad && (withPad() || inHeadset());
    if (gamepad) gamepad->setOn(seen && onPad);
    hand->setOn(seen && !onPad);
    ring->object().setOn(seen);
    if (!seen) return;

    const float length = lengthOf(points);
    time += frameTime();
    if (phase == Phase::press && time >= std::max(pressTime, spots[0].hold)) {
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
    pose(onPad ? points.front() : pointAlong(points, part * length));
}

float HintHand::pressedFor() const {
    return object().shown() && ring->object().on() && phase == Phase::press ? time : 0;
}

void HintHand::pose(Vec2 point) {
    object().setPosition(worldPoint(*object().parent(), point));
    const bool down = phase == Phase::press || phase == Phase::go;
    const float step = (1 - pressedSize) * frameTime() / sinkTime;
    const bool onPad = !hand->on();
    Object& sinks = onPad ? *gamepad : *hand;
    sinks.setLocalScale(stepTowards(sinks.localScale().x, down ? pressedSize : 1, step));
    const float spread = phase == Phase::press && pressTime > 0 ? std::min(time / pressTime, 1.0f) : 1;
    ring->object().setLocalScale(mix(ringFrom, 1, spread));
    ring->color.a = 1 - spread * spread;
}
