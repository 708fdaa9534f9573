#pragma once
#include "engine/base/json.h"
#include "games/kit/shop_page.h"

namespace vision::moving_catch {

// The catchers that coins buy; beside the ShopPage.
class DT_ShopBuy : public Component {
public:
    struct ShopSkins {
        std::string Name;  // also the key that says it was bought: nothing else in the app may use it
        std::string Title;
        int Price = 0;
        bool IsFrer = false;  // free
        Picture Sprite;
        RECORD(Name, Title, Price, IsFrer, Sprite)
    };

    std::vector<ShopSkins> skins;
    std::string coinsKey, chosenKey;

    CoinShop shop() const;
    const Picture& catcher() const { return skins.at(shop().chosen()).Sprite; }  // the chosen one

    void created() override;
    FIELDS(skins, coinsKey, chosenKey)
};

}  // namespace vision::moving_catch
