#pragma once
#include "games/kit/hint_hand.h"
#include "games/shooting/alien_defence/alien_defence.h"

namespace shooting::alien_defence {

// Leads the hand that shows what to touch: aliens, a new weapon's button, and the first coins.
class Guide : public Component {
public:
    Ref<HintHand> hand;

    void frame() override;
    FIELDS(hand)

private:
    Ref<Object> target() const;
    Ref<Object> nearestAlien() const;
    bool learnsCoins() const;

    float untouched = 0;  // seconds
    Ref<Object> shown;
};

}  // namespace shooting::alien_defence
