/*
 * Keeps the stock of each booster in step with its buttons, and sells more of them in the shop.
 * Selecting, unselecting and using a booster fire its signals, to which other code attaches the
 * effect; the count falls in UseBooster alone, and not when a booster is selected. A purchase
 * reaches the same add() through the manager, so the text and the plus button are refreshed either
 * way.
 */
#include "games/sorting/link_blocks/boosters.h"

#include "engine/base/format.h"
#include "games/sorting/sorting_kit/skeleton.h"

namespace sorting::link_blocks {

void FruitTowerBooster::add(int amount) {
    stock().add(amount);
    UpdateCountText();
}

void FruitTowerBooster::UpdateCountText() {
    CountText->text = toText(Count());
    PlusButton->setOn(Count() < 1);
}

void FruitTowerBooster::SelectBooster() {
    if (Count() < 1) return;
    CancelButton->setOn(true);
    OnBoosterSelected();
}

void FruitTowerBooster::UnselectBooster() {
    CancelButton->setOn(false);
    OnBoosterUnselected();
}

bool FruitTowerBooster::UseBooster() {
    if (Count() < 1 || !GameManager::Instance()->IsPlaying()) return false;
    // Fired before the count drops, so a listener that reads Count() still sees the one being
    // used.
    OnBoosterUsed();
    add(-1);
    AudioManager::Instance()->PlaySound(BoosterSound);
    return true;
}

void FruitTowerBoosterManager::InitBoosters() {
    for (auto& booster : Boosters) booster->UpdateCountText();
}

void FruitTowerBoosterShopButton::started() {
    PriceText->text = toText(Price);
    AmountText->text = formatText("x{0}", Amount);
    IconImage->picture = Icon;
    MyButton->onClick.add(*this, [this] { buy(); });
}

// Asked anew in each frame, since money can change while the shop is open.
void FruitTowerBoosterShopButton::frame() {
    ButtonLook& look = *MyButton->get<ButtonLook>();
    const bool affordable = DataManager::Instance()->MoneyIsEnough(Price);
    look.up = affordable ? ButtonBuy : ButtonNBuy;
    PriceText->color = affordable ? Color::white : look.unusableText;
    // The bool becomes an alpha of 1 or 0, so the shadow goes with the white text.
    PriceText->shadowColor.a = affordable;
}

void FruitTowerBoosterShopButton::buy() {
    // Checks and pays in one call, so the purchase does not depend on how the button looks.
    if (!DataManager::Instance()->CheckAndSpendMoney(Price))
        return UIManager::Instance()->ShowMessageBox(skeleton().tooPoor);
    FruitTowerBoosterManager::Instance()->AddCountToBooster(BoosterID, Amount);
    AudioManager::Instance()->PlaySound(AudioManager::Instance()->purchaseSound);
    punchScale(IconImage->object(), Vec3(0.25f), 0.5f);
}

}  // namespace sorting::link_blocks
