/*
 * Keeps the training plan's parsed answers in one shared manager, and gathers its requests and
 * button calls in one component. Data goes by way of the manager: JSON is parsed into a result
 * first, and the views and panels then read it from there when they draw. A choice made in a panel
 * goes back through the component, as a chosen theme does with PostTopicGame.
 */
#pragma once
// The training plan: the child chooses a page of the plan, then a course on it.
#include "core/session/module_config.h"
#include "core/state/singletons.h"
#include "core/web/callback.h"
#include "shell/courses/training_plan/overlay_config.h"

namespace courses::training_plan {

class OverlayLevelView;
class OverlayCourseView;

// The last answers.
class OverlayManager : public Singleton<OverlayManager> {
public:
    OverlayConfig::SuperimposingFullPupupResult superimposingFullPupupResult;
    // Besides the courses it carries the two ids that the reset card sends with both of its
    // requests.
    OverlayConfig::TrainCoursePageResult trainCoursePageResult;
    // Filled before the reset card opens; its confirm button judges by these numbers.
    OverlayConfig::ValidCardRedemptionResult validCardRedemptionResult;

    OverlayManager();  // fetches the themes' skins ahead of their use
    void InitSuperimposingFullPupup(const std::string& json);
    void InitTrainCoursePage(const std::string& json);
    void InitValidCardRedemption(const std::string& json);
};

class OverlayContro : public ComponentSingleton<OverlayContro> {
public:
    Ref<OverlayLevelView> levelView;
    Ref<OverlayCourseView> courseView;

    void PostSuperimposingFullPupup();
    void PostTrainCoursePage(const OverlayConfig::TrainModule& module);
    void PostTopicGame(const std::string& id);
    void PostCourseCollections(const std::string& belongModuleId, const std::string& gameResourceId, int type,
                               Callback<> callback);
    void PostGameDescription(const std::string& id);
    void PostCheckCurrentGameResource(const ModuleConfig::CheckCurrentGameResourcePlugin& plugin);

    void ButtonBlackHome();
    void ButtonSpecialTeam();
    void ButtonLoadScen();
    void ButtonOpenObject(Ref<Object> panel);
    void ButtonCloseObject(Ref<Object> panel);

    void created() override;
    void started() override;
    void destroyed() override;
    FIELDS(ButtonBlackHome, ButtonSpecialTeam, ButtonLoadScen, ButtonOpenObject, ButtonCloseObject)
};

}  // namespace courses::training_plan
