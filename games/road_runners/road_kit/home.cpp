#include "games/road_runners/road_kit/home.h"

#include "games/road_runners/road_kit/reward.h"
#include "games/road_runners/road_kit/road.h"

namespace road_runners {

void HomeManager::OnClickPlayButton() {
    if (choicePage) choicePage->setOn(true);
    else openThrough("Ingame");
}
void HomeManager::OnClickRewardButton() { rewardPage->setOn(true); }
void HomeManager::OnClickCharacterButton() { openThrough("Character"); }

void HomeManager::frame() {
    if (!TextReward) return;
    const RoadRules& rules = road().own;
    TextReward->text = dailyReward().secondsLeft() > 0 ? rules.rewardTaken : rules.rewardDue;
}

}  // namespace road_runners
