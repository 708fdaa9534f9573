// Visits and greetings, between the accounts of this server and the made-up neighbours who keep a lone child
// company.
#include <algorithm>

#include "server/features/pet_park/park.h"

namespace server::pet_park {
namespace {

constexpr std::size_t greetingsKept = 4;  // no more can be read while the ticker runs once
// Once this many hearts lie in the park, letNeighbourDropBy leaves no more.
constexpr std::size_t heartsShown = 6;

struct Host {
    std::string uid, name, skin;
    int rank = 1;
};

// Other accounts first.
std::vector<Host> hosts(Call& call) {
    std::vector<Host> all;
    for (Account* other : call.everybody()) {
        if (other->uid == call.account().uid) continue;
        // Each host is shown with the skin and rank of its own park and not with those of the
        // caller.
        const PetPark& park = other->state<PetPark>();
        all.push_back({other->uid, other->state<Profile>().nickName, park.skin, rankOf(call, park)});
    }
    // The neighbours stand after the accounts, so a child whose account is the only one still has
    // somebody to visit, as long as the data lists at least one.
    for (const Json& one : call.data("pet").at("neighbours"))
        all.push_back({one.at("uid"), one.at("name"), one.at("skin"), one.at("rank")});
    return all;
}

// The newest greeting goes to the front, so the one dropped from the back is the oldest. One comes
// in and at most one goes out, which keeps the list at greetingsKept or fewer.
void leaveGreeting(PetPark& park, Greeting greeting) {
    park.greetings.insert(park.greetings.begin(), std::move(greeting));
    if (park.greetings.size() > greetingsKept) park.greetings.pop_back();
}

// The park of today's visit; none for a neighbour's.
PetPark* visitedPark(Call& call, const std::string& uid) {
    // The stored host outlives its day, so the uid alone proves nothing: a visit must also have
    // been counted today.
    if (!call.account().countToday("pet.visit") || parkOf(call).host != uid) refuse("先去它家串门吧");
    Account* host = call.accountOf(uid);
    return host ? &host->state<PetPark>() : nullptr;
}

// The deed is noted before it is counted, so the first call of a day sees 1 and a second one sees
// 2.
bool firstTimeToday(Account& account, const std::string& deed) {
    account.note(deed);
    return account.countToday(deed) == 1;
}

Json helloContentCallOnId(Call& call) {
    requireTraining(call);
    const auto all = hosts(call);
    // The number of visits so far walks through the hosts in turn: with 3 hosts and 4 earlier
    // visits, 4 % 3 picks index 1. The count is read before daily is called, and host refers into
    // all, which must therefore outlive it.
    const Host& host = all[call.account().count("pet.visit") % all.size()];
    call.account().daily("pet.visit", timesADay, "今天已经串过门啦，明天再来吧");
    // visitedPark compares later deeds with this uid, so they reach only the host of the latest
    // visit.
    parkOf(call).host = host.uid;
    leaveHeart(call, parkOf(call), "visit");
    const Json& greetings = call.data("pet").at("greetings");
    // letNeighbourDropBy uses today without the 1. With 4 greetings on day 7 it takes index 3 and
    // this takes 0; the two meet only if the list has a single entry.
    const std::size_t greeting = (call.today + 1) % greetings.size();  // not the one that the neighbour left
    return {{"byCallUid", host.uid},
            {"sayHelloContentId", std::to_string(greeting)},
            {"sayHelloContent", greetings[greeting]},
            {"byCallPhone", ""},
            {"byCallNickName", host.name},
            {"byCallName", host.name},
            {"byCallRank", std::to_string(host.rank)},
            {"petSkinItemList", poses(call, host.skin)},
            {"bgSkinItemList", scenery(call, host.skin)},
            {"bgSkin", {{"timeType", timeOfDay(call)}}}};
}

// As often as the child likes; the host gets one heart for each kind.
Json goOtherUidInteract(Call& call) {
    const std::string type = askedDeed(call);
    PetPark* park = visitedPark(call, call.text("byCallOnUid"));
    // firstTimeToday stands first so that the deed is noted even when there is no park. The key
    // holds the kind but not the host, so a kind done at a neighbour's leaves no heart elsewhere
    // that day.
    if (firstTimeToday(call.account(), "pet.guest." + type) && park) leaveHeart(call, *park, "guest");
    return nullptr;
}

Json sayHello(Call& call) {
    PetPark* park = visitedPark(call, call.text("byCallUid"));
    const Json& greetings = call.data("pet").at("greetings");
    for (std::size_t i = 0; i < greetings.size(); ++i) {
        // The id is compared as text, so something like "01" or an empty id matches no greeting
        // and ends in the refusal below.
        if (std::to_string(i) != call.text("sayHelloContentId")) continue;
        Account& guest = call.account();
        // A second greeting on the same day is answered like the first but is not left in the
        // park.
        if (firstTimeToday(guest, "pet.greet") && park)
            leaveGreeting(*park, {guest.uid, guest.state<Profile>().nickName, greetings[i], call.now});
        return nullptr;
    }
    refuse("没有这句招呼");
}

// The ids are positions in this answer, counted from 0 with the newest greeting first, so they
// shift when another greeting arrives.
Json sayHelloList(Call& call) {
    Json list = Json::array();
    for (const Greeting& greeting : parkOf(call).greetings)
        list.push_back({{"id", std::to_string(list.size())},
                        {"createTime", timeText(greeting.time)},
                        {"sayHelloUidId", greeting.uid},
                        {"sayHelloUidName", greeting.name},
                        {"bySayHelloUidId", call.account().uid},
                        {"helloContent", greeting.text}});
    return {{"list", list}};
}

const Path paths[] = {
    {"/appUser/helloContentCallOnId", helloContentCallOnId},
    {"/appUser/goOtherUidInteract", goOtherUidInteract},
    {"/appUser/sayHello", sayHello},
    {"/appUser/sayHelloList", sayHelloList},
};

}  // namespace

// At most one neighbour comes a day, however often this is called, because the deed is noted
// before anything is left.
void letNeighbourDropBy(Call& call) {
    if (call.account().countToday("pet.neighbour")) return;
    call.account().note("pet.neighbour");
    const Json &neighbours = call.data("pet").at("neighbours"), &greetings = call.data("pet").at("greetings");
    // The day number picks both neighbour and greeting, so every account gets the same pair on a
    // day. With 5 neighbours and 3 greetings, day 7 gives indexes 2 and 1.
    const Json& neighbour = neighbours[call.today % neighbours.size()];
    PetPark& park = parkOf(call);
    leaveGreeting(park, {neighbour.at("uid"), neighbour.at("name"), greetings[call.today % greetings.size()],
                         call.now});
    if (park.hearts.size() < heartsShown) leaveHeart(call, park, "guest");
}

}  // namespace server::pet_park
