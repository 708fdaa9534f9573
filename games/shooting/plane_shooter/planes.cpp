#include "games/shooting/plane_shooter/planes.h"

namespace shooting::plane_shooter {

CoinShop PlaneList::shop() const {
    return {Purse("Plane_coin"), "Plane_planeNum", numberedWares("Plane_plane", pieceCount)};
}

}  // namespace shooting::plane_shooter
