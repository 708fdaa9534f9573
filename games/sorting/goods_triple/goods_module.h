#pragma once
#include "games/sorting/goods_triple/good_controller.h"
#include "games/sorting/goods_triple/managers.h"

namespace sorting::goods_triple {
// Keeps the rules of a level: goods are dragged to free slots, three alike on one shelf merge, and an empty
// shelf brings its next layer forward.
class GoodsTripleGoodsModule : public GoodsTripleModule {
public:
    void Initialize() override;
    void Dispose() override;

private:
    using Shelf = Ref<GoodsTripleShelfView>;
    using Slot = Ref<GoodsTripleGoodSlotView>;
    using Good = Ref<GoodsTripleGoodView>;

    void OnDown(const Pointer& event);
    void OnUp(const Pointer& event);
    void GoodArrivedToSlot(Slot slot);
    Slot slotAt(Vec2 screenPoint) const;
    static Shelf FindShelf(Slot slot) { return slot->object().getAbove<GoodsTripleShelfView>(); }

    void TryToMoveShelfLayers(Shelf shelf);
    bool wouldFillUp(Shelf shelf) const;
    void MoveShelfLayers(Shelf shelf);
    void OnShelfLayersAnimationFinished(Shelf shelf);
    void advanceIfNothingShows();

    void TryToMergeGoods(Shelf shelf);
    void MergeGoodsFinished(Shelf shelf, const std::vector<Good>& goods);
    void OnExecuteHintTool(const Slots& slotsToKill);
    void AddStars(int count, Vec3 position);
    void KillGood(Good good);
    void completeIfCleared();

    GoodsTripleInject<GoodsTripleGameView> _gameView{this};
    GoodsTripleInject<GoodsTripleContext> _context{this};
    GoodsTripleInject<GoodsTripleLevelView> _levelView{this};
    GoodsTripleInject<GoodsTripleGameConfig> _gameConfig{this};
    GoodsTripleInject<GoodsTripleLevelManager> _levelManager{this};
    GoodsTripleInject<GoodsTripleGameManager> _gameManager{this};
    GoodsTripleInject<GoodsTripleUISpriteManager> _UISpriteManager{this};

    int _goodsCount = 0;
    std::optional<GoodsTripleGoodController> _controller;
    Slot _clickedSlot;
    std::optional<int> finger;  // that holds the good; none once it flies
};
}  // namespace sorting::goods_triple
