#include "games/physics_drawing/archer_rescue/bow.h"

#include "engine/base/heading.h"
#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/physics/collider.h"
#include "engine/physics/joints.h"
#include "games/kit/name_has.h"
#include "games/physics_drawing/archer_rescue/archer_rescue.h"

namespace physics_drawing::archer_rescue {
namespace {
constexpr float leastAim = 0.05f, leastShot = 0.1f, fullPull = 0.5f;
constexpr float nextArrowAfter = 0.2f;  // seconds
}  // namespace

// ---- The arrow

void RTMArrow::Fire(float force) {
    playOnce(fireSound);
    object().setParent({});
    isFiring = true;
    Body& body = *get<Body>();
    body.type = BodyType::dynamic;
    body.addForce(flat(object().right()) * force);
}

// It only gets its speed with the next step of physics, and points the right way until then.
void RTMArrow::physicsStep() {
    const Vec2 velocity = get<Body>()->velocity;
    if (isFiring && velocity != Vec2(0)) object().setAngles({0, 0, angleOf(velocity)});
}

void RTMArrow::contactEnter(const Contact& contact) {
    if (!isFiring) return;
    Object& hit = contact.other;
    if (nameHas(hit, "Body")) hit.parent()->call("Damage");
    else {
        if (!nameHas(hit, "Sheep")) playOnce(staticSound);
        hit.call("Damage");
    }
    stickTo(hit);
    RTMGameManager::instance->ArrowFinish();
}

void RTMArrow::stickTo(Object& thing) {
    isFiring = false;
    get<Collider>()->setOn(false);
    get<Body>()->type = BodyType::kinematic;
    get<Body>()->velocity = {0, 0};
    get<Body>()->spin = 0;
    object().setParent(Ref<Object>(thing));  // goes where it goes: a crate that bursts takes it along
    setOn(false);
}

void RTMArrow::overlapEnter(const Overlap& overlap) {
    if (nameHas(overlap.other, "rope")) return cut(overlap.other);
    overlap.other.call("Damage");
    if (!nameHas(overlap.other, "Teleport")) return;
    isFiring = false;
    RTMGameManager::instance->ArrowFinish();
    destroy(Ref<Object>(object()));
}

void RTMArrow::cut(Object& rope) {
    const Object* owner = rope.parent().get();
    if (std::exchange(lastFreed, owner) == owner) return;
    playOnce(ropeSound);
    rope.parent()->call("Rescued");
    rope.get<HingeJoint>()->setOn(false);
}

// ---- The bow

void RTMBowManager::SpawnArrow() { arrow = copy(Arrow, ArrowSpawnPoint); }

void RTMBowManager::frame() {
    if (!RTMGameManager::instance->running()) return;
    const Press press = finger.read();
    if (press.down) {
        distance = 0;  // or a quick tap would shoot like the pull before it
        pos1 = input.pointer.position / screenSize();
    }
    if (press.held) return pull(pos1 - input.pointer.position / screenSize());
    relax();
    if (press.up && distance > leastShot) Fire();
}

void RTMBowManager::pull(Vec2 way) {
    distance = glm::length(way) * mulDistaceDrag;
    if (distance < leastAim) return;
    bow->setAngles({0, 0, angleOf(way)});
    ArrowPoint->setLocalPosition({std::clamp(maxLimited - distance, minLimited, maxLimited), 0, 0});
    ArrowDirection->setLocalScale({2 * std::min(distance, fullPull), 1, 1});
    string->points[1] = ArrowPoint->localPosition();
}

void RTMBowManager::relax() {
    ArrowPoint->setLocalPosition({maxLimited, 0, 0});
    ArrowDirection->setLocalScale({0, 1, 1});
    string->points[1] = ArrowPoint->localPosition();
}

void RTMBowManager::Fire() {
    RTMGameManager& game = *RTMGameManager::instance;
    if (game.arrowCurrent < 1 || !arrow) return;  // the next one isn't there yet
    game.arrowCurrent--;
    game.firedFirstShoot = true;
    std::exchange(arrow, {})->call("Fire", arrowForce * std::min(distance, fullPull));
    if (game.arrowCurrent > 0) after(nextArrowAfter, [this] { SpawnArrow(); });
}

}  // namespace physics_drawing::archer_rescue
