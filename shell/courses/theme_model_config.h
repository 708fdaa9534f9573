#pragma once
// The themes that theme games may wear, as the server tells them. Nobody needs the fields that are left out.
#include <string>
#include <vector>

#include "engine/base/json.h"

namespace courses::ThemeModelConfig {

struct TopicGamePlugin {
    std::string id;
    RECORD(id)
};

struct TopicGameList {
    std::string id, name, coverImgUrl;
    RECORD(id, name, coverImgUrl)
};
struct TopicGameLisResult {
    std::string skinType;
    std::vector<TopicGameList> topicGameList;
    bool isWindows = false;  // a theme must be chosen first
    bool isSwitch = false;   // it may be changed later
    RECORD(skinType, topicGameList, isWindows, isSwitch)
};

}  // namespace courses::ThemeModelConfig
