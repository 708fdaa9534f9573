#pragma once
// A round of an endless runner in the common shell, and what its screens show.
#include "games/kit/kit_game.h"
#include "games/kit/runner_gift.h"

// The game manager.
class RunnerGame : public KitGame {
public:
    virtual Runner& runner() const = 0;

    RunnerState GameState() const { return runner().state(); }
    bool playing() const { return runner().state() == RunnerState::Playing; }  // also behind the settings
    bool steerable() const { return playing() && running(); }
    virtual void StartGame() { runner().enter(RunnerState::Playing); }
    virtual void GameOver();

    void created() override { runner().prepare(); }
    void begin(int) override { StartGame(); }
    FIELDS_OF(KitGame, GameOver)

protected:
    void finish();  // without the sound, for a game in which it was heard before
};

// The manager of the screens, beside the shell.
class RunnerScreens : public Component {
public:
    virtual Runner& runner() const = 0;

    std::vector<Ref<Text>> coinText;
    std::vector<Ref<Text>> dailyRewardBtnText;  // of each gift button
    Ref<Object> dailyRewardBtn;                 // one that sways while a gift waits
    Ref<Object> firstGift;                      // one that only offers it before the first round
    Ref<Object> characterSelectionUI;
    std::string otherScene;  // in place of it: the shop's, and in the shop the game's
    Ref<RunnerGift> gift;
    Ref<RunnerGiftShow> rewardUI;

    void ShowCharacterSelectionScene();
    void CloseCharacterSelectionScene();
    void GrabDailyReward();
    void HideRewardUI();
    void ButtonClickSound();

    void started() override;
    void frame() override;
    FIELDS(coinText, dailyRewardBtnText, dailyRewardBtn, firstGift, characterSelectionUI, otherScene, gift,
           rewardUI, ShowCharacterSelectionScene, CloseCharacterSelectionScene, GrabDailyReward, HideRewardUI,
           ButtonClickSound)
};

FIELDS_IN_SOURCE(RunnerGame)
FIELDS_IN_SOURCE(RunnerScreens)
