#pragma once
#include "engine/world/pool.h"

namespace sorting::goods_triple {
// A Pool that a scene sets up. What is handed out hangs below Content.
class GoodsTripleComponentPoolFactory : public Component {
public:
    Ref<Object> _template;
    int _count = 0;  // made ahead of time
    Ref<Object> Content;
    Ref<Object> _poolStorage;  // where the others wait; may be left out

    int CountInstances() const { return int(pool.inUse().size()); }
    template <class T>
    Ref<T> Get(int sublingIndex) {
        Ref<Object> taken = pool.takeUnder(Content);
        if (!taken) return {};
        taken->setPlace(sublingIndex);
        return taken->get<T>();
    }
    template <class T>
    Ref<T> Get() {
        return Get<T>(CountInstances());
    }
    void Release(Component& component) { pool.giveBack(component.object()); }
    void ReleaseAllInstances() { pool.giveAllBack(); }
    // To fill a list anew without a flicker: all are free again but stay shown, until the rest is hidden.
    void PutInstancesToPool();
    void HideUnusedInstances();
    void Dispose() { pool.destroyAll(); }

    void created() override;
    FIELDS(_template, _count, Content, _poolStorage)

private:
    void show(Object& instance, bool shown) const;

    Pool pool;
    bool keepsShown = false;
};
}  // namespace sorting::goods_triple
