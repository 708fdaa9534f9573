#include "games/road_runners/road_kit/road.h"

#include "core/state/local_prefs.h"
#include "engine/world/tween.h"
#include "engine/world/world.h"
#include "games/kit/group_of.h"
#include "games/road_runners/road_kit/loading.h"

namespace road_runners {

namespace {
// Coin hoarder and zigzag taxi share their coins, their level and the days of their reward.
const std::vector<int> sharedRewards = {50, 60, 80, 100, 120, 150, 250};
const std::string sharedLevel = "KESTROVA_SAVED_LEVEL";
const RunnerRules sharedStore = {.coinsKey = "KESTROVA_TOTAL_COINS",
                                 .characterKey = "KESTROVA_CURRENT_CHARACTER_INDEX",
                                 .firstCoins = 100,
                                 .tintLocked = true};

std::span<Road> games() {
    static Road all[] = {
        Road({
            .scenes = "CoinHoarder",
            .runner = sharedStore,
            .bestKey = "CoinHoarderHistory",
            .levelKey = sharedLevel,
            .lostAfter = 0.25f,
            .wonAfter = 1,
            .overClicks = true,
            .loadingText = "Loading...  {0}%",
            .countUp = 0.25f,
            .countDown = 0.15f,
            .rewardDue = "今日签到",
            .rewardTaken = "明天再来",
            .rewards = sharedRewards,
            .characterTurn = 0,
            .pull = Pull::allRound,
            .pullReach = 20,
            .pullSpeed = 100,
        }),
        Road({
            .scenes = "ZigzagTaxi",
            .runner = sharedStore,
            .boughtAs = "ZigzagTaxi",
            .bestKey = "ZigzagTaxiHistory",
            .levelKey = sharedLevel,
            .lostText = "本场得分：{0}",
            .lostAfter = 1,
            .wonAfter = 1,
            .overClicks = true,
            .loadingText = "Loading...{0}%",
            .countUp = 0.25f,
            .countDown = 0.15f,
            .rewardDue = "每日签到",
            .rewardTaken = "今日已签",
            .rewards = sharedRewards,
            .characterSpace = 10,
            .pagesFadeIn = 0.75f,
        }),
        Road({
            .scenes = "B_S_",
            .runner = {.coinsKey = "B_S_TOTALCOINS",
                       .characterKey = "B_S_KESTROVA_CURRENT_SKIN",
                       .firstCoins = 500,
                       .tintLocked = true},
            .bestKey = "BlockySnakeHistory",
            .loadingText = "加载中",
            .rewardDue = "每日签到",
            .rewardTaken = "每日签到",
            .rewards = {50, 60, 80, 100, 120, 150, 180, 250},
            .eachDayWaits = true,
            .characterSpace = 10,
            .characterScale = 2,
            .characterStep = 1,
            .pull = Pull::ahead,
            .pullReach = 20,
            .pullSpeed = 50,
        }),
        Road({
            .scenes = "H_S_",
            .runner = {.coinsKey = "H_S_KESTROVA_TOTAL_COINS",
                       .characterKey = "H_S_KESTROVA_CURRENT_CHARACTER_INDEX",
                       .firstCoins = 100,
                       .tintLocked = true},
            .boughtAs = "H_S_",
            .bestKey = "RoadSkaterHistory",
            .levelKey = "H_S_KESTROVA_SAVED_LEVEL",
            .levels = 1039,
            .lostAfter = 1,
            .wonAfter = 1,
            .loadingText = "{0}%",
            .countDown = 0.5f,
            .characterScale = 1.5f,
            .pagesFadeIn = 0.75f,
            .pull = Pull::aheadInDepth,
            .pullReach = 50,
            .pullSpeed = 150,
        }),
    };
    return all;
}
}  // namespace

Road& road() {
    for (Road& game : games())
        if (sceneName().starts_with(game.own.scenes)) return game;
    return games().front();  // a trial scene
}

int Road::level() const {
    if (own.levelKey.empty()) return 1;
    const int stored = std::max(LocalPrefs::GetInt(own.levelKey, 1), 1);
    return own.levels > 0 && stored > own.levels ? 1 : stored;
}

void Road::setLevel(int level) { LocalPrefs::SetInt(own.levelKey, level); }

void openThrough(std::string_view name, Picture picture) {
    LoadingManager::target = road().scene(name);
    LoadingManager::background = picture;
    loadScene(road().scene("Loading"));
}

void fadeIn(Object& page) {
    if (road().own.pagesFadeIn == 0) return;
    OpacityGroup& group = groupOf(page);
    group.alpha = 0;
    change(group, group.alpha, 1, road().own.pagesFadeIn).ease(Ease::OutQuart);
}

}  // namespace road_runners
