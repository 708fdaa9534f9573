/*
 * Reacts to touches: contact and overlap handlers tell the ball from other bodies by its tag or
 * component, then push it, catch it, send it on, or let a button switch another thing. Switching
 * turns components or objects on and off, so a gate, cannon or fan can wait for its button without
 * a flag of its own. Effects are copied into the scene and destroyed after a set time.
 */
#include "games/physics_drawing/touch_ball/things.h"

#include "engine/draw/animator.h"
#include "engine/draw/particles.h"
#include "engine/physics/areas.h"
#include "engine/world/tween.h"
#include "games/kit/interval.h"
#include "games/physics_drawing/touch_ball/movers.h"
#include "games/physics_drawing/touch_ball/touch_ball.h"

namespace physics_drawing::touch_ball {
namespace {
constexpr float effectSeconds = 2;
constexpr float floats = -0.5f;  // gravity in a bubble
const Vec2 inSight{10.5f, 6};
constexpr float outsideFor = 1.5f;  // seconds until what has left the field goes
constexpr float burstSeconds = 0.1f;
constexpr float milkHeight = -5.3f, sideOfView = 14;

bool isBall(const Object& object) { return object.tag == "Player"; }
}  // namespace

void TBBomb::contactEnter(const Contact& contact) {
    if (!isBall(contact.other) || object().doomed()) return;
    playOnce(explodes);
    destroyAfter(copy(particles, object().position()), effectSeconds);
    destroy(Ref<Object>(object()));
    TBGameManagerNew::instance->gameOver = true;
    TBGameManagerNew::instance->CheckStatus();
}

void TBBounce::contactEnter(const Contact& contact) {
    punchScale(*object().find("Look"), {0.2f, 0.2f, 0}, 0.4f, 6);
    if (!isBall(contact.other)) return;
    playOnce(bounces);
    const Vec2 way = flat(contact.other.position() - object().position());
    // A length near zero has no direction to normalize. The push is equally strong at any
    // distance.
    if (glm::length(way) > 1e-5f) contact.other.get<Body>()->addForce(glm::normalize(way) * magnitude);
}

// ---- A bubble

void TBBubble::overlapEnter(const Overlap& overlap) {
    Ref<TBPlayerController> found = overlap.other.get<TBPlayerController>();
    // One bubble holds one ball, and a ball that is in another bubble, waiting or pressed isn't
    // caught.
    if (ball || !found || found->inBubble || found->waits() || found->isPressed()) return;
    ball = found;
    ball->inBubble = true;
    Object& caught = ball->object();
    caught.setPosition(flat(object().position()));
    // From here the ball carries the bubble along, so frame() can watch the bubble's own place.
    object().setParent(Ref<Object>(caught));
    CircleCollider& shape = *caught.get<CircleCollider>();
    // The ball takes on the bubble's radius and bumps into things as the bubble would; its own is
    // kept for burst().
    initialSize = std::exchange(shape.radius, get<CircleCollider>()->radius);
    Body& body = *caught.get<Body>();
    body.velocity /= 2.0f;
    body.gravity = floats;
    playOnce(bubbleIn);
}

void TBBubble::frame() {
    if (ball && glm::any(glm::greaterThan(glm::abs(flat(object().position())), inSight))) burst();
}

void TBBubble::burst() {
    if (!ball) return;
    ball->inBubble = false;
    ball->object().get<CircleCollider>()->radius = initialSize;
    ball->get<Body>()->gravity = 1;
    playOnce(bubbleBurst);
    destroy(Ref<Object>(object()));
}

// ---- A button and what it switches

void TBButtonLvl4::started() {
    // What a button is to start or bring out has to be off until then; what it stops or removes is
    // left as it is.
    if (!target) return;
    if (does == Switch::animStart) target->get<TBMovingPlatform>()->setOn(false);
    if (does == Switch::cannonStart) target->get<TBCannon>()->setOn(false);
    if (does == Switch::fanStart) target->find("Wind")->setOn(false);
    if (does == Switch::objAppear) target->setOn(false);
}

void TBButtonLvl4::contactEnter(const Contact& contact) {
    if (pressed || !isBall(contact.other)) return;
    pressed = true;
    get<Sprite>()->picture = offLook;
    get<BoxCollider>()->setOn(false);
    playOnce(click);
    if (Ref<Line> cable = object().getBelow<Line>()) cable->object().setOn(false);
    if (target) act();
}

void TBButtonLvl4::act() {
    switch (does) {
        case Switch::animStart:
            // The gate's enabled() runs again here, so startAfter counts from the press.
            return target->get<TBMovingPlatform>()->setOn(true);
        case Switch::objDisappear:
            return destroy(target);
        case Switch::animStop:
            return target->get<TBTriangleRotator>()->setOn(false);
        case Switch::cannonStart:
            return target->get<TBCannon>()->setOn(true);
        case Switch::fanStart:
        case Switch::fanStop:
            return target->find("Wind")->setOn(does == Switch::fanStart);
        case Switch::objAppear:
            return target->setOn(true);
    }
}

// ---- A cannon

void TBCannon::enabled() {
    if (left) object().setLocalScale({-1, 1, 1});
    if (left || right) get<ClipPlayer>()->play("");  // it aims up and down
}

void TBCannon::frame() {
    if (intervalOver(waited, interval)) Shoot();
}

void TBCannon::Shoot() {
    Ref<Object> shot = copy(ball, spawnPoint->position());
    const float side = left ? -1 : right ? 1 : 0;
    // The muzzle's right() follows the aim and side gives the direction, -1 to the left. With
    // neither side set the force is zero.
    shot->get<Body>()->addForce(flat(spawnPoint->right()) * power * side);
    playOnce(fires);
}

// ---- A laser

void TBLaser::started() {
    // The beam is on and off for equally long, onOffDelay each.
    if (onOff) every(startAfter, onOffDelay, [this] { laser->setOn(!laser->on()); });
}

void TBLaserCollision::overlapEnter(const Overlap& overlap) {
    Ref<Body> body = overlap.other.get<Body>();
    if (!body || body->type != BodyType::dynamic) return;
    playOnce(hisses);
    // The ball gets through with a hiss; a pin is counted as done in its own overlapEnter, not
    // here.
    if (!isBall(overlap.other)) destroy(Ref<Object>(overlap.other));
}

// ---- A magnet, portals, a flipper

void TBMagnetSpriteChange::show(const Overlap& overlap, const Picture& picture) {
    if (!isBall(overlap.other)) return;
    object().parent()->get<Sprite>()->picture = picture;
    if (Ref<Particles> sparks = get<Particles>()) picture == onLook ? sparks->play() : sparks->stop();
}

void TBTeleportCollision::overlapEnter(const Overlap& overlap) {
    if (isBall(overlap.other)) object().parent()->get<TBTeleport>()->send(overlap.other, object());
}

void TBTeleport::send(Object& ball, const Object& from) {
    // Either end can be the way in; the address tells which one the ball touched.
    Object& to = &from == A.get() ? *B : *A;
    Body& body = *ball.get<Body>();
    // The speed is kept and the direction is the exit's up: (3, 4) becomes (0, -5) at an end
    // turned by 180 degrees.
    body.velocity = glm::length(body.velocity) * flat(to.up());
    ball.setPosition(flat(to.position()));
    playOnce(goes);
    auto open = [this, traveller = Ref<Object>(ball)](bool on) {
        // With both ends off the ball isn't sent straight back from where it comes out.
        for (Object* end : {A.get(), B.get()}) end->get<CapsuleCollider>()->setOn(on);
        // The trail is off meanwhile, or it would draw a streak across the jump. The ball may be
        // gone before the time is up.
        if (traveller) traveller->get<Trail>()->setOn(on);
    };
    open(false);
    after(disabledTime, [open] { open(true); });
}

void TBFlipper::pointerDown(const Pointer&) {
    flipper->addForce({0, power});
    playOnce(flips);
}

// ---- What goes by itself

void MilkSplash::overlapEnter(const Overlap& overlap) {
    Ref<Body> body = overlap.other.get<Body>();
    const float x = overlap.other.position().x;
    if (!body || body->type != BodyType::dynamic || std::abs(x) > sideOfView) return;
    playOnce(plop);
    // The splash sits at the height of the milk, wherever the body was when the overlap began.
    destroyAfter(copy(splash, Vec3(x, milkHeight, 0)), effectSeconds);
}

void TBOutsideDestroy::overlapExit(const Overlap& overlap) {
    Ref<Body> body = overlap.other.get<Body>();
    if (!body || overlap.other.doomed()) return;
    if (get<Collider>()->contains(flat(overlap.other.position()))) return;  // only switched off
    Ref<TBPlayerController> ball = overlap.other.get<TBPlayerController>();
    // A ball in a bubble is spared; the bubble's frame() bursts it beyond inSight.
    if (!ball || !ball->inBubble) destroyAfter(Ref<Object>(overlap.other), outsideFor);
}

void TBExplosionDestroy::started() {
    // The area works for a tenth of a second, so what comes by later isn't caught in it.
    after(burstSeconds, [this] { get<BurstArea>()->setOn(false); });
}

void TBDestroySelf::started() { destroyAfter(Ref<Object>(object()), liftime); }

}  // namespace physics_drawing::touch_ball
