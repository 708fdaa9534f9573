// The star collection: signing in, tasks and the wheel. A claim's keys name the very day or draw that was
// shown, so one that is sent twice pays once.
#include <algorithm>
#include <random>

#include "server/features/rewards/progress.h"
#include "server/features/training/trainee.h"

namespace server::rewards {
namespace {

constexpr int daysAWeek = 7;
constexpr char claimedAlready[] = "已经领取过啦", unknownTask[] = "没有这个任务";

// draws is what is left to use and drawn is how many were used. drawn only rises, as it numbers
// the next draw and decides its sector.
struct Wheel {
    int draws = 1;  // the first one is a present
    int drawn = 0;
    STORED(Wheel, draws, drawn)
};

// The numbers go to the app as rewardStatus.
enum Status { unmet, ready, claimed };

// One line of a panel.
struct Offer {
    // A claim has to match both. The ruleId tells apart what the taskId does not, such as the day
    // of a sign-in or the scene of a new game.
    std::string taskId, ruleId;
    std::string text, reason;  // on the panel; in the star records
    Json prize;                // has "stars" or "draws"
    Status status = unmet;
    std::string deed;  // is noted when it is claimed
    std::string name = {}, cover = {};
};
using Offers = std::vector<Offer>;

const Json& settings(Call& call) { return call.data("tasks"); }

// A prize may have either field; the one that is missing counts as 0.
void pay(Account& account, const Json& prize, const std::string& reason) {
    account.earn(prize.value("stars", 0), "任务", reason);
    account.state<Wheel>().draws += prize.value("draws", 0);
}

// ---- What is on offer

Offers signIns(Call& call) {
    Offers week;
    Day day = mondayOf(call.today);
    for (const Json& rule : settings(call).at("signIn")) {
        // A sign-in is noted on the day it is made, so each day is asked for its own note. A day
        // that was missed is unmet, just like one still to come.
        Status status = call.account().count("signIn", day, day) ? claimed
                        : day == call.today                      ? ready
                                                                 : unmet;
        // The day's number becomes the ruleId and then moves on to the next rule, so the status
        // has to be worked out before this.
        week.push_back(
            {"signIn", std::to_string(day++), rule.at("text"), "每日签到", rule, status, "signIn"});
    }
    return week;
}

Offer offerOf(Call& call, const Json& task) {
    const Account& account = call.account();
    std::string period = task.value("each", ""), id = task.at("id"), deed = "claimed." + id;
    // The period starts today, on this week's Monday or, for a task without "each", at the first
    // day there is.
    Day from = period == "day" ? call.today : period == "week" ? mondayOf(call.today) : firstDay;
    Day to = period.empty() ? lastDay : call.today;  // the clock may have been ahead
    // Progress is cut off at the goal, so that the comparison below can use equality: 5 trainings
    // for a goal of 3 count as 3.
    int goal = task.at("goal"), reached = std::min(goal, progressOf(account, task, from, to));
    // The claim is looked for within the period only, which is what makes a daily or weekly task
    // come again.
    Status status = account.count(deed, from, to) ? claimed : reached == goal ? ready : unmet;

    std::string reason = task.at("text"), text = reason;
    if (status == unmet && goal > 1)
        text += " (" + std::to_string(reached) + "/" + std::to_string(goal) + ")";
    // The ruleId is the first day of the period, so yesterday's keys for a daily task match no
    // offer today.
    return {"task:" + id, std::to_string(from), text, reason, task, status, deed};
}

// What can be claimed stands first, what was claimed last.
Offers inOrder(Offers offers) {
    // The keys become -1 for ready, 0 for unmet and 2 for claimed; left at its own 1, ready would
    // stand behind unmet. The sort is stable, so equals keep the order of the data.
    std::ranges::stable_sort(offers, {},
                             [](const Offer& one) { return one.status == ready ? -1 : one.status; });
    return offers;
}

Offers offersOf(Call& call, const Json& tasks) {
    Offers offers;
    for (const Json& task : tasks) offers.push_back(offerOf(call, task));
    return inOrder(std::move(offers));
}

Offers ofTabs(Call& call, const char* panel) {
    Offers all;
    for (const Json& tab : settings(call).at(panel))
        std::ranges::move(offersOf(call, tab.at("tasks")), std::back_inserter(all));
    return all;
}

// Games that the child first played to their end within the last week, and those of today that are still new.
Offers newCourses(Call& call) {
    training::Trainee child(call);
    Offers offers;
    // Both loops share this set, so a game is offered at most once and one already played is not
    // shown as new.
    std::set<std::string> seen;
    auto offer = [&](const std::string& scene, Status status) {
        const training::Game* game = child.games.find(scene);
        // Scenes that are no longer among the games are passed over, and so is the relaxation.
        if (!game || game == child.games.relaxation()) return;
        std::string deed = "claimed.new." + scene;
        // The claim is looked for over all days, so the prize for a game is paid once and not once
        // a week.
        offers.push_back({"newCourse", scene, game->kind->name, "新课体验：" + game->name,
                          settings(call).at("newCourse"), child.account.count(deed) ? claimed : status, deed,
                          game->name, child.picture("cover", *game)});
    };
    // The insertion must stand before the test of the day: it marks games first played long ago as
    // seen, so a later training does not make them new. This needs the trainings oldest first. On
    // day 20, first days from 14 on count.
    for (const Training& one : child.account.trainings())
        if (seen.insert(one.game).second && one.day > call.today - daysAWeek) offer(one.game, ready);
    for (const training::Course& course : child.today().courses)
        if (seen.insert(course.game).second) offer(course.game, unmet);
    return inOrder(std::move(offers));
}

Offers forBuying(Call& call) { return offersOf(call, settings(call).at("courseBuying")); }
Offers forDraws(Call& call) { return offersOf(call, settings(call).at("luckDraw")); }

// It depends on the child and the number of the draw alone: asking again brings no better one.
int nextSector(Call& call) {
    // The key stays the same until claimDraw raises drawn, so the sector that luckDraw announces
    // is the one that gets paid.
    std::string key = call.account().uid + "/" + std::to_string(call.account().state<Wheel>().drawn);
    std::seed_seq seed(key.begin(), key.end());
    std::vector<double> chances;
    for (const Json& sector : settings(call).at("wheel")) chances.push_back(sector.at("chance"));
    std::mt19937 random(seed);
    // The chances are weights and need not add up to 1: weights of 1 and 3 come up in a quarter
    // and three quarters of the draws.
    return std::discrete_distribution<int>(chances.begin(), chances.end())(random);
}

// ---- Answers

bool anyReady(const Offers& offers) {
    return std::ranges::any_of(offers, [](const Offer& one) { return one.status == ready; });
}

Json listed(const Offers& offers) {
    Json list = Json::array();
    for (const Offer& one : offers) {
        // A prize that has both shows its stars only; one that has neither makes the lookup below
        // throw.
        bool stars = one.prize.contains("stars");
        list.push_back({{"taskId", one.taskId},
                        {"ruleId", one.ruleId},
                        {"name", one.name},
                        {"coverImg", one.cover},
                        {"ruleDesc", one.text},
                        {"rewardType", stars ? "积分" : "抽奖次数"},
                        {"rewardCount", one.prize.at(stars ? "stars" : "draws")},
                        {"rewardStatus", one.status}});
    }
    return list;
}

// The audio is found by the group's name. A group that is not in the settings leaves the fields
// without one.
Json panel(Call& call, const char* group, Json fields) {
    for (const Json& one : settings(call).at("groups"))
        if (one.at("name") == group) fields["audio"] = one.at("audio");
    return fields;
}

// group is the name in the list of groups, name the key under which the settings keep the tabs.
Json tabs(Call& call, const char* group, const char* name) {
    Json list = Json::array();
    for (const Json& tab : settings(call).at(name)) {
        Offers offers = offersOf(call, tab.at("tasks"));
        list.push_back({{"name", tab.at("name")}, {"sign", anyReady(offers)}, {"trains", listed(offers)}});
    }
    return panel(call, group, {{"type", list}});
}

Json allTask(Call& call) {
    // Each group in the settings needs an entry here, since the lookup below throws for a name
    // that is missing. A wheel with draws left counts as waiting too.
    const std::map<std::string, bool> waiting = {
        {"daily_check_in", anyReady(signIns(call))},
        {"daily_training", anyReady(ofTabs(call, "dailyTraining"))},
        {"regular_tasks", anyReady(ofTabs(call, "regularTasks"))},
        {"course_buying", anyReady(forBuying(call))},
        {"new_course_trial", anyReady(newCourses(call))},
        {"lucky_draw", call.account().state<Wheel>().draws > 0 || anyReady(forDraws(call))}};
    Json groups = settings(call).at("groups");
    for (Json& group : groups) {
        // The audio belongs to the opened panel, where panel adds it.
        group.erase("audio");
        group["taskId"] = group.at("name");
        group["sign"] = waiting.at(group.at("name"));
    }
    return {{"points", std::to_string(call.account().stars())}, {"tasks", groups}};
}

Json dailyCheckIn(Call& call) { return panel(call, "daily_check_in", {{"weekDays", listed(signIns(call))}}); }
Json dailyTraining(Call& call) { return tabs(call, "daily_training", "dailyTraining"); }
Json regularTasks(Call& call) { return tabs(call, "regular_tasks", "regularTasks"); }
Json newCourse(Call& call) { return panel(call, "new_course_trial", {{"list", listed(newCourses(call))}}); }

Json courseBuying(Call& call) {
    return panel(call, "course_buying",
                 {{"totalAmount", call.account().count("yuanPaid")}, {"trains", listed(forBuying(call))}});
}

Json luckDraw(Call& call) {
    const Json& sectors = settings(call).at("wheel");
    const Wheel& wheel = call.account().state<Wheel>();
    int sector = nextSector(call);
    // The sector is sent as the angle at which it begins: sector 2 of 8 is 360 * 2 / 8 = 90. The
    // ruleId is the number of the coming draw, which claimDraw checks.
    return panel(call, "lucky_draw",
                 {{"luckDrawCount", wheel.draws},
                  {"taskId", "draw"},
                  {"ruleId", std::to_string(wheel.drawn + 1)},
                  {"ruleDesc", sectors[sector].at("text")},
                  {"select", 360.0 * sector / double(sectors.size())},
                  {"taskList", listed(forDraws(call))}});
}

// ---- Claims

Json take(Call& call, const Offers& offers) {
    auto offer = std::ranges::find_if(offers, [&](const Offer& one) {
        return one.taskId == call.text("taskId") && one.ruleId == call.text("ruleId");
    });
    if (offer == offers.end()) refuse("没有这个任务，或者它已经过期啦");
    if (offer->status == claimed) refuse(claimedAlready);
    if (offer->status == unmet) refuse("现在还不能领取哦");
    // This note is what turns the offer to claimed when it is next built, so the same keys are
    // then refused.
    call.account().note(offer->deed);
    pay(call.account(), offer->prize, offer->reason);
    return nullptr;
}

Json claimSignIn(Call& call) { return take(call, signIns(call)); }
Json claimNewCourse(Call& call) { return take(call, newCourses(call)); }

// The tasks of all four panels share one kind of claim, so they are searched together.
Json claimTask(Call& call) {
    Offers all;
    for (const Offers& some :
         {ofTabs(call, "dailyTraining"), ofTabs(call, "regularTasks"), forBuying(call), forDraws(call)})
        all.insert(all.end(), some.begin(), some.end());
    return take(call, all);
}

Json claimDraw(Call& call) {
    Wheel& wheel = call.account().state<Wheel>();
    int number = call.integer("ruleId");
    // Only the next draw can be claimed. With 3 drawn, 4 goes on, 1 to 3 were claimed already, and
    // 0 or 5 are unknown.
    if (number != wheel.drawn + 1)
        refuse(number >= 1 && number <= wheel.drawn ? claimedAlready : unknownTask);
    if (wheel.draws < 1) refuse("抽奖次数已经用完啦");
    // The prize must be paid before drawn goes up, or nextSector would pick another sector than
    // the one announced. A prize of one draw raises draws first, so the decrease below leaves the
    // count as it was.
    pay(call.account(), settings(call).at("wheel")[nextSector(call)], "幸运大转盘");
    wheel.draws--;
    wheel.drawn++;
    return nullptr;
}

const Path paths[] = {
    {"/appUser/allTask", allTask},
    {"/appUser/dailyCheckIn", dailyCheckIn},
    {"/appUser/dailyTraining", dailyTraining},
    {"/appUser/regularTasks", regularTasks},
    {"/appUser/courseBuying", courseBuying},
    {"/appUser/newCourse", newCourse},
    {"/appUser/luckDraw", luckDraw},
};
const Claim claims[] = {
    {"signIn", claimSignIn}, {"task", claimTask}, {"newCourse", claimNewCourse}, {"draw", claimDraw}};

}  // namespace
}  // namespace server::rewards
