#pragma once
// The last answers of the training API, read by the course and by the screens that list courses. Each is
// replaced whole; one that can't be read throws and leaves the old one.
#include "core/session/module_config.h"
#include "core/state/singletons.h"

class ModuleManager : public Singleton<ModuleManager> {
public:
    ModuleConfig::ModuleResult ModuleResult;
    ModuleConfig::CourseResult CourseResult;
    ModuleConfig::BeginTrainResult BeginTrainResult;
    std::vector<ModuleConfig::AwaitChangeCourseListResult> AwaitChangeCourseList;
    ModuleConfig::CheckCurrentGameResourceResult CheckCurrentGameResourceResult;
    ModuleConfig::PreparationBeforeTrainResult PreparationBeforeTrainResult;

    void InitModule(const std::string& json);
    void InitCourse(const std::string& json);
    void InitAwaitChangeCourseList(const std::string& json);
    void InitCheckCurrentGameResource(const std::string& json);
    void InitPreparationBeforeTrain(const std::string& json);
    void InitBeginTrain(const std::string& json);  // also sets the game's difficulty, grating and theme
};

class GameDescribeManager : public Singleton<GameDescribeManager> {
public:
    ::GameDescribe::GameDescribeResult GameDescribe;
    void InitGameDescri(const std::string& json);
};
