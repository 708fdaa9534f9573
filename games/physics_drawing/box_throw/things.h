#pragma once
// What a level may hold besides the box.
#include "engine/draw/animator.h"
#include "engine/media/sound.h"
#include "engine/physics/body3d.h"
#include "engine/physics/events.h"

namespace physics_drawing::box_throw {

// A wheel that turns; the air above it lifts the ball in play.
class TBFanScript : public Component {
public:
    float rotationsPerMinute = 1000;
    Ref<Object> FanAirPart;  // its air
    Sound lifts;

    void started() override;
    void frame() override;
    void physicsStep() override;
    FIELDS(rotationsPerMinute, FanAirPart, lifts)

private:
    Routine lift(Ref<Body3D> ball);

    float offset = 1, FanLeftX = 0, FanRightX = 0;
    bool lifting = false;
};

// The ball presses it down, which moves something else. It springs up again by itself, or at the next throw.
class TBPushButtonScript : public Component {
public:
    Ref<Animator> TaskAnim;  // what it moves
    Sound clicks;

    void PushEnable();
    void PushDisable();

    void started() override;
    void frame() override;
    void contactEnter(const Contact& contact) override;
    FIELDS(TaskAnim, clicks, PushEnable, PushDisable)

private:
    void trigger(const std::string& now, const std::string& before);

    Vec3 startPos{0}, endPos{0};
    Timer up;
};

}  // namespace physics_drawing::box_throw
