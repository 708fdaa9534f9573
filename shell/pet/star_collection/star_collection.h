#pragma once
// The book in which rewards are claimed: groups of tasks on the left, the chosen group's panel on the right.
#include "core/media/url_loaders.h"
#include "core/state/singletons.h"
#include "shell/pet/kept_tabs.h"
#include "shell/pet/star_collection/star_collection_config.h"

namespace pet::star_collection {

// The last answers.
class StarCollectionMgr : public Singleton<StarCollectionMgr> {
public:
    StarCollectionConfig::PetAllTaskResult PetMarketHomeResult;
    StarCollectionConfig::PanelResult PetDailyCheckInResult, PetDailyTrainResult, PetRegularTasksResult,
        PetCourseBuyResult, PetNewCourseResult, PetLuckDrawResult;

    void InitPetAllTask(const std::string& json);
    using Panel = StarCollectionConfig::PanelResult StarCollectionMgr::*;
    void InitPanel(Panel panel, const std::string& json);  // its voice becomes the guide's
};

class StarCollectionTask : public Component {
public:
    Ref<KeptTabs> TaskListContent;
    Ref<Object> TaskListGroup;  // its children bear the keys of the groups
    Ref<::LoadAudioUrl> LoadAudioUrl;

    void InitLeftTopGroup();
    void SetStarTaskItem();
    void BtnBack();
    void BtnGuide();
    FIELDS(TaskListContent, TaskListGroup, LoadAudioUrl, SetStarTaskItem, BtnBack, BtnGuide)

private:
    Routine LoadGifs();
    Routine loading;
};

// The moving picture of a group's tab.
class StarTaskItem : public Component {
public:
    Ref<::LoadGifUrl> LoadGifUrl;

    Task<> LoadGif(const StarCollectionConfig::PetAllTask& group);  // unless it has this one already
    FIELDS(LoadGifUrl)

private:
    std::string shown;
};

class StarCollectionView : public Component {
public:
    Ref<StarCollectionTask> CollectionTask;
    Ref<Object> AcceptObj, TaskCompleteObj, TaskFailObj;
    Ref<Text> AcceptObjDescText;

    void InitPetAllTask() { CollectionTask->InitLeftTopGroup(); }
    void OpenAcceptTipe(const std::string& text);
    void TaskStateShow(bool done);
    FIELDS(CollectionTask, AcceptObj, TaskCompleteObj, TaskFailObj, AcceptObjDescText)
};

class StarCollectionCtr : public ComponentSingleton<StarCollectionCtr> {
public:
    Task<HttpFromConfig> PostPetAllTask();
    // The book is asked for anew after the callback.
    void PostTaskReceive(const std::string& taskId, const std::string& ruleId, Callback<> callback = {},
                         Callback<> failed = {});
    void OpenAcceptTipe(const std::string& text) { _view->OpenAcceptTipe(text); }

    // A task that is done in the browser: its claim waits until the child was away for long enough.
    void OpenURL(Callback<> action, const std::string& url);
    void TaskStateComplete();
    void CloseObject(Ref<Object> panel);

    void started() override;
    void appPaused(bool paused) override;
    void destroyed() override;
    FIELDS(TaskStateComplete, CloseObject)

private:
    // What is shown may be yesterday's, or claimed by a request whose answer was lost.
    void askAgain();

    Ref<StarCollectionView> _view;
    Callback<> _action;
    int64_t _startTime = 0;
};

}  // namespace pet::star_collection
