#include "games/tile_templates/bus_stop/home.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"

namespace tile_templates::bus_stop {
namespace {
constexpr int forSale = 1;

BusStopBusStopISkinController& skins() { return *BusStopBusStopISkinController::Instance; }
}  // namespace

void BusStopHome::started() {
    if (!GameStatic::IsGameMain) StartBtnOnClick();
}

void BusStopShop::InitializeShop() {
    skinController->Init();
    auto show = [](auto& database, const Object& page, const char* key) {
        skins().SelectSkin(database.GetSkinData(LocalPrefs::GetInt(key)));
        const std::vector<Ref<Toggle>> cards = page.getAllBelow<Toggle>(true);
        for (size_t i = 0; i < std::min(cards.size(), database.skins.size()); i++)
            cards[i]->object().find("Preview")->get<Image>()->picture = database.skins[i].preview;
    };
    show(*skins().GetProvider<BusStopEnvironmentSkinsDatabase>(), *scenePage, ENV_SKIN_KEY);
    show(*skins().GetProvider<BusStopBusSkinsDatabase>(), *busPage, BUS_SKIN_KEY);
}

CoinShop SkinShelf::shop() const { return {BusStopCoins(), key, numberedWares(key + "_Unlocked_", prices)}; }

void SkinShelf::started() {
    toggles = object().getAllBelow<Toggle>();
    for (int i = 0; i < int(toggles.size()); i++)
        toggles[i]->onChange.add(*this, [this, i](bool) { OnSkinToggleChanged(i); });
    showChosen();
}

void SkinShelf::OnSkinToggleChanged(int index) {
    if (shop().choose(index)) {
        skins().SelectSkin(database->GetSkinData(index));
    } else {
        playOnce(lockedSound);
        shake(toggles[index]->object(), 0.3f, {12, 0, 0});
    }
    showChosen();
}

void SkinShelf::showChosen() {
    for (int i = 0; i < int(toggles.size()); i++) {
        toggles[i]->setSilently(i == shop().chosen());
        toggles[i]->object().find("Right")->setOn(toggles[i]->checked);
        toggles[i]->object().find("Lock")->setOn(!shop().owns(i));
    }
}

void SkinShelf::UpdateBuyButtonsState() {
    price->text = toText(prices.at(forSale));
    buyButton->object().setOn(!shop().owns(forSale));
    buyButton->usable = shop().offer(forSale) == CoinShop::Offer::affordable;
}

void SkinShelf::OnBuySkin() {
    if (shop().owns(forSale) || !shop().buy(forSale)) return;
    shop().choose(forSale);
    skins().UnlockSkin(database->GetSkinData(forSale), true);
    BusStopSaveController::MarkAsSaveIsRequired();
    playOnce(boughtSound);
    showChosen();
    UpdateBuyButtonsState();
    onBuy();
}

}  // namespace tile_templates::bus_stop
