#include "games/road_runners/road_kit/reward.h"

#include <chrono>

#include "core/state/local_prefs.h"
#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "games/road_runners/road_kit/road.h"

namespace road_runners {

namespace {
constexpr const char* timeForm = "yyyy:M:d:H:m:s";
constexpr double wholeDay = 24 * 60 * 60;

// On the clock on the wall, which knows no zones.
double secondsOf(const Calendar& at) {
    const std::chrono::sys_days day = std::chrono::year(at.year) / at.month / at.day;
    return double(day.time_since_epoch().count()) * wholeDay + at.hour * 3600 + at.minute * 60 + at.second +
           at.millisecond / 1000.0;
}

// How long ago the stored moment was; nothing where none can be read.
std::optional<double> secondsSince(const std::string& key) {
    const std::vector<std::string> parts = split(LocalPrefs::GetString(key), ":");
    if (parts.size() != 6) return {};
    int numbers[6];
    for (int i = 0; i < 6; i++) {
        const std::optional<int> number = parseInt(parts[i]);
        if (!number) return {};
        numbers[i] = *number;
    }
    const auto [year, month, day, hour, minute, second] = numbers;
    if (!(std::chrono::year(year) / month / day).ok()) return {};
    return secondsOf(localCalendar()) - secondsOf({year, month, day, hour, minute, second});
}

void storeNow(const std::string& key) { LocalPrefs::SetString(key, dateText(timeForm)); }

// One time and a count of days.
class InTurn : public DailyReward {
public:
    int day() const override { return ended() ? 0 : taken(); }
    bool claimed(int day) const override { return day < taken(); }

    double secondsLeft() override {
        const std::optional<double> since = secondsSince(timeKey);
        const double left = since ? std::clamp(wholeDay - std::floor(*since), 0.0, wholeDay) : 0;
        if (left >= 1) return left;
        if (ended()) {
            LocalPrefs::SetInt(countKey, 0);
            LocalPrefs::SetInt(endedKey, 0);
        }
        return 0;
    }

protected:
    void take() override {
        storeNow(timeKey);
        LocalPrefs::SetInt(countKey, taken() + 1);
        if (ended()) LocalPrefs::SetInt(endedKey, 1);
    }

private:
    static constexpr const char* timeKey = "KESTROVA_SAVED_DAY_TIME_OF_LATEST_REWARD";
    static constexpr const char* countKey = "KESTROVA_SAVED_DAILY_REWARD_CONFIGURATION_INDEX";
    static constexpr const char* endedKey = "KESTROVA_IS_CLAIMED_LAST_REWARD";

    static int days() { return int(road().own.rewards.size()); }
    static int taken() { return std::clamp(LocalPrefs::GetInt(countKey), 0, days()); }
    static bool ended() { return days() > 0 && taken() == days(); }  // some games have no rewards
};

// A flag and a time for each day. The time is that of the day before.
class EachDay : public DailyReward {
public:
    int day() const override {
        for (int day = 0; day < days(); day++)
            if (!claimed(day)) return day;
        return 0;
    }
    bool claimed(int day) const override { return LocalPrefs::GetInt(name("CLAIMED_", day)) == 1; }

    double secondsLeft() override {
        const int next = day();
        if (next == 0) return 0;
        const std::optional<double> since = secondsSince(name("TIME_", next));
        return since ? std::clamp(wholeDay - *since, 0.0, wholeDay) : 0;
    }

protected:
    void take() override {
        const int now = day();
        LocalPrefs::SetInt(name("CLAIMED_", now), 1);
        if (now + 1 == days())
            for (int day = 0; day < days(); day++) LocalPrefs::SetInt(name("CLAIMED_", day), 0);
        storeNow(name("TIME_", (now + 1) % days()));
    }

private:
    static std::string name(const char* what, int day) { return what + formatText("DAY_{0}", day + 1); }
    static int days() { return int(road().own.rewards.size()); }
};
}  // namespace

DailyReward& dailyReward() {
    static InTurn inTurn;
    static EachDay eachDay;
    if (road().own.eachDayWaits) return eachDay;
    return inTurn;
}

void DailyReward::claim() {
    if (secondsLeft() > 0) return;
    road().addCoins(coins());
    take();
}

int DailyReward::coins() const { return road().own.rewards.at(day()); }

std::string SecondsToTimeFormat(double seconds) {
    const int whole = int(seconds);
    return formatText("{0}:{1}:{2}", whole / 3600, whole % 3600 / 60,
                      int(std::nearbyint(std::fmod(seconds, 60))));
}

// ---- The page

void DailyRewardItemController::OnSetup(int number, int coins) {
    day = number;
    rewardDayTxt->text = formatText("第 {0} 天", day + 1);
    rewardedCoinTxt->text = std::to_string(coins);
}

void DailyRewardItemController::HandleClaimedPanel() {
    claimedPanel->setOn(dailyReward().claimed(day));
    if (next) next->setOn(dailyReward().day() == day && !dailyReward().claimed(day));
}

void DailyRewardViewController::created() {
    const std::vector<int>& rewards = road().own.rewards;
    for (size_t i = 0; i < rewards.size(); i++) {
        items.push_back(copy(dailyRewardItemControllerTemplate, dailyrewardItemsPanelTrans));
        items.back()->OnSetup(int(i), rewards[i]);
    }
}

void DailyRewardViewController::enabled() {
    fadeIn(object());
    UpdateClaimedPanelOfAllItems();
}

void DailyRewardViewController::frame() {
    const double left = dailyReward().secondsLeft();
    const bool due = left <= 0;
    if (due && !claimButtonTrans->on()) UpdateClaimedPanelOfAllItems();  // a new pass may have begun
    claimButtonTrans->setOn(due);
    nextRewardTimeText->object().setOn(!due);
    nextRewardTimeText->text = SecondsToTimeFormat(left);
}

void DailyRewardViewController::OnClickClaimButton() {
    dailyReward().claim();
    UpdateClaimedPanelOfAllItems();
}

void DailyRewardViewController::UpdateClaimedPanelOfAllItems() {
    for (auto& item : items) item->HandleClaimedPanel();
    rewardCoinText->text = std::to_string(dailyReward().coins());
}

}  // namespace road_runners
