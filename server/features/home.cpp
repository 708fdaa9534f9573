// The home answer. What belongs to other features, they add.
#include "server/api/feature.h"

namespace server {
namespace {

constexpr std::size_t daysBeforeAsking = 7;  // of training: a newcomer has enough to read

// What the family has told about the child's eyes.
struct VisionReport {
    std::string amblyopiaType, age, sex;
    STORED(VisionReport, amblyopiaType, age, sex)
};

// Once a day: the question covers the page, and a child that comes home often must not answer it to be rid of
// it.
bool asksForVisionReport(Account& account) {
    if (account.daysWith("training").size() < daysBeforeAsking ||
        !account.state<VisionReport>().age.empty() || account.countToday("vision.asked"))
        return false;
    account.note("vision.asked");
    return true;
}

Json home(Call& call) {
    Json result = call.data("home");
    if (!call.loggedIn()) return result;
    Account& account = call.account();
    result.update({{"uid", account.uid},
                   {"phone", account.phone},
                   {"nickName", account.state<Profile>().nickName},
                   {"whereUploadVision", !asksForVisionReport(account)}});
    return result;
}

Json takeVisionReport(Call& call) {
    VisionReport report{call.text("amblyopiaType"), call.text("age"), call.text("sex")};
    if (report.amblyopiaType.empty() || report.age.empty() || report.sex.empty()) refuse("请把信息填写完整");
    call.account().state<VisionReport>() = std::move(report);
    return nullptr;
}

const Path paths[] = {
    {"/appUser/homeNew", home, Path::guestsToo},
    {"/appUser/visionQwSend", takeVisionReport},
};

}  // namespace
}  // namespace server
