// Nickname, avatar and music; messages to the makers; the end of an account.
#include <algorithm>

#include "server/features/login.h"

namespace server {
namespace {

constexpr int longestNickname = 12, longestMessage = 500;  // characters
constexpr int messagesADay = 10;

// Choices are kept by name: their addresses change with the server's port.
struct Preferences {
    std::string avatar, track;
    bool musicOn = true;
    STORED(Preferences, avatar, track, musicOn)
};

struct Feedback {
    std::vector<std::string> messages;
    STORED(Feedback, messages)
};

int characters(const std::string& text) {
    return int(std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; }));
}

bool blank(const std::string& text) { return text.find_first_not_of(" \t\r\n") == std::string::npos; }

const Json* entryWith(const Json& offered, const char* field, const std::string& value) {
    for (const Json& one : offered)
        if (one.at(field) == value) return &one;
    return nullptr;
}

const Json& chosenOrFirst(const Json& offered, const std::string& name) {
    const Json* chosen = entryWith(offered, "name", name);
    return chosen ? *chosen : offered.at(0);
}

Json marked(Json offered, const std::string& name) {
    const Json chosen = chosenOrFirst(offered, name).at("name");
    for (Json& one : offered) one["issecet"] = one.at("name") == chosen;
    return offered;
}

// Only what is sent changes, so a request with nothing in it reads the settings.
Json update(Call& call) {
    const Json &avatars = call.data("settings").at("avatars"), &tracks = call.data("settings").at("tracks");
    Profile& profile = call.account().state<Profile>();
    Preferences& preferences = call.account().state<Preferences>();
    auto sent = [&](const char* field) { return !call.body.value(field, Json()).is_null(); };

    if (sent("name")) {
        profile.nickName = call.text("name");
        if (blank(profile.nickName)) refuse("昵称不能是空的");
        if (characters(profile.nickName) > longestNickname) refuse("昵称太长啦");
    }
    if (sent("avatar")) {
        const Json* avatar = entryWith(avatars, "img", call.text("avatar"));
        if (!avatar) refuse("没有这个头像");
        preferences.avatar = avatar->at("name");
    }
    if (sent("softwareMusic")) {
        const Json* track = entryWith(tracks, "img", call.text("softwareMusic"));
        if (!track) refuse("没有这首音乐");
        preferences.track = track->at("name");
    }
    if (sent("whetherOpenSoftwareMusic")) preferences.musicOn = call.text("whetherOpenSoftwareMusic") == "1";

    return {{"whetherOpenSoftwareMusic", preferences.musicOn ? "1" : "0"},
            {"avatarList", marked(avatars, preferences.avatar)},
            {"softMusic", marked(tracks, preferences.track)}};
}

void addPreferences(Call& call, Json& home) {
    if (!call.loggedIn()) return;
    const Preferences& preferences = call.account().state<Preferences>();
    home["whetherOpenSoftwareMusic"] = preferences.musicOn ? "1" : "0";
    const Json& offered = call.data("settings");
    home["softwareMusic"] = chosenOrFirst(offered.at("tracks"), preferences.track).at("img");
    home["userAvatar"] = chosenOrFirst(offered.at("avatars"), preferences.avatar).at("img");
}

Json leaveMessage(Call& call) {
    std::string message = call.text("leaveMessage");
    if (blank(message)) refuse("留言不能是空的");
    if (characters(message) > longestMessage) refuse("留言太长啦");
    auto& messages = call.account().state<Feedback>().messages;
    if (!messages.empty() && messages.back() == message) return nullptr;  // sent again after a lost answer
    call.account().daily("feedback", messagesADay, "今天的留言已经很多啦，明天再来吧");
    messages.push_back(message);
    return nullptr;
}

Json writeOff(Call& call) {
    useCode(call, call.account().phone, codeToLeave);
    call.account().erase();
    return nullptr;
}

const Path paths[] = {
    {"/center/login/updateUserInfoNew", update},
    {"/appUser/addLeaveMessage", leaveMessage},
    {"/center/login/userWriteOff", writeOff},
};
const Addition atHome("/appUser/homeNew", addPreferences);

}  // namespace
}  // namespace server
