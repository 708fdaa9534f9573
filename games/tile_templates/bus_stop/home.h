#pragma once
// The page before the game, and its shop.
#include "engine/ui/toggle.h"
#include "games/kit/coin_shop.h"
#include "games/tile_templates/bus_stop/coins_and_sounds.h"
#include "games/tile_templates/bus_stop/skins.h"

namespace tile_templates::bus_stop {

class BusStopHome : public Component {
public:
    Ref<Object> shopPanel;

    void StartBtnOnClick() { loadScene("BusStopGame"); }
    void ShopBtnOnClick(bool shown) { shopPanel->setOn(shown); }

    void started() override;
    FIELDS(shopPanel, StartBtnOnClick, ShopBtnOnClick)
};

// One page of the shop, for one kind of skin: a card for each, of which the second is for sale. A card is a
// toggle with a tick "Right" and a "Lock".
class SkinShelf : public Component {
public:
    std::string key;  // of the chosen one's number
    std::vector<int> prices;
    Ref<BusStopAbstractSkinDatabase> database;
    Ref<Button> buyButton;
    Ref<Text> price;
    Sound boughtSound, lockedSound;
    Signal<> onBuy;

    void OnBuySkin();

    void started() override;
    void enabled() override { UpdateBuyButtonsState(); }
    FIELDS(key, prices, database, buyButton, price, boughtSound, lockedSound, onBuy, OnBuySkin)

private:
    CoinShop shop() const;
    void OnSkinToggleChanged(int index);
    void showChosen();
    void UpdateBuyButtonsState();

    std::vector<Ref<Toggle>> toggles;
};

class BusStopShop : public Component {
public:
    Ref<Object> scenePage, busPage;
    Ref<BusStopBusStopISkinController> skinController;

    void OnToggleSceneChanged(bool on) { scenePage->setOn(on); }
    void OnToggleBusChanged(bool on) { busPage->setOn(on); }

    void created() override { InitializeShop(); }
    FIELDS(scenePage, busPage, skinController, OnToggleSceneChanged, OnToggleBusChanged)

private:
    void InitializeShop();
};

}  // namespace tile_templates::bus_stop
