#pragma once
// What the VR hall and its playlist exchange with the app server.
#include "engine/base/json.h"

namespace VRExperienceConfig {

constexpr int coursesADay = 5;

struct VRCourseList {
    enum Status { chosen, free, done };

    std::string courseId, trainModuleId, name, coverImg, sceneName;
    std::string video, tutorialImg;
    int lockFlagStatus = chosen;
    int trainTime = 0;  // seconds
    std::string rasterCNName;
    RECORD(courseId, trainModuleId, name, coverImg, sceneName, video, tutorialImg, lockFlagStatus, trainTime,
           rasterCNName)
};

struct VRCourseModuleList {
    std::string moduleName;
    std::vector<VRCourseList> courseList;
    RECORD(moduleName, courseList)
};

struct VRCourseResult {
    std::vector<VRCourseModuleList> moduleList;
    std::vector<VRCourseList> selectCourseList;  // today's, in playing order
    int index = 0;                               // how many of them have been started
    RECORD(moduleList, selectCourseList, index)
};

struct VRCourseResponse {
    VRCourseResult result;
    RECORD(result)
};

struct VROperator {
    enum Type { random, reset, play };

    int type = random;
    std::optional<std::string> gameIds;  // only when the hall starts the day's list
    int index = 0;                       // of the course that starts, from 1
    RECORD(type, gameIds, index)
};

// The stored choice of eyes, with the values of GameStatic::VRCameraModel.
constexpr const char* eyeKey = "VRExperienceEyeConfig";

}  // namespace VRExperienceConfig
