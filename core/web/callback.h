#pragma once
// A call that comes later, when an answer is there. The component that waits for it stands beside it: once
// that is gone, nothing is called.
//
//     request.Success = {*this, [this](HttpFromConfig& answer) { show(answer.TextContent); }};
//
// Without a component it can't hold anything that might be gone by then: that is for what lives as long as
// the app.
#include <functional>

#include "engine/world/component.h"

template <class... Values>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <class Call>
        requires std::is_convertible_v<Call, void (*)(Values...)>
    Callback(Call plain) : call(static_cast<void (*)(Values...)>(plain)) {}
    template <class Call>
    Callback(Component& owner, Call whileAlive)
        : call([owner = Ref<Component>(owner), whileAlive = std::move(whileAlive)](Values... values) {
              if (owner) whileAlive(values...);
          }) {}

    explicit operator bool() const { return bool(call); }
    void operator()(Values... values) const {
        if (call) call(values...);
    }

private:
    std::function<void(Values...)> call;
};
