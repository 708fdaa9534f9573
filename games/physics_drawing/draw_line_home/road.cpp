/*
 * Rounds a road's few points into a smooth way and uses that one way for its lines and its
 * collider, so that what is seen and what is touched agree. Init must come before the wrong colour
 * is shown, since it remembers the road's own colour. The pulse beside it swells and shrinks an
 * object frame by frame.
 */
#include "games/physics_drawing/draw_line_home/road.h"

#include "games/kit/smooth_path.h"

namespace physics_drawing::draw_line_home {
namespace {
constexpr float straightEnough = -0.997f;
constexpr float wrongTime = 1;

std::vector<Vec3> deepWay(const std::vector<Vec2>& way) {
    std::vector<Vec3> points;
    for (Vec2 point : way) points.push_back(deep(point));
    return points;
}
}  // namespace

std::vector<Vec2> smoothWay(const std::vector<Vec2>& points, float smoothness) {
    // Two points make a straight road, with nothing to round.
    if (points.size() < 3) return points;
    SmoothPath path{.straightEnough = straightEnough};
    path.Interpolate(deepWay(points), smoothness);
    std::vector<Vec2> way;
    for (Vec3 point : path.GetDrawingPoints2()) way.push_back(flat(point));
    return way;
}

// ---- The pulse

void DLGHTransformScale::created() { initialScale = object().localScale(); }

void DLGHTransformScale::Stop() {
    isRunning = back = false;
    object().setLocalScale(initialScale);
}

void DLGHTransformScale::frame() {
    if (!isRunning) return;
    // Each axis moves by at most one step. Once none has more than a step left, the scale is set
    // exactly on the aim, and a loop turns around.
    const Vec3 aim = back ? initialScale : targetScale, left = aim - object().localScale();
    const Vec3 step(speed * frameTime());
    object().setLocalScale(object().localScale() + glm::clamp(left, -step, step));
    if (glm::any(glm::greaterThan(glm::abs(left), step))) return;
    object().setLocalScale(aim);
    if (loop) back = !back;
    else isRunning = false;
}

// ---- The road

void DLGHCurve::Init() {
    bezierPoints = smoothWay(points, smoothness);
    curveLineRenderer->width = curveWidth;
    // Widened on both sides: 0.25 and 0.05 give 0.35.
    outline->width = curveWidth + 2 * outLineWidth;
    seam->width = curveWidth;
    for (auto& line : {curveLineRenderer, outline, seam}) line->points = deepWay(bezierPoints);
    curveColor = curveLineRenderer->color;

    const Ref<EdgeCollider> ground = get<EdgeCollider>();
    ground->points = bezierPoints;
    // The radius is half the width plus the ground beside it: 0.125 + 0.15 = 0.275.
    ground->radius = curveWidth / 2 + curveColliderOffset;

    // The animal and the home stand at the first and last point, so there must be at least one.
    sourceStageSR->object().setPosition(points.front());
    destinationStageSR->object().setPosition(points.back());
}

void DLGHCurve::ApplyWrongCurveColor() {
    curveLineRenderer->color = Color::red;
    // A new mistake starts the full second again, instead of being cut short by the earlier timer.
    wrong.cancel();
    wrong = after(wrongTime, [this] { curveLineRenderer->color = curveColor; });
}

void DLGHCurve::setEnds(bool touchable) {
    for (auto& end : {sourceSR, destinationSR}) end->get<Collider>()->setOn(touchable);
}

void DLGHCurve::setHomeColor(Color color) { destinationStageSR->color = roof->color = color; }

}  // namespace physics_drawing::draw_line_home
