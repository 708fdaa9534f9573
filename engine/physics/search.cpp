/*
 * Finds which colliders of the plane a ray, a moving shape, a point or an area meets. Each query
 * goes through eachWanted, which refreshes the physics, drops colliders by box and by filter, and
 * hands the rest to a lambda with the exact test. Casts sort their hits by distance and then cut
 * them to the limit, point queries sort by what is drawn on top, and area queries keep the order
 * of the physics list. Circles and boxes asked about become Hulls, as colliders are, so the same
 * tests serve both.
 */
#include "engine/physics/search.h"

#include "engine/draw/drawn.h"
#include "engine/physics/physics2d.h"

namespace {
template <class Visit>
void eachWanted(const ColliderSearch& search, const Bounds2D& around, Visit visit) {
    // Has to come before the loop, which reads the boxes and hulls this brings up to date.
    physics2D().refresh();
    for (Collider* collider : physics2D().colliders) {
        const Bounds2D& box = physics2D().hullsOf(*collider).box;
        // Strict comparisons let boxes that merely touch pass, so a single point or a straight
        // ray, whose box has no area, still finds what it lies on.
        if (box.min.x > around.max.x || around.min.x > box.max.x || box.min.y > around.max.y ||
            around.min.y > box.max.y)
            continue;
        // A search sees either the colliders on the screen or those of the world, never both at
        // once.
        if (physics2D().isOnScreen(*collider) != search.onScreen || !search.wants(*collider)) continue;
        visit(*collider, physics2D().hullsOf(*collider));
    }
}

Hulls circleHull(Vec2 center, float radius) {
    Hulls hulls;
    hulls.addHull({&center, 1}, radius);
    hulls.finish();
    return hulls;
}

Hulls boxHull(Vec2 center, Vec2 size, float angle) {
    float c = std::cos(radians(angle)), s = std::sin(radians(angle));
    // Half of each side, turned by the angle in degrees. A size of (4, 2) at 90 degrees gives x =
    // (0, 2) and y = (-1, 0), so the first corner is the center plus (1, -2).
    Vec2 x = Vec2(c, s) * size.x * 0.5f, y = Vec2(-s, c) * size.y * 0.5f;
    Vec2 corners[] = {center - x - y, center + x - y, center + x + y, center - x + y};
    Hulls hulls;
    hulls.addHull(corners);
    hulls.finish();
    return hulls;
}

template <class Meet>
std::vector<CastHit> cast(Bounds2D around, Vec2 way, float length, const ColliderSearch& search, Meet meet) {
    Vec2 end = way * length;
    // Stretches the box over the whole way: one from 0 to 1 that moves by -5 along x is searched
    // from -5 to 1.
    around.min = glm::min(around.min, around.min + end);
    around.max = glm::max(around.max, around.max + end);
    std::vector<CastHit> hits;
    eachWanted(search, around, [&](Collider& collider, const Hulls& hulls) {
        if (std::optional<HullHit> found = meet(hulls))
            hits.push_back({collider, found->at, found->point, found->normal});
    });
    // Stable, so hits at equal distance keep the order of the physics list. The cut comes after
    // it, so that the farthest are the ones lost.
    std::stable_sort(hits.begin(), hits.end(),
                     [](const CastHit& a, const CastHit& b) { return a.distance < b.distance; });
    if (int(hits.size()) > search.most) hits.resize(search.most);
    return hits;
}

std::vector<CastHit> castHull(const Hulls& hull, Vec2 direction, float length, const ColliderSearch& search) {
    // With a way of length one, the length and the distances of the hits are in world units,
    // however long the given direction is.
    Vec2 way = normalized(direction);
    return cast(hull.box, way, length, search,
                [&](const Hulls& still) { return meetMoving(still, hull, way, length); });
}

std::vector<Ref<Collider>> overlapping(const Hulls& hull, const ColliderSearch& search) {
    std::vector<Ref<Collider>> found;
    eachWanted(search, hull.box, [&](Collider& collider, const Hulls& hulls) {
        // The walk goes on once the limit is reached, but the costlier overlap test is no longer
        // run.
        if (int(found.size()) < search.most && overlap(hulls, hull)) found.emplace_back(collider);
    });
    return found;
}
// As things are drawn: by layer and order, then by depth; of two equal ones the younger lies on top.
std::vector<Ref<Collider>> topFirst(const std::vector<Ref<Collider>>& found, int most) {
    using Height = std::tuple<DrawLayer, int, float, uint32_t>;
    std::vector<std::pair<Height, Ref<Collider>>> all;
    for (const Ref<Collider>& collider : found) {
        Object& object = collider->object();
        // What is drawn below the object is tried before what is above it; without either, the
        // default layer and an order of 0 count.
        Ref<Drawn> drawn = object.getBelow<Drawn>();
        if (!drawn) drawn = object.getAbove<Drawn>();
        all.push_back({{drawn ? drawn->drawLayer : DrawLayer(), drawn ? drawn->order : 0,
                        -object.position().z, collider->age()},
                       collider});
    }
    // Largest key first. Depth was negated for this: of two at z 0 and z 3 with the same layer and
    // order, 0 beats -3 and the one at z 0 comes first.
    std::sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.first > b.first; });
    std::vector<Ref<Collider>> sorted;
    for (size_t i = 0; i < all.size() && int(i) < most; i++) sorted.push_back(all[i].second);
    return sorted;
}
}  // namespace

