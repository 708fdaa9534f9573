/*
 * Turns a stroke or a row of points into joined cubic curves and reads points back from them.
 * SamplePoints thins a stroke and hands it to Interpolate, which fills controlPoints; the other
 * methods only read these. GetDrawingPoints0 takes even steps of t, GetDrawingPoints2 cuts more
 * finely where a curve bends.
 */
#include "games/kit/smooth_path.h"

#include "engine/base/curves.h"

namespace {
constexpr int samplesOfCurve = 10;
constexpr float finest = 0.1f;  // units between the ends of a piece that is cut no more

float squared(Vec3 way) { return glm::dot(way, way); }
}  // namespace

// Neighbouring curves share an end, so three points give 7 control points and two curves, the
// second from index 3. Fewer than two points leave the path empty.
void SmoothPath::Interpolate(std::span<const Vec3> through, float scale) {
    controlPoints.clear();
    const size_t count = through.size();
    if (count < 2) return;
    for (size_t i = 0; i < count; i++) {
        const Vec3 here = through[i], before = through[i ? i - 1 : 0],
                   after = through[std::min(i + 1, count - 1)];
        // An inner point's handles lie along the line between its neighbours, which makes the
        // joint smooth. For 0,0 then 2,0 then 2,2 and a scale of 0.5 they are about 1.29,-0.71 and
        // 2.71,0.71. An end point's handle aims straight at its neighbour.
        const bool inner = i > 0 && i + 1 < count;
        const Vec3 along = normalized(after - before);
        if (i > 0)
            controlPoints.push_back(here -
                                    scale * (inner ? glm::distance(before, here) * along : here - before));
        controlPoints.push_back(here);
        if (i + 1 < count)
            controlPoints.push_back(here +
                                    scale * (inner ? glm::distance(here, after) * along : after - here));
    }
}

void SmoothPath::SamplePoints(std::span<const Vec3> stroke, float fromPoint, float fromKept, float scale) {
    if (stroke.size() < 2) return;
    std::vector<Vec3> kept{stroke[0]};
    for (size_t i = 2; i < stroke.size(); i++)
        if (squared(stroke[i] - stroke[i - 1]) > fromPoint && squared(stroke[i] - kept.back()) > fromKept)
            kept.push_back(stroke[i - 1]);
    const Vec3 end = stroke.back();
    if (kept.size() > 1) {  // the last but one moves halfway between its neighbours
        const Vec3 before = kept[kept.size() - 2];
        Vec3& last = kept.back();
        // On a straight line with points at 0, 4 and 6 it moves by (4 - 2) / 2 = 1, to 3.
        last += normalized(before - end) * ((glm::distance(before, last) - glm::distance(end, last)) / 2);
    }
    kept.push_back(end);
    // The path therefore runs from the stroke's end to its start.
    std::ranges::reverse(kept);
    Interpolate(kept, scale);
}

Vec3 SmoothPath::CalculateBezierPoint(int curve, float t) const {
    const Vec3* at = &controlPoints[size_t(curve) * 3];
    return bezier(at[0], at[1], at[2], at[3], t);
}

std::vector<Vec3> SmoothPath::GetDrawingPoints0() const {
    std::vector<Vec3> points;
    for (int curve = 0; curve < curveCount(); curve++)
        for (int i = curve ? 1 : 0; i <= samplesOfCurve; i++)
            points.push_back(CalculateBezierPoint(curve, float(i) / samplesOfCurve));
    return points;
}

std::vector<Vec3> SmoothPath::GetDrawingPoints2() const {
    std::vector<Vec3> points;
    for (int curve = 0; curve < curveCount(); curve++) {
        const std::vector<Vec3> own = FindDrawingPoints(curve);
        points.insert(points.end(), own.begin() + (curve ? 1 : 0), own.end());
    }
    return points;
}

std::vector<Vec3> SmoothPath::FindDrawingPoints(int curve) const {
    std::vector<Vec3> points{CalculateBezierPoint(curve, 0)};
    sample(curve, 0, 1, points);
    points.push_back(CalculateBezierPoint(curve, 1));
    return points;
}

// Adds what lies between the two ends.
void SmoothPath::sample(int curve, float from, float to, std::vector<Vec3>& points) const {
    const Vec3 left = CalculateBezierPoint(curve, from), right = CalculateBezierPoint(curve, to);
    if (squared(left - right) < finest * finest) return;
    const float half = (from + to) / 2;
    const Vec3 middle = CalculateBezierPoint(curve, half);
    const bool whole = from == 0 && to == 1;  // an S may have its middle on the straight way
    // Seen from the middle, the ends of a straight piece lie in opposite directions and the
    // product is -1. It grows as the piece bends, and only then is the piece cut further.
    if (!whole && glm::dot(normalized(left - middle), normalized(right - middle)) <= straightEnough) return;
    // Left half, middle, right half: this order keeps the points sorted along the curve.
    sample(curve, from, half, points);
    points.push_back(middle);
    sample(curve, half, to, points);
}
