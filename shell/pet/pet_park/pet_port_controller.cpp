#include "shell/pet/pet_park/pet_port_controller.h"

#include "core/web/https_config.h"
#include "core/web/web_task_client.h"

namespace pet::pet_park {

namespace {
using Store = PetParkManager;

struct Request {
    const char *name, *path;
    std::string body = {};
    void (Store::*keep)(const std::string& json) = nullptr;
    bool quiet = false;
    const char* logAs = nullptr;
};

Task<HttpFromConfig> post(const Request& request, Callback<> then) {
    if (!PetPortController::Instance) return {};
    auto take = [keep = request.keep, logAs = request.logAs](HttpFromConfig& answer) {
        if (keep) (Store::GetInstance().*keep)(answer.TextContent);
        if (logAs) logWarning("{}{}", logAs, answer.TextContent);
        answer.EventCallback();
    };
    return WebTaskClient::PostJson({.Name = request.name,
                                    .Url = HttpsConfig::FormalUrl + request.path,
                                    .ToJson = request.body,
                                    .IsPopup = !request.quiet,
                                    .Success = {*PetPortController::Instance, take},
                                    .EventCallback = std::move(then)});
}
}  // namespace

void PetPortController::PostBgSkin(const BgSkinConfig::BgSkinPlugin& plugin, Callback<> then) {
    post({"获取皮肤资源\n", HttpsConfig::BgSkin, toJson(plugin), &Store::InitBgSkin}, then);
}

void PetPortController::Post3DConfig(Callback<> then) {
    post({"获取3D宠物资源\n", HttpsConfig::BgSkin3d, "", &Store::Init3DModel}, then);
}

void PetPortController::PosSkinList(const PetParkConfig::SkinListPlugin& plugin, Callback<> then) {
    post({"皮肤列表\n", HttpsConfig::SkinList, toJson(plugin), &Store::InitSkinList}, then);
}

void PetPortController::PostypeDefaultSkin(const PetParkConfig::SkinListPlugin& plugin, Callback<> then) {
    post({"宠物类型的默认数据\n", HttpsConfig::TypeDefaultSkin, toJson(plugin), &Store::InitTypeDefaultSkin},
         then);
}

void PetPortController::PosChangeSkin(const PetParkConfig::ChangeSkinPlugin& plugin, Callback<> then) {
    post({"更换皮肤\n", HttpsConfig::ChangeSkin, toJson(plugin)}, then);
}

void PetPortController::PostSayHelloList(Callback<> then) {
    post({"用户招呼列表\n", HttpsConfig::SayHelloList, "", &Store::InitSayHelloList}, then);
}

void PetPortController::PostLoveList(Callback<> then) {
    post({"爱心列表\n", HttpsConfig::LoveList, "", &Store::InitLoveList}, then);
}

Task<HttpFromConfig> PetPortController::PostParkLevelInformation(Callback<> then) {
    return post({"乐园等级信息\n", HttpsConfig::ParkLevelInformation, "", &Store::InitParkLevelInformation},
                then);
}

void PetPortController::PostHelloContentCallOnId(Callback<> then) {
    post(
        {"获取打招呼内容和拜访ID\n", HttpsConfig::HelloContentCallOnId, "", &Store::InitHelloContentCallOnId},
        then);
}

void PetPortController::PostUpdateUserInfo(const UpdateUserInfoConfig::UpdateUserInfo& plugin,
                                           Callback<> then) {
    post({"修改用户基础信息\n", HttpsConfig::UpdateUserInfo, toJson(plugin)}, then);
}

auto PetPortController::PostCollectHearts(const PetParkConfig::CollectHeartsPlugin& plugin, Callback<> then)
    -> Quiet {
    return post({.name = "收集爱心\n",
                 .path = HttpsConfig::CollectHearts,
                 .body = toJson(plugin),
                 .keep = &Store::InitLoveList,
                 .quiet = true},
                then);
}

auto PetPortController::PostUserPetInteraction(const std::string& action, Callback<> then) -> Quiet {
    return post({.name = "用户宠物互动\n",
                 .path = HttpsConfig::UserPetInteraction,
                 .body = toJson(PetParkConfig::InteractionPlugin{action}),
                 .quiet = true},
                then);
}

auto PetPortController::PostGoOtherUidInteract(const PetParkConfig::GoOtherUidInteractPlugin& plugin,
                                               Callback<> then) -> Quiet {
    return post({.name = "去别人家互动\n",
                 .path = HttpsConfig::GoOtherUidInteract,
                 .body = toJson(plugin),
                 .quiet = true,
                 .logAs = "去别人家互动:"},
                then);
}

auto PetPortController::PostSayHello(const PetParkConfig::SayHelloPlugin& plugin, Callback<> then) -> Quiet {
    return post({.name = "打招呼\n",
                 .path = HttpsConfig::SayHello,
                 .body = toJson(plugin),
                 .quiet = true,
                 .logAs = "打招呼:"},
                then);
}

Task<std::string> PetPortController::GetChickenAnimator(std::string name, std::string url) {
    if (url.empty()) co_return "";
    HttpFromConfig answer = co_await WebTaskClient::GetAnimationText({.Name = name + "\n", .Url = url});
    co_return answer.TextContent;
}

}  // namespace pet::pet_park
