// Medals are earned by training or bought with stars. One of them may be worn.
#include <algorithm>
#include <set>

#include "server/features/rewards/progress.h"

namespace server::rewards {
namespace {

// Only bought medals are stored. Earned ones are worked out anew from the account's progress each
// time, and worn is empty when no medal is worn.
struct Medals {
    std::set<std::string> bought;
    std::string worn;
    STORED(Medals, bought, worn)
};

// The numbers go to the app as statusReturn, from tooDear as 1 to forGuest as 7, so a new state in
// the middle would shift those after it.
enum State { tooDear = 1, forSale, owned, worn, needsDays, needsDeeds, forGuest };

std::string pictureOf(Call& call, const std::string& id, const char* ending) {
    return call.content("/Texture/Medal/Medal" + id + ending);
}

const Json& medalOf(Call& call, const std::string& id) {
    for (const Json& category : call.data("medals"))
        for (const Json& medal : category.at("list"))
            if (medal.at("id") == id) return medal;
    refuse("没有这枚勋章");
}

int percentOf(const Account& account, const Json& medal) {
    // The division rounds down, so 100 is reached only when the goal is: 2 days of 3 give 200 / 3
    // = 66. Going past the goal stays at 100.
    return std::min(100, 100 * progressOf(account, medal) / medal.at("goal").get<int>());
}

// The order of the tests matters. A worn medal is also an owned one, and a bought medal still has
// its price, so both must be recognised before the price is looked at.
State stateOf(Account& account, const Json& medal) {
    const Medals& medals = account.state<Medals>();
    std::string id = medal.at("id");
    if (medals.worn == id) return worn;
    if (medals.bought.contains(id)) return owned;
    // A medal with a price never gets as far as the progress below; it can only be bought.
    if (medal.contains("stars")) return account.stars() >= medal.at("stars") ? forSale : tooDear;
    if (percentOf(account, medal) == 100) return owned;
    return medal.at("measure") == "days" ? needsDays : needsDeeds;
}

Json card(Call& call, const Json& medal) {
    // The state of a guest is settled without touching an account, and since forGuest is not under
    // way, percentOf is not called for one either.
    State state = call.loggedIn() ? stateOf(call.account(), medal) : forGuest;
    bool underWay = state == needsDays || state == needsDeeds;
    std::string id = medal.at("id");
    return {{"id", id},
            {"qexStarMedalId", id},
            {"taskId", "medal"},
            {"litImg", pictureOf(call, id, ".png")},
            {"notLitImg", pictureOf(call, id, "Unlit.png")},
            {"animation", pictureOf(call, id, ".gif")},
            {"light", state == owned || state == worn},
            {"statusReturn", state},
            {"redeemConsumptionStar", medal.value("stars", 0)},
            {"process", underWay},
            {"redeemableProbability", underWay ? percentOf(call.account(), medal) : 0}};
}

Json list(Call& call) {
    // This copy of the catalogue is turned into cards in place, which keeps its categories and
    // their order.
    Json categories = call.data("medals");
    for (Json& category : categories)
        for (Json& medal : category.at("list")) medal = card(call, medal);
    return {{"point", call.loggedIn() ? call.account().stars() : 0}, {"medalList", categories}};
}

Json buy(Call& call) {
    std::string id = call.text("ruleId");
    const Json& medal = medalOf(call, id);
    if (!medal.contains("stars")) refuse("这枚勋章要靠训练获得哦");
    // The insertion doubles as the test for a second purchase. It happens before spend, so a
    // refusal there relies on the caller to discard the changed state; the medal test checks that
    // this holds.
    if (!call.account().state<Medals>().bought.insert(id).second) refuse("已经有这枚勋章啦");
    call.account().spend(medal.at("stars"), "兑换", "兑换勋章：" + medal.at("name").get<std::string>());
    call.account().note("medal.bought");
    return nullptr;
}

Json wear(Call& call) {
    std::string id = call.text("qexStarMedalId"), type = call.text("wearMedalType");
    if (type != "0" && type != "1") refuse("参数不正确：wearMedalType", malformed);
    // medalOf refuses an unknown id before its state is asked for, so nothing but the id of a real
    // medal can end up in worn.
    State state = stateOf(call.account(), medalOf(call, id));
    if (state != owned && state != worn) refuse("还没有得到这枚勋章哦");
    Medals& medals = call.account().state<Medals>();
    // Putting one on replaces the medal worn before. Taking off one that is owned but not worn
    // changes nothing: with Rabbit on, "0" for Days1 leaves Rabbit in place.
    if (type == "1") medals.worn = id;
    else if (state == worn) medals.worn.clear();
    return nullptr;
}

// This adds to the answer of homeNew. For a guest or a child without a worn medal the answer stays
// as it was.
void addWornMedal(Call& call, Json& home) {
    if (!call.loggedIn()) return;
    const std::string& id = call.account().state<Medals>().worn;
    if (id.empty()) return;
    home.update({{"isWearMedal", true},
                 {"wearMedal", pictureOf(call, id, ".png")},
                 {"wearMedalAnimation", pictureOf(call, id, ".gif")}});
}

const Path paths[] = {
    {"/appUser/activityStarMedalListGuest", list, Path::guestsToo},
    {"/appUser/wearMedal", wear},
};
// Claims with the taskId "medal" that card hands out come here, with the medal's id as ruleId.
const Claim buying("medal", buy);
const Addition atHome("/appUser/homeNew", addWornMedal);

}  // namespace
}  // namespace server::rewards
