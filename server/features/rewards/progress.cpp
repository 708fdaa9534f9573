/*
 * Turns an account's history into one number that can be held against a goal. progressOf reads the
 * goal's "measure" and takes one of two ways: a goal with a "deed" is counted from the noted
 * deeds, the others from the finished trainings. Both look only at the days from the first to the
 * last given, both included. A measure that neither way knows throws, so a slip in the data shows
 * itself instead of counting as 0.
 */
#include "server/features/rewards/progress.h"

#include <algorithm>
#include <set>
#include <stdexcept>

namespace server::rewards {
namespace {

constexpr int gradeA = 1;

// The longest one ever counts, so that a missed day takes nothing away that was earned.
int longestRun(const std::vector<Day>& days) {
    int longest = 0, run = 0;
    for (std::size_t i = 0; i < days.size(); i++) {
        // The days must be ascending and without repeats. Days 3, 4 and 6 give runs of 1, 2 and 1,
        // so the longest is 2.
        run = i > 0 && days[i] == days[i - 1] + 1 ? run + 1 : 1;
        longest = std::max(longest, run);
    }
    return longest;
}

int ofDeed(const Account& account, const std::string& measure, const std::string& deed, Day from, Day to) {
    if (measure == "times") return account.count(deed, from, to);
    std::vector<Day> days = account.daysWith(deed);
    // Days outside the period go before the run is measured, so a run that began earlier counts
    // only with its part inside.
    std::erase_if(days, [&](Day day) { return day < from || day > to; });
    if (measure == "days") return int(days.size());
    if (measure == "run") return longestRun(days);
    throw std::runtime_error("no such measure of a deed: " + measure);
}

int ofTrainings(const std::vector<Training>& trainings, const std::string& measure) {
    int seconds = 0, best = 0;
    std::set<std::string> games;
    for (const Training& one : trainings) {
        seconds += one.seconds;
        best += one.grade == gradeA;
        games.insert(one.game);
    }
    // The seconds are summed before the division, so two trainings of 90 seconds make 3 minutes
    // and not 2.
    if (measure == "minutes") return seconds / 60;
    if (measure == "gradeA") return best;
    if (measure == "games") return int(games.size());
    throw std::runtime_error("no such measure of training: " + measure);
}

}  // namespace

int progressOf(const Account& account, const Json& goal, Day from, Day to) {
    std::string measure = goal.at("measure");
    // The goal itself is returned, so such a goal counts as reached at once.
    if (measure == "none") return goal.at("goal");
    if (goal.contains("deed")) return ofDeed(account, measure, goal.at("deed"), from, to);
    return ofTrainings(account.trainings(from, to), measure);
}

}  // namespace server::rewards
