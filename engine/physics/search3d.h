#pragma once
// Searches among the colliders of space. They see whatever was moved or switched earlier in the same frame,
// and triggers too. Rays and sweeps ignore what they start inside of.
#include "engine/physics/collider3d.h"
#include "engine/physics/search.h"

struct CastHit3D {
    Ref<Collider3D> collider;
    float distance;
    Vec3 point, normal;
    Object& object() const { return collider->object(); }
};

// The nearest first.
std::optional<CastHit3D> castRay(const Ray& ray, float length = endless, const ColliderSearch& search = {});
std::vector<CastHit3D> castRayAll(const Ray& ray, float length = endless, const ColliderSearch& search = {});
std::vector<CastHit3D> castSphere(Vec3 center, float radius, Vec3 direction, float length,
                                  const ColliderSearch& search = {});
std::vector<CastHit3D> castBox(Vec3 center, Vec3 size, const Quat& turn, Vec3 direction, float length,
                               const ColliderSearch& search = {});
// From where it stands.
std::vector<CastHit3D> castCollider(Collider3D& collider, Vec3 direction, float length,
                                    const ColliderSearch& search = {});

// The oldest first.
std::vector<Ref<Collider3D>> collidersInSphere(Vec3 center, float radius, const ColliderSearch& search = {});
std::vector<Ref<Collider3D>> collidersInBox(Vec3 center, Vec3 size, const Quat& turn = Quat(1, 0, 0, 0),
                                            const ColliderSearch& search = {});
