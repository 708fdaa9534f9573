#pragma once
// After a level. All stars together are the score that the host reports.
#include "games/block_templates/block_kit/gift_popup.h"

namespace block_templates::block_escape {

// Coins that burst from one place and fly to the purse, whose text counts up as they arrive.
class BlockEscapeCoinAnimationController : public Component {
public:
    using Arrived = std::function<void(int finished, int total)>;

    Ref<Object> animateToMarker, coinAnimationContainer;
    int amountPerCoin = 10;
    float animationDuration = 0.6f, explodeAnimationDuration = 0.4f;
    float minExpodeForce = 80, maxExpodeForce = 220;

    void Play(Ref<Object> coinObject, int amount, Arrived callback = {});  // the coins were given already
    void ResetUI();
    FIELDS(animateToMarker, coinAnimationContainer, amountPerCoin, animationDuration,
           explodeAnimationDuration, minExpodeForce, maxExpodeForce)

private:
    Routine fly(Ref<Object> coinObject, int total);
    void countArrival(int total);

    std::vector<Ref<Object>> animatingCoins;
    Arrived onCoinFinishedAnimating;
    int numCoinsFinished = 0, amountOfCoinsGiven = 0;
};

class BlockEscapeLevelCompletePopup : public GiftProgressPopup {
public:
    Ref<Text> scoreText, bestText, StarsAmountText;
    Ref<Object> star, blankStar;
    Ref<Text> rewardText;
    Ref<BlockEscapeCoinAnimationController> coinAnimation;

    void LoadScene();
    void Toggle_Music(bool isOn);
    FIELDS_OF(GiftProgressPopup, scoreText, bestText, StarsAmountText, star, blankStar, rewardText,
              coinAnimation, LoadScene, Toggle_Music)

private:
    void OnShowing(const std::any& inData) override;
    void OnHiding(bool cancelled) override;
    void ResetUI() override { rewardText->object().setOn(false); }
    Routine PlayGiftAwardedAnimation(float delay, LevelResult result) override;
};

}  // namespace block_templates::block_escape
