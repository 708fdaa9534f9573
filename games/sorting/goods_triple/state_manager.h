#pragma once
#include "games/sorting/goods_triple/injection.h"

namespace sorting::goods_triple {
class GoodsTripleState : public Injected {
public:
    virtual void Initialize() = 0;
};

// Runs the game's flow, and a dragged good. A state may switch on from inside its own Initialize().
template <class T>
class GoodsTripleStateManager : public Injected {
public:
    Signal<T&> CHANGE_STATE;

    void SwitchToState(std::shared_ptr<T> state) {
        _injector->Inject(*state);
        if (_state) _state->Dispose();
        _state = state;
        state->Initialize();
        CHANGE_STATE(*state);
    }
    // The same object each time.
    template <class Kind>
    void SwitchToState() {
        auto& cached = _statesMap[typeid(Kind)];
        if (!cached) cached = std::make_shared<Kind>();
        SwitchToState(cached);
    }
    T* Current() const { return _state.get(); }

    void Dispose() override {
        if (auto last = std::exchange(_state, {})) last->Dispose();
        _statesMap.clear();
    }

private:
    GoodsTripleInject<GoodsTripleInjector> _injector{this};
    std::map<std::type_index, std::shared_ptr<T>> _statesMap;
    std::shared_ptr<T> _state;
};
}  // namespace sorting::goods_triple
