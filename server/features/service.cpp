// The service page: its codes, its video library, the contact form and the cases.
#include <algorithm>

#include "server/api/feature.h"
#include "server/api/qr_code.h"
#include "server/api/secrets.h"

namespace server {
namespace {

constexpr const char* caseFilters[] = {"age",       "typesOfAmblyopia", "singleDoubleEyes",
                                       "trainTime", "severity",         "progress"};

struct ContactWish {
    std::string phone, wx, age;
    STORED(ContactWish, phone, wx, age)
};

Json reminderAddress(Call& call) { return call.address("/reminder-code.png"); }
std::string reminderCode(Call& call) { return qrCodePng(call.address("/reminder")); }
std::string teacherCode(Call& call) { return qrCodePng(call.address("/teacher")); }

Json videos(Call& call) {
    Json found = Json::array();
    for (const Json& video : call.data("library").at("videos"))
        if (video.at("videoCategory") == call.text("videoCategory")) found.push_back(video);
    return found;
}

Json takeForm(Call& call) {
    if (call.text("phone").empty()) refuse("手机号为空");
    call.account().state<ContactWish>() = {call.text("phone"), call.text("wx"), call.text("age")};
    return nullptr;
}

Json cases(Call& call) {
    const Json& data = call.data("cases");
    if (!sameSecret(call.text("sign"), data.at("sign"))) refuse("没有权限查看案例");
    Json& found = call.beside["data"] = Json::array();
    for (const Json& one : data.at("cases")) {
        auto fits = [&](const char* filter) {
            return call.integer(filter) == 0 || one.at(filter) == call.integer(filter);
        };
        if (one.at("type") == call.integer("type") && std::ranges::all_of(caseFilters, fits))
            found.push_back(
                {{"name", one.at("name")}, {"age", one.at("years").dump()}, {"img", one.at("img")}});
    }
    return nullptr;
}

const Path paths[] = {
    {"/wxtoken/getGzhQrcodeUrl", reminderAddress},
    {"/statistics/videoTreasury/list", videos, Path::guestsToo},
    {"/app/fromSubmitInfo", takeForm},
    {"/app/classicCaseList", cases, Path::guestsToo},
};
const Page pages[] = {
    {"/reminder-code.png", reminderCode, "image/png"},
    {"/teacher-code.png", teacherCode, "image/png"},
};

}  // namespace
}  // namespace server
