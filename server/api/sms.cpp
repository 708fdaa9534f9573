/*
 * Hands out short-lived codes, one at a time for a phone and type, and checks them.
 */
#include "server/api/sms.h"

#include <cstdio>

#include "server/api/secrets.h"

namespace server {
namespace {
constexpr int codeLength = 6, codeTries = 5, codeSeconds = 300;
}

void Sms::send(const std::string& phone, int type, Time now) {
    std::erase_if(codes_, [&](const auto& code) { return code.second.validUntil < now; });
    // Sending again replaces the earlier code and gives five new tries.
    Code& code = codes_[{phone, type}] = {randomDigits(codeLength), codeTries, now + codeSeconds};
    std::printf("SMS to %s: %s\n", phone.c_str(), code.digits.c_str());
    std::fflush(stdout);
}

bool Sms::use(const std::string& phone, int type, const std::string& digits, Time now) {
    auto found = codes_.find({phone, type});
    if (found == codes_.end()) return false;
    Code& code = found->second;
    // A late guess counts as wrong even with the right digits. Four wrong guesses leave one try;
    // the fifth erases the code, after which the right digits fail too.
    bool right = code.validUntil >= now && sameSecret(code.digits, digits);
    if (right || --code.triesLeft == 0) codes_.erase(found);
    return right;
}

std::string Sms::last(const std::string& phone, int type) const {
    auto code = codes_.find({phone, type});
    return code == codes_.end() ? "" : code->second.digits;
}

}  // namespace server
