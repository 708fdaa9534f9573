#pragma once
#include "games/kit/hint_hand.h"
#include "games/sorting/plate_stacking/stack.h"

namespace sorting::plate_stacking {

// On the first level a hand shows each tap: what to lift, and then where it goes.
class MoveHint : public Component {
public:
    Ref<HintHand> hand;

    void started() override;
    void frame() override;
    FIELDS(hand)

private:
    Ref<PlateStackedItem> shownPlate;
};

// The stack to tap next for a move; none when there is no move.
Ref<PlateStackedCubeGroup> nextTap();

}  // namespace sorting::plate_stacking
