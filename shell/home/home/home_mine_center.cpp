#include "shell/home/home/home_mine_center.h"

#include "core/state/game_static.h"
#include "core/tools/other_tool.h"
#include "shell/home/home/home_page_manager.h"
#include "shell/panels.h"

namespace home::home {

namespace {
const char* modeText(TrainingModeType mode) {
    switch (mode) {
        case TrainingModeType::FullyOpenMode:
            return "优选定制模式";
        case TrainingModeType::CustomMode:
        case TrainingModeType::Overlay:
            return "定制模式";
        case TrainingModeType::PendingModel:
            return "待定制模式";
        case TrainingModeType::ThemeModel:
            return "主题定制模式";
        default:
            return "--";
    }
}
}  // namespace

void HomeMineCenter::OpenPanel() {
    if (!OtherTool::IsBackLoginRegist()) return;
    openPanel(object());
    auto home = HomePageManager::GetInstance().HomePageResult;
    if (!home) return;
    HeadIcon->LoadImage("个人中心头像", home->userAvatar);
    TextName->text = home->nickName;
    TextModel->text = modeText(GameStatic::HomeModeType);
}

}  // namespace home::home
