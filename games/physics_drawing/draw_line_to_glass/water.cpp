/*
 * Pours drops from the spout, turns those that touch something hot into steam and counts those
 * that reach the glass. The tap's timer copies one drop at a time; HCDL_Glass wins the game when
 * its count meets needWater. Object names steer this: "Hot" and "Red" evaporate a drop, "Water"
 * lets it count, so renaming an object changes the play.
 */
#include "games/physics_drawing/draw_line_to_glass/water.h"

#include "engine/base/random.h"
#include "engine/draw/line.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/world/tween.h"
#include "games/kit/name_has.h"
#include "games/physics_drawing/draw_line_to_glass/draw_line_to_glass.h"

namespace physics_drawing::draw_line_to_glass {
namespace {
constexpr float betweenDrops = 0.02f, belowSpout = 0.1f, aside = 0.001f;
constexpr Color steam{0.4f, 0.4f, 0.4f, 1};
constexpr float steamSeconds = 1;
constexpr float keptInGlass = 0.25f;  // of a drop's speed
constexpr double betweenPings = 0.06;

// Many drops arrive at once: one sound is enough for them.
void playNowAndThen(const Sound& sound, double& last) {
    // With the last sound at 5.00, 5.04 stays silent and 5.07 plays. The first test is for a clock
    // that has started anew: otherwise a `last` far ahead would keep it silent until then.
    if (gameTime() >= last && gameTime() < last + betweenPings) return;
    last = gameTime();
    playOnce(sound);
}
double lastHiss = -1, lastPing = -1;
}  // namespace

// ---- A drop

void HCDL_Water::contactEnter(const Contact& contact) {
    // The trigger flag set by evaporate() also marks a drop as already steaming, so it does not
    // evaporate twice.
    if (get<CircleCollider>()->trigger) return;  // it touches several things at once
    if (nameHas(contact.other, "Hot") || nameHas(contact.other, "Red")) evaporate();
}

void HCDL_Water::evaporate() {
    get<Body>()->gravity = -1;
    get<CircleCollider>()->trigger = true;
    get<Sprite>()->color = steam;
    get<Trail>()->setOn(false);
    vapour->setOn(true);
    playNowAndThen(hiss, lastHiss);
    scaleTo(object(), 0, steamSeconds).thenDestroy();
}

// ---- The tap

void HCDL_Tap::started() {
    waiting->setOn(false);
    running->restart();
    pouring = every(0, betweenDrops, [this] { pour(); });
}

void HCDL_Tap::pour() {
    // Compares the count from before this call: with 120, the calls that see 0 to 119 each let out
    // a drop, and the next one only stops the timer.
    if (poured++ == maxWater) return pouring.cancel();
    const Vec2 place = flat(t->position()) + Vec2(randomFloat(-aside, aside), -belowSpout);
    copy(Water, deep(place), Quat(1, 0, 0, 0), t);
}

// ---- The glass

void HCDL_Glass::show(int picture) {
    // The picture sits on the first child of the glass's parent, so the order of those children
    // matters.
    Object& look = object().parent()->child(0);
    look.get<Sprite>()->picture = glassSprites[size_t(picture)];
    punchScale(look, {0.12f, 0.12f, 0}, 0.4f, 4);
}

void HCDL_Glass::overlapEnter(const Overlap& overlap) {
    if (!nameHas(overlap.other, "Water")) return;
    playNowAndThen(ping, lastPing);
    if (waterInGlass == 0) show(0);
    waterInGlass++;
    // The new name no longer has "Water" in it, so a drop that leaves and comes back is not
    // counted twice.
    overlap.other.name = "InGlass";
    overlap.other.get<Body>()->velocity *= keptInGlass;
    // Equality, not "at least": drops that arrive later still raise the count, but do not win
    // again.
    if (waterInGlass != HCDL_GameManager::instance->needWater) return;
    show(1);
    HCDL_GameManager::instance->Win();
}

}  // namespace physics_drawing::draw_line_to_glass
