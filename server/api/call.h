#pragma once
// One request, with all that its handler may use.
#include <list>
#include <map>
#include <string>
#include <vector>

#include "server/api/account.h"

namespace server {

struct Site;
class Sms;

class Call {
public:
    Call(Site& site, Json body, const std::string& token);
    Call(const Call&) = delete;

    // What was sent; of a page, its query and form. A missing or null field is "" or 0, one of another type
    // is refused.
    const Json body;
    std::string text(const char* field) const;
    double number(const char* field) const;
    int integer(const char* field) const;

    const Time now;
    const Day today;

    bool loggedIn() const { return caller_; }
    Account& account() const;  // of the caller; a guest is told to log in
    Account* accountOf(const std::string& uid);
    Account* accountOfPhone(const std::string& phone);
    Account& signUp(const std::string& phone);  // the phone's account, a new one if need be
    std::vector<Account*> everybody();
    std::string tokenOf(const Account& account) const;
    Sms& sms() const;

    // Like Account::state, for what belongs to no account.
    template <class State>
    State& shared(const std::string& key = "") {
        return shared_.get<State>(key);
    }

    // server/data/NAME.json, which may have comments. "{content}" and "{server}" become addresses.
    const Json& data(const std::string& name);
    // server/data/NAME.html likewise, with each value, escaped, in place of its "{key}".
    std::string page(const std::string& name, const std::map<std::string, std::string>& values = {}) const;
    std::string file(const std::string& name) const { return fill(name, {}); }  // any other one there
    const Json& scenes();                                // the rows of the app's scene table
    std::string address(const std::string& path) const;  // on this server
    std::string content(const std::string& path) const;  // on the content server

    Json beside = Json::object();  // fields of the answer that stand next to "result"

private:
    friend class Api;
    void save();
    Account* load(const char* sql, const std::string& value);
    std::string fill(const std::string& file, std::map<std::string, std::string> values) const;

    Site& site_;
    States shared_;
    std::list<Account> accounts_;
    Account* caller_ = nullptr;
    std::map<std::string, Json> data_;
    Json scenes_;
};

std::string escapeHtml(const std::string& text);

}  // namespace server
