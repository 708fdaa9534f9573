// The pages for parents that show what was trained. Those without numbers are plain files in data/.
#include <algorithm>
#include <map>

#include "server/features/training/course.h"

namespace server {
namespace {

constexpr int daysShown = 7;
constexpr std::size_t coursesShown = 10;

int minutes(int seconds) { return (seconds + 30) / 60; }

// What the script in data/report.js draws: the last days, and the time for each kind of training.
Json summary(const std::vector<Training>& ended, const std::vector<Training>& open, Day today) {
    std::map<Day, int> byDay;
    std::map<std::string, int> byKind;  // seconds
    int all = 0;
    auto add = [&](const std::vector<Training>& trainings) {
        for (const Training& one : trainings) {
            int& seconds = byKind[one.module];
            // What the rounded sum grows by, so that all sums on the page agree.
            const int time = minutes(seconds + one.seconds) - minutes(seconds);
            seconds += one.seconds;
            byDay[one.day] += time;
            all += time;
        }
    };
    add(ended);
    Json report = {{"days", byDay.size()}, {"courses", ended.size()}};
    add(open);
    report["minutes"] = all;
    for (Day day = today - daysShown + 1; day <= today; day++)
        report["week"].push_back({day == today ? "今天" : timeText(startOf(day), "%m/%d"), byDay[day]});
    report["kinds"] = Json::array();
    for (const auto& [kind, seconds] : byKind) report["kinds"].push_back({kind, minutes(seconds)});
    return report;
}

// The app names the child by the id alone, so the page tells nothing that would identify the family.
std::string parents(Call& call) {
    Account* account = call.accountOf(call.text("appUid"));
    std::vector<Training> trainings, open;
    if (account) trainings = account->trainings(), open = training::leftOpen(call, *account);
    Json report = summary(trainings, open, call.today);
    report["streak"] = account ? account->streak("training") : 0;
    report["stars"] = account ? account->stars() : 0;
    Json& latest = report["latest"] = Json::array();
    for (auto one = trainings.rbegin(); one != trainings.rend() && latest.size() < coursesShown; ++one)
        latest.push_back({one->name, timeText(one->time, "%m/%d %H:%M"), minutes(one->seconds)});
    std::string title = account ? account->state<Profile>().nickName + "的训练报告" : "没有找到这个账号";
    return call.page("parents", {{"title", title}, {"report", report.dump()}});
}

std::string dashboard(Call& call) {
    std::vector<Training> all, open;
    std::vector<Account*> children = call.everybody();
    for (Account* account : children) {
        std::ranges::move(account->trainings(), std::back_inserter(all));
        std::ranges::move(training::leftOpen(call, *account), std::back_inserter(open));
    }
    Json report = summary(all, open, call.today);
    report["children"] = children.size();
    return call.page("dashboard", {{"report", report.dump()}});
}

std::string style(Call& call) { return call.file("parents.css"); }
std::string script(Call& call) { return call.file("report.js"); }

const Page pages[] = {
    {"/parents", parents},
    {"/dashboard", dashboard},
    {"/parents.css", style, "text/css; charset=utf-8"},
    {"/report.js", script, "text/javascript; charset=utf-8"},
};

}  // namespace
}  // namespace server
