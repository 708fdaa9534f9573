#pragma once
#include "engine/world/component.h"

// Base of components that others reach: if (auto& host = HotUpdateController::Instance) host->…
// The last one created counts; Instance reads as empty once that one is gone. A class with a created() of its
// own calls ComponentSingleton::created() first.
template <class T>
class ComponentSingleton : public Component {
public:
    static inline Ref<T> Instance;
    void created() override { Instance = static_cast<T&>(*this); }
};

// Base of plain managers, made at their first use and kept until the app ends.
template <class T>
class Singleton {
public:
    static T& GetInstance() {
        static T& instance = *new T;
        return instance;
    }
};
