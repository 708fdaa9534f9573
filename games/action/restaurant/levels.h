#pragma once
// What may be ordered, and the levels of the career.
#include <vector>

#include "engine/base/json.h"

namespace action::restaurant {

struct RK_ProductManager {
    int price = 100;
    std::vector<int> ingredientsIDs;  // the lowest first
    RECORD(price, ingredientsIDs)
};

struct RK_CareerLevelSetup {
    int careerGoalBallance = 1500;
    int careerAvailableTime = 300;  // seconds
    bool canUseCandy = true;
    std::vector<int> availableProducts;  // from 1
    int place = 0;                       // what the terrace looks like

    RECORD(careerGoalBallance, careerAvailableTime, canUseCandy, availableProducts, place)
};

// Of three, by the seconds that were left.
inline int starsFor(float left) { return left > 60 ? 3 : left > 30 ? 2 : left > 0 ? 1 : 0; }

}  // namespace action::restaurant
