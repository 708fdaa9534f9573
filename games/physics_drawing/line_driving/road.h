#pragma once
// The road that a child draws before the car.
#include "engine/draw/line.h"
#include "engine/physics/collider.h"

namespace physics_drawing::line_driving {

// One stroke: what is seen, and what the wheels roll on.
class LD_Line : public Component {
public:
    Ref<Line> lineRenderer;
    Ref<EdgeCollider> edgeCol;
    float distance = 0.16f;  // the least between two points
    std::vector<Vec2> points;

    void UpdateLine(Vec2 position);
    FIELDS(lineRenderer, edgeCol, distance)

private:
    void SetPoint(Vec2 point);
};

class LD_LineCreation : public Component {
public:
    Ref<LD_Line> activeLine;
    Ref<Object> lineTemplate;

    void frame() override;
    FIELDS(lineTemplate)
};

}  // namespace physics_drawing::line_driving
