#pragma once
// The car: it drives by itself, burns fuel and is gone after a crash.
#include "engine/physics/joints.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace physics_drawing::line_driving {

class LD_CarController : public Component {
public:
    Ref<WheelJoint> wheelBack, wheelFront;
    float speed = -1000;  // of the wheels, degrees a second; below 0 drives forward
    bool UseMotor = false;

    void frame() override;
    FIELDS(wheelBack, wheelFront, speed)
};

class LD_FuelManager : public Component {
public:
    Ref<Object> car, explosion;
    Ref<Image> fuelBar;
    Ref<Text> fuelPercent;
    float currentFuel = 1;
    float reduceValue = 0.1f;  // a second
    Ref<LD_CarController> cc;

    void started() override;
    void frame() override;
    FIELDS(car, explosion, fuelBar, fuelPercent, currentFuel, reduceValue)
};

// On the car's body: rocks end the ride.
class LD_CarCollision : public Component {
public:
    Ref<Object> explosion;

    void contactEnter(const Contact& contact) override;
    FIELDS(explosion)
};

// On a trigger above the roof: so does landing on it.
class LD_RoofCollision : public Component {
public:
    Ref<Object> explosion, target;

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(explosion, target)
};

// On the camera.
class LD_CarFollow : public Component {
public:
    Ref<Object> target;
    float offsetX = 2.5f;

    void frame() override;
    FIELDS(target, offsetX)
};

}  // namespace physics_drawing::line_driving
