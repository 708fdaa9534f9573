/*
 * Finds which colliders of space a ray, a moving convex shape or a standing one meets, testing
 * them one at a time with Bullet's single-object queries. eachWanted refreshes the physics and
 * filters by box; meetRay and cast then shorten the path to the stretch near each collider, run
 * the test there and turn Bullet's fraction back into a distance. inOrder sorts the hits and cuts
 * them to the limit, while area queries keep the order of the physics list. Collider3D::meets asks
 * a single collider and passes by the list and its filters.
 */
#include "engine/physics/search3d.h"

#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

#include "engine/physics/physics3d.h"

namespace {
constexpr float least = 0.001f;  // half a box without thickness

// The search's onScreen plays no part here; layers, triggers and the skipped object do, through
// wants.
template <class Visit>
void eachWanted(const ColliderSearch& search, const Bounds& around, Visit visit) {
    physics3D().refresh();
    for (Collider3D* collider : physics3D().colliders) {
        const Bounds& box = Physics3D::boxOf(*collider);
        if (box.min.x > around.max.x || around.min.x > box.max.x || box.min.y > around.max.y ||
            around.min.y > box.max.y || box.min.z > around.max.z || around.min.z > box.max.z)
            continue;
        if (!search.wants(*collider)) continue;
        visit(*collider, *Physics3D::solidOf(*collider));
    }
}

// Where along the way a box begins and ends: casting no farther keeps long rays exact.
std::pair<float, float> reach(const Bounds& box, Vec3 from, Vec3 way, float length) {
    Vec3 half = box.size() * 0.5f;
    // The spread is the box's half size as seen along the way, with a little to spare. A box of
    // half size 1 whose center is 10 ahead along x gives 8.99 to 11.01.
    float middle = glm::dot(box.center() - from, way), spread = glm::dot(half, glm::abs(way)) + 0.01f;
    // A box wholly behind the start or beyond the length has both ends clamped to the same value,
    // which callers take as a miss.
    return {std::clamp(middle - spread, 0.0f, length), std::clamp(middle + spread, 0.0f, length)};
}

std::optional<CastHit3D> meetRay(Collider3D& collider, const SolidShape& solid, const Ray& ray,
                                 float length) {
    auto [start, end] = reach(solid.box, ray.from, ray.along, length);
    if (end <= start) return {};
    // A sphere of no radius stands for the ray's start, and a convex solid that holds it is
    // ignored. Triangle meshes are surfaces and are not asked.
    if (solid.convex()) {
        btSphereShape point(0);
        Bounds here{ray.from, ray.from};
        if (Physics3D::overlap(point, btTransform(btQuaternion::getIdentity(), bullet(ray.from)), here,
                               solid))
            return {};
    }
    btVector3 from = bullet(ray.at(start)), to = bullet(ray.at(end));
    btCollisionWorld::ClosestRayResultCallback found(from, to);
    found.m_flags |=
        btTriangleRaycastCallback::kF_UseGjkConvexCastRaytest;  // the other way misses boxes right ahead
    btCollisionWorld::rayTestSingle(
        btTransform(btQuaternion::getIdentity(), from), btTransform(btQuaternion::getIdentity(), to),
        const_cast<btCollisionObject*>(&solid.object), solid.shape.get(), solid.place, found);
    if (!found.hasHit()) return {};
    // The fraction counts along the shortened stretch, not the whole ray: from 8 to 12, a fraction
    // of 0.25 means a distance of 9.
    float distance = start + (end - start) * found.m_closestHitFraction;
    return CastHit3D{collider, distance, ray.at(distance), vec3(found.m_hitNormalWorld)};
}

std::vector<CastHit3D> inOrder(std::vector<CastHit3D> hits, int most) {
    // Stable, so equal distances keep the order of the physics list; cutting afterwards loses the
    // farthest.
    std::stable_sort(hits.begin(), hits.end(),
                     [](const CastHit3D& a, const CastHit3D& b) { return a.distance < b.distance; });
    if (int(hits.size()) > most) hits.resize(most);
    return hits;
}

Bounds swept(Bounds box, Vec3 way) {
    // The box around both ends of the move. On a slanted way it holds much that is never touched,
    // so it serves only to sort out candidates.
    Bounds end{box.min + way, box.max + way};
    box.add(end);
    return box;
}

std::vector<CastHit3D> cast(const btConvexShape& shape, const btTransform& place, Vec3 direction,
                            float length, const ColliderSearch& search) {
    std::vector<CastHit3D> hits;
    Vec3 way = normalized(direction);
    btVector3 low, high;
    shape.getAabb(place, low, high);
    Bounds box{vec3(low), vec3(high)};
    eachWanted(search, swept(box, way * length), [&](Collider3D& collider, const SolidShape& solid) {
        // What the shape already touches at its start is left out before the sweep, which would
        // otherwise report it.
        if (Physics3D::overlap(shape, place, box, solid)) return;
        // Widening the solid's box by half of the moving one lets the sweep be measured like a ray
        // from the moving box's center. A box of size 2 against one from 9 to 11 gives 8 to 12.
        Bounds wide{solid.box.min - box.size() * 0.5f, solid.box.max + box.size() * 0.5f};
        auto [start, end] = reach(wide, box.center(), way, length);
        if (end <= start) return;
        // Just the origin differs between the two ends, so the shape keeps its turn all the way.
        btTransform from = place, to = place;
        from.setOrigin(place.getOrigin() + bullet(way * start));
        to.setOrigin(place.getOrigin() + bullet(way * end));
        btCollisionWorld::ClosestConvexResultCallback found(from.getOrigin(), to.getOrigin());
        btCollisionWorld::objectQuerySingle(&shape, from, to, const_cast<btCollisionObject*>(&solid.object),
                                            solid.shape.get(), solid.place, found, 0);
        if (!found.hasHit()) return;
        // The distance is how far the shape travels until it touches, not how far the touched
        // point lies from its center.
        hits.push_back({collider, start + (end - start) * found.m_closestHitFraction,
                        vec3(found.m_hitPointWorld), vec3(found.m_hitNormalWorld)});
    });
    return inOrder(std::move(hits), search.most);
}

std::vector<Ref<Collider3D>> overlapping(const btConvexShape& shape, const btTransform& place,
                                         const ColliderSearch& search) {
    std::vector<Ref<Collider3D>> found;
    btVector3 low, high;
    shape.getAabb(place, low, high);
    Bounds box{vec3(low), vec3(high)};
    eachWanted(search, box, [&](Collider3D& collider, const SolidShape& solid) {
        // Once the limit is reached the exact test is no longer run, though the walk goes on.
        if (int(found.size()) < search.most && Physics3D::overlap(shape, place, box, solid))
            found.emplace_back(collider);
    });
    return found;
}

btBoxShape boxShape(Vec3 size) {
    // Negative sizes count by their magnitude, and a flat side gets some thickness: a size of (2,
    // 0, 1) gives halves of (1, 0.001, 0.5). The margin is half the least of these, so it fits
    // inside even the thinnest box.
    btBoxShape box(bullet(glm::max(glm::abs(size) * 0.5f, Vec3(least))));
    box.setMargin(least * 0.5f);
    return box;
}

btTransform at(Vec3 place, const Quat& turn = Quat(1, 0, 0, 0)) {
    return btTransform(bullet(turn), bullet(place));
}
}  // namespace

