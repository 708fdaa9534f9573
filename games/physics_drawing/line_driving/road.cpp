#include "games/physics_drawing/line_driving/road.h"

#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "games/kit/in_world.h"

namespace physics_drawing::line_driving {

namespace {
// A finger that never leaves the screen draws on for ever, so its stroke loses its beginning. What stays
// still reaches from the finger at the right edge back to behind the car.
constexpr size_t mostPoints = 400, droppedPoints = 300;
}  // namespace

void LD_Line::UpdateLine(Vec2 position) {
    if (points.empty() || glm::distance(points.back(), position) > distance) SetPoint(position);
}

void LD_Line::SetPoint(Vec2 point) {
    points.push_back(point);
    lineRenderer->points.push_back(deep(point));
    if (points.size() > mostPoints) {
        points.erase(points.begin(), points.begin() + droppedPoints);
        lineRenderer->points.erase(lineRenderer->points.begin(),
                                   lineRenderer->points.begin() + droppedPoints);
    }
    if (points.size() > 1) edgeCol->points = points;
}

void LD_LineCreation::frame() {
    if (input.pointer.down && timeScale() > 0) activeLine = copy(lineTemplate)->get<LD_Line>();
    if (input.pointer.up) activeLine = {};
    if (activeLine) activeLine->UpdateLine(pointerInWorld());
}

}  // namespace physics_drawing::line_driving
