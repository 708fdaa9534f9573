#pragma once
#include "engine/base/log.h"
#include "engine/world/world.h"

namespace jump::speed_box {

// A manager that everybody in the tunnel reaches, SpeedBox_Shaker::Instance(). It is looked for when somebody
// first asks, and again once it is gone; a scene without one gets a plain one.
template <class T, class Base = Component>
class SpeedBox_Singleton : public Base {
public:
    static T& Instance() {
        static Ref<T> current;
        if (!current) current = findOrMake();
        return *current;
    }

private:
    static Ref<T> findOrMake() {
        const std::vector<Ref<T>> all = findAll<T>(true);
        const std::string name(fields::Registered<T>::info.name);
        if (all.size() > 1) logWarning("{} objects have a {}; the first one counts", int(all.size()), name);
        return all.empty() ? Ref<T>(makeObject(name)->template add<T>()) : all.front();
    }
};

}  // namespace jump::speed_box
