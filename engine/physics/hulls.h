#pragma once
// Convex outlines with round corners: what every collider of the plane is made of.
#include <optional>
#include <span>
#include <vector>

#include "engine/base/math.h"

// Within what the solver can work with; neither endless nor undefined.
inline bool isSound(Vec2 v) { return std::abs(v.x) < 1e6f && std::abs(v.y) < 1e6f; }

struct Hulls {
    struct Hull {
        int first, count;  // points; one is a circle, two are a capsule
        float radius;
        Bounds2D box;
    };
    struct Line {          // a surface without bumps at its joints; the solver takes it for the hulls
        int first, count;  // points
        float radius;
        bool closed;  // counter-clockwise, solid inside
    };
    std::vector<Vec2> points;
    std::vector<Hull> hulls;
    std::vector<Line> lines;
    Bounds2D box;  // around all

    void clear();
    void addHull(std::span<const Vec2> points, float radius = 0);
    void addHull(int first, int count, float radius);  // of points that stand there already
    void finish();                                     // measures the boxes
    std::span<const Vec2> pointsOf(const Hull& hull) const {
        return {points.data() + hull.first, size_t(hull.count)};
    }
};

// Where something that moves by way × at, up to `most`, meets an outline. 0 when it starts inside.
struct HullHit {
    float at;
    Vec2 point, normal;  // the normal points out of what was met; none from inside
};

bool overlap(const Hulls& a, const Hulls& b);
bool contains(const Hulls& hulls, Vec2 point);
std::optional<HullHit> meetRay(const Hulls& hulls, Vec2 from, Vec2 way, float most = 1);
std::optional<HullHit> meetMoving(const Hulls& still, const Hulls& moving, Vec2 way, float most = 1);
Vec2 closestPoint(const Hulls& hulls, Vec2 point);  // the point itself when it lies inside

// Size and middle of what lies below a height.
std::pair<float, Vec2> areaBelow(const Hulls& hulls, float height);

// Convex pieces of an outline that may be concave or cross itself, of 8 corners at most. Flat ones give none.
std::vector<std::vector<Vec2>> convexPieces(const std::vector<Vec2>& outline);
