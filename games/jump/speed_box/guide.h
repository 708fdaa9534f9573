#pragma once
#include "games/jump/speed_box/obstacles.h"
#include "games/jump/speed_box/touches.h"
#include "games/kit/hint_hand.h"

namespace jump::speed_box {

// Shows a child who is new to the game where to press, until it has steered through a few frames and has a
// point: towards what can be collected in the next one, else out of the way of what stands there.
class Guide : public Component {
public:
    Ref<HintHand> hand;
    std::vector<Ref<Object>> signs;  // where it presses: in the left, middle and right third
    int frames = 4;

    std::optional<Third> advice();  // none: stay there

    void frame() override;
    FIELDS(hand, signs, frames)

private:
    void showTouches();
    Ref<SpeedBox_ObstacleRoot> next() const;

    Ref<SpeedBox_ObstacleRoot> target;
    std::optional<float> goal;  // along the walls
    std::optional<Third> shown;
    int passed = 0, moves = 0;          // frames with some steering
    static inline bool learnt = false;  // since the app started
};

}  // namespace jump::speed_box
