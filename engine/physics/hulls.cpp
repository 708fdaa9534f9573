/*
 * Answers geometric questions about shapes made of convex hulls, each a few core points with a
 * radius around them. Callers fill in the hulls and then call finish, because the queries first
 * sort out pairs by the boxes that it computes. What remains is measured between the bare cores,
 * with the radii taken off afterwards. The last part cuts any outline into convex pieces: a
 * tessellator makes triangles, which are joined again as long as they stay convex and small enough
 * for the solver.
 */
#include "engine/physics/hulls.h"

#include <box2d/b2_distance.h>

#include <GL/glu.h>

#include <algorithm>
#include <deque>

namespace {
constexpr float contactGap = 0.001f;  // closer than this is touching
constexpr size_t mostCorners = b2_maxPolygonVertices;

float cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

b2DistanceProxy proxyOf(std::span<const Vec2> points) {
    static_assert(sizeof(Vec2) == sizeof(b2Vec2));
    b2DistanceProxy proxy;
    // The proxy keeps a pointer to the points and no copy, so they must stay alive and in place
    // while it is used. Its radius is 0 because callers count radii themselves.
    proxy.Set(reinterpret_cast<const b2Vec2*>(points.data()), int32(points.size()), 0);
    return proxy;
}

struct Gap {
    float size;
    Vec2 onA, onB;
};

// Between the cores of two hulls, without their radii.
Gap gapBetween(const b2DistanceProxy& a, const b2DistanceProxy& b, Vec2 shiftB = Vec2(0)) {
    b2DistanceInput input;
    input.proxyA = a;
    input.proxyB = b;
    input.transformA.SetIdentity();
    // Only the transform shifts, so one proxy can be tried at many places; onB comes out with the
    // shift included.
    input.transformB.Set({shiftB.x, shiftB.y}, 0);
    input.useRadii = false;
    b2SimplexCache cache;
    // An empty cache makes the search start afresh; the count is read before it is written.
    cache.count = 0;
    b2DistanceOutput output;
    b2Distance(&output, &cache, &input);
    return {output.distance, {output.pointA.x, output.pointA.y}, {output.pointB.x, output.pointB.y}};
}

bool near(const Bounds2D& a, const Bounds2D& b) {
    return a.min.x <= b.max.x + contactGap && b.min.x <= a.max.x + contactGap &&
           a.min.y <= b.max.y + contactGap && b.min.y <= a.max.y + contactGap;
}

float distanceTo(const Hulls& hulls, const Hulls::Hull& hull, Vec2 point, Vec2* closest = nullptr) {
    if (hull.count == 1 && !closest) return glm::distance(hulls.points[hull.first], point) - hull.radius;
    Gap gap = gapBetween(proxyOf(hulls.pointsOf(hull)), proxyOf({&point, 1}));
    // Goes from the core towards the point by the radius, but never past the point. With radius 1
    // around (0, 0), the point (3, 0) gives (1, 0), while (0.5, 0) lies inside and gives itself.
    if (closest) *closest = gap.onA + normalized(point - gap.onA) * std::min(hull.radius, gap.size);
    return gap.size - hull.radius;
}

// On a diagonal of a hull, and so in the middle of a box, the distance comes out a rounding error above 0.
bool holds(const Hulls& hulls, const Hulls::Hull& hull, Vec2 point) {
    return hull.box.contains(point) && distanceTo(hulls, hull, point) <= (hull.count > 2 ? contactGap : 0);
}

void meetCircle(Vec2 from, Vec2 way, Vec2 center, float radius, float most, std::optional<HullHit>& first) {
    Vec2 offset = from - center;
    // Puts the ray into the circle's equation; b is half the usual middle term, so the factors 4
    // and 2 drop out. From (-3, 0) along (1, 0) to a unit circle at the origin: a = 1, b = -3, c =
    // 8, root = 1, at = 2. Only the entry counts, so a start inside finds nothing here.
    float a = glm::dot(way, way), b = glm::dot(offset, way), c = glm::dot(offset, offset) - radius * radius;
    float root = b * b - a * c;
    if (root < 0 || a == 0) return;
    float at = (-b - std::sqrt(root)) / a;
    if (at < 0 || at > most || (first && first->at <= at)) return;
    Vec2 point = from + way * at;
    first = {at, point, normalized(point - center)};
}

void meetEdge(Vec2 from, Vec2 way, Vec2 a, Vec2 b, float most, std::optional<HullHit>& first) {
    Vec2 edge = b - a;
    float turn = cross(way, edge);
    if (turn == 0) return;
    // Both are fractions: at of the way, along of the edge. From (0, 0) along (1, 0), the edge
    // from (2, -1) to (2, 1) gives turn 2, at 2 and along 0.5. Parallel lines were left out above,
    // as turn would be 0.
    float at = cross(a - from, edge) / turn, along = cross(a - from, way) / turn;
    if (at < 0 || at > most || along < 0 || along > 1 || (first && first->at <= at)) return;
    Vec2 normal = normalized(Vec2(-edge.y, edge.x));
    first = {at, from + way * at, glm::dot(normal, way) > 0 ? -normal : normal};
}
}  // namespace

