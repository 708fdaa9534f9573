#pragma once
// What the login asks the server.
#include <string>

#include "core/state/game_const.h"
#include "engine/base/json.h"

namespace home::login {

namespace LoginRegistConfig {
enum SmsType { smsLogin = 3, smsPassword = 5, smsWriteOff = 6 };  // what a code is good for

struct CodePlugin {
    std::string phone;
    int type = 0;
    int originType = 1;
    std::string smsTemplateId;
    RECORD(phone, type, originType, smsTemplateId)
};
struct PhonePlugin {
    std::string phone, code;
    int type = smsLogin;
    int originType = 1;
    std::string channel = GameConst::LoginChannelVip;
    RECORD(phone, code, type, originType, channel)
};
struct AccountPasswordLogin {
    std::string phone, password;
    int originType = 1;
    std::string channel = GameConst::LoginChannelVip;
    RECORD(phone, password, originType, channel)
};
struct ChangePassword {
    std::string phone, code, password;
    int type = smsPassword;
    int originType = 1;
    RECORD(phone, code, password, type, originType)
};
}  // namespace LoginRegistConfig

}  // namespace home::login
