#include "core/session/module_manager.h"

#include "core/state/game_static.h"
#include "core/web/http_from_config.h"

namespace {
template <class Result>
void keep(Result& place, const std::string& json) {
    place = fromJson<Answer<Result>>(json).result;
}
}  // namespace

void ModuleManager::InitModule(const std::string& json) { keep(ModuleResult, json); }
void ModuleManager::InitCourse(const std::string& json) { keep(CourseResult, json); }
void ModuleManager::InitAwaitChangeCourseList(const std::string& json) { keep(AwaitChangeCourseList, json); }
void ModuleManager::InitCheckCurrentGameResource(const std::string& json) {
    keep(CheckCurrentGameResourceResult, json);
}
void ModuleManager::InitPreparationBeforeTrain(const std::string& json) {
    keep(PreparationBeforeTrainResult, json);
}

void ModuleManager::InitBeginTrain(const std::string& json) {
    keep(BeginTrainResult, json);
    const auto& course = BeginTrainResult;
    constexpr int noDifficulty = 3;
    bool hasLevel = course.difficulty >= 1 && course.difficulty <= 3;
    GameStatic::GameTrainDifficulty = hasLevel ? course.difficulty - 1 : noDifficulty;
    GameStatic::RasterCNName = course.gratingResource.name;
    bool knownTheme = course.topicGameType >= 0 && course.topicGameType <= int(ThemeSkin::Tiger);
    GameStatic::ThemeName = knownTheme ? ThemeSkin(course.topicGameType) : ThemeSkin::Bears;
    logWarning("场景配置:{}\n光栅配置:{}\n皮肤类型:{}\nVR配置:{}", course.gameClientName,
               GameStatic::RasterCNName, course.topicGameType, course.vrEyeType);
}

void GameDescribeManager::InitGameDescri(const std::string& json) {
    logWarning("{}", json);
    keep(GameDescribe, json);
}
