#include "games/sorting/arrow_rush/sign_in.h"

#include "engine/base/clock.h"
#include "engine/base/format.h"
#include "games/sorting/arrow_rush/helper.h"
#include "games/sorting/arrow_rush/user_data.h"

namespace sorting::arrow_rush {
namespace {
constexpr int signDays = 8;

std::string today() { return dateText("yyyy-MM-dd"); }
}  // namespace

void ArrowRushDailyRewardNode::SetUp(int id) {
    _id = id;
    dayText->text = formatText("第 {0} 天", id + 1);
    rewardText->text = toText(rewardAmount);
}

void ArrowRushDailyRewardNode::UpdateStatus(int currDay) {
    tickIcon->setOn(_id < currDay);
    if (_id <= currDay) getButton->setOn(_id == currDay);
}

void ArrowRushDailyRewardNode::collect() { object().getAbove<ArrowRushSignMenu>()->ButtonSign(*getButton); }

void ArrowRushSignMenu::created() {
    for (size_t i = 0; i < nodes.size(); i++) nodes[i]->SetUp(int(i));
    coinCollectHandler->SetCallBack([](float number, unsigned) { ArrowRushUserData::AddCoins(number); });
}

void ArrowRushSignMenu::showDays() {
    for (auto& node : nodes) node->UpdateStatus(GetConsecutiveDays());
}

void ArrowRushSignMenu::ButtonSign(const Object& button) {
    Ref<ArrowRushDailyRewardNode> node = button.getAbove<ArrowRushDailyRewardNode>();
    if (!node || IsTodaySameLastDay()) return;
    IncreaseConsecutiveDays();
    coinCollectHandler->AddObjs(node->rewardAmount, ArrowRushHelper::GetMidScreenPos(), Vec3(0));
    showDays();
}

int ArrowRushSignMenu::GetConsecutiveDays() { return std::max(LocalPrefs::GetInt(CONSECUTIVE_DAYS), 0); }

bool ArrowRushSignMenu::IsTodaySameLastDay() { return LocalPrefs::GetString(LAST_DAY) == today(); }

void ArrowRushSignMenu::IncreaseConsecutiveDays() {
    const int days = GetConsecutiveDays();
    LocalPrefs::SetInt(CONSECUTIVE_DAYS, days < signDays ? days + 1 : 1);
    LocalPrefs::SetString(LAST_DAY, today());
}

}  // namespace sorting::arrow_rush
