#include "engine/world/timers.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/world/world_parts.h"

struct TimedCall {
    Ref<Target> life;      // it ends with this
    Ref<Component> owner;  // none for a call on an object
    std::function<void()> call;
    std::string operation;
    double due;
    float period;  // 0 for a single one
    int64_t number;
    int64_t since;  // a call is never made in the frame that asked for it
    bool cancelled = false;
};

namespace {
using Calls = std::vector<std::shared_ptr<TimedCall>>;
constexpr float shortestPeriod = 0.001f;

Calls& calls() {
    static Calls& all = *new Calls;
    return all;
}

bool later(const std::shared_ptr<TimedCall>& a, const std::shared_ptr<TimedCall>& b) {
    return a->due != b->due ? a->due > b->due : a->number > b->number;
}

void make(TimedCall& timed) {
    if (!timed.owner) return timed.call();
    Component& owner = *timed.owner;
    if (timed.operation.empty()) {
        guarded(owner, "a timed call", timed.call);
    } else if (const Operation* operation = owner.classInfo().operation(timed.operation)) {
        guarded(owner, timed.operation.c_str(), [&] { operation->call(owner, {}); });
    }
}

template <class Visit>
void eachOf(const Component& owner, std::string_view operation, Visit visit) {
    for (auto& timed : calls())
        if (!timed->cancelled && timed->owner == &owner &&
            (operation.empty() || timed->operation == operation))
            visit(*timed);
}
}  // namespace

struct Timers {
    static Timer add(Component& owner, float first, float period, std::function<void()> call,
                     std::string_view operation = {}) {
        if (!operation.empty() && !owner.classInfo().operation(operation))
            logError("{} has no operation {} to call later", owner.classInfo().name, operation);
        return add({.life = owner,
                    .owner = owner,
                    .call = std::move(call),
                    .operation = std::string(operation),
                    .period = period},
                   first);
    }

    static Timer add(TimedCall wanted, float first) {
        static int64_t made = 0;
        auto timed = std::make_shared<TimedCall>(std::move(wanted));
        timed->due = gameTime() + first - 1e-6;
        timed->number = made++;
        timed->since = frameNumber();
        calls().push_back(timed);
        std::push_heap(calls().begin(), calls().end(), later);
        Timer timer;
        timer.call = timed;
        return timer;
    }
};

void Timer::cancel() const {
    if (auto timed = call.lock()) timed->cancelled = true;
}

bool Timer::pending() const {
    auto timed = call.lock();
    return timed && !timed->cancelled && timed->life;
}

Timer Component::after(float seconds, std::function<void()> call) {
    return Timers::add(*this, seconds, 0, std::move(call));
}
Timer Component::every(float first, float period, std::function<void()> call) {
    return Timers::add(*this, first, std::max(period, shortestPeriod), std::move(call));
}
Timer Component::every(float seconds, std::function<void()> call) {
    return every(seconds, seconds, std::move(call));
}
Timer Component::after(float seconds, std::string_view operation) {
    return Timers::add(*this, seconds, 0, {}, operation);
}
Timer Component::every(float first, float period, std::string_view operation) {
    return Timers::add(*this, first, std::max(period, shortestPeriod), {}, operation);
}

Timer afterOn(Object& object, float seconds, std::function<void(Object&)> call) {
    auto guardedCall = [&object, call = std::move(call)] {
        try {
            call(object);
        } catch (...) {
            logThrown(nullptr, "a timed call");
        }
    };
    return Timers::add({.life = object, .call = std::move(guardedCall)}, seconds);
}

Timer destroyAfter(Ref<Object> object, float seconds) {
    return object ? afterOn(*object, seconds, [](Object& due) { destroy(Ref<Object>(due)); }) : Timer();
}

bool Component::pending(std::string_view operation) const {
    bool any = false;
    eachOf(*this, operation, [&](TimedCall&) { any = true; });
    return any;
}

void Component::cancelTimers(std::string_view operation) {
    eachOf(*this, operation, [](TimedCall& timed) { timed.cancelled = true; });
}

void runTimers() {
    Calls& all = calls();
    Calls tooEarly;
    while (!all.empty() && all.front()->due <= gameTime()) {
        std::pop_heap(all.begin(), all.end(), later);
        auto timed = std::move(all.back());
        all.pop_back();
        if (timed->cancelled || !timed->life) continue;
        if (timed->since == frameNumber()) {
            tooEarly.push_back(std::move(timed));
            continue;
        }
        if (timed->period > 0) {
            timed->due += timed->period;
            all.push_back(timed);
            std::push_heap(all.begin(), all.end(), later);
        }
        make(*timed);
    }
    for (auto& timed : tooEarly) {
        all.push_back(std::move(timed));
        std::push_heap(all.begin(), all.end(), later);
    }
}
