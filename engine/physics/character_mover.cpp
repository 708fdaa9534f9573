/*
 * Moves a capsule by casting it ahead and placing it just short of what it would hit. One move
 * goes up first, then level, where it turns along walls, walks up slopes or tries a kerb, and last
 * down to the ground. Touched sides and hit colliders gather on the way; listeners hear of the
 * hits only when the moving is done.
 */
#include "engine/physics/character_mover.h"

#include "engine/physics/physics3d.h"
#include "engine/physics/search3d.h"

FIELDS_HERE(CharacterMover)

namespace {
constexpr float gap = 0.01f;    // that it keeps to everything, so that it never starts inside
constexpr float reach = 0.03f;  // ground this near carries it
constexpr int mostTurns = 4;    // along walls in one move
}  // namespace

// As far as it is free; true when something stopped it.
bool CharacterMover::go(Vec3 way, int kind, std::vector<Hit>& hits, Vec3* normal) {
    float length = glm::length(way);
    if (length < 1e-6f) return false;
    Vec3 along = way / length;
    ColliderSearch search{.layers = ~0u, .triggers = false, .skip = object()};
    for (const CastHit3D& hit : castCollider(*this, along, length + gap, search)) {
        if (!AnyCollider::meets(*hit.collider)) continue;
        // Grazing along a surface is no obstacle.
        float against = -glm::dot(along, hit.normal);
        if (against < 0.01f) continue;
        // Backing off by gap / against along the way leaves the gap when measured straight out
        // from the surface. A head-on hit at 0.5 lets it go 0.49, one with against 0.5 only 0.48.
        object().move(along * std::clamp(hit.distance - gap / against, 0.0f, length));
        touched |= kind;
        bool known =
            std::any_of(hits.begin(), hits.end(), [&](auto& old) { return old.collider == hit.collider; });
        if (!known) hits.push_back({hit.collider, hit.point, hit.normal});
        if (normal) *normal = hit.normal;
        return true;
    }
    object().move(way);
    return false;
}

int CharacterMover::move(Vec3 way) {
    touched = 0;
    if (!active()) return 0;
    std::vector<Hit> hits;
    object().move(physics3D().wayOut(*this));

    if (way.y > 0) go({0, way.y, 0}, above, hits);
    Vec3 level(way.x, 0, way.z), normal;
    float walkable = std::cos(radians(steepest)), lifted = 0;
    for (int turn = 0; turn < mostTurns && glm::length(level) > 1e-5f; turn++) {
        Vec3 start = object().position();
        int before = touched;
        size_t known = hits.size();
        if (!go(level, side, hits, &normal)) break;
        Vec3 done = object().position() - start;
        level -= Vec3(done.x, 0, done.z);
        if (normal.y > walkable) {  // uphill
            touched = before;
            Vec3 slope = level - normal * glm::dot(level, normal);
            Vec3 from = object().position();
            go(slope, side, hits);
            lifted += std::max(object().position().y - from.y, 0.0f);
            break;
        }
        // Over a kerb: up, on, and down again at the end.
        if (step > 0 && way.y <= 0 && lifted == 0) {
            Vec3 foot = object().position();
            int stopped = touched;
            std::vector<Hit> ignored;
            go({0, step, 0}, 0, ignored);
            Vec3 top = object().position();
            // The trial goes at least 0.04, so that a tiny way cannot pass for room on the kerb;
            // the real way is then walked from the top.
            Vec3 test = normalized(level) * std::max(glm::length(level), gap * 4);
            if (!go(test, 0, ignored) || glm::length(object().position() - top) > gap * 2) {
                object().setPosition(top);
                go(level, 0, ignored);
                lifted = top.y - foot.y;
                touched = before;
                hits.resize(known);
                break;
            }
            object().setPosition(foot);
            touched = stopped;
        }
        Vec3 wall = normalized(Vec3(normal.x, 0, normal.z));
        // Keeps only the part along the wall: (1, 0, 1) against the normal (-1, 0, 0) leaves (0,
        // 0, 1).
        level -= wall * glm::dot(level, wall);
    }
    if (way.y <= 0) {
        Vec3 start = object().position();
        float down = lifted - way.y;
        // Undoes the climb as well as falling. With lifted 0.3 and way.y -0.1 it searches 0.43
        // down; where nothing stops it, it ends 0.4 lower, without the reach.
        if (!go({0, -down - reach, 0}, below, hits)) object().setPosition(start - Vec3(0, down, 0));
    }
    // A listener may move it again or destroy it, so the answer is kept outside the object.
    int answer = touched;
    Ref<CharacterMover> alive = *this;
    for (const Hit& hit : hits)
        if (alive && hit.collider)
            met({{hit.collider->object(), *hit.collider, *this}, hit.point, 1, hit.normal});
    return answer;
}
