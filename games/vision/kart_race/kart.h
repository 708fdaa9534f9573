#pragma once
#include "engine/physics/collider.h"
#include "engine/ui/image.h"

namespace vision::kart_race {

class GoKartingManager;

// On a lane, whose animator carries its one item down the road.
class GoKartingItem : public Component {
public:
    Ref<Image> look;
    Ref<Collider> touch;
    bool isAccelerate = false;  // a heart

    void InitItem(const Picture& sprite, bool Accelerate);
    void knock();  // a heart is taken, an obstacle tumbles away
    FIELDS(look, touch)
};

class GoKartingPlayer : public Component {
public:
    enum class pressDirection { none, left, right };

    Ref<GoKartingManager> manager;
    float speed = 0;           // sideways, in units a second
    float borderRate = 0.55f;  // the part of the screen's width that it may use

    void LeftBtnPress() { pressState = pressDirection::left; }
    void RightBtnPress() { pressState = pressDirection::right; }
    void BtnPressUp() { pressState = pressDirection::none; }

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(manager, speed, borderRate, LeftBtnPress, RightBtnPress, BtnPressUp)

private:
    pressDirection pressState = pressDirection::none;
};

}  // namespace vision::kart_race
