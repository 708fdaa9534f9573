#include "games/sorting/goods_triple/end_huds.h"

#include "games/kit/score.h"
#include "games/sorting/goods_triple/audio.h"

namespace sorting::goods_triple {
void GoodsTripleLevelCompleteHudView::showReward(bool any) {
    rewardCamera->setOn(any);
    reward->setOn(any);
    trophy->setOn(!any);
}

void GoodsTripleLevelCompleteHudMediator::Show() {
    GoodsTripleAudioManager::Instance()->PlayerLevelCompletedSound();
    giveReward();
    storeProgress();
    View()._starAmountTxt->text = toText(_levelManager->Model->Stars);
    NextButtonVisibility(false);
    DelayAction(0, [this] { NextButtonVisibility(true); });

    listen(View()._nextBtn->onClick, [this] { OnNextButtonClick(); });
    listen(View()._homeBtn->onClick, OnHomeButtonClick);
    listen(View()._restartBtn->onClick, [this] { OnRestartButtonClick(); });
    listen(_timer->TICK, [this] { OnTick(); });
}

void GoodsTripleLevelCompleteHudMediator::Hide() {
    View().showReward(false);
    if (item) destroy(item);
}

void GoodsTripleLevelCompleteHudMediator::giveReward() {
    const auto* kind =
        GetRewardConfig(*_config, _gameManager->Model.GoodsPurchased, _levelManager->Model->Level);
    View().showReward(kind);
    if (!kind) return;
    auto good = GoodsTripleGoodView::make(*kind);
    good->SetParentAndReset(*View()._spawnPlace);
    item = good->object();
    item->setLocalPosition({0, -good->_renderer->mesh.bounds().max.y / 2, 0});
    // A premium good is only there to be admired.
    View().newSign->setOn(!kind->IsPremium);
    if (!kind->IsPremium) SetGoodUnlocked(kind->ID);
}

void GoodsTripleLevelCompleteHudMediator::SetGoodUnlocked(int id) {
    _gameManager->Model.GoodsPurchased.push_back(id);
    _gameManager->Model.Save();
}

void GoodsTripleLevelCompleteHudMediator::storeProgress() {
    GoodsTripleGameModel& game = _gameManager->Model;
    const GoodsTripleLevelModel& level = *_levelManager->Model;
    game.CurLevel = level.Level + 1;
    game.Level = std::max(game.Level, game.CurLevel);
    game.Cash += level.Stars;
    game.Stars += level.Stars;
    game.Save();
}

void GoodsTripleLevelCompleteHudMediator::OnTick() {
    if (item) item->rotate({0, _config->RotationSpeed * frameTime(), 0});
}

void GoodsTripleLevelCompleteHudMediator::OnNextButtonClick() {
    InternalHide();
    _gameStateManager->SwitchToState<GoodsTripleGameLoadLevelState>();
}

void GoodsTripleLevelCompleteHudMediator::OnRestartButtonClick() {
    InternalHide();
    GoodsTripleGameModel& game = _gameManager->Model;
    game.CurLevel = std::max(game.CurLevel - 1, 0);
    game.Save();
    _gameStateManager->SwitchToState<GoodsTripleGameInitializeState>();
}

void GoodsTripleLevelCompleteHudMediator::OnHomeButtonClick() { reopenScene(true, Restart::held); }

void GoodsTripleTimeIsUpHudMediator::Show() {
    GoodsTripleAudioManager::Instance()->PlayerLevelFailedSound();
    View()._starAmountText->text = toText(_levelManager->Model->Stars);
    listen(View()._restartBtn->onClick, [this] { OnRestartBtnClick(); });
    listen(View()._homeBtn->onClick, OnHomeBtnClick);
}

void GoodsTripleTimeIsUpHudMediator::OnRestartBtnClick() {
    InternalHide();
    _gameStateManager->SwitchToState<GoodsTripleGameLoadLevelState>();
}

void GoodsTripleTimeIsUpHudMediator::OnHomeBtnClick() {
    reopenScene(true, Restart::byName, "GoodsTripleGameplay");
}
}  // namespace sorting::goods_triple
