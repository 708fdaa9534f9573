#pragma once
// Open courses: early education and the pet's daily course. They need no training plan.
#include <string>
#include <vector>

#include "engine/base/json.h"

namespace EducationCourseConfig {

enum CourseType { filmCourse = 2, themeCourse = 4, poemCourse = 5 };  // any other is a scene by its name

struct Course {
    std::string name, sceneName, coverImg;
    std::string imagesTexts, video;  // its tutorials
    std::string htmlUrl;
    int lockFlagStatus = 0;  // 0: it can be started, 1: it shows a lock
    int type = 0;
    int topicGameType = 0;  // the ThemeSkin of a theme course
    std::string gratingId, gratingName;
    float trainTime = 0;  // seconds
    std::string courseId, trainModuleId;
    RECORD(name, sceneName, coverImg, imagesTexts, video, htmlUrl, lockFlagStatus, type, topicGameType,
           gratingId, gratingName, trainTime, courseId, trainModuleId)
};

struct ModuleList {
    std::string moduleName;
    std::vector<Course> courseList;
    RECORD(moduleName, courseList)
};

struct EducationCourseResult {
    float trainTime = 0;  // seconds
    std::string gratingName;
    std::vector<ModuleList> moduleList;  // in the order of the hub's tiles
    RECORD(trainTime, gratingName, moduleList)
};

struct EducationCourseData {
    EducationCourseResult result;
    RECORD(result)
};

struct SaveTrainLogPlugin {
    float remainingTime = 0;  // seconds
    std::string courseId, trainModuleId, gratingId;
    RECORD(remainingTime, courseId, trainModuleId, gratingId)
};

}  // namespace EducationCourseConfig
