#pragma once
// Codes that a real server sends to a phone; this one prints them. They are never stored, and a wrong guess
// counts although its request is refused.
#include <map>
#include <string>

#include "server/api/calendar.h"

namespace server {

class Sms {
public:
    // `type` is what the code is for: 3 the login, 5 a new password, 6 the end of the account.
    void send(const std::string& phone, int type, Time now);
    bool use(const std::string& phone, int type, const std::string& digits, Time now);  // works once
    std::string last(const std::string& phone, int type) const;  // empty when it is used up

private:
    struct Code {
        std::string digits;
        int triesLeft = 0;
        Time validUntil = 0;
    };
    std::map<std::pair<std::string, int>, Code> codes_;
};

}  // namespace server
