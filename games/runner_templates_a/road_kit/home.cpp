/*
 * Leads from the home page to play, to the characters and to the daily reward, whose label it
 * renews in each frame.
 */
#include "games/runner_templates_a/road_kit/home.h"

#include "games/runner_templates_a/road_kit/reward.h"
#include "games/runner_templates_a/road_kit/road.h"

namespace runner_templates_a {

void HomeManager::OnClickPlayButton() { openThrough("Ingame"); }
void HomeManager::OnClickRewardButton() { rewardPage->setOn(true); }
void HomeManager::OnClickCharacterButton() { openThrough("Character"); }

void HomeManager::frame() {
    if (!TextReward) return;
    const RoadRules& rules = road().own;
    // At 0 seconds left the reward is due again.
    TextReward->text = dailyReward().secondsLeft() > 0 ? rules.rewardTaken : rules.rewardDue;
}

}  // namespace runner_templates_a
