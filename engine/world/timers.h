#pragma once
#include <memory>

// The handle of a timed call; see Component::after and every.
class Timer {
public:
    void cancel() const;
    bool pending() const;

private:
    friend struct Timers;
    std::weak_ptr<struct TimedCall> call;
};
