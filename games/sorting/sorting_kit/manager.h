#pragma once
#include "engine/world/single.h"

namespace sorting {

// A component of which a scene has one: GameManager::Instance()->Win(). It is found even before its own
// created(); a class with a created() of its own calls this one first.
template <class T>
class Manager : public Component {
public:
    static Ref<T> Instance() { return findSingle(instance); }
    void created() override { instance = static_cast<T&>(*this); }

private:
    static inline Ref<T> instance;
};

}  // namespace sorting
