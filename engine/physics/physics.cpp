#include "engine/physics/physics.h"

#include <unordered_set>

#include "engine/physics/touches.h"
#include "engine/world/world.h"

FIELDS_HERE(PhysicsRules)

FIELDS_HERE(Grip)
FIELDS_HERE(AnyCollider)

namespace {
constexpr float usualGravity = -9.81f;

struct Rules {
    Vec2 gravity{0, usualGravity};
    Vec3 gravity3D{0, usualGravity, 0};
    uint32_t apart[32] = {};                 // by layer: those it does not meet
    std::unordered_set<uint64_t> strangers;  // pairs of colliders, by age
};
Rules rules;

PhaseHook restore(Phase::sceneLeft, 0, [] { rules = {}; });

uint64_t pairOf(const AnyCollider& a, const AnyCollider& b) {
    return uint64_t(std::min(a.age(), b.age())) << 32 | std::max(a.age(), b.age());
}
}  // namespace

Vec2 gravity() { return rules.gravity; }
void setGravity(Vec2 gravity) { rules.gravity = gravity; }
Vec3 gravity3D() { return rules.gravity3D; }
void setGravity3D(Vec3 gravity) { rules.gravity3D = gravity; }

bool layersMeet(int a, int b) { return !(rules.apart[a & 31] >> (b & 31) & 1); }

void setLayersMeet(int a, int b, bool meet) {
    for (auto [one, other] : {std::pair(a & 31, b & 31), std::pair(b & 31, a & 31)}) {
        if (meet) rules.apart[one] &= ~(1u << other);
        else rules.apart[one] |= 1u << other;
    }
}

void setMeet(const AnyCollider& a, const AnyCollider& b, bool meet) {
    if (meet) rules.strangers.erase(pairOf(a, b));
    else rules.strangers.insert(pairOf(a, b));
}

void PhysicsRules::created() {
    setGravity(gravity);
    ::setGravity3D(gravity3D);
    for (Vec2 pair : apart) setLayersMeet(int(pair.x), int(pair.y), false);
}

// ---- What all colliders have in common

void AnyCollider::created() {
    static uint32_t count = 0;
    number = ++count;
}

void AnyCollider::disabled() { touches::drop(*this); }

Object& AnyCollider::bearer() const {
    Ref<Component> holder = body();
    return holder ? holder->object() : object();
}

bool AnyCollider::meets(const AnyCollider& other) const {
    return layersMeet(object().layer, other.object().layer) &&
           (rules.strangers.empty() || !rules.strangers.count(pairOf(*this, other)));
}
