#include "games/sorting/goods_triple/component_pool.h"

#include "games/kit/holds.h"

namespace sorting::goods_triple {
void GoodsTripleComponentPoolFactory::created() {
    pool = Pool(_template, _poolStorage ? _poolStorage : Content,
                {.pick = Pool::Pick::longestFree,
                 .show = [this](Object& instance, bool shown) { show(instance, shown); }});
    pool.fill(_count);
}

void GoodsTripleComponentPoolFactory::show(Object& instance, bool shown) const {
    if (shown || keepsShown) return;
    instance.setOn(false);
    if (_poolStorage) instance.setParent(_poolStorage, false);
}

void GoodsTripleComponentPoolFactory::PutInstancesToPool() {
    // Those that still show are to be taken first, so the waiting ones queue up again behind them.
    auto queue = pool.inUse();
    while (CountInstances() < pool.size()) queue.push_back(pool.takeHidden());
    keepsShown = true;
    for (auto& instance : queue) pool.giveBack(instance);
    keepsShown = false;
}

void GoodsTripleComponentPoolFactory::HideUnusedInstances() {
    const auto used = pool.inUse();
    for (auto& instance : pool.all())
        if (!holds(used, instance)) instance->setOn(false);
}
}  // namespace sorting::goods_triple
