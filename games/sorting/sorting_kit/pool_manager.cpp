#include "games/sorting/sorting_kit/pool_manager.h"

#include "games/sorting/sorting_kit/skeleton.h"

namespace sorting {

void PoolManager::created() {
    Manager::created();
    CreatePools();
}

// A few in each frame, so that the scene opens at once.
Routine PoolManager::CreatePools() {
    const int batch = std::max(skeleton().poolBatch, 1);
    for (const Entry& entry : Pools) {
        Pool pool(entry.ObjectTemplate, object(),
                  {.pick = Pool::Pick::longestFree, .empty = Pool::Empty::reuseOldest});
        for (int i = 0; i < entry.ObjectCount; i++) {
            pool.fill(1);
            if (i % batch == 0) co_await nextFrame();
        }
        PoolDictionary.emplace(entry.Tag, pool);
    }
}

Ref<Object> PoolManager::take(const std::string& tag, std::optional<Vec3> position,
                              std::optional<Quat> rotation, float lifeTime) {
    auto found = PoolDictionary.find(tag);
    if (found == PoolDictionary.end()) return {};
    Ref<Object> taken = found->second.take([&](Object& object) {
        if (position) object.setPosition(*position);
        if (rotation) object.setTurn(*rotation);
    });
    found->second.giveBackAfter(taken, lifeTime);
    return taken;
}

}  // namespace sorting
