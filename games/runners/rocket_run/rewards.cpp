/*
 * Runs two timed giveaways, a wheel and a present, and writes their countdowns on the start page
 * in each frame. A spin goes from ButtonFreeSpinClicked, which checks the time, over TurnWheel and
 * stopWheel to ClaimReward, which pays and restarts the wait. The present goes from
 * ButtonFreeGiftClicked to GiftClicked, and giftOpened limits it to one in the life of the
 * component.
 */
#include "games/runners/rocket_run/rewards.h"

#include "engine/world/tween.h"
#include "games/kit/runner_gift.h"
#include "games/runners/rocket_run/coins.h"

namespace runners::rocket_run {

namespace {
constexpr int sectors = 8, sectorAngle = 360 / sectors, wholeTurns = 1440;
constexpr float spinTime = 4, burstTime = 1;
constexpr float giftOpensAfter = 0.7f, giftPaysAfter = 1;

int64_t milliseconds(int hours, int minutes, int seconds) {
    return ((hours * 60 + minutes) * 60 + seconds) * int64_t(1000);
}

void show(Text& timer, Object& button, const TimedReward& reward, const char* ready, bool spent) {
    const int64_t left = reward.timeLeft();
    const bool waits = left <= 0;
    // Milliseconds are rounded up to whole seconds: 1 left still counts as one second, and 29001
    // as 30.
    timer.text = spent ? "" : waits ? ready : countdownText((left + 999) / 1000);
    timer.object().setOn(!timer.text.empty());
    setSwaying(button, waits && !spent);
}
}  // namespace

TimedReward RR_RewardsManager::wheel() const {
    return {"RR_NextLuckyWheelTime",
            milliseconds(intervalHoursWheel, intervalMinutesWheel, intervalSecondsWheel)};
}
TimedReward RR_RewardsManager::gift() const {
    return {"RR_NextRewardTime", milliseconds(intervalHoursGift, intervalMinutesGift, intervalSecondsGift)};
}

void RR_RewardsManager::started() {
    for (int i = 0; i < sectors; i++) {
        Object& number = circle->child(i);
        // The children of circle stand in the order of coinRewards, and at() throws if fewer than
        // eight are given.
        number.get<Text>()->text = toText(coinRewards.at(size_t(i)));
    }
    giftCoinText->text = toText(giftRewardCoins);
}

void RR_RewardsManager::frame() {
    show(*wheelRewardTimer, *buttonSpinAn, wheel(), "免费转盘!", false);
    show(*giftRewardTimer, *buttonGiftAn, gift(), "免费礼品！", giftOpened);
}

void RR_RewardsManager::pay(int coins) {
    coinPurse().add(coins);
    playOnce(addMoney);
}

void RR_RewardsManager::showBurst(const Ref<Object>& burst) {
    burst->setOn(true);
    playOnce(explode);
    after(burstTime, [burst] { burst->setOn(false); });
}

// ---- The wheel

void RR_RewardsManager::ButtonFreeSpinClicked() {
    if (wheel().timeLeft() > 0) return;
    freeSpin->setOn(true);
    spinButton->setOn(true);
    closeButton->setOn(true);
    claimRewardButton->setOn(false);
}

void RR_RewardsManager::TurnWheel() {
    spinButton->setOn(false);
    closeButton->setOn(false);
    playOnce(spin);
    const int goal = sectorAngle * randomInt(0, sectors - 1) + wholeTurns;
    // The wheel turns from startAngle to startAngle - way. From 90 with a goal of 1575, way is
    // 1485 and it stops at -1395, which is the same as 45. Start and goal are both multiples of
    // 45, so it stops on a whole sector.
    const int way = goal - startAngle;
    count(*this, float(startAngle), float(startAngle - way), spinTime,
          [this](float angle) {
              circle->setLocalAngles({0, 0, angle});
          })
        .ease(Ease::OutCubic)
        .then(*this, [this] { stopWheel(); });
}

void RR_RewardsManager::stopWheel() {
    // Rounded because the angle comes back as a float: 44.99 cut to 44 would pay for sector 0
    // instead of 1.
    startAngle = int(std::lround(circle->localAngles().z)) % 360;
    playOnce(win);
    claimRewardButton->setOn(true);
}

void RR_RewardsManager::ClaimReward() {
    // The button is the guard: stopWheel shows it and it is hidden here, so a second press pays
    // nothing.
    if (!claimRewardButton->on()) return;
    claimRewardButton->setOn(false);
    coinPurse().add(coinRewards.at(size_t(startAngle / sectorAngle)));
    wheel().restart();
    showBurst(endPof);
    after(burstTime, [this] { freeSpin->setOn(false); });
}

// ---- The present

void RR_RewardsManager::ButtonFreeGiftClicked() {
    if (giftOpened || gift().timeLeft() > 0) return;
    menuGift->setOn(true);
}

void RR_RewardsManager::GiftClicked() {
    if (giftOpened || gift().timeLeft() > 0) return;
    // Set before the delays, so that a second tap during them doesn't pay twice.
    giftOpened = true;
    giftButton->usable = false;
    shakeTurn(*giftAnimator, giftOpensAfter, {0, 0, 14});
    after(giftOpensAfter, [this] {
        giftAnimator->setOn(false);
        showBurst(starsPof);
    });
    after(giftPaysAfter, [this] {
        pay(giftRewardCoins);
        gift().restart();
    });
}

void RR_RewardsManager::ButtonDoubleCoinsGiftClicked() {
    if (!buttonDoubleGift->usable) return;
    buttonDoubleGift->usable = false;
    pay(giftRewardCoins);
    giftCoinText->text = toText(2 * giftRewardCoins);
}

}  // namespace runners::rocket_run
