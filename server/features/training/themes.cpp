// The theme that a child's theme games wear. Its id is its place in the app's list of themes.
#include "server/features/training/themes.h"

namespace server::training {
namespace {

Json list(Call& call) {
    int chosen = call.loggedIn() ? call.account().state<Schedule>().theme : -1;
    return {{"skinType", chosen < 0 ? "" : std::to_string(chosen)},
            {"topicGameList", themeList(call)},
            {"isWindows", chosen < 0},
            {"isSwitch", true}};
}

Json choose(Call& call) {
    Json themes = themeList(call);
    for (std::size_t place = 0; place < themes.size(); ++place) {
        if (themes[place].at("id") != call.text("id")) continue;
        call.account().state<Schedule>().theme = int(place);
        return nullptr;
    }
    refuse("没有这个主题");
}

const Path paths[] = {
    {"/appUser/topicGameList", list, Path::guestsToo},
    {"/appUser/choose/TopicGame", choose},
};

}  // namespace

Json themeList(Call& call) {
    Json themes = Json::array();
    for (const Json& theme : call.data("training").at("themes"))
        themes.push_back({{"id", std::to_string(themes.size())},
                          {"name", theme.at(1)},
                          {"coverImgUrl",
                           call.content("/Texture/Theme/Theme" + theme.at(0).get<std::string>() + ".png")}});
    return themes;
}

}  // namespace server::training
