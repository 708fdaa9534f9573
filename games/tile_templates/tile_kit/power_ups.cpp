/*
 * Runs the power-ups: their saved stocks, purchases, unlock marks and the one that is selected.
 * Init must come first, as it ties each stock to its saved key and builds the bar. A power-up is
 * used at once through UsePowerUp, or selected and then given an element by ApplyToElement; both
 * ways pay through spend() once the power-up has accepted. The end of a level drops the selection
 * and resets them.
 */
#include "games/tile_templates/tile_kit/power_ups.h"

#include "core/state/local_prefs.h"
#include "games/tile_templates/tile_kit/power_up_bar.h"

namespace tile_templates {

PUTimer::PUTimer(Component& owner, float duration, std::function<void()> onCompleted)
    : duration(duration), startTime(gameTime()), delay(owner.after(duration, std::move(onCompleted))) {}

// Not capped at 1, so Seconds() cuts off what falls below 0. A duration of 0 counts as run out and
// isn't divided by.
float PUTimer::State() const { return duration > 0 ? float(gameTime() - startTime) / duration : 1; }

std::string PUTimer::Seconds() const {
    return formatText("{0:F0}", std::max(duration * (1 - State()), 0.0f));
}

void PUController::Init() {
    Instance = this;
    for (auto& powerUp : powerUps) {
        const std::string key = keyOf(amountKey, *powerUp);
        // -1 means that nothing was saved yet; a saved 0 stays 0, so an emptied stock isn't filled
        // again.
        if (LocalPrefs::GetInt(key, -1) == -1) LocalPrefs::SetInt(key, powerUp->settings.defaultAmount);
        powerUp->stock = Purse(key);
        powerUp->Init();
    }
    bar->Init(*this);
}

std::string PUController::keyOf(const std::string& pattern, const PUBehavior& powerUp) const {
    auto place = std::find(powerUps.begin(), powerUps.end(), &powerUp);
    // A pattern with {1} ties the saved value to the place in the list: "{0}_{1}" makes Hammer_1
    // of a Hammer in second place, and moving it would make it read another key.
    return formatText(pattern, powerUp.settings.type, int(place - powerUps.begin()));
}

Ref<PUBehavior> PUController::find(std::string_view type) const {
    for (auto& powerUp : powerUps)
        if (powerUp->settings.type == type) return powerUp;
    logWarning("[Power Ups]: Power up with type {0} isn't registered.", type);
    return {};
}

void PUController::OnLevelStarted(int level) {
    bar->OnLevelStarted(level);
    for (auto& powerUp : powerUps) powerUp->OnLevelLoaded();
}

void PUController::OnLevelEnded() {
    UnselectPowerUp();
    for (auto& powerUp : powerUps) powerUp->OnLevelEnded();
    ResetBehaviors();
}

void PUController::ResetBehaviors() {
    for (auto& powerUp : powerUps) powerUp->ResetBehavior();
}

bool PUController::UsePowerUp(std::string_view type) {
    Ref<PUBehavior> powerUp = find(type);
    // The stock isn't asked here; the button does so before it calls.
    if (!powerUp || powerUp->IsBusy || !powerUp->Activate()) return false;
    spend(*powerUp);
    return true;
}

void PUController::spend(PUBehavior& powerUp) {
    powerUp.stock.add(-1);
    bar->SpawnFloatingText(powerUp.GetFloatingMessage());
    Used(powerUp.settings.type);
}

bool PUController::PurchasePowerUp(std::string_view type) {
    Ref<PUBehavior> powerUp = find(type);
    if (!powerUp || !coins().spend(powerUp->settings.price)) return false;
    powerUp->stock.add(powerUp->settings.purchaseAmount);
    Purchased(powerUp->settings.type);
    return true;
}

bool PUController::IsUnlocked(const PUBehavior& powerUp) const {
    // Without a key pattern each one counts as unlocked, and UnlockPowerUp writes nothing.
    return unlockedKey.empty() || LocalPrefs::GetInt(keyOf(unlockedKey, powerUp)) == 1;
}

void PUController::UnlockPowerUp(const PUBehavior& powerUp) const {
    if (!IsUnlocked(powerUp)) LocalPrefs::SetInt(keyOf(unlockedKey, powerUp), 1);
}

bool PUController::SelectPowerUp(std::string_view type) {
    Ref<PUBehavior> powerUp = find(type);
    if (!powerUp) return false;
    const bool again = powerUp == selected;
    // Another one that is busy is refused before the present selection is touched. The selected
    // one passes, busy or not, so that a second tap can clear it.
    if (!again && powerUp->IsBusy) return false;
    UnselectPowerUp();
    if (again) return false;
    selected = powerUp;
    powerUp->SelectStateChanged(true);
    bar->showSelection(selected);
    return true;
}

void PUController::UnselectPowerUp() {
    if (!selected) return;
    // Emptied before the call, so a handler that unselects again finds nothing to do.
    std::exchange(selected, nullptr)->SelectStateChanged(false);
    bar->showSelection({});
}

void PUController::ApplyToElement(Object& clicked, Vec3 clickPosition) {
    // Winning by it may end the selection on the way.
    if (Ref<PUBehavior> powerUp = selected; powerUp && powerUp->ApplyToElement(clicked, clickPosition))
        spend(*powerUp);
    // Also when the power-up refused the element, which then costs nothing.
    UnselectPowerUp();
}

}  // namespace tile_templates