void Hulls::clear() {
    points.clear();
    hulls.clear();
    lines.clear();
}

void Hulls::addHull(std::span<const Vec2> corners, float radius) {
    // Must come before the insert, since the old size of points is the new hull's first index. The
    // corners must not be a part of points itself, which may move as it grows.
    addHull(int(points.size()), int(corners.size()), radius);
    points.insert(points.end(), corners.begin(), corners.end());
}

void Hulls::addHull(int first, int count, float radius) { hulls.push_back({first, count, radius, {}}); }

void Hulls::finish() {
    // Turned inside out, so that the first point replaces both ends. Without hulls the box stays
    // so and is near nothing.
    constexpr Bounds2D nothing{Vec2(1e30f), Vec2(-1e30f)};
    box = nothing;
    for (Hull& hull : hulls) {
        hull.box = nothing;
        for (Vec2 point : pointsOf(hull)) {
            hull.box.min = glm::min(hull.box.min, point - hull.radius);
            hull.box.max = glm::max(hull.box.max, point + hull.radius);
        }
        box.min = glm::min(box.min, hull.box.min);
        box.max = glm::max(box.max, hull.box.max);
    }
}

bool overlap(const Hulls& a, const Hulls& b) {
    for (const auto& mine : a.hulls) {
        if (!near(mine.box, b.box)) continue;
        for (const auto& other : b.hulls) {
            if (!near(mine.box, other.box)) continue;
            // Two circles of radius 0.5 reach 1.001, so centres 1.0005 apart still touch.
            float reach = mine.radius + other.radius + contactGap;
            if (mine.count == 1 && other.count == 1) {
                Vec2 apart = a.points[mine.first] - b.points[other.first];
                if (glm::dot(apart, apart) <= reach * reach) return true;
            } else if (gapBetween(proxyOf(a.pointsOf(mine)), proxyOf(b.pointsOf(other))).size <= reach) {
                return true;
            }
        }
    }
    return false;
}

bool contains(const Hulls& hulls, Vec2 point) {
    for (const auto& hull : hulls.hulls)
        if (holds(hulls, hull, point)) return true;
    return false;
}

std::optional<HullHit> meetRay(const Hulls& hulls, Vec2 from, Vec2 way, float most) {
    std::optional<HullHit> first;
    Vec2 end = from + way * most;
    Bounds2D swept{glm::min(from, end), glm::max(from, end)};
    for (const auto& hull : hulls.hulls) {
        if (!near(hull.box, swept)) continue;
        // Nothing can be nearer than 0, so the other hulls need no look. A start inside has no
        // surface to face, hence the zero normal.
        if (holds(hulls, hull, from)) return HullHit{0, from, Vec2(0)};
        auto points = hulls.pointsOf(hull);
        if (hull.radius > 0)
            for (Vec2 corner : points) meetCircle(from, way, corner, hull.radius, most, first);
        // One point has no edge, two have one, and three or more also have the one that closes
        // them.
        for (size_t i = 0; i + 1 < points.size() + (points.size() > 2); i++) {
            Vec2 a = points[i], b = points[(i + 1) % points.size()];
            Vec2 out = normalized(Vec2(b.y - a.y, a.x - b.x)) * hull.radius;
            meetEdge(from, way, a + out, b + out, most, first);
            if (hull.radius > 0) meetEdge(from, way, a - out, b - out, most, first);
        }
    }
    return first;
}

