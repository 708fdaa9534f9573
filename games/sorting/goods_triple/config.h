#pragma once
// What config.data says.
#include "engine/base/json.h"
#include "engine/draw/picture.h"
#include "engine/world/content.h"
#include "engine/world/single.h"

namespace sorting::goods_triple {
enum class GoodsTripleToolType { None, Hint };
enum class GoodsTripleTutorialStep { step_1, step_2, none };

struct GoodsTripleGoodConfig {
    int ID = 0;  // its place in the list
    bool IsPremium = false;
    std::string Template;
    RECORD(IsPremium, Template)
};

struct GoodsTripleGoodConfigsInfo {
    int NominalGoodsCount = 0;
    std::string Template;
    RECORD(NominalGoodsCount, Template)
};

struct GoodsTripleLevelsConfig {
    bool CalculateNominalGoodsCountByFormula = true;
    float _startCount = 18, _multiplyer = 0.45f, _curve = 1;
    std::vector<GoodsTripleGoodConfigsInfo> Infos;  // the first is the tutorial

    int GetNominalGoodsCount(int level) const;
    RECORD(CalculateNominalGoodsCountByFormula, _startCount, _multiplyer, _curve, Infos)
};

struct GoodsTripleToolConfig {
    GoodsTripleToolType Type = GoodsTripleToolType::None;
    Picture Icon;
    int LevelUnlocked = 0, Price = 0, RewardAmount = 0;
    RECORD(Type, Icon, LevelUnlocked, Price, RewardAmount)
};

struct GoodsTripleTutorialStepInfo {
    GoodsTripleTutorialStep Step = GoodsTripleTutorialStep::none;
    std::vector<int> Indexes;  // shelf and slot of the good, shelf and slot of where it goes
    RECORD(Step, Indexes)
};

struct GoodsTripleGameConfig {
    std::vector<GoodsTripleGoodConfig> _goodConfigs;
    std::vector<int> _defaultGoods;  // places in that list
    std::map<int, GoodsTripleGoodConfig> GoodsMap, DefaultGoodsMap;
    int PremiumGoodLevelMultiple = 0;
    float RotationSpeed = 0;  // of the reward, degrees a second

    GoodsTripleLevelsConfig LevelsConfig;
    int DefaultLevel = 0, DefaultCash = 0;
    float DurationNormal = 0, DurationShort = 0;  // seconds for each good
    int DurationShortLevelMultiple = 0;

    std::vector<GoodsTripleToolConfig> ToolConfigs;
    int DefaultToolAmount = 0;

    std::vector<GoodsTripleTutorialStep> TutorialSteps;
    std::vector<GoodsTripleTutorialStepInfo> TutorialStepInfos;
    int IntervalTime = 0;  // frames that the hand rests

    float TouchShiftY = 0;  // a good stands on the finger, so it is dropped this far above it
    float FollowTouchSpeed = 0, DistanceFromShelf = 0;
    bool SendEventsFromDebugBuild = false;

    static std::shared_ptr<GoodsTripleGameConfig> Load();
    void Init();
    RECORD(_goodConfigs, _defaultGoods, PremiumGoodLevelMultiple, RotationSpeed, LevelsConfig, DefaultLevel,
           DefaultCash, DurationNormal, DurationShort, DurationShortLevelMultiple, ToolConfigs,
           DefaultToolAmount, TutorialSteps, TutorialStepInfos, IntervalTime, TouchShiftY, FollowTouchSpeed,
           DistanceFromShelf, SendEventsFromDebugBuild)
};

class GoodsTripleResourcesManager : public Component {
public:
    Ref<Object> GoodsLayer;
    Data<GoodsTripleGameConfig> _gameConfig;
    Picture LockIcon;

    static Ref<GoodsTripleResourcesManager> Instance() { return findSingle(_instance); }
    std::shared_ptr<GoodsTripleGameConfig> GameConfig();
    FIELDS(GoodsLayer, _gameConfig, LockIcon)

private:
    static inline Ref<GoodsTripleResourcesManager> _instance;
    std::shared_ptr<GoodsTripleGameConfig> own;
};
}  // namespace sorting::goods_triple
