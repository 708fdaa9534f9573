// The limited-time activities of the home answer.
#include <algorithm>

#include "server/api/feature.h"

namespace server {
namespace {

void tellActivities(Call& call, Json& home) {
    int month = dateOf(call.today).month;
    // The first day has enough questions already: pop-ups come once the child is at home in the app.
    bool settledIn = call.loggedIn() && !call.account().trainings(firstDay, call.today - 1).empty();
    Json& list = home["limitedActivityList"] = Json::array();
    for (const Json& entry : call.data("activities").at("activities")) {
        Json months = entry.value("months", Json::array({month}));
        if (std::find(months.begin(), months.end(), month) == months.end()) continue;
        if (entry.value("membersOnly", false) && !call.loggedIn()) continue;
        bool pops = settledIn && entry.contains("popupImg");
        list.push_back({{"id", entry.at("id")},
                        {"title", entry.at("title")},
                        {"titleImg", entry.at("titleImg")},
                        {"jumpUrl", entry.at("jumpUrl")},
                        {"whetherPopup", int(pops)},
                        {"popupType", entry.value("popupType", 0)},
                        {"popupImg", entry.value("popupImg", "")}});
    }
}

const Addition atHome("/appUser/homeNew", tellActivities);

}  // namespace
}  // namespace server
