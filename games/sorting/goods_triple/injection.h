#pragma once
// How the game's plain objects find each other. A class marks what it needs, and gets it before it starts:
//
//     class Module : public Injected {
//         GoodsTripleInject<GoodsTripleTimer> _timer{this};
//     };
#include <typeindex>

#include "engine/world/round.h"
#include "engine/world/signal.h"

namespace sorting::goods_triple {
class GoodsTripleContext;

// A manager, state, module or mediator. What it listens to and what it has delayed ends with it.
class Injected : public std::enable_shared_from_this<Injected> {
public:
    virtual ~Injected() { letGo(); }
    virtual void Dispose() { letGo(); }

protected:
    // It stays alive during the call, even if that makes its owner drop it.
    template <class... Values, class Call>
    void listen(Signal<Values...>& signal, Call call) {
        auto handle = signal.add(*host, [this, call](Values... values) {
            auto alive = weak_from_this().lock();
            call(values...);
        });
        subscriptions.push_back([handle] { handle.end(); });
    }
    void DelayAction(float delay, std::function<void()> action) {
        _timerDelayer.add(host->after(delay, std::move(action)));
    }
    void letGo();

private:
    template <class>
    friend class GoodsTripleInject;
    friend class GoodsTripleInjector;

    Ref<Component> host;
    std::vector<std::function<void(const GoodsTripleContext&)>> marked;
    std::vector<std::function<void()>> subscriptions;
    Round _timerDelayer;
};

// One object of each type.
class GoodsTripleContext {
public:
    explicit GoodsTripleContext(Component& host);
    // Knows what its parent knows now, and owns none of it.
    explicit GoodsTripleContext(const GoodsTripleContext& parent);

    template <class... T>
    void Install(std::shared_ptr<T>... objects) {
        (InstallByType(objects, typeid(T)), ...);
    }
    template <class T>
    void InstallBorrowed(T& object) {  // a component, or whatever else has an owner
        Install(std::shared_ptr<T>(&object, [](T*) {}));
    }
    template <class T>
    void InstallByType(std::shared_ptr<T> object, std::type_index type) {
        Injected* injected = nullptr;
        if constexpr (std::is_base_of_v<Injected, T>) injected = object.get();
        _objectsMap[type] = {object, object, injected};
    }
    void ApplyInstall();  // injects all of them anew
    template <class... T>
    void Uninstall() {
        (UninstallByType(typeid(T)), ...);
    }
    void UninstallByType(std::type_index type) { _objectsMap.erase(type); }

    // Throws when there is none.
    std::shared_ptr<void> Get(std::type_index type) const;
    template <class T>
    std::shared_ptr<T> Get() const {
        return std::static_pointer_cast<T>(Get(typeid(T)));
    }
    void Dispose();

    const Ref<Component> host;  // in whose name the plain objects listen and wait

private:
    struct Entry {
        std::weak_ptr<void> object;
        std::shared_ptr<void> owned;
        Injected* injected = nullptr;
    };
    std::map<std::type_index, Entry> _objectsMap;
};

class GoodsTripleInjector {
public:
    explicit GoodsTripleInjector(GoodsTripleContext& context) : _context(context) {}
    void Inject(Injected& value) const;

private:
    GoodsTripleContext& _context;
};

// Keeps nothing alive. Like an empty Ref, it throws when its object is gone.
template <class T>
class GoodsTripleInject {
public:
    explicit GoodsTripleInject(Injected* owner) {
        owner->marked.push_back([this](const GoodsTripleContext& context) { value = context.Get<T>(); });
    }
    GoodsTripleInject(const GoodsTripleInject&) = delete;

    T* operator->() const { return std::shared_ptr<T>(value).get(); }
    T& operator*() const { return *operator->(); }

private:
    std::weak_ptr<T> value;
};

// A model that views draw from.
class GoodsTripleObservable {
public:
    bool IsChanged = false;

    void SetChanged();
    void Commit() { IsChanged = false; }
    void SetChangedAndCommit();
    void AddObserver(Component& observer,
                     std::function<void()> changed);  // a second time moves it to the end
    void RemoveObserver(Component& observer) { _observers.removeAllOf(observer); }
    void Clear() { _observers.clear(); }

private:
    Signal<> _observers;
};

// A part of the game that lives for one level.
class GoodsTripleModule : public Injected {
public:
    virtual void Initialize() = 0;
};
}  // namespace sorting::goods_triple
