#pragma once
// How the things of the craft room move.
#include "engine/base/curves.h"
#include "engine/world/component.h"

namespace reaction::ball_slicing {

// Slides to the place where it was put, from so far off; once, or again and again.
class BallSlicingAnimationCurveMover : public Component {
public:
    bool quickSlideOnEnable = true;  // it is away from the start
    bool destroyAfterMove = false;   // once
    float moveSpeed = 1;             // slides a second
    KeyCurve aCurve;                 // over a slide: how much of the way that is left it goes in a frame
    float moveDelayTime = 0;         // seconds
    Vec3 slideFromDistance{-200, 0, 0};

    void started() override;
    void frame() override;
    void disabled() override { cancelTimers(); }
    FIELDS(quickSlideOnEnable, destroyAfterMove, moveSpeed, aCurve, moveDelayTime, slideFromDistance)

private:
    Vec3 goal{0};
    float step = 0;
    bool isReadyAfterDelay = false;
};

// Comes after another thing, softly, and keeps its distance from the start.
class BallSlicingObjectFollow : public Component {
public:
    Ref<Object> target;
    float smoothing = 5;
    bool ignoreGameTime = false;

    void started() override;
    void physicsStep() override;
    FIELDS(target, smoothing, ignoreGameTime)

private:
    Vec3 offset{0};
    double lastRealTime = 0;
};

class BallSlicingRotateObject : public Component {
public:
    Vec3 rotation{0};          // degrees a second
    bool inWorldAxes = false;  // in place of its own; for a thing without a moving body

    void frame() override;
    FIELDS(rotation, inWorldAxes)
};

}  // namespace reaction::ball_slicing
