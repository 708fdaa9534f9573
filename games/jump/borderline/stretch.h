#pragma once
// The rules, apart from the screen: how the thread winds over the cloth and what is sewn on along it.
#include <string>
#include <vector>

#include "engine/base/math.h"

namespace jump::borderline {

struct Sewn {
    std::string what;  // its template
    int point;         // of the thread
    Vec2 place;
    float turn;
    bool second = false;  // stars have two layouts: the first begins at the left, the second at the right
};

struct Stretch {
    std::vector<Vec2> points;
    std::vector<Sewn> things;

    float lastAngle() const;  // the next one goes on like this
};

// Headings run from 0, to the right, over 90, straight up, to 180.
std::vector<Vec2> drawnWalk(Vec2 start, float heading);
std::vector<Vec2> MakeSmoothCurve(std::vector<Vec2> points, float smoothness);
Stretch decorated(std::vector<Vec2> curve);

constexpr float aside = 0.8f;       // how far the bead can leave the thread, to either side
constexpr float beadRadius = 0.3f;  // where it touches things

struct Button {
    Vec2 place;
    float radius;
};
// Along a way, whether a hand that needs a moment for each move can bring the bead past all buttons. It comes
// from either side, or sets out on the thread.
bool passable(const std::vector<Vec2>& way, const std::vector<Button>& buttons, bool setsOut = false);

}  // namespace jump::borderline
