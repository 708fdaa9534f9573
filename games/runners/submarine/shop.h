#pragma once
// The shop: stocks of power-ups, and three submarines. And the page of missions.
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/runners/submarine/submarine.h"

namespace runners::submarine {

CoinShop submarineShop();

// One card of the shop.
class ShopItem : public Component {
public:
    Ref<Text> owned, price;
    Ref<Object> chosenSign, priceSign;
    FIELDS(owned, price, chosenSign, priceSign)
};

class SubmarineShop : public Component {
public:
    std::vector<Ref<ShopItem>> powerups, submarines;
    Ref<Text> coinAmmount;
    Ref<IRT_GUIManager> game;
    Sound boughtSound, tooDearSound;

    void ToggleShopMenu();
    void BuyPowerup(int kind);
    void BuySubmarine(int look);

    FIELDS(powerups, submarines, coinAmmount, game, boughtSound, tooDearSound, ToggleShopMenu, BuyPowerup,
           BuySubmarine)

private:
    void UpdateShopDisplay();
    void tell(const ShopItem& item, bool bought);
};

class MissionCard : public Component {
public:
    Ref<Image> picture;
    Ref<Text> description, status;
    FIELDS(picture, description, status)
};

class MissionPage : public Component {
public:
    std::vector<Ref<MissionCard>> missionPanelElements;
    Ref<IRT_MissionManager> missionManager;
    Picture allDone;

    void ToggleMissionMenu();
    FIELDS(missionPanelElements, missionManager, allDone, ToggleMissionMenu)
};

}  // namespace runners::submarine
