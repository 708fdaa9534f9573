/*
 * Carries one request from its token and body to the changes it leaves behind. The constructor
 * turns the token into the calling account or refuses it; a handler then reads checked fields,
 * looks up accounts and fills templates through the same object. Accounts, data files and the
 * scene table are loaded on first use and kept, so references to them stay good as long as the
 * Call does. Changed state is written when save runs, but a sign-up inserts its row at once.
 */
#include "server/api/call.h"

#include <cmath>
#include <cstdlib>
#include <stdexcept>

#include "engine/base/files.h"
#include "server/api/api.h"
#include "server/api/feature.h"
#include "server/api/secrets.h"

namespace server {
namespace {

constexpr int uidLength = 15;
constexpr int welcomeStars = 20;
// Well inside the range of int, so that integer can cast without overflow.
constexpr double largestNumber = 1e9;

[[noreturn]] void refuseField(const char* field) { refuse(std::string("参数不正确：") + field, malformed); }

}  // namespace

// The token is cut at its first dot to find the uid, then compared as a whole with a newly
// computed one. An empty token makes a guest. now must stay declared before today, which is worked
// out from it.
Call::Call(Site& site, Json body, const std::string& token)
    : body(std::move(body)), now(site.now()), today(dayOf(now)), site_(site), shared_(site.store, "") {
    if (token.empty()) return;
    caller_ = accountOf(token.substr(0, token.find('.')));
    if (!caller_ || !sameSecret(token, tokenOf(*caller_))) refuse("登录已过期", loginExpired);
}

std::string Call::text(const char* field) const {
    auto value = body.find(field);
    if (value == body.end() || value->is_null()) return "";
    if (value->is_number_integer()) return value->dump();  // ids travel both ways
    if (!value->is_string()) refuseField(field);
    return value->get<std::string>();
}

double Call::number(const char* field) const {
    auto value = body.find(field);
    if (value == body.end() || value->is_null()) return 0;
    // NAN stands for a type that is neither number nor string. No comparison with it holds, so the
    // negated range check below refuses it, and the text "nan" too. The text "" gives 0, "12"
    // gives 12, and "12a" is refused at the leftover letter.
    double number = NAN;
    if (value->is_number()) number = value->get<double>();
    if (value->is_string()) {  // as in a query
        char* end = nullptr;
        number = std::strtod(value->get_ref<const std::string&>().c_str(), &end);
        if (*end) refuseField(field);
    }
    if (!(std::abs(number) <= largestNumber)) refuseField(field);
    return number;
}

int Call::integer(const char* field) const { return int(number(field)); }

Account& Call::account() const {
    if (!caller_) refuse("登录已过期", loginExpired);
    return *caller_;
}

// The query must select uid, phone and joined in this order. An account met before is returned
// again, since two objects for one uid would each be saved with their own changes.
Account* Call::load(const char* sql, const std::string& value) {
    std::vector<Store::Row> rows = site_.store.run(sql, {value});
    if (rows.empty()) return nullptr;
    for (Account& known : accounts_)
        if (known.uid == rows[0].text(0)) return &known;
    return &accounts_.emplace_back(site_.store, now, rows[0].text(0), rows[0].text(1), rows[0].number(2));
}

Account* Call::accountOf(const std::string& uid) {
    return load("SELECT uid, phone, joined FROM accounts WHERE uid = ?", uid);
}

Account* Call::accountOfPhone(const std::string& phone) {
    return load("SELECT uid, phone, joined FROM accounts WHERE phone = ?", phone);
}

Account& Call::signUp(const std::string& phone) {
    if (Account* known = accountOfPhone(phone)) return *known;
    // The row goes in first, because the lookup below builds the account from it and its result is
    // dereferenced unchecked. The uid is a 1 and 14 random digits. A known phone has returned
    // above and gets no welcome stars.
    site_.store.run("INSERT INTO accounts (uid, phone, joined) VALUES (?, ?, ?)",
                    {"1" + randomDigits(uidLength - 1), phone, now});
    Account& account = *accountOfPhone(phone);
    account.earn(welcomeStars, "任务", "新朋友见面礼");
    return account;
}

std::vector<Account*> Call::everybody() {
    std::vector<Account*> all;
    for (const Store::Row& row : site_.store.run("SELECT uid FROM accounts ORDER BY rowid"))
        all.push_back(accountOf(row.text(0)));
    return all;
}

std::string Call::tokenOf(const Account& account) const {
    return account.uid + "." + seal(account.uid, site_.key);
}

Sms& Call::sms() const { return site_.sms; }

// In one pass, so that a value is never taken for a marker.
std::string Call::fill(const std::string& file, std::map<std::string, std::string> values) const {
    std::string path = site_.options.filesFolder + "/" + file;
    if (!fileExists(path)) throw std::runtime_error(path + " is missing");
    values.insert({{"content", content("")}, {"server", address("")}});
    std::string source = readText(path), filled;
    std::size_t from = 0;
    for (std::size_t end; (end = source.find('}', from)) != std::string::npos; from = end + 1) {
        std::string piece = source.substr(from, end + 1 - from);
        // The nearest brace before the closing one opens the marker. In {"url": "{content}/a"} the
        // first piece ends in {content}, so the name is content. An unknown name leaves its piece
        // as it was, which keeps JSON's own braces.
        std::size_t start = piece.rfind('{');
        auto value = start == std::string::npos
                         ? values.end()
                         : values.find(piece.substr(start + 1, piece.size() - start - 2));
        filled += value == values.end() ? piece : piece.substr(0, start) + value->second;
    }
    return filled + source.substr(from);
}

const Json& Call::data(const std::string& name) {
    if (!data_.contains(name))
        data_.emplace(name, Json::parse(fill(name + ".json", {}), nullptr, true, true));
    return data_.at(name);
}

std::string Call::page(const std::string& name, const std::map<std::string, std::string>& values) const {
    std::map<std::string, std::string> escaped;
    for (const auto& [key, value] : values) escaped[key] = escapeHtml(value);
    return fill(name + ".html", std::move(escaped));
}

const Json& Call::scenes() {
    // Null means not read yet. An empty file becomes an empty array, so it isn't read again.
    if (scenes_.is_null()) {
        std::string table = readText(site_.options.sceneTable);
        scenes_ = table.empty() ? Json::array() : Json::parse(table).at("Configs");
    }
    return scenes_;
}

std::string Call::address(const std::string& path) const { return site_.address + path; }
std::string Call::content(const std::string& path) const { return site_.address + contentRoot + path; }

void Call::save() {
    shared_.save();
    for (Account& account : accounts_) account.save();
}

std::string escapeHtml(const std::string& text) {
    std::string escaped;
    for (char sign : text) {
        bool special = std::string_view("<>&\"'").find(sign) != std::string_view::npos;
        escaped += special ? "&#" + std::to_string(int(sign)) + ";" : std::string(1, sign);
    }
    return escaped;
}

}  // namespace server
