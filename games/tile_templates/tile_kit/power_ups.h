#pragma once
// Aids with a stock that coins refill. A game derives one class from PUBehavior for each, lists them in its
// PUController, and hangs tile_kit/power-up-bar and tile_kit/purchase-panel into its canvas.
//
//     PUController: {powerUps: [Hammer, Drill], amountKey: "SDPowerUpNum_{1}", coinsKey: SDCoinNum, bar: …}
//     Hammer: {HammerBehavior: {settings: {type: Hammer, icon: emoji/hammer, price: 100}}}
#include "engine/base/json.h"
#include "engine/draw/picture.h"
#include "engine/world/signal.h"
#include "engine/world/timers.h"
#include "games/kit/purse.h"

namespace tile_templates {

class PUUIController;

struct PUSettings {
    std::string type;  // its name
    Picture icon;
    std::string description, floatingMessage;
    int defaultAmount = 3;
    int requiredLevel = 0;
    int price = 0, purchaseAmount = 1;
    bool visualiseActiveState = false;  // the button shows when it is busy
    Color backgroundColor = Color::white;
    RECORD(type, icon, description, floatingMessage, defaultAmount, requiredLevel, price, purchaseAmount,
           visualiseActiveState, backgroundColor)
};

// The time that a power-up lasts; its button counts it down.
class PUTimer {
public:
    PUTimer(Component& owner, float duration, std::function<void()> onCompleted);

    float State() const;  // 0 at the start, 1 at the end
    std::string Seconds() const;
    bool IsActive() const { return delay.pending(); }
    void Disable() const { delay.cancel(); }  // without its callback

private:
    float duration;
    double startTime;
    Timer delay;
};

class PUBehavior : public Component {
public:
    PUSettings settings;
    Purse stock;  // from Init() on
    bool IsBusy = false;
    Signal<bool> SelectStateChanged;

    virtual void Init() {}
    virtual bool IsActive() const { return true; }  // takes part in this game at all
    virtual void ResetBehavior() {}                 // the level goes: end whatever runs
    virtual void OnLevelLoaded() {}
    virtual void OnLevelEnded() {}

    // One that acts at once. Only when it answers true is one taken from the stock.
    virtual bool Activate() { return true; }
    virtual std::string GetFloatingMessage() const { return settings.floatingMessage; }
    virtual const PUTimer* GetTimer() const { return nullptr; }

    // One that is selected first, and then acts on what is tapped.
    virtual bool IsSelectable() const { return false; }
    virtual bool ApplyToElement(Object& clicked, Vec3 clickPosition) { return false; }

    FIELDS(settings)
};

class PUController : public Component {
public:
    enum class Early { locked, hidden };  // a button before its required level
    static inline Ref<PUController> Instance;

    std::vector<Ref<PUBehavior>> powerUps;  // in the order of their buttons
    std::string amountKey;                  // {0} is the type's name, {1} its number in the list
    std::string unlockedKey;                // the same; none: new power-ups are not presented
    std::string coinsKey;
    int coinsAtFirst = 0;
    Early early = Early::locked;
    Ref<PUUIController> bar;
    Signal<> Tapped;  // a button that has some left, before it acts
    Signal<std::string> Used, Purchased;

    void Init();
    Purse coins() const { return Purse(coinsKey, coinsAtFirst); }
    Ref<PUBehavior> find(std::string_view type) const;

    void OnLevelStarted(int level);  // counted as the required levels are
    void OnLevelEnded();
    void ResetBehaviors();

    bool UsePowerUp(std::string_view type);
    bool PurchasePowerUp(std::string_view type);
    bool IsUnlocked(const PUBehavior& powerUp) const;  // was presented
    void UnlockPowerUp(const PUBehavior& powerUp) const;

    Ref<PUBehavior> SelectedPU() const { return selected; }
    bool SelectPowerUp(std::string_view type);  // the selected one is unselected
    void UnselectPowerUp();
    void ApplyToElement(Object& clicked, Vec3 clickPosition);  // ends the selection, used or not

    FIELDS(powerUps, amountKey, unlockedKey, coinsKey, coinsAtFirst, early, bar, Tapped, Used, Purchased,
           UnselectPowerUp)

private:
    std::string keyOf(const std::string& pattern, const PUBehavior& powerUp) const;
    void spend(PUBehavior& powerUp);

    Ref<PUBehavior> selected;
};

}  // namespace tile_templates
