#include "games/road_runners/road_kit/home.h"

#include "engine/ui/parts/takes_input.h"
#include "games/road_runners/road_kit/reward.h"
#include "games/road_runners/road_kit/road.h"

namespace road_runners {

void HomeManager::OnClickPlayButton() {
    if (!choicePage) return openThrough("Ingame");
    ignoreSecondTap();
    choicePage->setOn(true);
}
void HomeManager::OnClickRewardButton() { rewardPage->setOn(true); }
void HomeManager::OnClickCharacterButton() { openThrough("Character"); }

void HomeManager::frame() {
    if (!TextReward) return;
    const RoadRules& rules = road().own;
    TextReward->text = dailyReward().secondsLeft() > 0 ? rules.rewardTaken : rules.rewardDue;
}

}  // namespace road_runners
