/*
 * Times a gift of coins and plays its opening. RunnerGift keeps no time itself: it builds a
 * TimedReward from the rules' key and its own interval whenever it is asked. RunnerGiftShow goes
 * from Reward through the routine show to pay, with the coins still unpaid in owed. While
 * isRewarding is set, a second Reward and Close do nothing.
 */
#include "games/kit/runner_gift.h"

#include "engine/base/format.h"
#include "engine/base/random.h"
#include "engine/world/tween.h"
#include "games/kit/runner_sounds.h"

namespace {
constexpr int roundTo = 5;         // coins
constexpr int day = 24 * 60 * 60;  // whole days are not shown

constexpr float shakeTime = 2, shakeEvery = 0.07f;
constexpr float growTime = 0.15f, wholeGrowTime = 0.2f;  // it opens before it is at its largest
constexpr float coinTime = 0.03f, cheerAfter = 0.2f;
}  // namespace

// Hours don't wrap at a day: 86465 seconds give 24, 1 and 5. A caller who wants less takes the
// remainder first, as label does.
std::string countdownText(int64_t seconds, const std::string& form) {
    return formatText(form, seconds / 3600, seconds / 60 % 60, seconds % 60);
}

int64_t RunnerGift::interval() const {
    // The sum is in seconds and still an int; the last factor widens it, so 6 hours become
    // 21,600,000.
    return ((rewardIntervalHours * 60 + rewardIntervalMinutes) * 60 + rewardIntervalSeconds) * int64_t(1000);
}

int64_t RunnerGift::TimeUntilReward() const { return reward().timeLeft(); }

int RunnerGift::GetRandomReward() const {
    // Whole division rounds down, so 47 becomes 45. Limits that are multiples of roundTo keep the
    // result within them.
    return randomInt(minRewardValue, maxRewardValue + 1) / roundTo * roundTo;
}

void RunnerGift::ResetNextRewardTime() { reward().restart(); }

std::string RunnerGift::label() const {
    if (CanRewardNow()) return runner().rules.giftText;
    return countdownText(TimeUntilReward() / 1000 % day);
}

void RunnerGiftShow::Reward(int coins) {
    if (isRewarding) return;
    isRewarding = true;
    owed = coins;
    show();
}

Routine RunnerGiftShow::show() {
    RunnerSounds& sounds = *RunnerSounds::any;
    for (auto& part : {congratsText, sunburst, close, reward})
        if (part) part->setOn(false);
    rewardText->text.clear();
    if (animatedGiftBox) {
        animatedGiftBox->setOn(true);
        for (float time = 0; time < shakeTime; time += shakeEvery) {
            animatedGiftBox->setLocalAngles({0, 0, randomFloat(-10, 10)});
            animatedGiftBox->setLocalScale(
                {randomFloat(0.9f, 1.3f), randomFloat(0.9f, 1.3f), randomFloat(0.9f, 1.3f)});
            co_await seconds(shakeEvery);
        }
        Vec3 size = animatedGiftBox->localScale();
        for (float time = 0; time < growTime && runner().rules.growBox > 0; time += frameTime()) {
            // Growth stops at growTime, about three quarters of the way to growBox.
            animatedGiftBox->setLocalScale(mix(size, Vec3(runner().rules.growBox), time / wholeGrowTime));
            co_await nextFrame();
        }
    }
    if (reward) {
        if (animatedGiftBox) animatedGiftBox->setOn(false);
        reward->setOn(true);
    }
    for (int i = 1; i <= owed; i++) {
        rewardText->text = std::to_string(i);
        sounds.PlaySound(sounds.tick);
        co_await seconds(coinTime);
    }
    // Only after the count, since pay empties owed and the loop above runs up to it.
    pay();
    co_await seconds(cheerAfter);
    sounds.PlaySound(sounds.rewarded);
    for (auto& part : {congratsText, sunburst})
        if (part) part->setOn(true);
    if (reward) punchScale(*reward, Vec3(0.3f), 0.5f, 3);
    co_await seconds(runner().rules.giftTime);
    isRewarding = false;
    if (close) close->setOn(true);
}

void RunnerGiftShow::pay() {
    // Emptied before the coins are added, so a later call from disabled pays nothing twice.
    if (int coins = std::exchange(owed, 0)) runner().addCoins(coins);
}

void RunnerGiftShow::Close() {
    if (!isRewarding) object().setOn(false);
}

// Whoever leaves while the box still shakes gets the coins all the same.
void RunnerGiftShow::disabled() {
    pay();
    isRewarding = false;
}

FIELDS_HERE(RunnerGift)
FIELDS_HERE(RunnerGiftShow)
