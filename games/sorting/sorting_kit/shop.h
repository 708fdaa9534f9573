#pragma once
// Looks that are bought with gems. The template sorting_kit/skins fills the shop's page with their cards, and
// whatever wears them has a ShopVisualItem.
#include "engine/base/json.h"
#include "engine/ui/image.h"
#include "games/kit/coin_shop.h"
#include "games/sorting/sorting_kit/managers.h"

namespace sorting {

class ShopItemUI : public Component {
public:
    Ref<Image> IconImage;
    Ref<Text> priceText;
    Ref<Object> BuyButton, SelectButton, SelectedTick;
    Ref<Object> EquippedButton,
        SelectedButton;  // the faces of SelectButton: to put it on, and while it is worn
    int ItemIdx = 0;

    void Init(int index, const Picture& icon, int price, bool purchased);
    void Selected();

    void BuyItem();
    void SelectItem();
    void PreviewItem();
    FIELDS(IconImage, priceText, BuyButton, SelectButton, SelectedTick, EquippedButton, SelectedButton,
           BuyItem, SelectItem, PreviewItem)
};

class ShopManager : public Manager<ShopManager> {
public:
    struct ShopItem {
        Picture Icon;
        int Price = 0;  // 0: everybody's
        std::string Name;
        RECORD(Icon, Price, Name)
    };
    std::vector<ShopItem> ShopItems;
    Ref<Object> ShopItemUIParent;
    Ref<ShopItemUI> ShopItemUITemplate;
    std::vector<Ref<ShopItemUI>> CreatedShopItemUIs;
    Signal<int> OnItemChanged;

    int SelectedItem() const { return shop().chosen(); }
    bool IsPurchased(int index) const { return shop().owns(index); }
    void BuyItem(int index);
    void SelectItem(int index);   // only a bought one
    void PreviewItem(int index);  // shows it, and stores nothing

    void started() override;
    FIELDS(ShopItems, ShopItemUIParent, ShopItemUITemplate, OnItemChanged)

private:
    CoinShop shop() const;
    void CreateShopItemUIs();
    void UpdateShopItemUIs();
};

// Shows one of its looks, in the order of the shop.
class ShopVisualItem : public Component {
public:
    std::vector<Ref<Object>> VisualItems;

    void UpdateVisualItem(int index);

    void created() override;
    void enabled() override;
    FIELDS(VisualItems)
};

}  // namespace sorting
