#pragma once
// What the magic atlas is told.
#include <string>
#include <vector>

#include "engine/base/json.h"

namespace pet::magic_atlas {

namespace ExchangeAtlasConfig {

struct Collection {
    std::string taskId, ruleId;  // of the next fragment
    int totalCount = 0, lightedCount = 0;
    int rewardCount = 0;  // what the next fragment costs
    std::string smallImg, bigImg;
    RECORD(taskId, ruleId, totalCount, lightedCount, rewardCount, smallImg, bigImg)
};
struct ImgCollection {
    std::string name;
    bool sign = false;  // gifts, not puzzles
    std::vector<Collection> trains;
    RECORD(name, sign, trains)
};
struct ImgCollectionResult {
    std::string ruleImg, audio;
    int points = 0;
    std::vector<ImgCollection> type;
    RECORD(ruleImg, audio, points, type)
};

}  // namespace ExchangeAtlasConfig

}  // namespace pet::magic_atlas
