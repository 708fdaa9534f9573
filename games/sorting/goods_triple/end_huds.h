#pragma once
// The two ends of a level.
#include "games/sorting/goods_triple/goods_triple.h"

namespace sorting::goods_triple {
class GoodsTripleLevelCompleteHudView : public GoodsTripleBaseHud {
public:
    Ref<Button> _homeBtn, _restartBtn, _nextBtn;
    Ref<Text> _starAmountTxt;
    Ref<Object> _spawnPlace;     // in front of the camera that draws the reward onto the panel
    Ref<Object> rewardCamera;    // on only while there is one
    Ref<Object> reward, trophy;  // the trophy stands in when nothing is left to win
    Ref<Object> newSign;         // on a reward that joins the shelves

    void showReward(bool any);
    FIELDS_OF(GoodsTripleBaseHud, _homeBtn, _restartBtn, _nextBtn, _starAmountTxt, _spawnPlace, rewardCamera,
              reward, trophy, newSign)
};

// Stores the progress as it opens, so no way out loses it.
class GoodsTripleLevelCompleteHudMediator : public MediatorOf<GoodsTripleLevelCompleteHudView> {
    void Show() override;
    void Hide() override;
    void giveReward();
    void storeProgress();
    void SetGoodUnlocked(int id);
    void NextButtonVisibility(bool shown) { View()._nextBtn->object().setOn(shown); }
    void OnTick();
    void OnNextButtonClick();
    void OnRestartButtonClick();
    static void OnHomeButtonClick();

    GoodsTripleInject<GoodsTripleGameStateManager> _gameStateManager{this};
    GoodsTripleInject<GoodsTripleGameManager> _gameManager{this};
    GoodsTripleInject<GoodsTripleGameConfig> _config{this};
    GoodsTripleInject<GoodsTripleTimer> _timer{this};
    GoodsTripleInject<GoodsTripleLevelManager> _levelManager{this};
    Ref<Object> item;  // the reward
};

class GoodsTripleTimeIsUpHudView : public GoodsTripleBaseHud {
public:
    Ref<Button> _restartBtn, _homeBtn;
    Ref<Text> _starAmountText;
    FIELDS_OF(GoodsTripleBaseHud, _restartBtn, _homeBtn, _starAmountText)
};

class GoodsTripleTimeIsUpHudMediator : public MediatorOf<GoodsTripleTimeIsUpHudView> {
    void Show() override;
    void OnRestartBtnClick();
    static void OnHomeBtnClick();

    GoodsTripleInject<GoodsTripleGameStateManager> _gameStateManager{this};
    GoodsTripleInject<GoodsTripleLevelManager> _levelManager{this};
};
}  // namespace sorting::goods_triple
