/*
 * Runs the reward book: asks for the groups, keeps the answers in a singleton, fills the tabs and
 * turns on the panel that bears the chosen group's name. Claims go through PostTaskReceive(),
 * which asks for the book again when they succeed and has the panels ask again when they are
 * refused. A task in the browser leaves its claim in _action; appPaused() judges the absence on
 * return, and TaskStateComplete() sends the claim.
 */
#include "shell/pet/star_collection/star_collection.h"

#include "core/packages/package_request.h"
#include "core/state/game_static.h"
#include "engine/base/clock.h"
#include "engine/device/device.h"
#include "shell/ask_server.h"
#include "shell/claim.h"
#include "shell/new_day.h"
#include "shell/panels.h"
#include "shell/pet/star_collection/star_panel.h"
#include "shell/try_again.h"

namespace pet::star_collection {
namespace {

constexpr int64_t visitLasts = 60'000;  // ms

const auto& groups() { return StarCollectionMgr::GetInstance().PetMarketHomeResult.tasks; }

}  // namespace

// ---- Answers

void StarCollectionMgr::InitPetAllTask(const std::string& json) {
    PetMarketHomeResult = fromJson<Answer<StarCollectionConfig::PetAllTaskResult>>(json).result;
}

void StarCollectionMgr::InitPanel(Panel panel, const std::string& json) {
    // The member pointer picks which of the kept answers is replaced, so one function serves all
    // panels.
    this->*panel = fromJson<Answer<StarCollectionConfig::PanelResult>>(json).result;
    GameStatic::TaskAudio = (this->*panel).audio;
}

// ---- The scene

void StarCollectionCtr::started() {
    // Has to be set before the request, whose answer is shown through it.
    _view = object().find("StarCollection")->get<StarCollectionView>();
    orTryAgain(*this, PostPetAllTask(), "StarCollection/Page");
    openAnewEachDay(*this);
}

void StarCollectionCtr::destroyed() { forgetPanels(); }
void StarCollectionCtr::CloseObject(Ref<Object> panel) { closePanel(panel); }

Task<HttpFromConfig> StarCollectionCtr::PostPetAllTask() {
    return askServer(*this, "星星收集册", HttpsConfig::PetAllTask, [this](const std::string& answer) {
        // Stored first, because the tabs are filled from groups(), which reads the stored answer.
        StarCollectionMgr::GetInstance().InitPetAllTask(answer);
        _view->InitPetAllTask();
    });
}

void StarCollectionCtr::PostTaskReceive(const std::string& taskId, const std::string& ruleId,
                                        Callback<> callback, Callback<> failed) {
    auto received = [this, callback] {
        playOnce(findSound("fx/star"));
        callback();
        PostPetAllTask();
    };
    auto refused = [this, failed] {
        // Comes before the new requests, so that a wheel no longer counts as spinning when its
        // fresh answer reaches PanelSet().
        failed();
        askAgain();
    };
    postTaskReceive(*this, "领取任务", taskId, ruleId, received, refused);
}

void StarCollectionCtr::askAgain() {
    for (const Ref<StarPanel>& panel : object().getAllBelow<StarPanel>()) panel->ask(true);
}

// ---- Tasks in the browser

void StarCollectionCtr::OpenURL(Callback<> action, const std::string& url) {
    // One claim can wait at a time: opening another page replaces it.
    _action = std::move(action);
    _startTime = utcNow();
    openInBrowser(url);
}

void StarCollectionCtr::appPaused(bool paused) {
    // Without a waiting claim a return means nothing. Exactly 60,000 ms is too short, 60,001 is
    // enough. After too short a visit both the claim and the start time stay, so a later return is
    // measured from the same opening.
    if (!paused && _action) _view->TaskStateShow(utcNow() - _startTime > visitLasts);
}

void StarCollectionCtr::TaskStateComplete() {
    closePanel(_view->TaskCompleteObj);
    // Emptied before the call, so a second press finds no claim to send.
    std::exchange(_action, {})();
}

// ---- Notices

void StarCollectionView::OpenAcceptTipe(const std::string& text) {
    AcceptObjDescText->text = text;
    openPanel(AcceptObj);
}

void StarCollectionView::TaskStateShow(bool done) {
    // The other notice may still be open from an earlier return.
    closePanel(done ? TaskFailObj : TaskCompleteObj);
    openPanel(done ? TaskCompleteObj : TaskFailObj);
}

// ---- The groups

void StarCollectionTask::InitLeftTopGroup() {
    TaskListContent->show(groups(), [](KeptTab& tab, auto& group) {
        tab.TextName->text = group.nameText;
        tab.SignObj->setOn(group.sign);
    });
    // The old routine would go on through the new groups by its own index, beside the one started
    // next.
    loading.stop();
    loading = LoadGifs();
}

Routine StarCollectionTask::LoadGifs() {
    // Tab i belongs to group i. The pictures load one after another, and the size is read anew
    // each time because the groups may have been replaced during a wait.
    for (int i = 0; i < int(groups().size()); i++)
        co_await TaskListContent->object().child(i).get<StarTaskItem>()->LoadGif(groups()[i]);
}

Task<> StarTaskItem::LoadGif(const StarCollectionConfig::PetAllTask& group) {
    // exchange gives back the former address while storing the new one, so an answer with the same
    // picture doesn't load it again.
    if (std::exchange(shown, group.smallImgGif) == group.smallImgGif) co_return;
    co_await LoadGifUrl->LoadGif(group.nameText, group.smallImgGif);
}

void StarCollectionTask::SetStarTaskItem() {
    LoadAudioUrl->stop();
    // A key that no panel bears turns all of them off, as with a group this screen doesn't know
    // yet.
    const std::string& key = TaskListContent->chosenOf(groups()).name;
    for (const Ref<Object>& panel : TaskListGroup->children()) {
        if (panel->name == key) panel->get<StarPanel>()->InitPanel();
        else panel->setOn(false);
    }
}

void StarCollectionTask::BtnBack() { PackageRequest::openScene("TaskSystem"); }

void StarCollectionTask::BtnGuide() {
    logWarning("BtnGuide:");
    // Plays the voice from whichever panel was answered last.
    LoadAudioUrl->LoadAudio("攻略音频", GameStatic::TaskAudio);
}

}  // namespace pet::star_collection
