#pragma once
// Small children hold a tablet with a thumb on its glass, and others tap with both hands in turn. So
// `input.pointer` doesn't always follow the first finger: one that only rests makes way for the next, and the
// second of two hands counts as soon as the first one lifts. A finger that drags keeps the pointer. A thumb
// at the very edge lets go of it by itself, so that help comes although it lies there.
//
// In between, the pointer is not held for a frame without ever being up, as when a page covers the game.
#include "engine/device/input.h"

bool rests(int finger);  // such a thumb
bool pointerStands();    // it is held, and has stood still for a while

// On the screen, without such a thumb and without those that have just left.
std::vector<Finger> playingFingers(const Input& from = input);

class LeadingFinger {
public:
    void choose(Input& input, float seconds);  // after the input's own frame
    bool rests(int finger) const;
    bool stands() const;

private:
    struct Track {
        int id;
        Vec2 place{0};              // around which it stands still
        float here = 0, still = 0;  // seconds: on the screen, and there
        bool rests = false;
    };
    const Track* find(int id) const;
    void follow(const std::vector<Finger>& fingers, float seconds);
    Press press(const std::vector<Finger>& fingers);
    int afterIt(const std::vector<Finger>& fingers) const;

    std::vector<Track> tracks;
    int lead = none, next = none;  // its number, and the one that takes over in the next frame
    bool lifted = false;           // before it was seen as held
    Vec2 position{0};              // where the last one was
    static constexpr int none = -1;
};
