#pragma once
#include "engine/media/sound.h"
#include "engine/physics/body3d.h"

namespace jump::free_flight {

// How the aeroplane answers its controls. Its rudders need air: the slower it is, the less they do.
class FlightModel : public Component {
public:
    float maxSpeed = 20;          // units a second, in level flight at full throttle
    float power = 16;             // its push at full throttle
    float liftSpeed = 12;         // from here on the wings carry it
    float aerodynamicEffect = 1;  // 0: the air carries and turns nothing
    float rollRate = 110, pitchRate = 60, turnRate = 48, rudderRate = 30;  // degrees a second at most

    Ref<SoundSource> engine;  // hums higher the faster it flies

    // All from −1 to 1: right wing down, nose up, to the right, more throttle. In each physics step.
    void move(float roll, float pitch, float yaw, float throttleChange, bool airBrakes);

    float rollAngle() const;   // radians; positive with the right wing down
    float pitchAngle() const;  // and with the nose up
    float throttle() const { return throttleNow; }

    void Reset() { throttleNow = 0; }  // it stands on its platform again

    void created() override { body = get<Body3D>(); }
    void frame() override {
        if (engine) engine->mute = timeScale() == 0;
    }
    FIELDS(maxSpeed, power, liftSpeed, aerodynamicEffect, rollRate, pitchRate, turnRate, rudderRate, engine,
           Reset)

private:
    Ref<Body3D> body;
    float throttleNow = 0;
};

// Puts its object back where it stood when the scene opened.
class ObjectResetter : public Component {
public:
    void DelayedReset(float delay);

    void started() override;
    FIELDS(DelayedReset)

private:
    void reset();

    Vec3 place{0};
    Quat turn{1, 0, 0, 0};
    Timer due;
};

}  // namespace jump::free_flight
