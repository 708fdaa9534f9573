#pragma once
#include "engine/base/random.h"
#include "engine/world/world.h"

namespace jump::free_flight {

class FK_BoidUnit;

// Birds that keep together around this place.
class FK_BoidMaster : public Component {
public:
    Ref<FK_BoidUnit> boidTemplate;
    int spawnCount = 10;
    float spawnRadius = 100;
    float neighborDistance = 10;
    float speed = 10, speedVariation = 1;  // at 1 a bird flies between not at all and twice as fast
    float rotationCoefficient = 5;
    std::vector<int> searchLayer;  // where a bird looks for others

    Ref<Object> Spawn();
    Ref<Object> Spawn(Vec3 position);

    void started() override;
    FIELDS(boidTemplate, spawnCount, spawnRadius, neighborDistance, speed, speedVariation,
           rotationCoefficient, searchLayer)
};

class FK_BoidUnit : public Component {
public:
    Ref<FK_BoidMaster> master;

    Vec3 GetSeparationVector(const Object& target) const;

    void frame() override;
    FIELDS(master)
};

}  // namespace jump::free_flight
