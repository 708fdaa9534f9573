#pragma once
// What the training API is asked and what it answers.
#include <string>
#include <vector>

#include "engine/base/json.h"

namespace ModuleConfig {

// ---- Requests

struct ClassPlugin {
    std::string trainModuleId;
    int difficulty = 0;
    RECORD(trainModuleId, difficulty)
};
struct GameDescriptionPlugin {
    std::string id;
    RECORD(id)
};
struct AwaitChangeCourseListPlugin {
    std::string trainModelConfigId;
    RECORD(trainModelConfigId)
};
struct ChangeCoursePlugin {
    std::string trainModelConfigId, gameResourceId;
    RECORD(trainModelConfigId, gameResourceId)
};
// One course, by both of its ids: for the check, the preparation, the begin and the end.
struct CoursePlugin {
    std::string gameResourceId, trainModelConfigCourseId;
    RECORD(gameResourceId, trainModelConfigCourseId)
};
using CheckCurrentGameResourcePlugin = CoursePlugin;
using PreparationBeforeTrainPlugin = CoursePlugin;
using BeginTrainPlugin = CoursePlugin;
using EndTrainPlugin = CoursePlugin;
struct KeepTimePlugin {
    std::string gameResourceId;
    float remainderTrainedTime = 0;  // of the course, in seconds
    std::string trainModelConfigCourseId;
    float touchDuration = 0;  // milliseconds since the last record that arrived
    int score = 0;
    float trainingDuration = 0;  // the whole course
    RECORD(gameResourceId, remainderTrainedTime, trainModelConfigCourseId, touchDuration, score,
           trainingDuration)
};

// ---- Answers

struct Module {
    std::string moduleId, moduleName, openCoverImage, introduceImg, disaIntroduceImg, audioIntroduction;
    bool whetherItCanBeTrained = false;
    int moduleStatus = 0, numberOfTrainingRequired = 0, usedCoursesNumber = 0, coursesNumber = 0;
    bool whetherCustomizeUpdate = false;
    std::string blockadeCoverImage, introduce;
    int sort = 0, status = 0;
    std::string detailedImg;
    RECORD(moduleId, moduleName, openCoverImage, introduceImg, disaIntroduceImg, audioIntroduction,
           whetherItCanBeTrained, moduleStatus, numberOfTrainingRequired, usedCoursesNumber, coursesNumber,
           whetherCustomizeUpdate, blockadeCoverImage, introduce, sort, status, detailedImg)
};
struct ModuleResult {
    std::vector<Module> module;
    bool isWindows = false;  // the choice of themes opens by itself at the first visit
    bool isSwitch = false;   // there is a button for it
    RECORD(module, isWindows, isSwitch)
};

struct Course {
    std::string id, cover;
    int status = 0, trainLevel = 0;
    std::string blockadeCoverImage;
    int timeRemaining = 0;
    bool whetherItCanBeTrained = false;
    std::string trainModuleName, trainModelConfigCourseId;
    int newCourseType = 0;
    std::string gameResourceId, sort, trainModelConfigId;
    bool replaceLog = false, isVr = false, whetherTime = false, isTrainInOneEye = false;
    RECORD(id, cover, status, trainLevel, blockadeCoverImage, timeRemaining, whetherItCanBeTrained,
           trainModuleName, trainModelConfigCourseId, newCourseType, gameResourceId, sort, trainModelConfigId,
           replaceLog, isVr, whetherTime, isTrainInOneEye)
};
struct CourseResult {
    std::vector<Course> course;
    int difficulty0Count = 0, difficulty1Count = 0, difficulty2Count = 0, difficulty3Count = 0;
    std::string introduce, trainModuleName;
    int moduleStatus = 0, usedCoursesNumber = 0, coursesNumber = 0;
    bool whetherOrderly = false;
    RECORD(course, difficulty0Count, difficulty1Count, difficulty2Count, difficulty3Count, introduce,
           trainModuleName, moduleStatus, usedCoursesNumber, coursesNumber, whetherOrderly)
};

struct AwaitChangeCourseListResult {
    std::string cover, gameResourceId, gameResourceName, trainModelConfigId;
    RECORD(cover, gameResourceId, gameResourceName, trainModelConfigId)
};
struct CheckCurrentGameResourceResult {
    std::string trainModelConfigCourseId, trainModuleId;
    std::string gameResourceId;         // the course that is current
    std::string requestGameResourceId;  // the one that was asked for
    RECORD(trainModelConfigCourseId, trainModuleId, gameResourceId, requestGameResourceId)
};
struct PreparationBeforeTrainResult {
    std::string preparationBeforeTrain;  // a picture
    std::string trainingVideos;          // a voice
    RECORD(preparationBeforeTrain, trainingVideos)
};

struct BeginTrainResource {
    std::string id, createBy, createTime, updateBy, updateTime, sysOrgCode, name, clientName, attributeList,
        version, downloadLink, status;
    RECORD(id, createBy, createTime, updateBy, updateTime, sysOrgCode, name, clientName, attributeList,
           version, downloadLink, status)
};
struct BeginTrainResult {
    std::string gameResourceId, trainModelConfigCourseId;  // go back with every record of the course
    std::string noticeImg;
    float restTime = 0;          // after the course; none from 0 down
    std::string img;             // how to play, as a picture
    int courseType = 0;          // 2: relaxation with sound and video, else a game
    std::string gameClientName;  // the game's scene
    BeginTrainResource gratingResource;
    std::string videoCourse, audioFrequency;
    int difficulty = 0;  // 1 to 3; 0: none
    std::string cover;
    float uploadInterval = 0;
    std::string videoCaptions;  // how to play, as a video
    float courseTime = 0;
    bool isVr = false, isTrainInOneEye = false;
    std::string vrEyeType;  // "left", "right", "left_then_right", "right_then_left", "both_eyes"
    int topicGameType = 0;  // a ThemeSkin
    RECORD(gameResourceId, trainModelConfigCourseId, noticeImg, restTime, img, courseType, gameClientName,
           gratingResource, videoCourse, audioFrequency, difficulty, cover, uploadInterval, videoCaptions,
           courseTime, isVr, isTrainInOneEye, vrEyeType, topicGameType)
};
}  // namespace ModuleConfig

namespace GameDescribe {
struct GameDescribeResult {
    std::string img, videoCaptions;  // how to play
    std::string testimonialSlogans;  // a picture; may be empty
    RECORD(img, videoCaptions, testimonialSlogans)
};
}  // namespace GameDescribe

namespace BasicInfoConfig {
struct DevicesInfoPlugin {
    std::string manufacturer, model, hardware, os, systemVersion, softwareVersion, systemMemorySize, other;
    RECORD(manufacturer, model, hardware, os, systemVersion, softwareVersion, systemMemorySize, other)
};
}  // namespace BasicInfoConfig
