#pragma once
// Coins for every day on which the child comes. The days are had one after the other, however long it stays
// away; after the last one comes the first again.
#include "engine/ui/text.h"

namespace road_runners {

class DailyReward {
public:
    virtual ~DailyReward() = default;
    virtual int day() const = 0;              // that is had next, from 0
    virtual bool claimed(int day) const = 0;  // in this pass
    virtual double secondsLeft() = 0;         // 0: it may be had now
    void claim();                             // only when it may be had; its coins are the child's at once
    int coins() const;                        // of the next day

protected:
    virtual void take() = 0;
};
DailyReward& dailyReward();  // of the open scene's game

// "1:2:5"
std::string SecondsToTimeFormat(double seconds);

// One day on the page.
class DailyRewardItemController : public Component {
public:
    Ref<Text> rewardDayTxt, rewardedCoinTxt;
    Ref<Object> claimedPanel;
    Ref<Object> next;  // marks the day that is had next; may be missing

    void OnSetup(int day, int coins);
    void HandleClaimedPanel();
    FIELDS(rewardDayTxt, rewardedCoinTxt, claimedPanel, next)

private:
    int day = 0;
};

class DailyRewardViewController : public Component {
public:
    Ref<Object> dailyrewardItemsPanelTrans;
    Ref<Object> claimButtonTrans;
    Ref<Text> rewardCoinText, nextRewardTimeText;
    Ref<DailyRewardItemController> dailyRewardItemControllerTemplate;

    void OnClickClaimButton();

    void created() override;
    void enabled() override;
    void frame() override;
    FIELDS(dailyrewardItemsPanelTrans, claimButtonTrans, rewardCoinText, nextRewardTimeText,
           dailyRewardItemControllerTemplate, OnClickClaimButton)

private:
    void UpdateClaimedPanelOfAllItems();

    std::vector<Ref<DailyRewardItemController>> items;
};

}  // namespace road_runners
