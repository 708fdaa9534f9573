#pragma once
// What lies on the road: coins, obstacles and the four powers.
#include "engine/physics/events.h"
#include "engine/world/world.h"

namespace runners::lane_runner {

class ER_Controller;

enum class TypeItem {
    Null,
    Coin,
    Obstacle,
    Obstacle_Roll,
    ItemJump,
    ItemSprint,
    ItemMagnet,
    ItemMultiply,
    Moving_Obstacle
};

class ER_Item : public Component {
public:
    TypeItem typeItem = TypeItem::Null;
    float scoreAdd = 0;
    int decreaseLife = 0;
    float duration = 0;         // of a power, in seconds
    float itemEffectValue = 0;  // a sprint's speed, or by how much coins count more
    Ref<Object> effectHit;
    bool useAbsorb = false;  // the magnet pulls it

    void ItemGet(ER_Controller& runner);
    void UseAbsorb(ER_Controller& runner, Ref<Object> target);

    void disabled() override;
    FIELDS(typeItem, scoreAdd, decreaseLife, duration, itemEffectValue, effectHit)

private:
    Routine pull(Ref<ER_Controller> runner, Ref<Object> target);
    void HitCoin(ER_Controller& runner);
    void HitObstacle(ER_Controller& runner);
    void initEffect(ER_Controller& runner);
};

// Pulls coins towards the runner who carries it.
class ER_Magnet : public Component {
public:
    void overlapEnter(const Overlap& hit) override;
    FIELDS()
};

// Reaches ahead of the runner: coins begin to turn there.
class ER_CoinRotation : public Component {
public:
    void overlapEnter(const Overlap& hit) override;
    FIELDS()
};

}  // namespace runners::lane_runner
