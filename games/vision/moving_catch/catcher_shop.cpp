#include "games/vision/moving_catch/catcher_shop.h"

namespace vision::moving_catch {

CoinShop DT_ShopBuy::shop() const {
    std::vector<Ware> wares;
    for (const ShopSkins& skin : skins) wares.push_back({skin.Name, skin.IsFrer ? 0 : skin.Price});
    return {Purse(coinsKey), chosenKey, wares};
}

void DT_ShopBuy::created() {
    std::vector<ShopPage::Look> looks;
    for (const ShopSkins& skin : skins) looks.push_back({skin.Sprite, skin.Title});
    get<ShopPage>()->show(shop(), looks);
}

}  // namespace vision::moving_catch
