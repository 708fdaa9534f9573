#pragma once
// One child, as a request sees it. All changes are committed together before the answer leaves, or not at
// all.
#include <string>
#include <vector>

#include "server/api/calendar.h"
#include "server/api/states.h"

namespace server {

// What others see of the child.
struct Profile {
    std::string nickName = "小星星";
    STORED(Profile, nickName)
};

struct StarRecord {
    Time time = 0;
    int count = 0;       // below 0: spent
    std::string kind;    // a tab of the star records: 训练, 任务, 兑换
    std::string reason;  // as the child reads it
};

// Something that was trained to its end.
struct Training {
    std::string source;      // "course" from a training mode; other features name their own
    std::string game, name;  // the scene, and what it is called
    std::string module;      // the kind of training, as the child reads it
    int seconds = 0, score = 0;
    int grade = 0;  // 1 (A) to 4 (D); 0: none
    Time time = 0;  // both are set when it is added
    Day day = 0;
    STORED(Training, source, game, name, module, seconds, score, grade, time, day)
};

class Account {
public:
    Account(Store& store, Time now, std::string uid, std::string phone, Time joined);

    const std::string uid, phone;
    const Time joined;

    // A feature's own STORED struct; a new one at first. With a key there are many: one for each order.
    template <class State>
    State& state(const std::string& key = "") {
        return states_.get<State>(key);
    }

    // One balance for all features.
    int stars() const;
    void earn(int count, const std::string& kind, const std::string& reason);
    void spend(int count, const std::string& kind, const std::string& reason);  // refuses if they are too few
    std::vector<StarRecord> starRecords(Day from = firstDay, Day to = lastDay) const;  // newest first

    // Deeds are counted by name and day, and any feature may read them: "pet.feed", "signIn".
    void note(const std::string& deed, int times = 1);
    int count(const std::string& deed, Day from = firstDay, Day to = lastDay) const;
    int countToday(const std::string& deed) const { return count(deed, dayOf(now_), dayOf(now_)); }
    std::vector<Day> daysWith(const std::string& deed) const;  // oldest first
    int streak(const std::string& deed) const;                 // days in a row, up to today or yesterday
    // These note a deed, or refuse it with the message.
    void once(const std::string& deed, const std::string& refusal = "已经领取过啦");
    void daily(const std::string& deed, int limit, const std::string& refusal);

    void addTraining(Training training);                                // also notes the deed "training"
    void amendTraining(const std::string& game, int score, int grade);  // today's last one of this game
    std::vector<Training> trainings(Day from = firstDay, Day to = lastDay) const;  // oldest first

    // Everything of the account goes, and its logins end. The phone may begin anew.
    void erase() { erased_ = true; }

private:
    friend class Call;
    void save();
    void book(int count, const std::string& kind, const std::string& reason);

    Store& store_;
    Time now_;
    States states_;
    bool erased_ = false;
};

}  // namespace server
