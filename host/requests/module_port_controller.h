#pragma once
#include "core/session/module_config.h"
#include "core/state/singletons.h"
#include "core/web/callback.h"

// What the pages of courses ask the app server. The answers go to the ModuleManager and the
// GameDescribeManager, then the callback runs.
class ModulePortController : public ComponentSingleton<ModulePortController> {
public:
    void PostCourse(const ModuleConfig::ClassPlugin& plugin, Callback<> eventCallback);
    void PostGameDescription(const ModuleConfig::GameDescriptionPlugin& plugin, Callback<> eventCallback);
    void PostAwaitChangeCourseList(const ModuleConfig::AwaitChangeCourseListPlugin& plugin,
                                   Callback<> eventCallback);
    void PostChangeCourse(const ModuleConfig::ChangeCoursePlugin& plugin, Callback<> eventCallback);
    // Before a training starts: then HotUpdateController::OpenTrainPreparationPanel().
    void PostCheckCurrentGameResource(const ModuleConfig::CheckCurrentGameResourcePlugin& plugin,
                                      Callback<> eventCallback);
    FIELDS()
};
