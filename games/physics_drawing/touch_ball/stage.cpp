/*
 * Builds a level as children of this object from its lists of things and pins. lay() clears the
 * old level, places the things, wires the buttons, then adds the pins and the ball and fits the
 * camera. The vectors things and pins keep the order of the level's lists, so that an index in the
 * level, such as a button's target, finds the object made for it.
 */
#include "games/physics_drawing/touch_ball/stage.h"

#include "engine/physics/areas.h"
#include "engine/physics/collider.h"
#include "games/kit/holds.h"
#include "games/physics_drawing/touch_ball/movers.h"

namespace physics_drawing::touch_ball {
namespace {
constexpr int levelsInPlace = 10;
constexpr Kind sizedKinds[] = {Kind::board, Kind::slider, Kind::spinner, Kind::hatch};
constexpr float neck = 0.85f;  // of a bottle, above its middle
constexpr float hookAbove = 1.4f, nailAbove = 1.9f;
constexpr float swingsEvery = 0.5f;  // a slider's speed
constexpr float wholeView = 6;       // the camera's size that shows the whole field
constexpr Vec2 viewCorner{-wholeView * 16 / 9, -wholeView};
constexpr float nearestView = 0.7f;  // a part of that

Vec2 farEnd(Vec2 at, Vec2 to) { return to == Vec2(0) ? at : glm::max(at, to); }
// How far up and to the right it comes.
Vec2 endOf(const Pin& one) {
    const bool hangs = one.hold == Hold::hook || one.hold == Hold::chain;
    // A hook that goes round starts at the right end of its ellipse, so the width adds nothing,
    // while the height lifts the top: with to = (1, 0.5) the reach is 0.6 to the right and 2.4 up.
    return hangs ? one.at + Vec2(0.6f, nailAbove + one.to.y) : farEnd(one.at, one.to) + Vec2(0.6f, 0.9f);
}
Vec2 endOf(const Thing& one) {
    const bool upright = one.kind == Kind::laser || one.kind == Kind::fan;  // its foot is its place
    const Vec2 half = glm::max(one.size / 2.0f, Vec2(0.8f));
    return farEnd(one.at, one.to) + (upright ? Vec2(half.x, one.size.y) : half);
}
}  // namespace

void TBLevelManager::lay(const Level& level, int number) {
    for (Ref<Object>& child : object().children()) destroyNow(child);
    pins.clear();
    things.clear();
    // Levels 1 to 10 get the first picture, level 11 the second if there is one, and after the
    // last it starts over.
    backdrop->picture = places[(number - 1) / levelsInPlace % places.size()];
    for (const Thing& one : level.things) putThing(one);
    // A button may name a thing that comes after it in the list, so cables wait until the things
    // are there.
    for (size_t i = 0; i < things.size(); i++)
        if (level.things[i].kind == Kind::button) connect(level.things[i], *things[i]);
    for (const Pin& one : level.pins) putPin(one);
    newBall();
    comeNear(level);
}

// As near as a level allows: a small one is seen larger. The sling stays at the lower left.
void TBLevelManager::comeNear(const Level& level) {
    float part = nearestView;
    auto show = [&](Vec2 end) {
        const Vec2 field = (end - viewCorner) / (fieldEnd - viewCorner);
        const Vec2 clock = (end - viewCorner) / (clockCorner - viewCorner);
        // Both axes must fit the field, but to keep clear of the clock it is enough to be left of
        // its corner or below it, hence the smaller of the two.
        part = std::max({part, field.x, field.y, std::min(clock.x, clock.y)});
    };
    for (const Pin& one : level.pins) show(endOf(one));
    for (const Thing& one : level.things) show(endOf(one));
    part = std::min(part, 1.0f);
    view->size = wholeView * part;
    // Keeps the lower left corner where it is: at part 0.7 the size is 4.2 and the middle lies at
    // y = -1.8, so the lower edge stays at -6.
    view->object().setPosition(viewCorner * (1 - part));
    view->lateFrame();
}

void TBLevelManager::newBall() { player = put(ball, slingPlace)->get<TBPlayerController>(); }

Ref<Object> TBLevelManager::put(const Ref<Object>& source, Vec2 place, float turn) {
    return copy(source, deep(place), turnAbout({0, 0, 1}, turn), Ref<Object>(object()));
}

void TBLevelManager::putPin(const Pin& one) {
    Ref<Object> made = put(pin, one.at);
    TBPins& bottle = *made->get<TBPins>();
    pins.push_back(made->get<TBPins>());
    if (one.hold == Hold::jumping) {
        bottle.teleport = true;
        bottle.teleportB = one.to;
    }
    if (one.hold != Hold::hook && one.hold != Hold::chain) return;

    const float above = one.hold == Hold::hook ? hookAbove : nailAbove;
    HingeJoint& hinge = made->add<HingeJoint>();
    hinge.anchor = {0, above};
    Line& chain = *made->getBelow<Line>(true);
    chain.object().setOn(true);
    chain.points = {{0, neck, 0}, {0, above, 0}};
    if (one.hold == Hold::chain) return;

    Ref<Object> hook = put(holder, one.at + Vec2(0, above));
    hook->get<TBPinHolder>()->pin = made->get<TBPins>();
    hinge.to = hook->get<Body>();
    // TBPins looks for its hook among its parents, so without this a hit on the pin would leave
    // the hook up.
    made->setParent(hook);
    if (one.to == Vec2(0)) return;
    TBCircularMotion& motion = hook->add<TBCircularMotion>();
    motion.width = one.to.x;
    motion.height = one.to.y;
}

void TBLevelManager::putThing(const Thing& one) {
    Ref<Object> made = put(thingTemplates[size_t(one.kind)], one.at, one.turn);
    things.push_back(made);
    if (holds(sizedKinds, one.kind)) made->get<BoxCollider>()->size = made->get<Sprite>()->size = one.size;
    if (one.kind == Kind::slider) {
        TBMoverRotator& mover = *made->get<TBMoverRotator>();
        mover.endPos = one.to;
        mover.moveSpeed = swingsEvery;
    }
    if (one.kind == Kind::gate) {
        Object& board = made->child(0);
        board.get<BoxCollider>()->size = board.get<Sprite>()->size = one.size;
    }
    if (one.kind == Kind::portal) {
        Object& out = *made->get<TBTeleport>()->B;
        out.setPosition(one.to);
        // Turned over, its up points down, and the ball comes out along up: this end sends it
        // downwards.
        out.setAngles({0, 0, 180});
    }
    if (one.kind == Kind::cannon) {
        made->get<TBCannon>()->left = one.size.x < 0;
        made->get<TBCannon>()->right = one.size.x > 0;
    }
    if (one.kind == Kind::laser || one.kind == Kind::fan) {
        Object& beam = *made->find(one.kind == Kind::laser ? "Laser" : "Wind");
        beam.get<BoxCollider>()->size = one.size;
        // The foot is the object's place: a beam 4 high has its middle at 2, and a laser's head
        // goes to 4.
        beam.setLocalPosition(Vec3(0, one.size.y / 2, 0));
        if (one.kind == Kind::laser) {
            beam.get<Sprite>()->size = one.size;
            made->find("Head")->setLocalPosition(Vec3(0, one.size.y, 0));
        }
    }
}

// A cable leads from a button to what it switches.
void TBLevelManager::connect(const Thing& one, Object& button) {
    TBButtonLvl4& switcher = *button.get<TBButtonLvl4>();
    // The button's started() reads does and target, so both must be set before it runs.
    switcher.does = one.does;
    if (one.target < 0) return;
    switcher.target = things[one.target];
    Line& line = *copy(cable, Ref<Object>(button))->get<Line>();
    line.points = {button.position(), switcher.target->position()};
    if (one.does != Switch::objAppear) return;
    // What is to appear is off until the press, so a child of the cable marks its place.
    line.object().child(0).setOn(true);
    line.object().child(0).setPosition(switcher.target->position());
}

}  // namespace physics_drawing::touch_ball
