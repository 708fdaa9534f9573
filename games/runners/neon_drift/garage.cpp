/*
 * Sells skins and tank upgrades for coins and keeps the results in the local preferences, which
 * are the only state shared between the store, the start page and the upgrade panel. A shop is
 * built anew from them at each call, so a choice must be stored before the car's picture is
 * updated. An upgrade is paid for first, then stored, and then the panel reads everything back. A
 * run takes up the upgrades through the two static getters when it starts.
 */
#include "games/runners/neon_drift/garage.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "engine/base/log.h"
#include "engine/ui/parts/page.h"
#include "engine/ui/parts/toast.h"
#include "engine/world/tween.h"
#include "games/kit/holds.h"

namespace runners::neon_drift {

namespace {
constexpr int StartCoinsCount = 100;
constexpr const char* CurrentSkinIndexKey = "NeonDriftcurrentSkin";
constexpr const char* UnlockedSkinsIndexesKey = "NeonDriftunlockedSkins";
constexpr const char* AdditionalTankCapacityKey = "NeonDriftUpgradeCapacity";
constexpr const char* TankLoseMultiplierKey = "NeonDriftUpgradeLose";
constexpr const char* MaxDistanceKey = "NeonDriftBestDistance";
constexpr float leastLoss = 0.2f;

// {"array":[0,2,1]}: the first skin, then what was bought, in that order.
struct JsonArrayWrapper {
    std::vector<int> array{0};
    RECORD(array)
};
JsonArrayWrapper unlockedSkins() {
    const std::string stored = LocalPrefs::GetString(UnlockedSkinsIndexesKey);
    if (stored.empty()) return {};
    try {
        return fromJson<JsonArrayWrapper>(stored);
    } catch (const std::exception& error) {
        logWarning("The stored skins can't be read, so only the first one is left: {}", error.what());
        // Stored again at once, so that the next read succeeds and a later purchase is added to a
        // readable list.
        LocalPrefs::SetString(UnlockedSkinsIndexesKey, toJson(JsonArrayWrapper()));
        return {};
    }
}
}  // namespace

Purse coins() { return Purse("NeonDriftCoinsCount", StartCoinsCount); }

// ---- Skins

CoinShop NeonDrift_Store::shop() const {
    std::vector<Ware> wares;
    for (const NeonDrift_SkinInfo& skin : skins) wares.push_back({"", skin.price});
    return {coins(),
            CurrentSkinIndexKey,
            wares,
            {[](int skin) { return holds(unlockedSkins().array, skin); },
             [](int skin) {
                 // Reads the list at the moment of the purchase, so skins bought since the shop
                 // was built are kept.
                 JsonArrayWrapper unlocked = unlockedSkins();
                 unlocked.array.push_back(skin);
                 LocalPrefs::SetString(UnlockedSkinsIndexesKey, toJson(unlocked));
             }}};
}

void NeonDrift_Store::OpenStore() {
    playOnce(storeClick);
    std::vector<ShopPage::Look> looks;
    for (const NeonDrift_SkinInfo& skin : skins) looks.push_back({skin.sprite, skin.name});
    get<Page>()->open();
    get<ShopPage>()->show(shop(), looks, shop().chosen());
}

void NeonDrift_Store::OnCloseStore() {
    playOnce(storeClick);
    get<Page>()->close();
}

void NeonDrift_Store::SetCurrentSkin(int index) {
    // Must come before UpdateSkin, which asks a new shop for the stored choice.
    shop().choose(index);
    playOnce(skinChanged);
    UpdateSkin();
}

void NeonDrift_Store::OnSkinUnlocked(int index) {
    SetCurrentSkin(index);
    showToast("皮肤解锁!");
}

void NeonDrift_Store::UpdateSkin() { spriteRenderer->picture = GetCurrentSkin().sprite; }

// ---- The start page

void NeonDrift_Menu::enabled() {
    maxDistanceText->text = formatText("{0}m", LocalPrefs::GetInt(MaxDistanceKey));
    // A turn that was cut off when the page closed would leave the car tilted; from zero, each
    // full turn ends upright again.
    endTweens(carPivot->object());
    carPivot->object().setLocalAngles(Vec3(0));
    sequence(*this)
        .wait(0.25f)
        .add(turnBy(carPivot->object(), {0, 0, 360}, 2).ease(Ease::InOutQuad))
        .wait(0.75f)
        .loop();
}

void NeonDrift_Menu::frame() { carPivot->picture = store->GetCurrentSkin().sprite; }

// ---- Upgrades

int NeonDrift_Upgrade::GetAdditionalTankCapacity() {
    return std::max(LocalPrefs::GetInt(AdditionalTankCapacityKey), 0);
}

float NeonDrift_Upgrade::GetTankLoseMultiplier() {
    // Without a stored value the loss stays whole. The bounds hold for what is returned, not for
    // what is stored.
    return std::clamp(LocalPrefs::GetFloat(TankLoseMultiplierKey, 1), leastLoss, 1.0f);
}

// Callers store the upgrade only if this returns true; the sound tells the player which it was.
bool NeonDrift_Upgrade::pay(int price) const {
    const bool paid = coins().spend(price);
    playOnce(paid ? upgradeSucceed : upgradeFailed);
    return paid;
}

void NeonDrift_Upgrade::OnUpgradeTankCapacity() {
    if (pay(increaseTankCapacityPrice))
        LocalPrefs::SetInt(AdditionalTankCapacityKey,
                           GetAdditionalTankCapacity() + increaseTankCapacityValue);
    refresh();
}

void NeonDrift_Upgrade::OnUpgradeTankLoseMultiplier() {
    // The order matters: at the lowest loss the right side isn't evaluated, so no coins are spent
    // and no sound is played. Above it, two purchases take 1 to 0.95 and then to 0.9025.
    if (GetTankLoseMultiplier() > leastLoss && pay(decreaseTankLosePrice))
        LocalPrefs::SetFloat(TankLoseMultiplierKey, GetTankLoseMultiplier() * decreaseTankLoseMultiplier);
    refresh();
}

void NeonDrift_Upgrade::refresh() {
    tankCapacityButton.priceText->text = toText(increaseTankCapacityPrice);
    tankCapacityButton.upgradeValueText->text = formatText("{0}%", GetAdditionalTankCapacity() + 100);
    const float loss = GetTankLoseMultiplier();
    // A purchase at 0.201 stores about 0.191, which is read as 0.2; this writes the bound itself
    // back.
    if (loss <= leastLoss) LocalPrefs::SetFloat(TankLoseMultiplierKey, leastLoss);
    tankLoseMultiplierButton.priceText->text = toText(decreaseTankLosePrice);
    // The cast cuts off the fraction, so 0.9025 is shown as 90%.
    tankLoseMultiplierButton.upgradeValueText->text = formatText("{0}%", int(loss * 100));
}

}  // namespace runners::neon_drift
