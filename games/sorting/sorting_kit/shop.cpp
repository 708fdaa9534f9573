#include "games/sorting/sorting_kit/shop.h"

#include "engine/base/format.h"
#include "engine/world/tween.h"
#include "games/sorting/sorting_kit/skeleton.h"

namespace sorting {
namespace {
void playPop() { AudioManager::Instance()->PlaySound(AudioManager::Instance()->popSound); }
}  // namespace

// ---- A card

void ShopItemUI::Init(int index, const Picture& icon, int price, bool purchased) {
    ItemIdx = index;
    IconImage->picture = icon;
    priceText->text = toText(price);
    BuyButton->setOn(!purchased);
    SelectButton->setOn(purchased);
    EquippedButton->setOn(true);
    SelectedButton->setOn(false);
    SelectedTick->setOn(false);
}

void ShopItemUI::Selected() {
    SelectButton->setOn(true);
    EquippedButton->setOn(false);
    SelectedButton->setOn(true);
    SelectedTick->setOn(true);
}

void ShopItemUI::BuyItem() { ShopManager::Instance()->BuyItem(ItemIdx); }
void ShopItemUI::SelectItem() { ShopManager::Instance()->SelectItem(ItemIdx); }
void ShopItemUI::PreviewItem() {
    if (skeleton().previews) ShopManager::Instance()->PreviewItem(ItemIdx);
}

// ---- The shop

CoinShop ShopManager::shop() const {
    std::vector<int> prices;
    for (const ShopItem& item : ShopItems) prices.push_back(item.Price);
    return {DataManager::Instance()->purse(), sceneKey("{0}SelectedShopItem"),
            numberedWares(sceneKey(skeleton().purchasedKey), prices)};
}

void ShopManager::started() {
    CreateShopItemUIs();
    UpdateShopItemUIs();
}

void ShopManager::CreateShopItemUIs() {
    while (CreatedShopItemUIs.size() < ShopItems.size())
        CreatedShopItemUIs.push_back(copy(ShopItemUITemplate, ShopItemUIParent));
}

void ShopManager::UpdateShopItemUIs() {
    for (int i = 0; i < int(CreatedShopItemUIs.size()); i++) {
        CreatedShopItemUIs[i]->Init(i, ShopItems[i].Icon, ShopItems[i].Price, IsPurchased(i));
        if (i == SelectedItem()) CreatedShopItemUIs[i]->Selected();
    }
}

void ShopManager::BuyItem(int index) {
    if (!shop().buy(index)) return UIManager::Instance()->ShowMessageBox(skeleton().tooPoor);
    SelectItem(index);
    AudioManager::Instance()->PlaySound(AudioManager::Instance()->purchaseSound);
    punchScale(CreatedShopItemUIs.at(index)->IconImage->object(), Vec3(0.25f), 0.5f).unscaled();
}

void ShopManager::SelectItem(int index) {
    if (!shop().choose(index)) return;
    OnItemChanged(index);
    UpdateShopItemUIs();
    playPop();
}

void ShopManager::PreviewItem(int index) {
    OnItemChanged(index);
    playPop();
}

// ---- What wears the looks

void ShopVisualItem::created() {
    ShopManager::Instance()->OnItemChanged.add(*this, [this](int index) { UpdateVisualItem(index); });
    GameManager::Instance()->OnGameStart.add(
        *this, [this] { UpdateVisualItem(ShopManager::Instance()->SelectedItem()); });
    if (skeleton().previews) UpdateVisualItem(0);
}

// What was tried on stays on while the shop is closed.
void ShopVisualItem::enabled() {
    if (!skeleton().previews) UpdateVisualItem(ShopManager::Instance()->SelectedItem());
}

void ShopVisualItem::UpdateVisualItem(int index) {
    for (int i = 0; i < int(VisualItems.size()); i++) VisualItems[i]->setOn(i == index);
}

}  // namespace sorting
