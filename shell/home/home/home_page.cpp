#include "shell/home/home/home_page.h"

#include "core/state/game_static.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "engine/base/clock.h"
#include "shell/ask_server.h"
#include "shell/home/home/home_page_manager.h"

namespace home::home {

void HomePageView::beforeAnswer() {
    HomeView::beforeAnswer();
    StatementObj->setOn(!GameStatic::IsMyUserStatement);
}

Routine HomePageView::InitHomePageView() {
    auto home = HomePageManager::GetInstance().HomePageResult;
    ViewStatusObj->setOn(!home->whereUploadVision);
    ToggleTrain->set(!canTrain());  // training needn't wait for the moving pictures
    co_await TaskSystemGif->LoadGif("任务系统",
                                    HttpsConfig::ResourceUrl + "/Texture/Gif/HomePage/TaskSystem4.gif");
    co_await EnlightenmentGif->LoadGif(
        "启蒙学习", HttpsConfig::ResourceUrl + "/Texture/Gif/HomePage/EnlightenmentGif.gif");
    co_await showMedalAndNews();
    PetStates->InitPetStates();
    playMusic();
    while (ViewStatusObj->on()) co_await nextFrame();  // one question at a time
    FullScreenPop->InitFullScreenPop();
}

void HomePageView::ButViewStatus() {
    askServer(*this, "视力上报", HttpsConfig::VisionQwSend,
              HomePageConfig::VisionQwSendPlugin{.amblyopiaType = TextAmblyopiaType->text,
                                                 .age = TextAge->text,
                                                 .sex = ToggleGender->checked ? "男" : "女"},
              [](const std::string&) { OtherTool::WarningTip("感谢您的视力上报\n我们一直陪着你！"); });
}

// ---- The pet

void HomePetStates::InitPetStates() {
    since = utcNow();
    Animation->VectorAnimLoad("宠物动画", HomePageManager::GetInstance().HomePageResult->beckonImg);
    showPetBubble(*Group);
}

void HomePetStates::RoundTrainStates() {
    const float left =
        HomePageManager::GetInstance().HomePageResult->nextRemainSecond - float(utcNow() - since) / 1000;
    if (left <= 0) UtilityTool::ScenesUtility::LoadLocalScene();  // the page was open overnight
    else
        OtherTool::WarningTip("本轮训练已完成，下轮训练将于\n" + UtilityTool::TimeUtility::TimeOfHms1(left) +
                              "后开始");
}

}  // namespace home::home
