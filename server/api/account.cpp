/*
 * Reads and changes one child's rows in the store: the star balance and its records, deeds counted
 * by day, and trainings kept as JSON. These are written at once, while the features' states wait
 * for save(), which must run after the request's work. A refusal is thrown, so the caller has to
 * drop the whole transaction to undo what was already written.
 */
#include "server/api/account.h"

#include <stdexcept>

#include "server/api/feature.h"
#include "server/api/store.h"

namespace server {

// The states take this->uid, since the parameter of that name has been moved from by then.
Account::Account(Store& store, Time now, std::string uid, std::string phone, Time joined)
    : uid(std::move(uid)),
      phone(std::move(phone)),
      joined(joined),
      store_(store),
      now_(now),
      states_(store, this->uid) {}

int Account::stars() const { return int(store_.number("SELECT stars FROM accounts WHERE uid = ?", {uid})); }

void Account::earn(int count, const std::string& kind, const std::string& reason) {
    if (count < 0) throw std::logic_error("earning less than nothing: " + reason);
    book(count, kind, reason);
}

void Account::spend(int count, const std::string& kind, const std::string& reason) {
    // A negative count is a programming error and no refusal, so Api::attempt() logs it and
    // answers with its general message.
    if (count < 0) throw std::logic_error("spending less than nothing: " + reason);
    if (count > stars()) refuse("星星不够啦，快去训练赚取吧");
    book(-count, kind, reason);
}

// Balance and record change together, with spending below 0. The values of the insert follow the
// order of the table's columns.
void Account::book(int count, const std::string& kind, const std::string& reason) {
    if (count == 0) return;
    store_.run("UPDATE accounts SET stars = stars + ? WHERE uid = ?", {count, uid});
    store_.run("INSERT INTO stars VALUES (?, ?, ?, ?, ?, ?)", {uid, dayOf(now_), now_, count, kind, reason});
}

std::vector<StarRecord> Account::starRecords(Day from, Day to) const {
    std::vector<StarRecord> records;
    // Sorted by rowid, because several records can share the same second.
    for (const Store::Row& row : store_.run("SELECT time, count, kind, reason FROM stars WHERE uid = ? AND "
                                            "day BETWEEN ? AND ? ORDER BY rowid DESC",
                                            {uid, from, to}))
        records.push_back({row.number(0), int(row.number(1)), row.text(2), row.text(3)});
    return records;
}

void Account::note(const std::string& deed, int times) {
    store_.run(
        "INSERT INTO deeds VALUES (?, ?, ?, ?) ON CONFLICT DO UPDATE SET times = times + excluded.times",
        {uid, deed, dayOf(now_), times});
}

int Account::count(const std::string& deed, Day from, Day to) const {
    return int(
        store_.number("SELECT sum(times) FROM deeds WHERE uid = ? AND name = ? AND day BETWEEN ? AND ?",
                      {uid, deed, from, to}));
}

std::vector<Day> Account::daysWith(const std::string& deed) const {
    std::vector<Day> days;
    for (const Store::Row& row :
         store_.run("SELECT day FROM deeds WHERE uid = ? AND name = ? ORDER BY day", {uid, deed}))
        days.push_back(Day(row.number(0)));
    return days;
}

// Counts back from the newest day. If today is day 100 without the deed, and it was done on 96, 98
// and 99, last is 99 and the streak 2: day 97 is missing. With no days it is 0.
int Account::streak(const std::string& deed) const {
    std::vector<Day> days = daysWith(deed);
    Day last = dayOf(now_) - (countToday(deed) ? 0 : 1);          // today isn't over yet
    std::erase_if(days, [last](Day day) { return day > last; });  // the clock may have been ahead
    int length = 0;
    for (auto day = days.rbegin(); day != days.rend() && *day == last - length; ++day) ++length;
    return length;
}

// Counts over all days, so a deed done long ago still refuses.
void Account::once(const std::string& deed, const std::string& refusal) {
    if (count(deed) > 0) refuse(refusal);
    note(deed);
}

void Account::daily(const std::string& deed, int limit, const std::string& refusal) {
    if (countToday(deed) >= limit) refuse(refusal);
    note(deed);
}

void Account::addTraining(Training training) {
    training.time = now_;
    training.day = dayOf(now_);
    store_.run("INSERT INTO trainings VALUES (?, ?, ?)", {uid, training.day, Json(training).dump()});
    note("training");
}

// Without such a training today the subquery gives NULL, which equals no rowid, and nothing
// changes.
void Account::amendTraining(const std::string& game, int score, int grade) {
    store_.run(
        "UPDATE trainings SET json = json_set(json, '$.score', ?, '$.grade', ?) WHERE rowid = "
        "(SELECT max(rowid) FROM trainings WHERE uid = ? AND day = ? AND json_extract(json, '$.game') = ?)",
        {score, grade, uid, dayOf(now_), game});
}

std::vector<Training> Account::trainings(Day from, Day to) const {
    std::vector<Training> list;
    for (const Store::Row& row :
         store_.run("SELECT json FROM trainings WHERE uid = ? AND day BETWEEN ? AND ? ORDER BY rowid",
                    {uid, from, to}))
        list.push_back(Json::parse(row.text(0)).get<Training>());
    return list;
}

void Account::save() {
    // The states of an erased account aren't saved, or their rows would come back. Deleting only
    // now also takes what the request wrote after erase().
    if (!erased_) return states_.save();
    for (const char* sql : {"DELETE FROM accounts WHERE uid = ?", "DELETE FROM states WHERE uid = ?",
                            "DELETE FROM stars WHERE uid = ?", "DELETE FROM trainings WHERE uid = ?",
                            "DELETE FROM deeds WHERE uid = ?"})
        store_.run(sql, {uid});
}

}  // namespace server
