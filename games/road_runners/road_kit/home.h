#pragma once
#include "engine/ui/text.h"

namespace road_runners {

class HomeManager : public Component {
public:
    Ref<Text> TextReward;  // on the reward's button; may be missing
    Ref<Object> rewardPage;
    Ref<Object> choicePage;  // a page of the game's own between start and play; may be missing

    void OnClickPlayButton();
    void OnClickRewardButton();
    void OnClickCharacterButton();

    void frame() override;
    FIELDS(TextReward, rewardPage, choicePage, OnClickPlayButton, OnClickRewardButton, OnClickCharacterButton)
};

}  // namespace road_runners
