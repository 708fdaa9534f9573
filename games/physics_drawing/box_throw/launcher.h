#pragma once
// The ball, and the area from which it is thrown.
#include "engine/draw/line.h"
#include "engine/media/sound.h"
#include "engine/physics/body3d.h"
#include "engine/physics/collider3d.h"
#include "engine/physics/events.h"
#include "games/kit/held_finger.h"

namespace physics_drawing::box_throw {

// A finger sets a ball down, pulls back and lets go: the farther, the faster, by the square.
class TBObjectThrowScript : public Component {
public:
    static inline Ref<TBObjectThrowScript> instanceObjThrow;

    Ref<Object> ball, ballObj;                // the template, the one in play
    Ref<Line> pathLine;                       // how the flight begins
    Ref<Line> trailLine;                      // towards the finger
    Ref<Object> ballShadowPatch, shadowBall;  // template and marker of where the ball was set down
    Sound sets, throws;
    Signal<> onThrow;

    float speed = 1, velocityFactor = 1.2f;
    float trajectoryDist = 0;  // that the finger has pulled

    bool aiming() const { return isShowTrajectory || isMouseUp; }  // it flies from the next step on
    void removeBall();

    Vec3 GetWorldPosition(Vec2 screenPoint) const;
    void DisplayTrajectoryLineRenderer(float distance);
    void SetTrajectoryLineRenderesActive(bool active);
    void resetLineRenderer(Line& line);
    void colliderStatus(bool isActive);

    void started() override;
    void frame() override;
    void physicsStep() override;
    FIELDS(ball, pathLine, trailLine, ballShadowPatch, sets, throws)

private:
    void press();
    void aim();
    void hideLines();
    Vec2 pulled() const;  // from the finger to where it was pressed

    HeldFinger finger;
    Vec2 mMouseDownPos{0}, thrown{0};
    bool isShowTrajectory = false, isMouseUp = false;
};

// On the ball: what it meets is heard.
class Bouncing : public Component {
public:
    Sound knock, boing;  // the latter from what throws it back

    void contactEnter(const Contact& contact) override;
    FIELDS(knock, boing)
};

}  // namespace physics_drawing::box_throw
