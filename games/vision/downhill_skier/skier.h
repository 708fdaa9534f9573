#pragma once
// The skier goes to the side of the screen on which a finger rests.
#include <set>

#include "engine/device/pointer.h"
#include "games/kit/name_has.h"
#include "games/vision/downhill_skier/downhill_skier.h"

namespace vision::downhill_skier {

class SkiAPlayer : public Component {
public:
    Ref<SkiAManager> Manager;
    std::vector<Picture> PlMoveSp;  // straight, to the left, to the right

    void OnPointerDown(const Object& area, int finger) { fingersOn(area).insert(finger); }
    void OnPointerUp(const Object& area, int finger) { fingersOn(area).erase(finger); }
    void OnPointerExit(const Object& area, int finger) { OnPointerUp(area, finger); }

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(Manager, PlMoveSp)

private:
    static bool JudgeLOrR(const Object& area) { return nameHas(area, "Left"); }
    std::set<int>& fingersOn(const Object& area) { return JudgeLOrR(area) ? onLeft : onRight; }

    std::set<int> onLeft, onRight;
};

// One half of the screen. It lets go of its own side, wherever the finger has slid to.
class SteeringArea : public Component, public HeldToSteer {
public:
    Ref<SkiAPlayer> player;

    void pointerDown(const Pointer& pointer) override { player->OnPointerDown(object(), pointer.id); }
    void pointerUp(const Pointer& pointer) override { player->OnPointerUp(object(), pointer.id); }
    void pointerExit(const Pointer& pointer) override { player->OnPointerExit(object(), pointer.id); }
    FIELDS(player)
};

}  // namespace vision::downhill_skier
