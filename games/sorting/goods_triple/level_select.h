#pragma once
#include "engine/ui/parts/level_grid.h"
#include "games/sorting/goods_triple/goods_triple.h"

namespace sorting::goods_triple {
// What the scene opens with: the start page, then the levels.
class GoodsTripleUICanvas : public Component {
public:
    Ref<GoodsTripleGameStartBehaviour> gameStartBehaviour;
    Ref<Object> MainPanel, BackgroundImg;
    Ref<LevelGrid> LevelPanel;
    Ref<Object> shop;  // not drawn while the pages cover it

    void GoToLevel(int levelNumber);  // from 0
    void OpenLevelSelectorPanel() { LevelPanel->object().setOn(true); }
    void CloseLevelSelectorPanle() { LevelPanel->object().setOn(false); }
    void OpenMainPanel() { MainPanel->setOn(true); }
    void CloseMainPanel() { MainPanel->setOn(false); }

    void started() override;
    FIELDS(gameStartBehaviour, MainPanel, BackgroundImg, LevelPanel, shop, OpenLevelSelectorPanel,
           CloseLevelSelectorPanle, OpenMainPanel, CloseMainPanel)

private:
    void GenerateLevelButtons(int levels);
    GoodsTripleGameModel _gameModel;
};
}  // namespace sorting::goods_triple
