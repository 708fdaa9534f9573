#pragma once
// What the sums of the math games are made of.
#include "engine/base/random.h"

namespace math {

inline int randomFromTo(int lowest, int highest) { return randomInt(lowest, highest + 1); }  // with both ends

// A sum or difference whose numbers and result lie between 0 and a limit; the first number is neither.
struct PlusOrMinus {
    int left = 0, right = 0;
    bool minus = false;

    const char* sign() const { return minus ? "-" : "+"; }
    int result() const { return minus ? left - right : left + right; }

    static PlusOrMinus within(int limit) {
        const bool minus = randomInt(0, 2) == 1;
        const int left = randomFromTo(1, limit - 1);
        return {left, randomFromTo(0, minus ? left : limit - left), minus};
    }
};

}  // namespace math
