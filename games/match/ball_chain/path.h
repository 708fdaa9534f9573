#pragma once
// The way that a chain takes, and how levels describe it.
#include "engine/base/json.h"

namespace match::ball_chain {

constexpr float ballSize = 0.4f;

// The field is 6 × 10, and the camera lies on its side to fill a wide screen with it.
inline Vec2 onField(Vec2 asSeen) { return {-asSeen.y, asSeen.x}; }

// A level as the child sees it: x to the right, y up.
struct Course {
    std::vector<Vec2> way;  // its corners
    float round = 0.6f;     // so far before a corner the bend begins
    // With turns, the way is a closed outline around the launcher, along which the path winds inward.
    float turns = 0;
    float shrink = 0.22f;  // part of the outline's size that each turn takes off
    Vec2 launcher{0};
    RECORD(way, round, turns, shrink, launcher)
};

struct ZoomerMapConfig {
    std::vector<Vec2> pathPointList;  // on the field, one ball apart

    static ZoomerMapConfig of(const Course& course);
    float EndPoint() const { return float(pathPointList.size()) - 2; }
    Vec2 GetPosition(float progress) const;  // beyond its ends, the first or the last point
};

}  // namespace match::ball_chain
