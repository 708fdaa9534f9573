/*
 * Gives the things in a level their behaviour when hit and their own motion. Damage is the common
 * entry for a hit: it plays the effect and switches the thing into its next state, which frame or
 * physicsStep then carries on. Things that wait before they finish switch off their collider at
 * once, so the hit isn't taken twice.
 */
#include "games/physics_drawing/archer_rescue/things.h"

#include "engine/draw/sprite.h"
#include "games/physics_drawing/archer_rescue/bow.h"

namespace physics_drawing::archer_rescue {
namespace {
constexpr float hardKnock = 5;  // units a second
constexpr float birdFallsAfter = 0.1f, helperShootsAfter = 0.05f;
constexpr float smallArrow = 0.5f;
constexpr float effectSeconds = 2;
constexpr float cloudsFrom = 14;  // out of sight on both sides, also on a wide screen
}  // namespace

void RTMBird::physicsStep() {
    // A dead bird is no longer steered, so once its body turns dynamic in Damage it can fall.
    if (isDead) return;
    const Vec3 goal = (MoveRight ? pos2 : pos1)->position();
    object().setLocalScale({MoveRight ? 1 : -1, 1, 1});
    object().setPosition(stepTowards(object().position(), goal, speed * frameTime()));
    if (glm::distance(object().position(), goal) < 0.1f) MoveRight = !MoveRight;
}

void RTMBird::Damage() {
    if (std::exchange(isDead, true)) return;
    playOnce(deadSound);
    get<CircleCollider>()->setOn(false);
    after(birdFallsAfter, [this] { get<Body>()->type = BodyType::dynamic; });
}

void RTMSheep::Damage() {
    playOnce(soundSheep);
    hited = true;
    Tutorial->setOn(false);
}

void RTMSheep::frame() {
    if (hited) object().move({moveSpeed * -object().localScale().x * frameTime(), 0, 0});
}

void RTMTNTBomb::contactEnter(const Contact& contact) {
    const bool spoils = contact.other.tag == "Player";
    if (spoils) destroy(Ref<Object>(contact.other));
    if (spoils || glm::length(contact.velocity) >= hardKnock) Damage();
}

void RTMTNTBomb::Damage() {
    // A knock and an arrow may come in the same moment; an object already marked for destruction
    // doesn't burst again.
    if (object().doomed()) return;
    playOnce(soundExplosion);
    destroyAfter(copy(ExplosionFX, object().position()), effectSeconds);
    destroy(Ref<Object>(object()));
}

void RTMExplosion2D::started() {
    explosion_radius = get<CircleCollider>();
    if (explosion_radius) return;
    explosion_radius = object().add<CircleCollider>();
    explosion_radius->trigger = true;
    explosion_radius->radius = 0;
}

void RTMExplosion2D::frame() {
    if ((explosionTimer -= frameTime()) < 0) exploded = true;
}

void RTMExplosion2D::physicsStep() {
    if (!exploded) return;
    // With a rate of 1 and a size of 2 the radius is 1, then 2, and the third step takes the force
    // away and switches the component off.
    if (current_radius < explosionSize) {
        current_radius += explosionRate;
    } else {
        explosionForce = 0;
        setOn(false);
    }
    explosion_radius->radius = current_radius;
}

void RTMExplosion2D::overlapEnter(const Overlap& overlap) {
    Ref<Body> body = overlap.collider.bearer().get<Body>();
    if (!exploded || !body) return;
    const Vec2 way = flat(body->object().position() - object().position());
    // The way isn't normalized, so distance adds to the push: one unit to the right gives 500 * 1
    // * 2 = 1000 with the defaults.
    body->addForce(explosionForce * way * Vec2(explodeX, explodeY));
}

void RTMWindMill::frame() { object().rotate({0, 0, (DirectRight ? speed : -speed) * frameTime()}); }

void RTMArrowHelper::frame() {
    if (rotate) object().rotate({0, 0, speedRotate * frameTime()});
}

void RTMArrowHelper::Damage() {
    get<CircleCollider>()->setOn(false);
    for (Ref<Sprite>& one : object().getAllBelow<Sprite>()) one->setOn(false);
    Ref<RTMArrow> shot = copy(arrow, object().position(), object().localTurn())->get<RTMArrow>();
    shot->object().setLocalScale(smallArrow);
    // The object is only hidden until the shot is off, since the delayed call still reads
    // fireForce from it.
    after(helperShootsAfter, [this, shot] {
        shot->Fire(fireForce);
        destroy(Ref<Object>(object()));
    });
}

void RTMArrowTeleport::Damage() {
    get<CircleCollider>()->setOn(false);
    playOnce(soundTeleport);
    findOne<RTMBowManager>()->object().setPosition(object().position());
    destroyAfter(copy(effect, object().position()), effectSeconds);
}

void RTMCloud::frame() {
    object().move({speed * frameTime(), 0, 0});
    const Vec3 at = object().position();
    // Only the left edge needs a check, as started gives a cloud a speed to the left.
    if (at.x < -cloudsFrom) object().setPosition(Vec3(cloudsFrom, at.y, at.z));
}

}  // namespace physics_drawing::archer_rescue
