#pragma once
#include "engine/physics/body.h"
#include "engine/world/component.h"

namespace shooting::missile_dodge {

// Follows the plane. It turns the faster the further away the plane is, so it can be dodged from near.
class E_M_MissileController : public Component {
public:
    int difficultyIndex = 0;                             // its tier
    float minMovingSpeed = 15, maxMovingSpeed = 12;      // units a second
    float minRotatingSpeed = 20, maxRotatingSpeed = 30;  // degrees a second, for each unit of distance

    void enabled() override;
    void physicsStep() override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS(difficultyIndex, minMovingSpeed, maxMovingSpeed, minRotatingSpeed, maxRotatingSpeed)

private:
    void explode();

    float movingSpeed = 0, rotatingSpeed = 0;
};

}  // namespace shooting::missile_dodge
