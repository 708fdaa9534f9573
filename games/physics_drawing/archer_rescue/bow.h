#pragma once
#include "engine/draw/line.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/physics/events.h"
#include "games/kit/held_finger.h"

namespace physics_drawing::archer_rescue {

// Flies point first, and sticks to the first solid thing. Ropes and rings it passes.
class RTMArrow : public Component {
public:
    Sound fireSound, ropeSound, staticSound;
    bool isFiring = false;

    void Fire(float force);

    void physicsStep() override;
    void contactEnter(const Contact& contact) override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(fireSound, ropeSound, staticSound, Fire)

private:
    void cut(Object& rope);
    void stickTo(Object& thing);

    const Object* lastFreed = nullptr;  // one arrow frees each friend once
};

// Pulled with a finger anywhere on the screen: the arrow flies the other way.
class RTMBowManager : public Component {
public:
    Ref<Object> Arrow;            // the template
    Ref<Object> bow;              // turns; the hare beside it doesn't
    float mulDistaceDrag = 1.5f;  // from the finger's way to the pull; the screen's sides are 1
    float arrowForce = 1800;      // at a pull of 1, which it never reaches
    Ref<Object> ArrowPoint;       // the nock
    Ref<Object> ArrowSpawnPoint;  // an arrow's parent until it flies
    Ref<Object> ArrowDirection;   // grows with the pull
    Ref<Line> string;             // its middle point follows the nock
    float minLimited = -0.75f, maxLimited = -0.25f;  // of the nock

    float distance = 0;  // of the present pull

    void SpawnArrow();

    void started() override { SpawnArrow(); }
    void frame() override;
    FIELDS(Arrow, bow, mulDistaceDrag, arrowForce, ArrowPoint, ArrowSpawnPoint, ArrowDirection, string,
           minLimited, maxLimited)

private:
    void pull(Vec2 way);  // of the finger; the screen's sides are 1
    void relax();
    void Fire();

    HeldFinger finger;
    Vec2 pos1{0};  // where it took hold
    Ref<Object> arrow;
};

}  // namespace physics_drawing::archer_rescue
