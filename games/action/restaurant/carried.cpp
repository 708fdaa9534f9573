/*
 * Lets one thing at a time follow the pointer and hands it to whatever would take it. take() puts
 * it into the shared inHand; from then on frame() moves it, asks the subclass for goal() and marks
 * the answer by size and outline. On release, letGo() receives that goal, or null if there was
 * none. The free functions measure distances and switch children on and off.
 */
#include "games/action/restaurant/carried.h"

#include "engine/draw/model.h"
#include "engine/physics/search3d.h"
#include "engine/ui/pointer_events.h"
#include "engine/world/tween.h"
#include "games/kit/in_world.h"

namespace action::restaurant {

namespace {
constexpr float carriedDepth = -3.5f;  // before everything else
constexpr float swollen = 1.1f, swellTime = 0.12f;
constexpr float rimWidth = 7;  // pixels
constexpr Color rimColor = Color::hex(0xFFE45A);

void showAsGoal(const Ref<Object>& thing, bool isGoal) {
    if (!thing) return;
    // Shrinking back ends at scale 1, so a goal must have that as its normal size.
    scaleTo(*thing, isGoal ? swollen : 1, swellTime).alone();
    for (const Ref<Model>& part : thing->getAllBelow<Model>(true)) {
        part->own().outline = isGoal ? rimWidth : 0;
        part->own().outlineColor = rimColor;
    }
}
}  // namespace

void Carried::take() {
    // frame() ignores whatever is not in hand, so this comes first; the call then places the thing
    // at the pointer at once.
    inHand = *this;
    frame();
}

void Carried::frame() {
    if (inHand != *this) return;
    const auto& pointer = input.pointer;
    if (pointer.held || pointer.up) {
        object().setPosition(deep(pointerInWorld(), carriedDepth));
        aimAt(goal());
    }
    if (pointer.held) return;
    inHand = nullptr;
    // aimAt({}) clears aim, so the goal is kept for letGo().
    const Ref<Object> reached = aim;
    aimAt({});
    letGo(pointer.up ? reached : nullptr);  // nothing is served by a pause
}

void Carried::aimAt(const Ref<Object>& goal) {
    if (goal == aim) return;
    showAsGoal(aim, false);
    showAsGoal(goal, true);
    aim = goal;
}

Ref<Touchable> touchedThing() {
    const auto& pointer = input.pointer;
    const bool slides = !input.fingers.empty() && pointer.held && pointer.movement != Vec2(0);
    if (!(pointer.down || slides) || overUi(pointer.position)) return {};
    const auto hit = castRay(mainCamera()->ray(pointer.position));
    return hit ? hit->object().getAbove<Touchable>() : nullptr;
}

float distance(const Object& one, const Object& other) {
    return glm::distance(flat(one.position()), flat(other.position()));
}

float distance(const Object& one, Vec2 from, Vec2 to) {
    const Vec2 way = to - from, place = flat(one.position()) - from;
    // For the line from (0, 0) to (0, 1.05) and a thing at (0, 2), part is about 1.9 and is cut to
    // 1: the end counts, 0.95 away. The small divisor keeps a line without length from dividing by
    // zero.
    const float part = glm::dot(place, way) / std::max(glm::dot(way, way), 0.0001f);
    return glm::distance(place, way * std::clamp(part, 0.0f, 1.0f));
}

void showChild(const Object& parent, int number) {
    for (int i = 0; i < parent.childCount(); i++) parent.child(i).setOn(i == number);
}

void showStage(const Object& thing, int number) {
    if (thing.tag == "Stages") showChild(thing, number);
}

void PlaySfx(const Component& on, const Sound& clip) {
    const Ref<SoundSource> source = on.get<SoundSource>();
    if (!source->playing()) source->play(clip);
}

}  // namespace action::restaurant
