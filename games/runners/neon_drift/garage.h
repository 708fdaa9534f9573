#pragma once
// What coins buy: skins for the car, a larger tank and less thirst.
#include "engine/base/json.h"
#include "engine/draw/sprite.h"
#include "games/kit/shop_page.h"

namespace runners::neon_drift {

Purse coins();

struct NeonDrift_SkinInfo {
    std::string name;
    int price = 0;  // 0: everybody's from the start
    Picture sprite;
    RECORD(name, price, sprite)
};

// Beside the ShopPage.
class NeonDrift_Store : public Component {
public:
    std::vector<NeonDrift_SkinInfo> skins;
    Ref<Sprite> spriteRenderer;  // the car
    Sound storeClick, skinChanged;

    CoinShop shop() const;
    const NeonDrift_SkinInfo& GetCurrentSkin() const { return skins.at(shop().chosen()); }

    void OpenStore();
    void OnCloseStore();
    void SetCurrentSkin(int index);
    void OnSkinUnlocked(int index);  // it is worn at once

    void UpdateSkin();  // the car wears the chosen one

    FIELDS(skins, spriteRenderer, storeClick, skinChanged, OpenStore, OnCloseStore, SetCurrentSkin,
           OnSkinUnlocked)
};

// The start page's best distance and turning car.
class NeonDrift_Menu : public Component {
public:
    Ref<NeonDrift_Store> store;
    Ref<Image> carPivot;
    Ref<Text> maxDistanceText;

    void enabled() override;
    void frame() override;
    FIELDS(store, carPivot, maxDistanceText)
};

class NeonDrift_Upgrade : public Component {
public:
    struct Button {
        Ref<Text> upgradeValueText, priceText;
        RECORD(upgradeValueText, priceText)
    };
    int increaseTankCapacityPrice = 30, increaseTankCapacityValue = 1;
    int decreaseTankLosePrice = 45;
    float decreaseTankLoseMultiplier = 0.95f;
    Button tankCapacityButton, tankLoseMultiplierButton;
    Sound upgradeSucceed, upgradeFailed;

    static int GetAdditionalTankCapacity();
    static float GetTankLoseMultiplier();

    void OnUpgradeTankCapacity();
    void OnUpgradeTankLoseMultiplier();

    void enabled() override { refresh(); }
    FIELDS(increaseTankCapacityPrice, increaseTankCapacityValue, decreaseTankLosePrice,
           decreaseTankLoseMultiplier, tankCapacityButton, tankLoseMultiplierButton, upgradeSucceed,
           upgradeFailed, OnUpgradeTankCapacity, OnUpgradeTankLoseMultiplier)

private:
    bool pay(int price) const;
    void refresh();
};

}  // namespace runners::neon_drift
