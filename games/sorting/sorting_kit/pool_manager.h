#pragma once
// Effects that are used again and again, by tag:
//
//     PoolManager: {Pools: [{Tag: Smoke, ObjectTemplate: Smoke, ObjectCount: 20}]}
//     if (auto smoke = PoolManager::Instance()->GetObjectFromPool<Particles>("Smoke", place, {}, 2)) …
#include <map>

#include "engine/base/json.h"
#include "engine/world/pool.h"
#include "engine/world/routine.h"
#include "games/sorting/sorting_kit/manager.h"

namespace sorting {

class PoolManager : public Manager<PoolManager> {
public:
    struct Entry {
        std::string Tag;
        Ref<Object> ObjectTemplate;
        int ObjectCount = 0;
        RECORD(Tag, ObjectTemplate, ObjectCount)
    };
    std::vector<Entry> Pools;

    // Shown, and hidden again after its lifetime. When all are in use the oldest is taken. Empty while its
    // pool is still being filled, in the scene's first frames.
    Ref<Object> take(const std::string& tag, std::optional<Vec3> position, std::optional<Quat> rotation,
                     float lifeTime);
    template <class T>
    Ref<T> GetObjectFromPool(const std::string& tag, std::optional<Vec3> position,
                             std::optional<Quat> rotation, float lifeTime) {
        Ref<Object> taken = take(tag, position, rotation, lifeTime);
        return taken ? taken->get<T>() : Ref<T>();
    }

    void created() override;
    FIELDS(Pools)

private:
    Routine CreatePools();

    std::map<std::string, Pool> PoolDictionary;
};

}  // namespace sorting
