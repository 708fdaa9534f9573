#pragma once
// While nobody draws, a hand shows where the road should go on: from before the car into the next gap.
#include "games/kit/hint_hand.h"
#include "games/physics_drawing/line_driving/car.h"
#include "games/physics_drawing/line_driving/track.h"

namespace physics_drawing::line_driving {

class LD_Guide : public Component {
public:
    Ref<LD_CarController> car;
    Ref<LD_ObstacleTiling> rocks;
    Ref<HintHand> hand;

    void frame() override;
    FIELDS(car, rocks, hand)

private:
    float nextGap() const;  // its height

    float handsOff = 0;  // seconds
};

}  // namespace physics_drawing::line_driving
