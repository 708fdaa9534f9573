/*
 * Declares the hub's parts: a store for the last answers, a controller that fills it, and the view
 * and buttons that read from it. The controller asks for the home answer as it starts and then has
 * the view draw it, while the star records go back to the caller through a callback.
 */
#pragma once
// The task hub: the child's stars, and the ways to where they are earned and spent.
#include "core/media/vector_anim.h"
#include "core/state/singletons.h"
#include "shell/pet/task_hub/task_star_time.h"
#include "shell/pet/task_hub/task_system_config.h"

namespace pet::task_hub {

// The last answers.
class TaskSystemMgr : public Singleton<TaskSystemMgr> {
public:
    TaskSystemConfig::PetMarketHomeResult PetMarketHomeResult;
    TaskSystemConfig::PetStarRecordsResult PetStarRecordsResult;

    void InitPetMarketHome(const std::string& json);
    void InitPetStarRecords(const std::string& json);
};

class TaskSystemView : public Component {
public:
    Ref<LoadVectorAnim> Mascot;
    std::vector<Ref<LoadGifUrl>> StarGif;
    Ref<Text> TextCoin;

    // Needs the home answer in TaskSystemMgr. It is a routine because it waits for each animation
    // to load.
    Routine InitPetMarketHome();
    void ButtonHomePage();
    FIELDS(Mascot, StarGif, TextCoin, ButtonHomePage)
};

class TaskSystemCtr : public ComponentSingleton<TaskSystemCtr> {
public:
    void PostPetMarketHome();
    void PostPetStarRecords(int month, int year, Callback<> callback);  // only the last one counts
    void CloseObject(Ref<Object> panel);

    void started() override { PostPetMarketHome(); }
    void destroyed() override;
    FIELDS(CloseObject)

private:
    // The number of the newest request for records; an answer that carries a lower one is dropped.
    int recordsAsked = 0;
};

class TaskHomeButton : public Component {
public:
    Ref<TaskStarTime> StarTimel;
    Ref<LoadVideoUrl> StarGuideVideo;

    void ButtonCollect();
    void ButtonMedal();
    void ButtonChart();
    void ButtonCourse();
    void ButtonTime();
    void ButtonGuide(Ref<Object> panel);
    FIELDS(StarTimel, StarGuideVideo, ButtonCollect, ButtonMedal, ButtonChart, ButtonCourse, ButtonTime,
           ButtonGuide)
};

}  // namespace pet::task_hub
