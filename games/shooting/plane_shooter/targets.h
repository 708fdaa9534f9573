#pragma once
#include "engine/draw/model.h"
#include "engine/physics/events.h"
#include "engine/world/world.h"

namespace shooting::plane_shooter {

// Flies straight on, and spends itself on the first obstacle.
class PlaneBullet : public Component {
public:
    float speed = 60;
    float pianli = 0;  // how far aside it starts at most
    Ref<Object> Object_hit;

    void started() override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS(speed, pianli, Object_hit)
};

// An obstacle that bullets can clear away.
class PlaneZhangaiDestroy : public Component {
public:
    float HP = 10;
    Ref<Object> Object_dead;

    void hit();
    void started() override { color = get<Model>()->material->color; }
    FIELDS(HP, Object_dead)

private:
    Color color;
    Timer again;  // it has its own colour
};

// For what nobody else takes away: bullets that miss, effects.
class PlaneExistTime : public Component {
public:
    float eTime = 2;  // seconds
    void started() override;
    FIELDS(eTime)
};

}  // namespace shooting::plane_shooter
