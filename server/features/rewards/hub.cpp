// The task hub: the balance, and where the stars came from and went.
#include "server/api/feature.h"

namespace server::rewards {
namespace {

constexpr int firstYear = 2000, lastYear = 2999;

Json hub(Call& call) {
    Json result = call.data("tasks").at("hub");
    result["pointsCount"] = std::to_string(call.loggedIn() ? call.account().stars() : 0);
    result["beckonImg"] = call.data("home").at("beckonImg");
    return result;
}

Json starRecords(Call& call) {
    int year = call.integer("year"), month = call.integer("month");
    // The range is checked before any Date is built from the numbers.
    if (year < firstYear || year > lastYear || month < 1 || month > 12) refuse("没有这个月份", malformed);

    // These tabs are sent in this order even when they are empty; a kind not listed here gets a
    // tab of its own at the end.
    std::vector<std::string> kinds = {"全部", "训练", "任务", "兑换"};
    std::map<std::string, Json::array_t> rows;
    // The last day is the one before the first of the next month. For December this passes month
    // 13, which counts on dayOf carrying it over into January.
    for (const StarRecord& record :
         call.account().starRecords(dayOf(Date{year, month, 1}), dayOf(Date{year, month + 1, 1}) - 1)) {
        Json row = {{"rewardTime", timeText(record.time, "%m-%d %H:%M")},
                    {"ruleDesc", record.reason},
                    {"rewardCount", record.count}};
        if (std::ranges::find(kinds, record.kind) == kinds.end()) kinds.push_back(record.kind);
        // Each record stands in two tabs, the first one, which gathers all kinds, and that of its
        // own kind.
        rows[kinds[0]].push_back(row);
        rows[record.kind].push_back(row);
    }
    Json tabs = Json::array();
    // Indexing rows gives a kind without records an empty array, so the app gets [] and not null.
    for (const std::string& kind : kinds) tabs.push_back({{"name", kind}, {"trains", rows[kind]}});
    return {{"type", tabs}};
}

const Path paths[] = {
    {"/appUser/petMarketHome", hub, Path::guestsToo},
    {"/appUser/starRecords", starRecords},
};

}  // namespace
}  // namespace server::rewards
