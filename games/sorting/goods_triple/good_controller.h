#pragma once
#include "engine/device/pointer.h"
#include "games/sorting/goods_triple/level_view.h"
#include "games/sorting/goods_triple/state_manager.h"

namespace sorting::goods_triple {
class GoodsTripleGoodController;

class GoodsTripleGoodState : public GoodsTripleState {
protected:
    GoodsTripleInject<GoodsTripleGoodController> _controller{this};
};

// Moves one good, from the press until it stands on a slot again.
class GoodsTripleGoodController {
public:
    const Ref<GoodsTripleGoodView> View;

    GoodsTripleGoodController(Ref<GoodsTripleGoodView> view, const GoodsTripleContext& parent);
    ~GoodsTripleGoodController();
    void FollowTouch(const Pointer& event);
    void MoveToPosition(Vec3 position, float duration);

private:
    GoodsTripleContext context;  // in which its states find this controller
    GoodsTripleStateManager<GoodsTripleGoodState> _stateManager;
};
}  // namespace sorting::goods_triple
