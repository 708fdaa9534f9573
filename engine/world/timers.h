#pragma once
#include <memory>

#include "engine/world/ref.h"

class Object;

// The handle of a timed call; see Component::after and every.
class Timer {
public:
    void cancel() const;
    bool pending() const;

private:
    friend struct Timers;
    std::weak_ptr<struct TimedCall> call;
};

// After so much game time, shown or hidden, whatever becomes of the one who asked.
Timer destroyAfter(Ref<Object> object, float seconds);
