#pragma once
// Pools by name, on top of the engine's. A copy is free again as soon as it is switched off, and comes back
// as it was left.
//
//     ObjectPool bombs = PoolManager::AddPool({.source = bombTemplate, .size = 1});
//     ObjectPool sparks({.source = sparkTemplate});   // one that nobody has to find
//     Ref<Bomb> bomb = bombs.GetPooledComponent<Bomb>({.position = place});
#include "engine/base/json.h"
#include "engine/world/pool.h"

namespace tile_templates {

struct MultiPoolTemplate {
    Ref<Object> source;
    int weight = 1;
    RECORD(source, weight)
};

struct PoolSettings {
    // How far the number goes that picks one of several templates; it begins at 1.
    enum class Draw { toSum, belowSum, percent };

    std::string name;  // none: the template's
    Ref<Object> source;
    std::vector<MultiPoolTemplate> multiPoolTemplatesList;  // in place of `source`
    int size = 0;                                           // made at once, of each template
    int maxSize = 0;                                        // of each template; 0: it grows for ever
    Ref<Object> objectsContainer;                           // none: the common one
    Draw draw = Draw::toSum;
    RECORD(name, source, multiPoolTemplatesList, size, maxSize, objectsContainer, draw)
};

// What is done to a copy before it is shown, in this order.
struct PooledObjectSettings {
    Ref<Object> parrent;
    std::optional<Vec3> position, localPosition, eulerRotation, localEulerRotation, localScale;
    bool activate = true;
    int poolIndex = -1;  // of several templates; -1 draws by weight
};

// A handle: its copies are the same pool. An empty one hands out nothing.
class ObjectPool {
public:
    ObjectPool() = default;
    explicit ObjectPool(PoolSettings recipe);

    const std::string& Name() const { return settings.name; }
    explicit operator bool() const { return !stocks.empty(); }

    Ref<Object> GetPooledObject(const PooledObjectSettings& setUp = {});
    template <class T>
    Ref<T> GetPooledComponent(const PooledObjectSettings& setUp = {}) {
        Ref<Object> object = GetPooledObject(setUp);
        if (object && !object->get<T>()) refuse(*object, typeName<T>());
        return object ? object->get<T>() : Ref<T>();
    }
    void CreatePoolObjects(int count);  // until it holds so many of each template
    void ReturnToPoolEverything(bool resetParent = false);
    void Clear();  // destroys all copies; it makes new ones when asked
    std::vector<Ref<Object>> pooledObjects() const;

private:
    struct Stock {
        Pool copies;
        std::shared_ptr<int> made;  // fewer copies than this: somebody destroyed one
    };
    int drawTemplate() const;
    void refuse(Object& copy, std::string_view missingClass) const;

    PoolSettings settings;
    std::vector<Stock> stocks;
};

// Knows the named pools of a scene, and ends with it. A scene without one gets one at the first need.
class PoolManager : public Component {
public:
    static constexpr int startOrder = -200;

    bool reportsFaults = true;  // off: silent, and a taken name answers with the pool that has it
    bool numbersAll = false;    // copies are numbered through the whole scene, not within their pool
    std::vector<PoolSettings> poolsList;
    int spawnedObjectAmount = 0;

    static PoolManager& instance();
    static ObjectPool AddPool(PoolSettings recipe);
    static bool HasPool(const std::string& name) { return bool(GetPoolByName(name)); }
    static ObjectPool GetPoolByName(const std::string& name);
    static void DestroyPool(ObjectPool& pool);  // its copies go, and its name is free again
    static Ref<Object> GetContainer(Ref<Object> container);

    void created() override;
    FIELDS(reportsFaults, numbersAll, poolsList)

private:
    static inline Ref<PoolManager> current;
    std::map<std::string, ObjectPool> poolsDictionary;
    Ref<Object> DefaultContainer;
};

}  // namespace tile_templates
