/*
 * Turns the strokes of a StrokePen into tracks. A new stroke gets its name, body type and collider
 * width, its points are passed on to the collider as it grows, and it becomes solid at its
 * beginning or its end, as lineEnableMode says.
 */
#include "games/physics_drawing/fast_lines/pen.h"

#include "engine/physics/collider.h"
#include "engine/physics/search.h"
#include "games/physics_drawing/fast_lines/fast_lines.h"

namespace physics_drawing::fast_lines {

void FastLinesLineFactory::frame() {
    // A stroke still under the finger ends when the game stops running.
    if (game->running()) StrokePen::frame();
    else finish();
}

bool FastLinesLineFactory::mayBegin() {
    return std::ranges::none_of(collidersAt(tip()), [](const Ref<Collider>& touched) {
        return touched->object().name == "Truck" || touched->object().name == "Wheel";
    });
}

void FastLinesLineFactory::begun() {
    audioSource->restart();
    stroke->object().name = "Line";
    stroke->get<Body>()->type = lineRigidBodyType;
    stroke->get<EdgeCollider>()->radius = stroke->get<Line>()->width / 2 + colliderOffset;
    if (lineEnableMode == LineEnableMode::ON_CREATE) EnableLine();
}

void FastLinesLineFactory::EnableLine() {
    stroke->get<EdgeCollider>()->setOn(true);
    stroke->get<Body>()->setOn(true);
}

void FastLinesLineFactory::grown() {
    const std::vector<Vec2>& points = stroke->points;
    // An edge needs two points.
    if (points.size() > 1) stroke->get<EdgeCollider>()->points = points;
    // With 50 of 200 points used, 0.75 is left.
    if (lineLife) lineLife->amount = 1 - float(points.size()) / maxPoints;
    if (float(points.size()) >= maxPoints) finish();
}

void FastLinesLineFactory::finished() {
    audioSource->stop();
    if (lineEnableMode == LineEnableMode::ON_RELASE) EnableLine();
}

}  // namespace physics_drawing::fast_lines
