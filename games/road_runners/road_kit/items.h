#pragma once
// What lies on the road to be picked up: coins, magnets, shields. Each has a trigger, and the player the tag
// "Player".
#include "engine/draw/particles.h"
#include "engine/ui/slider.h"
#include "engine/world/pool.h"

namespace road_runners {

class ItemController : public Component {
public:
    enum class ItemType : unsigned char { COIN, MAGNET, SHIELD };
    ItemType itemType = ItemType::COIN;
    float minRotatingSpeed = 150, maxRotatingSpeed = 350;
    Ref<Particles> effect;  // one for all of its kind, that flies up where it is picked up; may be missing

    void enabled() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(itemType, minRotatingSpeed, maxRotatingSpeed, effect)

private:
    bool isPulled() const;
    void giveBack();

    float rotatingSpeed = 0;
    bool pulled = false;
};

// A magnet or a shield while it lasts, on the panel that shows how long. Another one taken meanwhile doesn't
// prolong it.
class ModePanel : public Component {
public:
    Ref<Object> panel;  // shown while it lasts
    Ref<ProgressBar> slider;
    Signal<> onEnd;

    void start(float seconds);
    void end();
    bool lasts() const { return left > 0; }

    void created() override;
    void frame() override;
    FIELDS(panel, slider, onEnd)

private:
    float whole = 0, left = 0;
};

}  // namespace road_runners
