/*
 * Marks a pin as done, tells the game manager of it once, and lets the pin come loose and fade.
 * Touches of the ball, the hook's fall, milk and beams come together in ColorChange(), where the
 * dead flag lets repeated calls pass without effect. The pin finds its hook among its parents and
 * the hook keeps a reference to its pin, so the ball frees both by touching either.
 */
#include "games/physics_drawing/touch_ball/pins.h"

#include "engine/physics/collider.h"
#include "engine/physics/joints.h"
#include "games/kit/name_has.h"
#include "games/physics_drawing/touch_ball/movers.h"
#include "games/physics_drawing/touch_ball/touch_ball.h"

namespace physics_drawing::touch_ball {
namespace {
constexpr float effectSeconds = 2;
constexpr float invisible = 0.01f;

void showAt(const Ref<Object>& effect, Vec2 place) { destroyAfter(copy(effect, deep(place)), effectSeconds); }
}  // namespace

// ---- A bottle

void TBPins::started() {
    get<Sprite>()->picture = pick(tins);
    TBGameManagerNew::instance->AddPins();
    if (!teleport) return;
    teleportA = flat(object().position());
    nextJump = every(teleportInterval, [this] { Teleport(); });
}

void TBPins::Teleport() {
    playOnce(jumps, 0.5f);
    showAt(teleportParticles, teleportA);
    showAt(teleportParticles, teleportB);
    isAtB = !isAtB;
    object().setPosition(isAtB ? teleportB : teleportA);
    object().setAngles({0, 0, 0});
    get<Body>()->velocity = {0, 0};
    get<Body>()->spin = 0;
}

void TBPins::ColorChange() {
    if (std::exchange(dead, true)) return;
    get<Sprite>()->color = hitColor;
    // Else a dead pin would go on jumping while it fades.
    nextJump.cancel();
    TBGameManagerNew::instance->MinusPins();
}

void TBPins::comeLoose() {
    if (Ref<HingeJoint> hinge = get<HingeJoint>()) destroy(Ref<Component>(*hinge));
    if (Ref<Line> chain = object().getBelow<Line>()) chain->object().setOn(false);
}

void TBPins::frame() {
    if (!dead || (deadFor += frameTime()) < fadeAfter) return;
    Color& color = get<Sprite>()->color;
    // At 60 frames a second and a fadeSpeed of 8 this takes 0.13 of what is left, about 33 frames
    // from full alpha to below invisible. The clamp keeps a slow frame from overshooting.
    color = mix(color, Color{0, 0, 0, 0}, std::clamp(fadeSpeed * frameTime(), 0.0f, 1.0f));
    if (color.a < invisible) destroy(Ref<Object>(object()));
}

void TBPins::contactEnter(const Contact& contact) {
    if (dead || contact.other.tag != "Player") return;
    ColorChange();
    // A chained pin has no hook above it, so comeLoose() below is what frees it.
    if (Ref<TBPinHolder> holder = object().getAbove<TBPinHolder>()) holder->release();
    comeLoose();
    showAt(particles, flat(contact.point));
    playOnce(pick(shatter));
}

void TBPins::overlapEnter(const Overlap& overlap) {
    if (overlap.other.name == "Down" || nameHas(overlap.other, "Laser")) ColorChange();
}

// ---- Its hook

void TBPinHolder::contactEnter(const Contact& contact) {
    if (loose || (contact.other.tag != "Player" && glm::length(contact.velocity) <= minVelocity)) return;
    showAt(particles, flat(contact.point));
    playOnce(breaks);
    release();
}

void TBPinHolder::release() {
    if (std::exchange(loose, true)) return;
    // Without this the hook would still be moved along its ellipse instead of falling.
    if (Ref<TBCircularMotion> motion = get<TBCircularMotion>()) destroy(Ref<Component>(*motion));
    get<Body>()->type = BodyType::dynamic;
    if (!pin) return;
    pin->ColorChange();
    pin->comeLoose();
    pin->object().setParent(object().parent());
}

}  // namespace physics_drawing::touch_ball
