#pragma once
// What the task hub asks and is told. Nobody needs the fields that are left out.
#include <string>
#include <vector>

#include "engine/base/json.h"

namespace pet::task_hub {

namespace TaskSystemConfig {

struct ImageList {
    std::string name, smallImgGif;
    RECORD(name, smallImgGif)
};
struct PetMarketHomeResult {
    std::string pointsCount;
    std::string audio;      // the guide, which is a video
    std::string beckonImg;  // the mascot
    std::vector<ImageList> imageList;
    RECORD(pointsCount, audio, beckonImg, imageList)
};

struct PetStarRecordsPlugin {
    int year = 0, month = 0;
    RECORD(year, month)
};
struct StarTrain {
    std::string rewardTime, ruleDesc;
    int rewardCount = 0;
    RECORD(rewardTime, ruleDesc, rewardCount)
};
struct StarType {
    std::string name;
    std::vector<StarTrain> trains;
    RECORD(name, trains)
};
struct PetStarRecordsResult {
    std::vector<StarType> type;
    RECORD(type)
};

}  // namespace TaskSystemConfig

}  // namespace pet::task_hub
