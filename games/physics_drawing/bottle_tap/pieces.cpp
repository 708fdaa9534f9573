/*
 * Carries a tap through to a star: the first tap shoots the cap off, later ones swell and burst
 * the bottle, and the cap's overlaps take stars, end it or send it through a whirl. A cap gets its
 * body only at launch, and having one is what marks it as flying, so overlaps before that do
 * nothing. Taps and stars count only while the game is running.
 */
#include "games/physics_drawing/bottle_tap/pieces.h"

#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/world/tween.h"
#include "games/kit/name_has.h"
#include "games/physics_drawing/bottle_tap/bottle_tap.h"

namespace physics_drawing::bottle_tap {
namespace {
constexpr int tapsToBurst = 3;
constexpr float swollen = 1.15f;  // just before it bursts
constexpr float capSpin = 400;    // degrees a second
constexpr float effectSeconds = 2;
}  // namespace

// ---- The cap

void BTBottleCap::fly(Vec2 impulse) {
    Body& body = object().add<Body>();
    // Spins the way it flies: clockwise to the right, otherwise counter-clockwise.
    body.spin = impulse.x > 0 ? -capSpin : capSpin;
    body.addImpulse(impulse);
    object().getBelow<Trail>(true)->object().setOn(true);
}

void BTBottleCap::overlapEnter(const Overlap& overlap) {
    if (!flying() || nameHas(overlap.other, "Teleport")) return;
    const Vec3 place = object().position();
    // Anything but a star ends the cap. A star met when the game is no longer running is left
    // hanging, and the cap flies on.
    if (overlap.other.tag != "Finish") {
        playOnce(knock);
        destroyAfter(copy(puff, place), effectSeconds);
        destroy(Ref<Object>(object()));
    } else if (BTGameManager::instance->running()) {
        playOnce(pickUpStar);
        destroyAfter(copy(starAnimationTemplate, overlap.other.position()), effectSeconds);
        destroy(Ref<Object>(overlap.other));
        BTGameManager::instance->starTaken();
    }
}

void BTTeleporter::overlapEnter(const Overlap& overlap) {
    if (overlap.other.tag != "Respawn" || !overlap.other.get<BTBottleCap>()->flying()) return;
    playOnce(whirl);
    overlap.other.setPosition(target2->position());
    // Otherwise the trail would be drawn right across from the old place to the new one.
    overlap.other.getBelow<Trail>()->clear();
}

// ---- The bottle

void BTBottleScript::pointerDown(const Pointer&) {
    if (!BTGameManager::instance->running()) return;
    bottleDestroyCounter++;
    if (bottleDestroyCounter == 1) open();
    else if (bursts && bottleDestroyCounter == tapsToBurst) burst();
    else if (bursts) scaleTo(*object().find("Look"), swollen, 0.2f).ease(Ease::OutBack);
}

void BTBottleScript::open() {
    playOnce(capOpenSound);
    // The cap starts out touching its own bottle, so the two must stop colliding before it is
    // pushed.
    setMeet(*bottleCap->get<Collider>(), *get<Collider>(), false);
    const Vec2 way = flat(capPos->up());
    // Moves the cap out of the bottle, so that bursting the bottle doesn't destroy a cap in
    // flight.
    bottleCap->object().setParent(object().parent());
    bottleCap->fly(way * float(forceForBottleCap));
    // The bottle is pushed back against its cap; one that shoots straight up pushes it to the
    // left.
    get<Body>()->addForce({way.x < -0.5f ? forceForBottle : -forceForBottle, 0});

    copy(bubbleParticles, capPos->position(), capPos->turn(), capPos);
    face->picture = relieved;
    punchScale(*object().find("Look"), {0.12f, -0.16f, 0}, 0.5f, 6);
    BTGameManager::instance->bottleOpened();
}

void BTBottleScript::burst() {
    playOnce(burstSound);
    destroyAfter(copy(burstEffect, object().position()), effectSeconds);
    destroy(Ref<Object>(object()));
}

}  // namespace physics_drawing::bottle_tap
