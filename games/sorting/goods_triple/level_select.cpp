#include "games/sorting/goods_triple/level_select.h"

#include "games/kit/levels_in_order.h"

namespace sorting::goods_triple {
void GoodsTripleUICanvas::started() {
    const auto config = GoodsTripleGameConfig::Load();
    _gameModel = GoodsTripleGameModel::Load(*config);
    BackgroundImg->setOn(true);
    OpenMainPanel();
    CloseLevelSelectorPanle();
    GenerateLevelButtons(int(config->LevelsConfig.Infos.size()));
}

void GoodsTripleUICanvas::GenerateLevelButtons(int levels) {
    LevelPanel->show(levels, levelsInOrder(_gameModel.Level, 1));
    LevelPanel->onChoose.add(*this, [this](int number) { GoToLevel(number - 1); });
}

void GoodsTripleUICanvas::GoToLevel(int levelNumber) {
    if (_gameModel.Level < levelNumber) return;
    CloseLevelSelectorPanle();
    BackgroundImg->setOn(false);
    shop->setOn(true);
    _gameModel.CurLevel = levelNumber;
    _gameModel.Save();
    gameStartBehaviour->Context->Get<GoodsTripleGameStateManager>()
        ->SwitchToState<GoodsTripleGameInitializeState>();
}
}  // namespace sorting::goods_triple