std::optional<HullHit> meetMoving(const Hulls& still, const Hulls& moving, Vec2 way, float most) {
    std::optional<HullHit> first;
    Vec2 end = way * most;
    for (const auto& mover : moving.hulls) {
        Bounds2D swept{glm::min(mover.box.min, mover.box.min + end),
                       glm::max(mover.box.max, mover.box.max + end)};
        b2DistanceProxy moverProxy = proxyOf(moving.pointsOf(mover));
        for (const auto& other : still.hulls) {
            if (!near(other.box, swept)) continue;
            b2DistanceProxy otherProxy = proxyOf(still.pointsOf(other));
            // Goes on by what surely lies free ahead, until nothing does.
            float at = 0;
            for (int round = 0; round < 40; round++) {
                Gap gap = gapBetween(otherProxy, moverProxy, way * at);
                float free = gap.size - mover.radius - other.radius;
                Vec2 normal = normalized(gap.onB - gap.onA);
                // This is asked before the direction, so a mover that touches at the start is a
                // hit at 0 even when it moves away.
                if (free <= contactGap) {
                    if (first && first->at <= at) break;
                    first = {at, gap.onA + normal * other.radius, at == 0 ? Vec2(0) : normal};
                    break;
                }
                float closing = -glm::dot(way, normal);
                if (closing <= 0) break;
                // Convex shapes cannot meet before the gap along the normal is used up, so this
                // never jumps over a hit. Cores 3 apart with radii of 0.5 have 2 free; straight on
                // with a way of length 1, at becomes 2 and the next round finds the touch.
                at += free / closing;
                if (at > most) break;
            }
        }
    }
    return first;
}

Vec2 closestPoint(const Hulls& hulls, Vec2 point) {
    Vec2 best = point;
    float least = 1e30f;
    for (const auto& hull : hulls.hulls) {
        Vec2 closest;
        float distance = distanceTo(hulls, hull, point, &closest);
        // Inside any hull the point is its own answer, as it is when there are no hulls at all.
        if (distance <= 0) return point;
        if (distance < least) least = distance, best = closest;
    }
    return best;
}

std::pair<float, Vec2> areaBelow(const Hulls& hulls, float height) {
    float area = 0;
    Vec2 middle{0};
    std::vector<Vec2> outline;
    for (const auto& hull : hulls.hulls) {
        // Round corners become short edges; around a hull of one or two points that gives a circle or a
        // capsule.
        constexpr int steps = 16;
        outline.clear();
        auto points = hulls.pointsOf(hull);
        if (hull.radius > 0 && points.size() <= 2) {
            Vec2 along = normalized(points.back() - points.front());
            float start = std::atan2(along.y, along.x) - pi / 2;
            for (int i = 0; i < steps; i++) {
                // The half step places eight points evenly on each end, none of them on the seam.
                // A circle thus counts as a polygon with 16 corners, of area about 3.06 r² instead
                // of 3.14 r².
                float angle = start + 2 * pi * (float(i) + 0.5f) / steps;
                outline.push_back((i < steps / 2 ? points.back() : points.front()) +
                                  hull.radius * Vec2(std::cos(angle), std::sin(angle)));
            }
        } else {
            outline.assign(points.begin(), points.end());
        }
        std::vector<Vec2> wet;
        for (size_t i = 0; i < outline.size(); i++) {
            Vec2 a = outline[i], b = outline[(i + 1) % outline.size()];
            if (a.y <= height) wet.push_back(a);
            // The edge crosses the height, so b.y - a.y cannot be 0. A unit square from y = 0 with
            // height 0.25 keeps its two lower corners and gains (1, 0.25) and (0, 0.25): area
            // 0.25, middle (0.5, 0.125).
            if ((a.y <= height) != (b.y <= height))
                wet.push_back(a + (b - a) * ((height - a.y) / (b.y - a.y)));
        }
        // A fan of triangles around the first corner; each weighs its own middle by its size, and
        // abs makes the direction of the outline irrelevant. Fewer than three corners add nothing.
        for (size_t i = 1; i + 1 < wet.size(); i++) {
            float size = std::abs(cross(wet[i] - wet[0], wet[i + 1] - wet[0])) * 0.5f;
            area += size;
            middle += size * (wet[0] + wet[i] + wet[i + 1]) / 3.0f;
        }
    }
    return {area, area > 0 ? middle / area : Vec2(0)};
}

// ---- Outlines cut into convex pieces

namespace {
struct Cutter {
    std::deque<std::array<double, 3>> corners;  // stays in place while the tessellator works
    std::vector<Vec2> triangles;

