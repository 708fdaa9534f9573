#pragma once
// A present of coins on each of the first eight days that a child comes, in a row or not.
#include "games/sorting/arrow_rush/coins.h"

namespace sorting::arrow_rush {

class ArrowRushDailyRewardNode : public Component {
public:
    int rewardAmount = 1;
    Ref<Text> dayText, rewardText;
    Ref<Object> getButton, tickIcon;

    void SetUp(int id);
    void UpdateStatus(int currDay);
    void collect();  // for its button
    FIELDS(rewardAmount, dayText, rewardText, getButton, tickIcon, collect)

private:
    int _id = 0;
};

class ArrowRushSignMenu : public Component {
public:
    static constexpr const char *CONSECUTIVE_DAYS = "ArrowRushsign_consecutive_days",
                                *LAST_DAY = "ArrowRushsign_last_day";

    std::vector<Ref<ArrowRushDailyRewardNode>> nodes;
    Ref<ArrowRushCollectCurrencyHandler> coinCollectHandler;

    void ButtonSign(const Object& button);
    static int GetConsecutiveDays();
    static bool IsTodaySameLastDay();
    static void IncreaseConsecutiveDays();

    void created() override;
    void enabled() override { showDays(); }
    FIELDS(nodes, coinCollectHandler)

private:
    void showDays();
};

}  // namespace sorting::arrow_rush
