#pragma once
// What the settings ask and are told.
#include <optional>
#include <string>
#include <vector>

#include "engine/base/json.h"

namespace home::settings {

namespace MineSetConfig {
constexpr int smsWriteOff = 6;  // what a code is good for

struct LeaveMessagePlugin {
    std::string leaveMessage;
    RECORD(leaveMessage)
};
struct CodePlugin {
    std::optional<std::string> phone;  // without it, that of the user
    int type = 0;
    int originType = 1;
    std::string smsTemplateId;
    RECORD(phone, type, originType, smsTemplateId)
};
struct WriteOffPlugin {
    std::string code;
    int type = 0;
    int originType = 1;
    RECORD(code, type, originType)
};

// What is unset stays as it is; an empty text would blank it.
struct UpdateUserInfoNewPlugin {
    std::optional<std::string> name, avatar, softwareMusic, whetherOpenSoftwareMusic;
    RECORD(name, avatar, softwareMusic, whetherOpenSoftwareMusic)
};
// An avatar or a track.
struct UpdateUserInfoNew {
    std::string name;
    bool issecet = false;  // the chosen one
    std::string img;       // the address of its picture or its sound
    RECORD(name, issecet, img)
};
struct UpdateUserInfoNewResult {
    std::string whetherOpenSoftwareMusic;  // "1": the app's music is on
    std::vector<UpdateUserInfoNew> avatarList, softMusic;
    RECORD(whetherOpenSoftwareMusic, avatarList, softMusic)
};
}  // namespace MineSetConfig

}  // namespace home::settings
