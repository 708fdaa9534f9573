#pragma once
// The skier goes to the side of the screen on which a finger rests.
#include "games/kit/name_has.h"
#include "games/vision/downhill_skier/downhill_skier.h"

namespace vision::downhill_skier {

class SkiAPlayer : public Component {
public:
    Ref<SkiAManager> Manager;
    std::vector<Picture> PlMoveSp;  // straight, to the left, to the right

    void OnPointerDown(const Object& area) { pressed(area) = true; }
    void OnPointerUp(const Object& area) { pressed(area) = false; }
    void OnPointerExit(const Object& area) { OnPointerUp(area); }

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(Manager, PlMoveSp)

private:
    static bool JudgeLOrR(const Object& area) { return nameHas(area, "Left"); }
    bool& pressed(const Object& area) { return JudgeLOrR(area) ? _isLeftPressed : _isRightPressed; }

    bool _isLeftPressed = false, _isRightPressed = false;
};

// One half of the screen. It lets go of its own side, wherever the finger has slid to.
class SteeringArea : public Component {
public:
    Ref<SkiAPlayer> player;

    void pointerDown(const Pointer&) override { player->OnPointerDown(object()); }
    void pointerUp(const Pointer&) override { player->OnPointerUp(object()); }
    void pointerExit(const Pointer&) override { player->OnPointerExit(object()); }
    FIELDS(player)
};

}  // namespace vision::downhill_skier
