#pragma once
// What moves by itself.
#include "engine/physics/body.h"

namespace physics_drawing::touch_ball {

// Goes round an ellipse, whose right end is where it begins.
class TBCircularMotion : public Component {
public:
    float speed = 1;  // radians a second
    float width = 1, height = 1;

    void started() override { middle = flat(object().position()) - Vec2(width, 0); }
    void physicsStep() override;
    FIELDS(speed, width, height)

private:
    Vec2 middle{0};
    float delaytimer = 0;
};

class TBTriangleRotator : public Component {
public:
    float speed = 60;  // degrees a second
    void physicsStep() override;
    FIELDS(speed)
};

// Swings between two places, and turns if it is told to.
class TBMoverRotator : public Component {
public:
    bool isRotate = false, isMovable = true;
    float rotateSpeed = 1, moveSpeed = 0.5f;
    Vec2 endPos{0};  // it begins there

    void started() override;
    void physicsStep() override;
    FIELDS(isRotate, isMovable, rotateSpeed, moveSpeed, endPos)

private:
    Vec2 startPos{0};
    float startTime = 0;
};

// Opens and closes again and again, soon after the level's start or once a button sets it off.
class TBMovingPlatform : public Component {
public:
    float startAfter = 1;
    void enabled() override;
    void disabled() override;
    FIELDS(startAfter)
};

}  // namespace physics_drawing::touch_ball
