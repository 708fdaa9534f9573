#pragma once
#include <cstdint>
#include <stdexcept>
#include <type_traits>

// What a Ref can hold: objects and components.
class Target {
public:
    Target(const Target&) = delete;
    Target& operator=(const Target&) = delete;
    virtual ~Target();

protected:
    Target();

private:
    template <class T>
    friend class Ref;
    uint32_t slot, generation;
};

struct EmptyRef : std::logic_error {
    EmptyRef() : logic_error("the object or component is gone or was never set") {}
};

namespace refs {
extern const uint32_t* generations;  // by slot; a slot's number changes when its target dies
[[noreturn]] void throwEmpty();
}  // namespace refs

// The only way to keep an object or component. Reads as empty once its target is destroyed; using an empty
// one throws, which ends the hook or handler but never the app. T may be a class that is only declared.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T& target) : Ref(&target) {}
    Ref(T* target) { set(target); }
    template <class Other>
        requires(!std::is_same_v<Other, T> && std::is_convertible_v<Other*, T*>)
    Ref(const Ref<Other>& other) : target(other.target), slot(other.slot), generation(other.generation) {}

    // For readers that have checked the class by its name.
    static Ref ofTarget(Target* target) {
        Ref ref;
        ref.set(target);
        return ref;
    }
    Target* anyTarget() const { return target && refs::generations[slot] == generation ? target : nullptr; }

    T* get() const { return static_cast<T*>(anyTarget()); }
    explicit operator bool() const { return anyTarget(); }
    T& operator*() const {
        Target* alive = anyTarget();
        if (!alive) [[unlikely]]
            refs::throwEmpty();
        return static_cast<T&>(*alive);
    }
    T* operator->() const { return &**this; }

    template <class Other>
    bool operator==(const Ref<Other>& other) const {
        return anyTarget() == other.anyTarget();
    }
    bool operator==(const T* other) const { return get() == other; }
    bool operator==(const T& other) const { return get() == &other; }
    bool operator==(std::nullptr_t) const { return !anyTarget(); }

private:
    template <class>
    friend class Ref;
    void set(Target* to) {
        target = to;
        if (to) slot = to->slot, generation = to->generation;
    }

    Target* target = nullptr;
    uint32_t slot = 0, generation = 0;
};
