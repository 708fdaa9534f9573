#pragma once
// Every few hours there are coins as a gift.
#include "engine/ui/text.h"
#include "games/kit/runner.h"
#include "games/kit/timed_reward.h"

// "05:59:59", or "5:59:59" with the form "{0}:{1}:{2}".
std::string countdownText(int64_t seconds, const std::string& form = "{0:00}:{1:00}:{2:00}");

// When the next one is due, and how much it is.
class RunnerGift : public Component {
public:
    virtual Runner& runner() const = 0;

    bool disable = false;  // no countdown
    int rewardIntervalHours = 6, rewardIntervalMinutes = 0, rewardIntervalSeconds = 0;
    int minRewardValue = 20, maxRewardValue = 50;

    int64_t interval() const;         // milliseconds
    int64_t TimeUntilReward() const;  // as well
    bool CanRewardNow() const { return TimeUntilReward() <= 0; }
    int GetRandomReward() const;
    void ResetNextRewardTime();
    std::string label() const;  // for its button

    FIELDS(disable, rewardIntervalHours, rewardIntervalMinutes, rewardIntervalSeconds, minRewardValue,
           maxRewardValue)

private:
    TimedReward reward() const { return {runner().rules.giftKey, interval()}; }
};

// The screen on which a box shakes, opens and counts its coins.
class RunnerGiftShow : public Component {
public:
    virtual Runner& runner() const = 0;

    Ref<Object> animatedGiftBox;  // may be missing
    Ref<Object> reward;           // takes its place once it has opened; else the box stays
    Ref<Object> congratsText;     // shown at the end
    Ref<Object> sunburst;         // behind the coins then; may be missing
    Ref<Object> close;            // its button, once it can be closed
    Ref<Text> rewardText;
    bool isRewarding = false;

    void Reward(int coins);
    void Close();  // not before it is through

    void disabled() override;
    FIELDS(animatedGiftBox, reward, congratsText, sunburst, close, rewardText, Reward, Close)

private:
    Routine show();
    void pay();

    int owed = 0;
};

FIELDS_IN_SOURCE(RunnerGift)
FIELDS_IN_SOURCE(RunnerGiftShow)
