#pragma once
#include "engine/draw/particles.h"
#include "games/endless_runners/orbit_flap/orbit_parts.h"
#include "games/endless_runners/orbit_flap/orbit_planet.h"
#include "games/kit/figure.h"
#include "games/kit/runner_camera.h"

namespace endless_runners::orbit_flap {

// Turns on the spot.
class OrbitFlapWheel : public Component {
public:
    float speed = -70;  // degrees a second

    void frame() override;
    FIELDS(speed)
};

// A pair that beats about the body's length.
class OrbitFlapWings : public Component {
public:
    Ref<Object> left, right;
    float beats = 1;                   // a second
    float lowest = -10, highest = 50;  // degrees

    void frame() override;
    FIELDS(left, right, beats, lowest, highest)

private:
    float time = 0;
};

// Goes around the planet with its frame and moves up and down in it. It flaps away from the planet while the
// child holds, and falls back.
class OrbitFlapPlayerController : public Component {
public:
    static inline Signal<> PlayerDied, PlayerWalking;  // 2 s after it was caught; when it lands on grass

    float force = 4, forceGround = 5;  // upward speed: in the air, from the grass
    float gravityForce = 9;
    float maxFlyHeight = 20;  // in the frame, from the planet's middle
    Ref<Object> body;         // turns upside down
    Ref<Figure> figure;
    Ref<OrbitFlapWings> wings;
    Ref<Particles> spray;   // over water
    Ref<Object> indicator;  // makes room for a magnet

    bool isDead = false;

    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& hit) override;
    void overlapExit(const Overlap& hit) override;
    FIELDS(force, forceGround, gravityForce, maxFlyHeight, body, figure, wings, spray, indicator)

private:
    bool holds();
    void move(bool flaps);
    void show(bool flaps);
    Routine die();
    Routine carry(Ref<Object> magnet);

    float ground = 0, speed = 0;
    bool holding = false, overWater = false, sprays = false;
    int magnets = 0;
};

// The frame with everything that goes around the planet. The sky changes on the way.
class OrbitFlapTargetCameraController : public Component {
public:
    Ref<OrbitFlapPlanet> target;
    std::vector<Color> skies;  // around it

    void started() override { showSky(); }
    void frame() override;
    FIELDS(target, skies)

private:
    void showSky() const;
};

// Stays upright for the player, so the planet turns under it.
class OrbitFlapCameraController : public RunnerCamera {
public:
    void attach(Object& player);

    void started() override { place = object().position(); }
    bool follows() override;
    FIELDS_OF(RunnerCamera)

protected:
    Vec3 goal() const override;

private:
    float ground = 0;  // the player's height on it
};

}  // namespace endless_runners::orbit_flap
