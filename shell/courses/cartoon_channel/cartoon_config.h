#pragma once
// The channels whose cartoons are watched in a web view.
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/draw/picture.h"

namespace courses::cartoon_channel {

struct CartoonConfig {
    struct Series {
        std::string name;
        Picture picture;
        std::string text;  // a line for each episode: its label, a comma, its video id
        RECORD(name, picture, text)
    };
    struct Channel {
        std::string Name, OfficialUrl;
        std::string Url;  // an episode's video id follows it
        std::vector<Series> CartoonSkins;
        RECORD(Name, OfficialUrl, Url, CartoonSkins)
    };
    struct Diversity {
        std::string id, vid;
    };

    std::vector<Channel> ChannelList;
    RECORD(ChannelList)

    static std::vector<Diversity> InitDiversity(std::string_view text) {
        logInfo("初始化分集配置");
        std::vector<Diversity> episodes;
        for (const std::string& line : split(text, "\n"))
            if (auto fields = split(line, ","); fields.size() >= 2)
                episodes.push_back({trimmed(fields[0]), trimmed(fields[1])});
        return episodes;
    }
};

}  // namespace courses::cartoon_channel
