#pragma once
// Events between components:
//
//     Signal<int> scored;                                    // a field of the one who tells
//     game->scored.add(*this, [this](int points) { … });     // ends with the component that listens
//     scored(10);
//
// Listed in FIELDS, scene files bind it to operations: "onClick: Manager.StarTapGame.StartGame(1)". Without a
// value in brackets the operation gets the event's own one.
#include <memory>

#include "engine/world/component.h"
#include "engine/world/world.h"

struct WiredCall {
    Ref<Component> target;
    const Operation* operation = nullptr;
    Value value;
    bool ownValue = false;  // pass what the event brings

    void make(const Value& brought) const;
};
void makeAll(const std::vector<WiredCall>& calls, const Value& brought);  // those that are wired now

template <class... Values>
class Signal {
public:
    using Call = std::function<void(Values...)>;

    struct Listener {
        Ref<Component> owner;
        Call call;
        bool once = false, over = false;
    };
    // To stop listening before the component ends.
    class Handle {
    public:
        void end() const {
            if (auto listener = held.lock()) listener->over = true;
        }

    private:
        friend class Signal;
        std::weak_ptr<Listener> held;
    };

    Handle add(Component& owner, Call call) { return addListener({&owner, std::move(call)}); }
    Handle addOnce(Component& owner, Call call) { return addListener({&owner, std::move(call), true}); }
    void removeAllOf(const Component& owner) {
        for (auto& listener : listeners)
            if (listener->owner == &owner) listener->over = true;
    }
    void clear() {
        for (auto& listener : listeners) listener->over = true;
        wired.clear();
    }
    bool empty() const {
        std::erase_if(listeners, [](auto& listener) { return listener->over || !listener->owner; });
        return listeners.empty() && wired.empty();
    }

    // In the order of subscription, over those that listen now. Any of them may leave, add others or destroy
    // the sender meanwhile: once the first is told, nothing of this signal is touched any more.
    void operator()(Values... values) const {
        if (!empty()) tell<Kept<Values>...>(listeners, wired, values...);
    }

    std::vector<WiredCall> wired;  // by the scene file

private:
    using Listeners = std::vector<std::shared_ptr<Listener>>;
    // A constant reference may lead into the sender, so its value is copied.
    template <class T>
    using Kept = std::conditional_t<std::is_const_v<std::remove_reference_t<T>> &&
                                        std::is_copy_constructible_v<std::decay_t<T>>,
                                    std::decay_t<T>, T&>;

    template <class... Given>
    static void tell(Listeners now, const std::vector<WiredCall>& calls, Given... values) {
        Value brought;
        if constexpr (sizeof...(Values) == 1 && (std::is_constructible_v<Value, Values> && ...))
            brought = Value(values...);
        if (!calls.empty()) makeAll(calls, brought);
        for (auto& listener : now) {
            if (listener->over || !listener->owner) continue;
            if (listener->once) listener->over = true;
            guarded(*listener->owner, "an event handler", [&] { listener->call(values...); });
        }
    }
    Handle addListener(Listener listener) {
        listeners.push_back(std::make_shared<Listener>(std::move(listener)));
        Handle handle;
        handle.held = listeners.back();
        return handle;
    }
    mutable Listeners listeners;
};

extern template class Signal<>;

template <>
struct FieldType<WiredCall> {
    static void read(WiredCall& call, const Node& node, ContentReader& reader);
    static void copy(WiredCall& to, const WiredCall& from, const CopyMap& map);
};

template <class... Values>
struct FieldType<Signal<Values...>> {
    static void read(Signal<Values...>& signal, const Node& node, ContentReader& reader) {
        FieldType<std::vector<WiredCall>>::read(signal.wired, node, reader);
    }
    static void copy(Signal<Values...>& to, const Signal<Values...>& from, const CopyMap& map) {
        FieldType<std::vector<WiredCall>>::copy(to.wired, from.wired, map);
    }
};
