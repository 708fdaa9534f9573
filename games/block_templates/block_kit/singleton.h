#pragma once
// A manager that the whole scene reaches:
//
//     class Weather : public BlockPuzzleSingletonComponent<Weather> { … };
//     Weather::Instance()->rain();
//
// A class that overrides created() or destroyed() calls the base's first.
#include "engine/base/log.h"
#include "engine/world/world.h"

namespace block_templates {

template <class T>
class BlockPuzzleSingletonComponent : public Component {
public:
    // Found and initialised at the first asking, even before its own created().
    static Ref<T> Instance() {
        if (!instance)
            if (Ref<T> found = findOne<T>()) found->SetInstance();
        if (!instance)
            logWarning("[SingletonComponent] Returning null instance for component of type {0}.",
                       typeName<T>());
        return instance;
    }
    static bool Exists() { return bool(instance); }

    void Initialize() {
        if (!std::exchange(initialized, true)) OnInitialize();
    }
    // A second one stays in the scene, but doesn't count.
    void SetInstance() {
        if (instance && !isInstance())
            return logWarning("[SingletonComponent] Instance already set for type {0}", typeName<T>());
        instance = static_cast<T*>(this);
        Initialize();
    }

    void created() override { SetInstance(); }
    void destroyed() override {
        if (isInstance()) instance = nullptr;
    }

protected:
    virtual void OnInitialize() {}
    bool isInstance() const { return instance.anyTarget() == this; }

private:
    static inline Ref<T> instance;
    bool initialized = false;
};

}  // namespace block_templates
