#pragma once
#include <deque>

#include "engine/base/random.h"

namespace runners::sky_hover {

// The way that nothing ever blocks. It winds from side to side, and no more than the craft can follow.
class FreeWay {
public:
    explicit FreeWay(Random& chance = sharedRandom()) : chance(chance) {}
    // Draws it so far, for a craft that flies so fast, and so fast sideways.
    void drawTo(float z, float speed, float sideways);
    float at(float z) const;  // its middle
    // Where things may begin that stand on one side of it, 1 or -1, and reach so far ahead and back.
    float edge(float z, float side, float reach) const;

private:
    struct Bend {
        float z, x;
    };
    std::deque<Bend> bends{{-1000, 0}, {0, 0}};
    Random& chance;
};

}  // namespace runners::sky_hover
