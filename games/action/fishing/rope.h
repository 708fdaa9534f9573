#pragma once
// The fishing line, which swings below its rod, and how it and the fish turn round: softly.
#include "engine/base/json.h"
#include "engine/draw/line.h"
#include "engine/world/object.h"

namespace action::fishing {

// Back and forth: the speed of one direction grows while that of the other fades.
struct Drift {
    float SPEED = 1, STOP = 1, HighSpeed = 1;
    bool up = false;
    float SU = 0, SD = 0;

    float velocity() const { return SU - SD; }
    float pass(float seconds);  // the way that it takes
    RECORD(SPEED, STOP, HighSpeed)
};

class FishingRope : public Component {
public:
    Ref<Object> Pos1, hook;  // where it hangs; its end
    Ref<Line> line;
    Drift swing{40, 40, 18, true};
    float atRest = 1, unit = 2.05f;  // its length, and how much each further scale adds

    void InitRopeDiff(int level);
    void cast();
    void pullBack() { Fishing = false; }
    void move(float seconds);
    void stop() { End = true; }  // it only swings any more

    bool isCast() const { return Fishing; }
    bool rests() const { return length <= 1; }  // and swings
    bool isUp() const { return length <= shortest; }
    FIELDS(Pos1, hook, line, swing, atRest, unit)

private:
    static constexpr float shortest = 0.8f, longest = 4, castSpeed = 2.5f, backSpeed = 1.5f;

    float angle = 0, length = shortest;
    float rSpeed = 1, lSpeed = 1;
    bool Fishing = false, End = false;
};

}  // namespace action::fishing
