#pragma once
#include "engine/physics/events.h"
#include "engine/world/world.h"

namespace shooting::plane_shooter {

// Lays the track ahead of the plane, segment by segment.
class PlaneCreate : public Component {
public:
    std::vector<Ref<Object>> holeObj;  // ordinary segments
    Ref<Object> holeCoin, holeBullet;
    float holeLenght = 15;          // of each, in units
    float createDistInStart = 150;  // laid before the start
    // Seconds: how long coins go on, and on the average from one time to the next.
    float coinTime = 4, coinTimeCD = 14;
    float bulletCD = 12;

    void started() override;
    void physicsStep() override;
    FIELDS(holeObj, holeCoin, holeBullet, holeLenght, createDistInStart, coinTime, coinTimeCD, bulletCD)

private:
    void layNext(float distance);

    Ref<Object> player;
    double timeTemp = 0, timeTempBullet = 0;  // of the next coins, the next bullets
    double coinsEnd = 0;
    bool bulletDO = false;
    float playerPosZ = 0;  // where the plane is when the next segment comes
};

// Follows behind the plane and takes away what lies behind.
class PlaneDestroyBox : public Component {
public:
    void overlapEnter(const Overlap& hit) override;
    FIELDS()
};

}  // namespace shooting::plane_shooter
