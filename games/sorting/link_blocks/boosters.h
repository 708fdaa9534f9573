#pragma once
// Powers that are bought with gems and cost no move. The scene's events say what each one does.
#include "engine/ui/image.h"
#include "engine/ui/parts/motions.h"
#include "games/sorting/sorting_kit/managers.h"

namespace sorting::link_blocks {

constexpr int colorBomb = 1, clearAllBomb = 2;  // their places among the boosters

class FruitTowerBooster : public Component {
public:
    std::string Name;
    Ref<Text> CountText;
    Ref<Object> PlusButton;    // while there is none left
    Ref<Object> CancelButton;  // while it is selected
    Sound BoosterSound;
    Signal<> OnBoosterSelected, OnBoosterUnselected, OnBoosterUsed;

    int Count() const { return stock().amount(); }
    void add(int amount);
    void UpdateCountText();
    void SelectBooster();
    void UnselectBooster();
    bool UseBooster();  // false when there is none, or outside play

    FIELDS(Name, CountText, PlusButton, CancelButton, BoosterSound, OnBoosterSelected, OnBoosterUnselected,
           OnBoosterUsed, UnselectBooster)

private:
    Purse stock() const { return Purse("FruitTowerBooster_" + Name); }
};

class FruitTowerBoosterManager : public Manager<FruitTowerBoosterManager> {
public:
    std::vector<Ref<FruitTowerBooster>> Boosters;
    bool ColorBombBooster = false;  // a tap on a block fires it, and no line can be drawn

    FruitTowerBooster& GetBooster(int index) const { return *Boosters.at(index); }
    void SelectBooster(int index) { GetBooster(index).SelectBooster(); }
    void UnselectBooster(int index) { GetBooster(index).UnselectBooster(); }
    void UseBooster(int index) { GetBooster(index).UseBooster(); }
    void AddCountToBooster(int index, int amount) { GetBooster(index).add(amount); }
    void setColorBombBooster(bool on) { ColorBombBooster = on; }

    void started() override { InitBoosters(); }
    FIELDS(Boosters, SelectBooster, UnselectBooster, UseBooster, setColorBombBooster)

private:
    void InitBoosters();
};

// A pack in the shop.
class FruitTowerBoosterShopButton : public Component {
public:
    int BoosterID = 0, Price = 0, Amount = 0;
    Ref<Text> PriceText, AmountText;
    Ref<Image> IconImage;
    Ref<Button> MyButton;
    Picture Icon, ButtonBuy, ButtonNBuy;

    void started() override;
    void frame() override;
    FIELDS(BoosterID, Price, Amount, PriceText, AmountText, IconImage, MyButton, Icon, ButtonBuy, ButtonNBuy)

private:
    void buy();
};

}  // namespace sorting::link_blocks
