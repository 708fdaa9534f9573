#pragma once
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/events.h"
#include "engine/world/component.h"

namespace physics_drawing::touch_ball {

// A milk bottle that is to be knocked over. It is done once the ball touches it, or it falls into
// the milk or a beam.
class TBPins : public Component {
public:
    Color hitColor = {0.5f, 0.5f, 0.5f, 1};
    Ref<Object> particles;
    std::vector<Sound> shatter;
    std::vector<Picture> tins;

    bool teleport = false;  // it jumps to and fro
    Vec2 teleportB{0};      // the other place
    float teleportInterval = 2;
    Ref<Object> teleportParticles;
    Sound jumps;
    float fadeSpeed = 8, fadeAfter = 3;

    bool dead = false;

    void ColorChange();
    void comeLoose();  // from whatever it hangs from

    void started() override;
    void frame() override;
    void contactEnter(const Contact& contact) override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(hitColor, particles, shatter, tins, teleport, teleportB, teleportInterval, teleportParticles,
           jumps, fadeSpeed, fadeAfter)

private:
    void Teleport();

    Vec2 teleportA{0};
    bool isAtB = false;
    float deadFor = 0;
    Timer nextJump;
};

// A hook from which a pin hangs. The ball or a hard knock brings it down, and the pin with it.
class TBPinHolder : public Component {
public:
    Ref<Object> particles;
    float minVelocity = 1.5f;
    Sound breaks;
    Ref<TBPins> pin;

    void release();

    void contactEnter(const Contact& contact) override;
    FIELDS(particles, minVelocity, breaks, pin)

private:
    bool loose = false;
};

}  // namespace physics_drawing::touch_ball