bool ColliderSearch::wants(const AnyCollider& collider) const {
    // One bit is picked by the layer: with layers 5, layer 2 gives 1 and is wanted, layer 1 gives
    // 0 and is not. The mask with 31 keeps the shift within the 32 bits.
    if (!(layers >> (collider.object().layer & 31) & 1) || (collider.trigger && !triggers)) return false;
    return !collider.absent() && !(skip && (skip == collider.object() || skip == collider.bearer()));
}

std::vector<CastHit> castRayAll(Vec2 from, Vec2 direction, float length, const ColliderSearch& search) {
    Vec2 way = normalized(direction);
    return cast({from, from}, way, length, search,
                [&](const Hulls& hulls) { return meetRay(hulls, from, way, length); });
}

std::optional<CastHit> castRay(Vec2 from, Vec2 direction, float length, const ColliderSearch& search) {
    // Gathers and sorts all hits for the sake of one, so it costs as much as castRayAll.
    std::vector<CastHit> hits = castRayAll(from, direction, length, search);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::vector<CastHit> castCircle(Vec2 center, float radius, Vec2 direction, float length,
                                const ColliderSearch& search) {
    return castHull(circleHull(center, radius), direction, length, search);
}

std::vector<CastHit> castBox(Vec2 center, Vec2 size, float angle, Vec2 direction, float length,
                             const ColliderSearch& search) {
    return castHull(boxHull(center, size, angle), direction, length, search);
}

std::vector<Ref<Collider>> collidersAt(Vec2 point, const ColliderSearch& search) {
    std::vector<Ref<Collider>> found;
    // Nothing is cut while gathering, as the topmost may come last in the list; topFirst applies
    // the limit.
    eachWanted(search, {point, point}, [&](Collider& collider, const Hulls& hulls) {
        if (contains(hulls, point)) found.emplace_back(collider);
    });
    return topFirst(found, search.most);
}

std::vector<Ref<Collider>> collidersUnder(const Ray& ray, const ColliderSearch& search) {
    std::vector<Ref<Collider>> found;
    // Keeps the division below from a zero, and leaves out rays that run away from growing z.
    if (ray.along.z <= 0) return found;
    // The ray crosses each collider's depth at another point, so no single box would do and the
    // whole plane is searched.
    eachWanted(search, {Vec2(-endless), Vec2(endless)}, [&](Collider& collider, const Hulls& hulls) {
        // How far along the ray lies the collider's own depth: from z -10 with along.z 0.8, a
        // collider at z 6 is reached at 20. A negative result lies behind the start.
        float distance = (collider.object().position().z - ray.from.z) / ray.along.z;
        if (distance >= 0 && contains(hulls, flat(ray.at(distance)))) found.emplace_back(collider);
    });
    return topFirst(found, search.most);
}

Ref<Collider> colliderAt(Vec2 point, const ColliderSearch& search) {
    std::vector<Ref<Collider>> found = collidersAt(point, search);
    return found.empty() ? Ref<Collider>() : found.front();
}

std::vector<Ref<Collider>> collidersInCircle(Vec2 center, float radius, const ColliderSearch& search) {
    return overlapping(circleHull(center, radius), search);
}

std::vector<Ref<Collider>> collidersInBox(Vec2 center, Vec2 size, float angle, const ColliderSearch& search) {
    return overlapping(boxHull(center, size, angle), search);
}
