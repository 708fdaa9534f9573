#pragma once
// What the medals' screen asks and is told. Nobody needs the fields that are left out.
#include <string>
#include <vector>

#include "engine/base/json.h"

namespace pet::honour_medals {

namespace HonorMedalConfig {

enum MedalState { tooDear = 1, forSale, owned, worn, needsDays, notForSale };

struct MarketMedal {
    std::string id, litImg, notLitImg;
    bool light = false;
    int statusReturn = 0;
    int redeemConsumptionStar = 0;
    bool process = false;           // its progress is shown
    int redeemableProbability = 0;  // that progress, in percent
    std::string qexStarMedalId, taskId;
    RECORD(id, litImg, notLitImg, light, statusReturn, redeemConsumptionStar, process, redeemableProbability,
           qexStarMedalId, taskId)
};
struct PetMarketMedal {
    std::string img, audio;  // its rules
    std::string name;
    std::vector<MarketMedal> list;
    RECORD(img, audio, name, list)
};
struct PetMarketMedalResult {
    int point = 0;
    std::vector<PetMarketMedal> medalList;
    RECORD(point, medalList)
};

struct WearMedalPlugin {
    std::string qexStarMedalId;
    std::string wearMedalType;  // "1": wear it, "0": take it off
    RECORD(qexStarMedalId, wearMedalType)
};

}  // namespace HonorMedalConfig

}  // namespace pet::honour_medals
