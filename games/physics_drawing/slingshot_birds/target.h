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

}  // namespace physics_drawing::slingshot_birds
