#pragma once
// Searches among the colliders of the plane. They see whatever was moved or switched earlier in the same
// frame, and triggers too.
//     if (auto hit = castRay(flat(eye.position()), {1, 0}, 5)) chase(hit->object());
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"

struct ColliderSearch {
    uint32_t layers = seenLayers;  // one bit for each
    bool triggers = true;
    bool onScreen = false;  // those of canvases on the screen, in its pixels, instead of the world's
    Ref<Object> skip{};     // this object, and whatever belongs to its body
    int most = 1 << 30;

    bool wants(const AnyCollider& collider) const;
};

struct CastHit {
    Ref<Collider> collider;
    float distance;
    Vec2 point, normal;  // no normal when the cast starts inside
    Object& object() const { return collider->object(); }
};

constexpr float endless = 1e6f;

// The nearest first. A direction of no length asks for what lies at the start.
std::optional<CastHit> castRay(Vec2 from, Vec2 direction, float length = endless,
                               const ColliderSearch& search = {});
std::vector<CastHit> castRayAll(Vec2 from, Vec2 direction, float length = endless,
                                const ColliderSearch& search = {});
std::vector<CastHit> castCircle(Vec2 center, float radius, Vec2 direction, float length,
                                const ColliderSearch& search = {});
std::vector<CastHit> castBox(Vec2 center, Vec2 size, float angle, Vec2 direction, float length,
                             const ColliderSearch& search = {});

// What is drawn on top comes first. A ray finds what lies under it whatever its depth.
Ref<Collider> colliderAt(Vec2 point, const ColliderSearch& search = {});
std::vector<Ref<Collider>> collidersAt(Vec2 point, const ColliderSearch& search = {});
std::vector<Ref<Collider>> collidersUnder(const Ray& ray, const ColliderSearch& search = {});

// The oldest first.
std::vector<Ref<Collider>> collidersInCircle(Vec2 center, float radius, const ColliderSearch& search = {});
std::vector<Ref<Collider>> collidersInBox(Vec2 center, Vec2 size, float angle = 0,
                                          const ColliderSearch& search = {});
