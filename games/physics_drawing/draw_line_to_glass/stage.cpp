/*
 * Builds a level from copies of its templates and later lets go of what it held. lay() has to come
 * before release(), as it fills `galss` and `wallOrange`, which release() uses. Things, tap and
 * toad become children of the stage, and so the next lay() can clear them by walking its children;
 * the hint's points hang elsewhere and are cleared on their own.
 */
#include "games/physics_drawing/draw_line_to_glass/stage.h"

#include "engine/physics/joints.h"
#include "games/physics_drawing/ground.h"

namespace physics_drawing::draw_line_to_glass {
namespace {
constexpr int levelsInPlace = 10;
constexpr float trayEnds = 26, trayDepth = 6;  // out of sight on any screen
constexpr float threadEnds = 7;
constexpr float lowEndHeavier = 0.4f;
}  // namespace

void Stage::lay(const Level& level, int number) {
    for (Ref<Object>& child : object().children()) destroyNow(child);
    wallOrange.clear();
    // Needs at least one place. With 3 places, level 34 gives 34 / 10 = 3, and 3 % 3 = 0: the
    // first again.
    backdrop->picture = places[size_t(number / levelsInPlace) % places.size()];
    // The middle lies half the depth below trayHeight, which puts the upper edge exactly there.
    putThing({Kind::wood, {0, trayHeight - trayDepth / 2}, {trayEnds * 2, trayDepth}});
    for (const Thing& one : level.things) putThing(one);

    tap = put(urn, level.spout)->get<HCDL_Tap>();
    putToad(level);

    for (Ref<Object>& child : hint->children()) destroyNow(child);
    for (Vec2 place : level.solution) makeObject("Point", hint)->setPosition(place);
}

void Stage::release() {
    Object& holder = *galss->object().parent();
    holder.get<Body>()->type = BodyType::dynamic;
    holder.find("Thread")->setOn(false);
    // A seesaw is among these too, as putThing collects whatever has a Body.
    for (const Ref<Object>& one : wallOrange) one->get<Body>()->type = BodyType::dynamic;
}

Ref<Object> Stage::put(const Ref<Object>& source, Vec2 place) {
    return copy(source, deep(place), Quat(1, 0, 0, 0), Ref<Object>(object()));
}

void Stage::putThing(const Thing& one) {
    // The kind's number is the index, so a new kind needs its template at the same place in
    // `blocks`.
    Ref<Object> made = put(blocks[size_t(one.kind)], one.at);
    made->setAngles({0, 0, one.turn});
    sizeBlock(*made, one.size);
    if (Ref<CircleCollider> circle = made->get<CircleCollider>()) circle->radius = one.size.x / 2;
    if (one.kind == Kind::seesaw) balance(*made, one.turn);
    if (made->get<Body>()) wallOrange.push_back(made);
}

// It rests on its lower end until something heavier comes down on the other.
void Stage::balance(Object& seesaw, float lean) {
    // The range is twice the lean, with 0 at one end: a lean of 10 gives -20 to 0, one of -10
    // gives 0 to 20. A lean of 0 leaves no play.
    seesaw.get<HingeJoint>()->limits = Vec2(std::min(-2 * lean, 0.0f), std::max(-2 * lean, 0.0f));
    seesaw.get<Body>()->center = Vec2(lean > 0 ? -lowEndHeavier : lowEndHeavier, 0);
}

void Stage::putToad(const Level& level) {
    Object& holder = *put(toad, level.toad);
    galss = holder.getBelow<HCDL_Glass>();
    Object& thread = *holder.find("Thread");
    thread.setOn(level.hangs);
    // Both ends are measured from the toad. At a height of 2 the upper one is 7 - 2 = 5 above it,
    // so the thread ends at 7 wherever the toad hangs.
    const float from = toadHeight, to = threadEnds - level.toad.y;
    thread.setLocalPosition({0, (from + to) / 2, 0});
    thread.get<Sprite>()->size.y = to - from;
}

}  // namespace physics_drawing::draw_line_to_glass
