#pragma once
// Small children hold a tablet with a thumb on its glass, and others tap with both hands in turn. So
// `input.pointer` doesn't always follow the first finger: one that has only lain there makes way for the
// next, and the second of two hands counts as soon as the first one lifts. Whoever is alone on the screen
// keeps the pointer for as long as it is held, and whoever has dragged keeps it from others, too, or a shot
// that is aimed with care would be lost to the other hand.
//
// In between, the pointer is not held for a frame without ever being up, as when a page covers the game.
#include "engine/device/input.h"

bool rests(int finger);                       // it has made way, and doesn't play until it goes far
bool makesWay(int finger, Vec2 forOneThere);  // it would, for a finger that comes down there
bool pointerActs();                           // it is held, and doesn't just lie there

// On the screen, without those that rest and those that have just left.
std::vector<Finger> playingFingers(const Input& from = input);

class LeadingFinger {
public:
    void choose(Input& input, float seconds);  // after the input's own frame
    bool rests(int finger) const;
    bool makesWay(int finger, Vec2 forOneThere) const;
    bool acts() const;

private:
    struct Track {
        int id;
        Vec2 place{0};              // around which it stands still
        float here = 0, still = 0;  // seconds: on the screen, and there
        bool dragged = false, rests = false;

        bool lies() const;
        bool makesWay(Vec2 forOneThere) const;
    };
    const Track* find(int id) const;
    int follow(const std::vector<Finger>& fingers, float seconds);
    Press press(const std::vector<Finger>& fingers, int newest);
    int afterIt(const std::vector<Finger>& fingers) const;

    std::vector<Track> tracks;
    int lead = none, next = none;  // its number, and the one that takes over in the next frame
    bool lifted = false;           // before it was seen as held
    Vec2 position{0};              // where the last one was
    static constexpr int none = -1;
};
