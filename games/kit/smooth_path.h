#pragma once
// A smooth way through points, made of one cubic curve from each to the next:
//
//     SmoothPath path;
//     path.Interpolate(points, 0.3f);
//     line->points = path.GetDrawingPoints2();
#include <span>
#include <vector>

#include "engine/base/math.h"

class SmoothPath {
public:
    // A curve is cut finer until its pieces bend less than this: the cosine between the ways from a piece's
    // middle to its ends, -1 for a straight one.
    float straightEnough = -0.99f;

    std::vector<Vec3> controlPoints;  // neighbouring curves share the point between them
    int curveCount() const { return std::max(int(controlPoints.size()) - 1, 0) / 3; }

    // The larger the scale, the rounder the corners.
    void Interpolate(std::span<const Vec3> through, float scale);
    // Through a few points of a dense stroke, from its end to its start. The distances are squared: a point
    // is kept when the next one is farther than `fromPoint` from it and farther than `fromKept` from the last
    // kept.
    void SamplePoints(std::span<const Vec3> stroke, float fromPoint, float fromKept, float scale);

    Vec3 CalculateBezierPoint(int curve, float t) const;
    std::vector<Vec3> GetDrawingPoints0() const;  // ten to a curve
    std::vector<Vec3> GetDrawingPoints2() const;  // more where it bends
    std::vector<Vec3> FindDrawingPoints(int curve) const;

private:
    void sample(int curve, float from, float to, std::vector<Vec3>& points) const;
};
