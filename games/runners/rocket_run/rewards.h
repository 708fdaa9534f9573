#pragma once
// What the start page gives away: a wheel to spin and a present, each again after a while.
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "games/kit/timed_reward.h"

namespace runners::rocket_run {

class RR_RewardsManager : public Component {
public:
    int intervalHoursWheel = 0, intervalMinutesWheel = 0, intervalSecondsWheel = 30;
    int intervalHoursGift = 0, intervalMinutesGift = 0, intervalSecondsGift = 30;

    // ---- On the start page
    Ref<Object> buttonSpinAn, buttonGiftAn;  // sway while there is something
    Ref<Text> wheelRewardTimer, giftRewardTimer;

    // ---- The wheel
    Ref<Object> freeSpin;          // its page
    Ref<Object> circle;            // turns
    std::vector<int> coinRewards;  // of its eight sectors, each 45 degrees further clockwise
    Ref<Object> spinButton, claimRewardButton, closeButton, endPof;

    // ---- The present
    Ref<Object> menuGift;  // its page
    Ref<Object> giftAnimator;
    Ref<Button> giftButton, buttonDoubleGift;
    Ref<Object> starsPof;
    Ref<Text> giftCoinText;
    int giftRewardCoins = 40;

    int videoRewardCoins = 20;  // free in the shop
    Sound addMoney, spin, win, explode;

    void ButtonFreeSpinClicked();
    void TurnWheel();
    void ClaimReward();
    void ButtonFreeGiftClicked();
    void GiftClicked();
    void ButtonDoubleCoinsGiftClicked();
    void ButtonWatchVideoForCoinsClicked() { pay(videoRewardCoins); }

    void started() override;
    void frame() override;
    FIELDS(intervalHoursWheel, intervalMinutesWheel, intervalSecondsWheel, intervalHoursGift,
           intervalMinutesGift, intervalSecondsGift, buttonSpinAn, buttonGiftAn, wheelRewardTimer,
           giftRewardTimer, freeSpin, circle, coinRewards, spinButton, claimRewardButton, closeButton, endPof,
           menuGift, giftAnimator, giftButton, buttonDoubleGift, starsPof, giftCoinText, giftRewardCoins,
           videoRewardCoins, addMoney, spin, win, explode, ButtonFreeSpinClicked, TurnWheel, ClaimReward,
           ButtonFreeGiftClicked, GiftClicked, ButtonDoubleCoinsGiftClicked, ButtonWatchVideoForCoinsClicked)

private:
    TimedReward wheel() const;
    TimedReward gift() const;
    void pay(int coins);
    void stopWheel();
    void showBurst(const Ref<Object>& burst);

    bool giftOpened = false;
    int startAngle = 0;  // where the wheel stands
};

}  // namespace runners::rocket_run
