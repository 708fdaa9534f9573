#include "games/runners/submarine/shop.h"

#include "engine/ui/parts/page.h"
#include "engine/world/tween.h"

namespace runners::submarine {

// A new player has 1500 coins, and earns some 200 a day.
namespace {
constexpr int powerupPrices[] = {60, 40, 50, 120};
}

CoinShop submarineShop() {
    return {coinPurse(), "IRT_SkinID", {{"", 0}, {"IRT_Skin2Unlocked", 1200}, {"IRT_Skin3Unlocked", 3000}}};
}

void SubmarineShop::ToggleShopMenu() {
    get<Page>()->open();
    UpdateShopDisplay();
}

void SubmarineShop::UpdateShopDisplay() {
    coinAmmount->text = coinPurse().text();
    for (size_t i = 0; i < powerups.size(); i++) {
        powerups[i]->owned->text = "×" + stock(Powerup(i)).text();
        powerups[i]->price->text = toText(powerupPrices[i]);
    }
    const CoinShop shop = submarineShop();
    for (int i = 0; i < int(submarines.size()); i++) {
        ShopItem& item = *submarines[size_t(i)];
        item.price->text = toText(shop.wares[size_t(i)].price);
        item.priceSign->setOn(!shop.owns(i));
        item.chosenSign->setOn(shop.chosen() == i);
    }
}

void SubmarineShop::BuyPowerup(int kind) {
    const bool bought = coinPurse().spend(powerupPrices[kind]);
    tell(*powerups[size_t(kind)], bought);
    if (!bought) return;
    stock(Powerup(kind)).add(1);
    const char* names[] = {"ExtraSpeed", "Shield", "SonicBlast", "Revive"};
    game->missionManager->ShopEvent(names[kind]);
    game->missionManager->LoadData();
    UpdateShopDisplay();
}

void SubmarineShop::BuySubmarine(int look) {
    const CoinShop shop = submarineShop();
    if (shop.chosen() == look) return;
    const bool owned = shop.buy(look);
    tell(*submarines[size_t(look)], owned);
    if (!owned) return;
    shop.choose(look);
    game->ChangeSkin(look);
    UpdateShopDisplay();
}

void SubmarineShop::tell(const ShopItem& item, bool bought) {
    playOnce(bought ? boughtSound : tooDearSound);
    Object& card = item.object();
    if (hasTweens(card)) return;
    if (bought) punchScale(card, Vec3(0.12f), 0.4f).unscaled();
    else shake(card, 0.3f, {12, 0, 0}).unscaled();
}

// ---- Missions

void MissionPage::ToggleMissionMenu() {
    get<Page>()->open();
    for (int i = 0; i < int(missionPanelElements.size()); i++) {
        MissionCard& card = *missionPanelElements[size_t(i)];
        const int number = missionManager->slot(i).mission;
        card.status->text = missionManager->status(i);
        card.description->text =
            number < 0 ? "Completed" : missionManager->missions[size_t(number)].description;
        card.picture->picture = number < 0 ? allDone : missionManager->missions[size_t(number)].picture;
    }
}

}  // namespace runners::submarine
