#include "shell/home/home/home_page_manager.h"

#include "core/session/login_regist_mgr.h"
#include "core/state/game_static.h"
#include "core/web/http_from_config.h"
#include "shell/courses/hyperopia_drill/qh_tool.h"

namespace home::home {

namespace {
// By the server's number. 0, 1 and 4 name no plan: nothing to train yet.
constexpr TrainingModeType modes[] = {
    TrainingModeType::TouristModel, TrainingModeType::TouristModel, TrainingModeType::FullyOpenMode,
    TrainingModeType::CustomMode,   TrainingModeType::TouristModel, TrainingModeType::PendingModel,
    TrainingModeType::CustomMode,   TrainingModeType::ThemeModel,   TrainingModeType::Overlay,
};
}  // namespace

void HomePageManager::InitHomePage(const std::string& json) {
    auto answer = fromJson<Answer<HomePageConfig::HomePageResult>>(json);
    HomePageResult = std::make_shared<const HomePageConfig::HomePageResult>(std::move(answer.result));
    if (GameStatic::IsLogin) {
        // Logins of older versions were kept without it.
        if (LoginRegistMgr::uid.empty()) LoginRegistMgr::keepUid(HomePageResult->uid);
        courses::hyperopia_drill::QH_Tool::claimOldHistory();
    }
    int type = HomePageResult->trainingModeType;
    bool known = type >= 0 && type < int(std::size(modes));
    GameStatic::HomeModeType = known ? modes[type] : TrainingModeType::TouristModel;
    if (!HomePageResult->teacherQrCode.empty()) GameStatic::AddWeCom = HomePageResult->teacherQrCode;
    if (!HomePageResult->teacherQrCodeImg.empty()) GameStatic::AddWeComImg = HomePageResult->teacherQrCodeImg;
    logWarning("训练类型:{0}\n训练模式{1}", type,
               enumNames<TrainingModeType>[size_t(GameStatic::HomeModeType)]);
}

}  // namespace home::home
