#pragma once
#include "games/kit/coin_shop.h"

namespace shooting::plane_shooter {

// The planes that coins buy. Hangar and flight take the list from the same template.
class PlaneList : public Component {
public:
    std::vector<Ref<Object>> plane;  // their looks
    std::vector<int> pieceCount;     // prices; the first one is everybody's
    std::vector<int> bulletCount;    // with how many each sets out

    CoinShop shop() const;
    FIELDS(plane, pieceCount, bulletCount)
};

}  // namespace shooting::plane_shooter
