#pragma once
#include "engine/physics/body3d.h"
#include "engine/world/signal.h"
#include "games/runners/ball_rescue/layer.h"

namespace runners::ball_rescue {

// It hops on the spot; the tower turns under it. Names tell it what it meets.
class BallRescueBallController : public Component {
public:
    float jumpForce = 5;
    Ref<Object> aniTransform;  // is squashed with each hop
    Ref<Object> rolls;         // in there; its looks hang below

    bool breaksGlass = false;  // it only bounces on it before play and after it

    Signal<Vec3> landed;                                   // where it leaves a mark
    Signal<Ref<BallRescuePlatformObj>, Vec3, bool> broke;  // a layer, where, and whether it was perfect
    Signal<Ref<Object>> tookCoin;
    Signal<> hopped;
    Signal<> hit;  // something sharp

    void wear(const Ref<Object>& looks);
    void RotateBall(float inputX);
    void Hop();

    void physicsStep() override { jumping = false; }
    void frame() override;
    void contactEnter(const Contact& contact) override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(jumpForce, aniTransform, rolls)

private:
    void meetGlass(Object& glass);

    bool jumping = false;
    float roll = 0, rolledAt = 0;
};

// Lies below the ball, so that a child sees where it will land.
class BallRescueBallShadow : public Component {
public:
    Ref<Object> ball;
    float minSize = 0.2f, maxSize = 0.4f;  // on the ground, and from 2 above it

    void lateFrame() override;
    FIELDS(ball, minSize, maxSize)
};

}  // namespace runners::ball_rescue
