#pragma once
#include "engine/physics/body3d.h"

namespace endless_runners::crashy_racing {

void letTumble(Body3D& body);  // a wreck is held on the road no longer

// The road's five lanes.
constexpr float laneWidth = 4, lastLane = 8;
inline float laneOf(float x) { return std::nearbyint(x); }

// A car of the traffic. It keeps its lane until something stands in its way.
class RAC_CarController : public Component {
public:
    float speed = 20, turnTime = 0.6f;
    bool isReverseCar = false;  // comes towards the player and never changes lanes
    bool stopMoving = false, stopTurn = false, isTurning = false;

    void drive(float speed, float turnTime, bool reverse);  // before it is shown
    void wreck();                                           // it rolls wherever it was pushed

    void physicsStep() override;
    void contactEnter(const Contact& hit) override;
    FIELDS(speed, turnTime, isReverseCar, stopMoving, stopTurn, isTurning)

private:
    void CheckAndTurn();
    Routine Turn(float side);
    Routine AddForce(Vec3 dirCollision);
    Vec3 movingDirection() const { return {0, 0, isReverseCar ? -1 : 1}; }
};

}  // namespace endless_runners::crashy_racing
