#pragma once
// What the child's tracks carry: a ball that waits for its button, and a vehicle that sets off at once.
#include "engine/media/sound.h"
#include "engine/physics/areas.h"
#include "engine/physics/body.h"
#include "engine/ui/text.h"

namespace physics_drawing::fast_lines {

class FastLinesUIEvents;

class Rider : public Component {
public:
    Ref<SoundSource> audioSource;
    float loudFrom = 5;  // the speed at which it is heard in full

    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(audioSource, loudFrom)

protected:
    virtual bool moves() const = 0;  // and so is heard
    Ref<FastLinesUIEvents> game;
    Ref<Body> rigidBody2D;
};

class FastLinesVechicle : public Rider {
public:
    Vec2 maxSpeed{2, 5};
    Ref<Text> vechicleSpeed;
    Ref<Object> Enviroment;  // what stands around it: behind glasses each thing goes to one eye

    void started() override;
    void physicsStep() override;
    FIELDS_OF(Rider, maxSpeed, vechicleSpeed, Enviroment)

protected:
    bool moves() const override { return true; }

private:
    float slowTimer = 0;
};

class FastLinesBall : public Rider {
public:
    Ref<Object> Goal;
    Ref<Object> cord;  // on which it hangs

    void SimulateBall();

    void started() override;
    FIELDS_OF(Rider, Goal, cord, SimulateBall)

protected:
    bool moves() const override { return isStart; }

private:
    bool isStart = false;
};

class FastLinesCameraFollow : public Component {
public:
    float xMargin = 1, yMargin = 1, xSmooth = 8, ySmooth = 8;
    Ref<Object> target;
    bool followX = true, followY = true;

    void frame() override;
    FIELDS(xMargin, yMargin, xSmooth, ySmooth, target, followX, followY)
};

}  // namespace physics_drawing::fast_lines