    static void corner(void* data, void* self) {
        auto* at = static_cast<double*>(data);
        static_cast<Cutter*>(self)->triangles.emplace_back(at[0], at[1]);
    }
    static void edgeFlag(GLboolean) {}  // asking for it makes all pieces single triangles
    // Called where the outline crosses itself and a new corner is needed. It goes into the same
    // deque, as the tessellator hands its address to corner later.
    static void combine(double at[3], void* [4], float[4], void** made, void* self) {
        auto& corners = static_cast<Cutter*>(self)->corners;
        corners.push_back({at[0], at[1], 0});
        *made = corners.back().data();
    }
};

bool convex(const std::vector<Vec2>& corners) {
    size_t count = corners.size();
    for (size_t i = 0; i < count; i++) {
        Vec2 a = corners[i], b = corners[(i + 1) % count], c = corners[(i + 2) % count];
        // Corners in a straight line pass, only a turn to the right fails; so the outline must run
        // counter-clockwise.
        if (cross(b - a, c - b) < 0) return false;
    }
    return true;
}

// Both counter-clockwise; they join where they share an edge.
std::vector<Vec2> joined(const std::vector<Vec2>& a, const std::vector<Vec2>& b) {
    for (size_t i = 0; i < a.size(); i++)
        for (size_t j = 0; j < b.size(); j++) {
            // Neighbours run along their common edge in opposite directions. For (p, q, r) and (r,
            // q, s) it is q to r, and the result is r, p, q, s: all of a, then b without the two
            // shared corners.
            if (a[i] != b[(j + 1) % b.size()] || a[(i + 1) % a.size()] != b[j]) continue;
            std::vector<Vec2> all;
            for (size_t k = 1; k <= a.size(); k++) all.push_back(a[(i + k) % a.size()]);
            for (size_t k = 2; k < b.size(); k++) all.push_back(b[(j + k) % b.size()]);
            return all;
        }
    return {};
}
}  // namespace

std::vector<std::vector<Vec2>> convexPieces(const std::vector<Vec2>& outline) {
    Cutter cutter;
    GLUtesselator* work = gluNewTess();
    using Callback = void (*)();
    gluTessCallback(work, GLU_TESS_VERTEX_DATA, reinterpret_cast<Callback>(&Cutter::corner));
    gluTessCallback(work, GLU_TESS_EDGE_FLAG, reinterpret_cast<Callback>(&Cutter::edgeFlag));
    gluTessCallback(work, GLU_TESS_COMBINE_DATA, reinterpret_cast<Callback>(&Cutter::combine));
    // Nonzero winding fills the outline whichever way it runs, and also where it overlaps itself.
    gluTessProperty(work, GLU_TESS_WINDING_RULE, GLU_TESS_WINDING_NONZERO);
    gluTessNormal(work, 0, 0, 1);
    gluTessBeginPolygon(work, &cutter);
    gluTessBeginContour(work);
    for (Vec2 point : outline) {
        cutter.corners.push_back({point.x, point.y, 0});
        gluTessVertex(work, cutter.corners.back().data(), cutter.corners.back().data());
    }
    gluTessEndContour(work);
    gluTessEndPolygon(work);
    gluDeleteTess(work);

    std::vector<std::vector<Vec2>> pieces;
    for (size_t i = 0; i + 2 < cutter.triangles.size(); i += 3) {
        Vec2 a = cutter.triangles[i], b = cutter.triangles[i + 1], c = cutter.triangles[i + 2];
        // Drops triangles without area and turns clockwise ones round, since joining and the
        // convex test rely on one direction.
        if (float size = cross(b - a, c - a); size != 0)
            pieces.push_back(size > 0 ? std::vector{a, b, c} : std::vector{a, c, b});
    }
    for (size_t i = 0; i < pieces.size(); i++)
        for (size_t j = i + 1; j < pieces.size();) {
            std::vector<Vec2> both;
            // The two shared corners count once, so two triangles make a piece of four. The limit
            // is the solver's for one polygon.
            if (pieces[i].size() + pieces[j].size() - 2 <= mostCorners) both = joined(pieces[i], pieces[j]);
            if (both.empty() || !convex(both)) {
                j++;
                continue;
            }
            pieces[i] = std::move(both);
            pieces.erase(pieces.begin() + j);
            j = i + 1;  // those passed over may fit now
        }
    return pieces;
}
