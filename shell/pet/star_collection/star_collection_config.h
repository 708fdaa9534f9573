#pragma once
// What the star collection is told. Nobody needs the fields that are left out.
#include <string>
#include <vector>

#include "engine/base/json.h"

namespace pet::star_collection {

namespace StarCollectionConfig {

enum RewardStatus { unmet, ready, claimed };

struct Task {
    std::string ruleId, taskId;
    std::string name, coverImg;  // of a new course
    std::string rewardType;
    int rewardCount = 0;
    std::string ruleDesc;
    int rewardStatus = unmet;
    RECORD(ruleId, taskId, name, coverImg, rewardType, rewardCount, ruleDesc, rewardStatus)
};

struct PetAllTask {
    std::string name;  // of its panel
    std::string nameText;
    bool sign = false;
    std::string smallImgGif;
    RECORD(name, nameText, sign, smallImgGif)
};
struct PetAllTaskResult {
    std::vector<PetAllTask> tasks;
    RECORD(tasks)
};

struct TaskType {
    std::string name;
    bool sign = false;
    std::vector<Task> trains;
    RECORD(name, sign, trains)
};

// Of any panel: each is sent its voice and one of the lists.
struct PanelResult {
    std::string audio;
    std::vector<Task> weekDays, trains, list, taskList;
    std::vector<TaskType> type;
    int totalAmount = 0;  // yuan
    // The wheel: the draws that are left, and the prize of the next one with its angle.
    int luckDrawCount = 0;
    std::string ruleId, taskId, ruleDesc;
    float select = 0;
    RECORD(audio, weekDays, trains, list, taskList, type, totalAmount, luckDrawCount, ruleId, taskId,
           ruleDesc, select)
};

}  // namespace StarCollectionConfig

}  // namespace pet::star_collection
