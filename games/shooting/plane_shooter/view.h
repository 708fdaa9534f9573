#pragma once
// How the flight is seen: the cameras, and a straight track that looks winding.
#include "engine/draw/model.h"
#include "engine/world/world.h"

namespace shooting::plane_shooter {

class PlanePlayerControl;

// Bends the world to one side and the other, up and down. The camera leans with it.
class PlaneCurveController : public Component {
public:
    float startX = 0, startY = 0;  // to the right and up, for each squared unit ahead
    float EndX = 0, EndY = 0;      // as far as it bends
    float SpeedToChange = 0.5f;    // part of the way that is left, each second
    float TimeToChange = 5;        // seconds, up and down; to the sides it takes four times as long
    float Distance = 0;            // where the track fades from sight
    bool canUpdate = true;

    float CurveX = 0, CurveY = 0, TargetX = 0, TargetY = 0;
    static inline Ref<PlaneCurveController> Static;

    void XCurve() { TargetX = -TargetX; }
    void YCurve() { TargetY = -TargetY; }

    void created() override { Static = *this; }
    void started() override;
    void frame() override;
    FIELDS(startX, startY, EndX, EndY, SpeedToChange, TimeToChange, Distance, canUpdate)

private:
    void bend() const;
    Ref<Object> camTrans;
};

// Keeps its distance, and rolls after the plane.
class PlaneCameraRotate : public Component {
public:
    static constexpr int startOrder = 10;
    Ref<Object> player;
    float smooth = 0.3f;  // seconds

    void started() override;
    void lateFrame() override;
    FIELDS(player, smooth)

private:
    float zVelocity = 0, dist = 0;
};

// Keeps its distance until over().
class PlaneSmoothFollow : public Component {
public:
    Ref<Object> target;
    float step = 0;  // above 0 it follows in such steps: for scenery that repeats itself

    void begin() { beginDO = true; }
    void over() { gameOverDO = true; }

    void started() override;
    void frame() override;
    FIELDS(target, step, begin, over)

private:
    bool beginDO = false, gameOverDO = false;
    float dist = 0;
};

// The day goes by as the plane flies on: each sky passes gently into the next one, and tints the dragon.
class Skies : public Component {
public:
    std::vector<Color> tops, bottoms, lights;
    float length = 400;  // units from one to the next
    Ref<Object> player;
    Ref<Model> dragon;

    void frame() override;
    FIELDS(tops, bottoms, lights, length, player, dragon)
};

// Another colour every second.
class PlaneRandColor : public Component {
public:
    float WaitTime = 1;  // seconds

    void created() override;
    void frame() override;
    FIELDS(WaitTime)

private:
    float timer = 0;
};

}  // namespace shooting::plane_shooter
