/*
 * Connects the task hub with the server and with the scenes it leads to. TaskSystemCtr asks,
 * TaskSystemMgr keeps the parsed answer, and only then is the view or the waiting callback told to
 * read it from there. The home answer is asked for when the controller starts, the star records
 * whenever a month is wanted. The buttons open other scenes or panels.
 */
#include "shell/pet/task_hub/task_system.h"

#include "core/media/media_caches.h"
#include "core/packages/package_request.h"
#include "core/session/login_regist_mgr.h"
#include "core/state/game_static.h"
#include "shell/ask_server.h"
#include "shell/panels.h"

namespace pet::task_hub {

// ---- Answers

void TaskSystemMgr::InitPetMarketHome(const std::string& json) {
    PetMarketHomeResult = fromJson<Answer<TaskSystemConfig::PetMarketHomeResult>>(json).result;
}

void TaskSystemMgr::InitPetStarRecords(const std::string& json) {
    PetStarRecordsResult = fromJson<Answer<TaskSystemConfig::PetStarRecordsResult>>(json).result;
}

// ---- Requests

void TaskSystemCtr::PostPetMarketHome() {
    askServer(*this, "萌宠市集首页", HttpsConfig::PetMarketHome, [this](const std::string& answer) {
        TaskSystemMgr::GetInstance().InitPetMarketHome(answer);
        // The view must stand below this object under the name TaskSystem. It reads the stored
        // answer, so that has to be parsed first.
        object().find("TaskSystem")->get<TaskSystemView>()->InitPetMarketHome();
    });
}

// Without a login, or when a newer request has gone out, the callback isn't called. If May is
// request 1 and June request 2, May's late answer finds recordsAsked at 2 and is dropped before it
// can replace June's records.
void TaskSystemCtr::PostPetStarRecords(int month, int year, Callback<> callback) {
    if (!GameStatic::IsLogin) return;
    TaskSystemConfig::PetStarRecordsPlugin plugin{year, month};
    logInfo("{}", toJson(plugin));
    askServer(*this, "星愿时光", HttpsConfig::PetStarRecords, plugin,
              [this, callback, number = ++recordsAsked](const std::string& answer) {
                  if (number != recordsAsked) return;
                  TaskSystemMgr::GetInstance().InitPetStarRecords(answer);
                  callback();
              });
}

void TaskSystemCtr::CloseObject(Ref<Object> panel) { closePanel(panel); }
void TaskSystemCtr::destroyed() { TextureDataManager::GetInstance().ClearTexture(); }

// ---- The screen

Routine TaskSystemView::InitPetMarketHome() {
    // A copy, because the routine pauses while pictures load and a new answer could replace the
    // stored one meanwhile.
    const auto home = TaskSystemMgr::GetInstance().PetMarketHomeResult;
    TextCoin->text = home.pointsCount;
    co_await Mascot->VectorAnimLoad("萌宠市集首页宠物", home.beckonImg);
    // The pictures load one after another. Five pictures for four places fill four; with fewer
    // pictures the remaining places stay as they are.
    for (std::size_t i = 0; i < std::min(home.imageList.size(), StarGif.size()); i++)
        co_await StarGif[i]->LoadGif(home.imageList[i].name + "Gif", home.imageList[i].smallImgGif);
}

void TaskSystemView::ButtonHomePage() { LoginRegistMgr::openHome(); }

void TaskHomeButton::ButtonCollect() { PackageRequest::openScene("StarCollection"); }
void TaskHomeButton::ButtonMedal() { PackageRequest::openScene("HonorMedal"); }
void TaskHomeButton::ButtonChart() { PackageRequest::openScene("ExchangeAtlas"); }
void TaskHomeButton::ButtonCourse() { PackageRequest::openScene("ClassRoom"); }
void TaskHomeButton::ButtonTime() { StarTimel->OpenPanel(); }

void TaskHomeButton::ButtonGuide(Ref<Object> panel) {
    openPanel(panel);
    StarGuideVideo->VideoLoading("星语指南", TaskSystemMgr::GetInstance().PetMarketHomeResult.audio);
}

}  // namespace pet::task_hub
