#pragma once
// Coins of one visit: each begins with the same sum.
#include "engine/ui/text.h"
#include "games/kit/purse.h"

namespace runners::rocket_run {

constexpr const char* coinsKey = "RR_TotalCoins";
constexpr int coinsOfAVisit = 800;
inline Purse coinPurse() { return Purse(coinsKey, coinsOfAVisit); }

// Shows them, and counts for a moment when they change.
class CoinText : public Component {
public:
    void enabled() override { shown = before = goal = coinPurse().amount(); }
    void lateFrame() override;
    FIELDS()

private:
    int before = 0, shown = 0, goal = 0;
    float elapsed = 0;
};

// What waits to be taken sways; at rest it stands straight.
void setSwaying(Object& object, bool on);

}  // namespace runners::rocket_run
