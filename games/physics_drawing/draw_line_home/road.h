#pragma once
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/physics/collider.h"
#include "engine/world/round.h"

namespace physics_drawing::draw_line_home {

// Through these points, as roads run.
std::vector<Vec2> smoothWay(const std::vector<Vec2>& points, float smoothness = 0.3f);

// Swells and shrinks, to be looked at.
class DLGHTransformScale : public Component {
public:
    float speed = 1;  // of its scale, a second
    Vec3 targetScale{0};
    bool loop = false;
    bool isRunning = false;

    void Run() { isRunning = true; }
    void Stop();

    void created() override;
    void frame() override;
    FIELDS(speed, targetScale, loop, Run, Stop)

private:
    Vec3 initialScale{1};
    bool back = false;
};

// From an animal to its home. The finger has to stay on it.
class DLGHCurve : public Component {
public:
    std::vector<Vec2> points;
    float smoothness = 0.3f;
    float curveWidth = 0.25f, outLineWidth = 0.05f;  // the outline on either side
    float curveColliderOffset = 0.15f;               // ground beside it
    bool hideCurveOnComplete = false;
    Ref<Line> curveLineRenderer, outline, seam;
    Ref<Line> drawingLine;  // stays on it when it is done
    Ref<Sprite> sourceSR, destinationSR, sourceStageSR, destinationStageSR;
    Ref<Sprite> roof;
    Ref<Object> windows;  // lit when somebody is at home
    Ref<DLGHTransformScale> sourceTransformScale;

    std::vector<Vec2> bezierPoints;
    bool isCompleted = false;

    void Init();
    void ApplyWrongCurveColor();
    void setEnds(bool touchable);
    void setHomeColor(Color color);
    FIELDS(smoothness, curveWidth, outLineWidth, curveColliderOffset, hideCurveOnComplete, curveLineRenderer,
           outline, seam, drawingLine, sourceSR, destinationSR, sourceStageSR, destinationStageSR, roof,
           windows, sourceTransformScale)

private:
    Color curveColor;
    Timer wrong;
};

}  // namespace physics_drawing::draw_line_home
