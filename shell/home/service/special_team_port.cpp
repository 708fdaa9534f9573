#include "shell/home/service/special_team_port.h"

#include "host/reports/version_os.h"
#include "shell/home/task_post.h"

namespace home::service {

using namespace SpecialTeamConfig;

FromSubmitInfoPlugin::FromSubmitInfoPlugin()
    : registerPhone(GameStatic::User_phone), source(VersionOSManager::productName) {}

void SpecialTeamPort::PostGetGzhQrcodeUrl(Callback<> callback) {
    auto keep = [](const std::string& answer) {
        SpecialTeamManager::GetInstance().GetGzhQrcodeUrl = fromJson<GetGzhQrcodeUrlData>(answer);
    };
    post(*this, {"微信公众号图片二维码\n", HttpsConfig::GetGzhQrcodeUrl, toJson(GetGzhQrcodeUrlPlugin()),
                 keep, callback});
}

void SpecialTeamPort::PostVideoTreasury(const std::string& videoCategory, Callback<> callback) {
    auto keep = [](const std::string& answer) {
        SpecialTeamManager::GetInstance().VideoTreasury =
            fromJson<Answer<std::vector<VideoTreasury>>>(answer).result;
    };
    post(*this, {"视频宝典\n", HttpsConfig::VideoTreasury, toJson(VideoTreasuryPlugin{videoCategory}), keep,
                 callback});
}

}  // namespace home::service
