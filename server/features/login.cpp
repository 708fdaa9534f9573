// Logging in by SMS code or password. The first login of a phone makes its account.
#include "server/features/login.h"

#include "server/api/secrets.h"
#include "server/api/sms.h"

namespace server {
namespace {

constexpr std::size_t shortestPhone = 11, longestPhone = 20;
constexpr int saltLength = 24;

struct Password {
    std::string salt, hash;
    STORED(Password, salt, hash)
};

Json session(Call& call, Account& account) {
    return {{"uid", account.uid},
            {"phone", account.phone},
            {"nickName", account.state<Profile>().nickName},
            {"token", call.tokenOf(account)}};
}

Json sendCode(Call& call) {
    std::string phone = call.text("phone");
    if (phone.empty() && call.loggedIn()) phone = call.account().phone;
    if (phone.empty()) refuse("手机号为空");
    if (phone.size() < shortestPhone || phone.size() > longestPhone ||
        phone.find_first_not_of("+0123456789") != std::string::npos)
        refuse("手机号不正确");
    call.sms().send(phone, call.integer("type"), call.now);
    return nullptr;
}

Json logInByCode(Call& call) {
    useCode(call, call.text("phone"), codeToLogIn);
    return session(call, call.signUp(call.text("phone")));
}

Json setPassword(Call& call) {
    if (call.text("password").empty()) refuse("密码为空");
    useCode(call, call.text("phone"), codeForPassword);
    std::string salt = randomDigits(saltLength);
    call.signUp(call.text("phone")).state<Password>() = {salt, passwordHash(call.text("password"), salt)};
    return nullptr;
}

Json logInByPassword(Call& call) {
    Account* account = call.accountOfPhone(call.text("phone"));
    Password known = account ? account->state<Password>() : Password();
    if (!sameSecret(known.hash, passwordHash(call.text("password"), known.salt))) refuse("手机号或密码错误");
    return session(call, *account);
}

const Path paths[] = {
    {"/center/unlogin/sendCode", sendCode, Path::guestsToo},
    {"/center/unlogin/captchaLogin", logInByCode, Path::guestsToo},
    {"/center/unlogin/modifyPassword", setPassword, Path::guestsToo},
    {"/center/unlogin/accountPasswordLogin", logInByPassword, Path::guestsToo},
};

}  // namespace

void useCode(Call& call, const std::string& phone, CodeType type) {
    if (!call.sms().use(phone, type, call.text("code"), call.now)) refuse("验证码错误");
}

}  // namespace server
