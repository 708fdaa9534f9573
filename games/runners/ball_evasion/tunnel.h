#pragma once
// The tunnel and the pace, apart from the screen. Two walls of straight bars zigzag upwards: a pair of bars
// leans up-right, the next one up-left, and each bar begins where the one below it on its wall ends.
#include <deque>
#include <vector>

#include "engine/base/math.h"

namespace runners::ball_evasion {

constexpr float diagonal = 0.70710677f;
constexpr Vec2 upRight{diagonal, diagonal}, upLeft{-diagonal, diagonal};

struct Bar {
    int kind = 0;  // of those in the tunnel's list
    float length = 0;
    Vec2 middle{0};
};

struct BarPair {
    bool leansRight = true;
    Bar right, left;  // one on each wall
    float width = 0;  // of the way between them
};

class Tunnel {
public:
    explicit Tunnel(std::vector<float> lengths = {});  // of three kinds of bars, or more

    const BarPair& grow();
    void remove(int pair) { bars.erase(bars.begin() + pair); }
    const std::deque<BarPair>& pairs() const { return bars; }  // the lowest one first

private:
    std::pair<int, int> drawKinds(bool leansRight) const;
    std::pair<Vec2, Vec2> firstPlaces(bool leansRight) const;

    std::vector<float> lengths;
    float opening = 0;  // more room for the start
    std::deque<BarPair> bars;
};

// Levels come with time, ever more slowly. Each makes the ball a little faster.
class Pace {
public:
    explicit Pace(float speed = 0) : speed(speed) {}

    void restart() { *this = Pace(speed); }  // at the speed that was reached
    int step();                              // a sixtieth of a second; answers the points for it

    int level = 1;
    float speed;  // along x and along y, in each step

private:
    float waited = 0, wait = 0.02f;
};

}  // namespace runners::ball_evasion
