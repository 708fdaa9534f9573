/*
 * Offers the Players as wares, the first free and the others at one price, and opens the page with
 * their first poses.
 */
#include "games/vision/simultaneous/character_shop.h"

#include "engine/ui/parts/page.h"

namespace vision {

namespace {
constexpr int price = 100;
}

CoinShop CharacterShop::shop() const {
    std::vector<Ware> wares(Players.size(), {"", price});
    // Players must not be empty, or at(0) throws.
    wares.at(0).price = 0;
    return {Purse(coinsKey), chosenKey, wares, boughtFlags(ownedKey, wares)};
}

void CharacterShop::ButtonShop() {
    std::vector<ShopPage::Look> looks;
    for (const Player& player : Players) looks.push_back({player.Sprite.at(0), player.Name});
    get<Page>()->open();
    ShopPage& page = *get<ShopPage>();
    page.show(shop(), looks, opensOnChosen ? shop().chosen() : page.ware());
}

}  // namespace vision