std::vector<CastHit3D> castRayAll(const Ray& ray, float length, const ColliderSearch& search) {
    std::vector<CastHit3D> hits;
    // The ray's direction is used as it is and must have length one for distances to hold; the
    // sweeps normalize theirs.
    eachWanted(search, swept({ray.from, ray.from}, ray.along * length),
               [&](Collider3D& collider, const SolidShape& solid) {
                   if (std::optional<CastHit3D> hit = meetRay(collider, solid, ray, length))
                       hits.push_back(*hit);
               });
    return inOrder(std::move(hits), search.most);
}

std::optional<CastHit3D> castRay(const Ray& ray, float length, const ColliderSearch& search) {
    std::vector<CastHit3D> hits = castRayAll(ray, length, search);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::optional<float> Collider3D::meets(const Ray& ray, float length) {
    // Refreshed here since no list is walked. Layers, triggers and absence are not looked at, and
    // without a solid there is no hit.
    refresh();
    std::optional<CastHit3D> hit = solid ? meetRay(*this, *solid, ray, length) : std::nullopt;
    return hit ? std::optional(hit->distance) : std::nullopt;
}

std::vector<CastHit3D> castSphere(Vec3 center, float radius, Vec3 direction, float length,
                                  const ColliderSearch& search) {
    return cast(btSphereShape(radius), at(center), direction, length, search);
}

std::vector<CastHit3D> castBox(Vec3 center, Vec3 size, const Quat& turn, Vec3 direction, float length,
                               const ColliderSearch& search) {
    return cast(boxShape(size), at(center, turn), direction, length, search);
}

std::vector<CastHit3D> castCollider(Collider3D& collider, Vec3 direction, float length,
                                    const ColliderSearch& search) {
    // The shape and its place are read before cast gets to refresh anything, so they have to be
    // brought up to date here.
    physics3D().refresh();
    const SolidShape* solid = Physics3D::solidOf(collider);
    // Bullet sweeps convex shapes only, and the cast below relies on this check. The collider
    // itself needs no filter: it is something the sweep starts inside of.
    if (!solid || !solid->convex()) return {};
    return cast(static_cast<const btConvexShape&>(*solid->shape), solid->place, direction, length, search);
}

std::vector<Ref<Collider3D>> collidersInSphere(Vec3 center, float radius, const ColliderSearch& search) {
    return overlapping(btSphereShape(radius), at(center), search);
}

std::vector<Ref<Collider3D>> collidersInBox(Vec3 center, Vec3 size, const Quat& turn,
                                            const ColliderSearch& search) {
    return overlapping(boxShape(size), at(center, turn), search);
}
