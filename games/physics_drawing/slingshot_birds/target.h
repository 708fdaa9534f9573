#pragma once
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/events.h"

namespace physics_drawing::slingshot_birds {

// A clock that is to be hushed, or a block of a tower. A hard knock breaks it, a softer one leaves a mark.
class SlingfowlTarget : public Component {
public:
    float maxSpeed = 10, minSpeed = 5;  // of the knock, units a second
    int Score = 0;
    Picture hurt;
    Ref<Object> boom;
    Ref<Object> score;  // pops up; one of its children is shown
    Sound hurtClip, dead, birdCollision;
    bool isTarget = false;  // a clock
    Ref<Sprite> render;

    void Dead();

    void contactEnter(const Contact& contact) override;
    FIELDS(maxSpeed, minSpeed, Score, hurt, boom, score, hurtClip, dead, birdCollision, isTarget, render)
};

// Bursts at a bird's touch and doesn't stop it.
class Balloon : public SlingfowlTarget {
public:
    void overlapEnter(const Overlap& overlap) override;
    FIELDS_OF(SlingfowlTarget)
};

// Rolls on through whatever it breaks.
class BowlingBall : public Component {
public:
    void physicsStep() override;
    void contactEnter(const Contact& contact) override;
    FIELDS()

private:
    Vec2 speed{0};  // before the step
};

}  // namespace physics_drawing::slingshot_birds
