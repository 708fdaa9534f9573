#include "games/physics_drawing/line_driving/road.h"

#include "engine/physics/collider.h"

namespace physics_drawing::line_driving {

namespace {
// A finger that never leaves the screen draws on for ever, so its stroke loses its beginning. What stays
// still reaches from the finger at the right edge back to behind the car.
constexpr size_t mostPoints = 400, pointsLeft = 101;
}  // namespace

void LD_LineCreation::grown() {
    if (stroke->points.size() > mostPoints) stroke->keepNewest(pointsLeft);
    if (stroke->points.size() > 1) stroke->get<EdgeCollider>()->points = stroke->points;
}

}  // namespace physics_drawing::line_driving
