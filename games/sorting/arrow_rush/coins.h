#pragma once
// Coins that jump out of a target, fly to the counter, and are counted there.
#include "engine/media/sound.h"
#include "engine/physics/body3d.h"
#include "engine/ui/text.h"
#include "engine/world/pool.h"

namespace sorting::arrow_rush {

class ArrowRushMoneyReward : public Component {
public:
    Ref<Body3D> rgBoby;
    void Add(Vec3 wp);
    FIELDS(rgBoby)
};

// The coins owned. A gain counts up, a loss shows at once.
class ArrowRushCoinText : public Component {
public:
    Ref<Text> coinText;

    void ResetMe();
    void UpdateText();

    void enabled() override { ResetMe(); }
    void frame() override;
    FIELDS(coinText)

private:
    float m_coins = -1, m_targetCoins = -1, m_deltaCoins = 0;
};

class ArrowRushCollectCurrencyHandler;

// One icon on its way to the origin of its parent.
class ArrowRushCollectCurrencyObj : public Component {
public:
    int animIndex = 0;  // 0 bursts out and homes in, 1 flies a curve, any other flies straight

    void Add(ArrowRushCollectCurrencyHandler& currencyHandler, float delayTimer);
    void SetAmount(float amount) { _amount = amount; }
    float GetAmount() const { return _amount; }
    FIELDS(animIndex)

private:
    Routine OnAdd(Ref<ArrowRushCollectCurrencyHandler> handler, float delayTimer);
    Routine glide(Ref<ArrowRushCollectCurrencyHandler> handler, bool curved);
    float distance() const { return glm::length(object().localPosition()); }

    float _amount = 0;
};

// Each icon pays its share as it arrives. What still flies when the panel, the scene or the app closes is
// paid then.
class ArrowRushCollectCurrencyHandler : public Component {
public:
    using CallBack = std::function<void(float number, unsigned currencyIndex)>;

    Ref<Object> marker, collectObj;
    float gravityFactor = 0.65f, timeFactor = 1.35f;
    int currencyIndex = 0;
    Sound arriveSound;

    void SetCallBack(CallBack callBack) { onValueChanged = std::move(callBack); }
    bool AddObjs(int amount, Vec3 screenPos, Vec3 scale);  // scale zero: as it is
    void OnObjMoveEnd(ArrowRushCollectCurrencyObj& obj);
    bool IsShowing() const { return !icons.inUse().empty(); }

    void created() override;
    void enabled() override { icons.giveAllBack(); }
    void disabled() override { pay(owed); }
    void appPaused(bool) override { pay(owed); }
    void appQuitting() override { pay(owed); }
    FIELDS(marker, collectObj, gravityFactor, timeFactor, currencyIndex, arriveSound)

private:
    void AddObj(int amount, Vec3 screenPos, Vec3 scale, float delayTimer);
    void pay(float amount);

    Pool icons;
    CallBack onValueChanged;
    float owed = 0;
    double nextChime = 0;
};

}  // namespace sorting::arrow_rush
