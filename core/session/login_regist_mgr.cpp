#include "core/session/login_regist_mgr.h"

#include "core/packages/package_request.h"
#include "core/session/vr_experience_config.h"
#include "core/state/game_const.h"
#include "core/state/host_services.h"
#include "core/state/local_prefs.h"
#include "core/web/http_from_config.h"
#include "engine/device/protected_store.h"

namespace {
constexpr const char* rememberedUid = "MyUserAutomaticUid";
// Stored settings. A locked key store neither takes a new login nor forgets the old one.
constexpr const char* validUid = "LoginUid";           // whose login counts
constexpr const char* eyesUid = "VRExperienceEyeUid";  // whose choice of eyes is stored

struct LoginRegistResult {
    std::string uid, phone, token;
    RECORD(uid, phone, token)
};
}  // namespace

LoginRegistMgr::LoginRegistMgr() {
    auto token = readSecret(GameConst::MyUserAutomaticLogin);
    if (!token) return;
    const std::string remembered = readSecret(rememberedUid).value_or("");
    if (LocalPrefs::GetString(validUid, remembered) != remembered) return;
    uid = remembered;
    GameStatic::User_token = *token;
    GameStatic::User_phone = readSecret(GameConst::MyUserAutomaticPhone).value_or("");
    GameStatic::IsLogin = true;
    if (Services::deviceReport) Services::deviceReport->PostAddDevicesInfo();
}

void LoginRegistMgr::InitLoginRegist(const std::string& data) {
    auto result = fromJson<Answer<std::optional<LoginRegistResult>>>(data).result;
    if (!result) return;
    GameStatic::User_token = result->token;
    // Another child trains another eye: the hall asks again.
    if (LocalPrefs::GetString(eyesUid) != result->uid) LocalPrefs::DeleteKey(VRExperienceConfig::eyeKey);
    LocalPrefs::SetString(eyesUid, result->uid);
    GameStatic::User_phone = result->phone;
    GameStatic::IsLogin = GameStatic::IsMyUserStatement = true;
    LocalPrefs::SetInt(GameConst::MyUserStatement, 1);
    keepSecret(GameConst::MyUserAutomaticLogin, result->token);
    keepSecret(GameConst::MyUserAutomaticPhone, result->phone);
    keepUid(result->uid);
    if (Services::deviceReport) Services::deviceReport->PostAddDevicesInfo();
    openHome();
}

void LoginRegistMgr::keepUid(const std::string& id) {
    keepSecret(rememberedUid, uid = id);
    LocalPrefs::SetString(validUid, id);
}

void LoginRegistMgr::DeleteMyUserInfoGameStatic() {
    GameStatic::IsLogin = false;
    GameStatic::TimeType = "default";
    forgetSecret(GameConst::MyUserAutomaticLogin);
    forgetSecret(GameConst::MyUserAutomaticPhone);
    forgetSecret(rememberedUid);
    LocalPrefs::SetString(validUid, "nobody");
    if (Services::panelStack) Services::panelStack->ClearObject();
    // A course that went on would soon drag the user out of the home page again.
    if (Services::courses) Services::courses->leaveCourse();
    openHome();
}

void LoginRegistMgr::openHome() {
    if (!PackageRequest::Instance) return;
    PackageRequest::Instance->UpdatePackage(std::string(GameConst::MainPackageName) +
                                            (GameStatic::IsLiTi3D ? "3D" : ""));
}
