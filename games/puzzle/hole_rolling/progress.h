#pragma once
#include <string>

namespace puzzle::hole_rolling {

struct FindHoleVars {
    static constexpr float gauge = 30, start = 31;   // seconds
    static constexpr float starsFrom[] = {2, 5, 9};  // seconds left

    static inline float levelTimer = gauge;  // what is left of this level's time
};

// What is stored of one set. Levels count from 1.
struct Progress {
    std::string set;  // begins its keys

    int unlocked() const;  // the highest open level; 0 before the first win
    int stars(int level) const;
    void complete(int level, float timeLeft) const;
};

}  // namespace puzzle::hole_rolling
