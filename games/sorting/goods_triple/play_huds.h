#pragma once
// The bar of a running level, and its settings.
#include "games/sorting/goods_triple/goods_triple.h"

namespace sorting::goods_triple {
class GoodsTripleGamePlayHudView : public GoodsTripleBaseHudWithModel<GoodsTripleLevelModel> {
public:
    Ref<Button> _settingsButton;
    Ref<Button> _completeLvlButton;  // for testers, who switch it on by hand
    Ref<Text> _txtLevel, _txtStar, _txtTime, _txtCash;
    FIELDS_OF(GoodsTripleBaseHud, _settingsButton, _completeLvlButton, _txtLevel, _txtStar, _txtTime,
              _txtCash)

protected:
    void OnModelChanged(const GoodsTripleLevelModel& model) override;
};

class GoodsTripleGamePlayHudMediator : public MediatorOf<GoodsTripleGamePlayHudView> {
    void Show() override;
    void Hide() override { View().SetModel({}); }
    void OnSettingsButtonClick();
    void OnCompleteButtonClick() { _levelManager->FireGoodsOver(); }

    GoodsTripleInject<GoodsTripleLevelManager> _levelManager{this};
    GoodsTripleInject<GoodsTripleHudManager> _hudManager{this};
};

class GoodsTripleSettingsHudView : public GoodsTripleBaseHud {
public:
    std::vector<Ref<Button>> _closeBtn;
    Ref<Button> _resetBtn, _homeBtn;
    FIELDS_OF(GoodsTripleBaseHud, _closeBtn, _resetBtn, _homeBtn)
};

class GoodsTripleSettingsHudMediator : public MediatorOf<GoodsTripleSettingsHudView> {
    void Show() override;
    void Hide() override { _levelManager->Unpause(); }
    void CloseBtnClick() { InternalHide(); }
    void ResetBtnClick();
    static void HomeBtnClick();

    GoodsTripleInject<GoodsTripleLevelManager> _levelManager{this};
    GoodsTripleInject<GoodsTripleGameStateManager> _gameStateManager{this};
};
}  // namespace sorting::goods_triple
