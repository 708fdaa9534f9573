#pragma once
#include "engine/base/json.h"

namespace courses::classroom {

struct ClassRoomConfig {
    struct CoursePark {
        static constexpr int canBeUnlocked = 1;  // a rewardStatus

        std::string taskId, ruleId, name, moduleName;
        std::string cover, img, videoCaptions;  // the last two are its tutorials
        int rewardCount = 0;                    // its price in stars
        std::string ruleDesc;
        int rewardStatus = 0;
        float trainTime = 0;  // seconds
        std::string gratingName;
        std::string clientName;  // its game's scene
        RECORD(taskId, ruleId, name, moduleName, cover, img, videoCaptions, rewardCount, ruleDesc,
               rewardStatus, trainTime, gratingName, clientName)
    };

    struct PetCourseParkResult {
        std::string audio;  // of the guide
        int points = 0;
        std::string ruleImg;
        std::vector<CoursePark> list;
        RECORD(audio, points, ruleImg, list)
    };

    struct PetCourseParkDate {
        PetCourseParkResult result;
        RECORD(result)
    };

    struct PetTaskReceivePlugin {
        std::string taskId, ruleId;
        std::optional<std::string> medalId;  // never filled here
        RECORD(taskId, ruleId, medalId)
    };
};

}  // namespace courses::classroom
