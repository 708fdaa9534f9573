#pragma once
// What the training plan asks and is told. Nobody needs the fields that are left out.
#include <string>
#include <vector>

#include "engine/base/json.h"
#include "shell/courses/theme_model_config.h"

namespace courses::training_plan {

namespace OverlayConfig {

// ---- Requests

struct TrainCoursePagePlugin {
    std::string trainModelConfigId;
    int index = 0;
    RECORD(trainModelConfigId, index)
};
struct CourseCollectionsPlugin {
    std::string trainModelId, gameResourceId;
    int type = 0;
    RECORD(trainModelId, gameResourceId, type)
};
struct CardRedemptionPlugin {
    std::string gameResourceId, trainModelConfigCourseId;
    RECORD(gameResourceId, trainModelConfigCourseId)
};

// ---- The plan

struct TrainModule {  // one numbered page of courses
    std::string name, trainModelConfigId;
    bool whetherTrainStatus = false;  // trained through
    int page = 0;
    RECORD(name, trainModelConfigId, whetherTrainStatus, page)
};
struct TrainCustom {  // one kind of training, as the summary tells it
    bool whereRecommend = false;
    std::string detailedImg;
    RECORD(whereRecommend, detailedImg)
};
using TopicGame = ThemeModelConfig::TopicGameList;
struct SuperimposingFullPupupResult {
    std::vector<TrainModule> trainModuleList;
    std::vector<TrainCustom> trainCustomList;
    std::vector<TopicGame> topicGameList;
    float trainTime = 0;          // seconds a round
    int dayTrainRounds = 0;       // a day
    int courseNum = 0;            // a round
    int trainFrequency = 0;       // days a week, at least
    bool isTrainingPlan = false;  // the summary opens by itself
    bool isWindows = false;       // so does the choice of a theme
    bool isSwitch = false;        // there is a button for it
    RECORD(trainModuleList, trainCustomList, topicGameList, trainTime, dayTrainRounds, courseNum,
           trainFrequency, isTrainingPlan, isWindows, isSwitch)
};

// ---- One page

struct TrainCourse {
    std::string id, cover;
    int trainStatus = 0, trainLevel = 0;  // see course_item.h
    int timeRemaining = 0, courseTime = 0;
    std::string trainModuleName;
    std::string trainModelConfigCourseId, gameResourceId;
    int courseType = 0;  // 2: relaxation
    bool isVr = false;
    bool whetherCollection = false;  // a favourite
    bool isLike = false;             // the child does not like it
    bool whetherRecommend = false;
    std::string belongModuleId;
    RECORD(id, cover, trainStatus, trainLevel, timeRemaining, courseTime, trainModuleName,
           trainModelConfigCourseId, gameResourceId, courseType, isVr, whetherCollection, isLike,
           whetherRecommend, belongModuleId)
};
struct TrainCoursePageResult {
    std::vector<TrainCourse> trainList;
    bool isCanRedemption = false;  // a course of this page can be reset: the following one
    std::string gameResourceId, trainModelConfigCourseId;
    RECORD(trainList, isCanRedemption, gameResourceId, trainModelConfigCourseId)
};

struct ValidCardRedemptionResult {
    int needUseStarCount = 0;    // that this reset costs
    int dailyCanResetCount = 0;  // left today
    int useStarCount = 0;        // that the child has
    RECORD(needUseStarCount, dailyCanResetCount, useStarCount)
};
}  // namespace OverlayConfig

}  // namespace courses::training_plan
