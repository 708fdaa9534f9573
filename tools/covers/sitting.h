#pragma once
// A game sits for its pictures: it is opened, started as a child would start it, and played for a moment.
#include "engine/base/json.h"
#include "engine/draw/picture.h"
#include "engine/world/content.h"

// An entry of a game's covers.data; games/README.md tells what the fields mean.
struct CoverWishes {
    std::vector<std::string> scenes, hides;
    std::string plays, hint, taps, drags, keys;
    Picture emblem;
    std::string levelKey;  // where a game without the host's levels stores its own: it gets `level`
    int level = 0, seed = 1;
    std::optional<float> seconds;
    std::optional<Vec2> hand;
    std::optional<Vec3> view;
    bool keepsButtons = false;  // also those at the sides: they are answers
    RECORD(scenes, plays, hint, taps, drags, keys, level, seed, seconds, hand, view, keepsButtons, hides,
           emblem, levelKey)
};

// The last entry that names the scene or names none.
inline CoverWishes wishesFor(const std::vector<CoverWishes>& entries, const std::string& scene) {
    CoverWishes found;
    for (const CoverWishes& entry : entries)
        if (entry.scenes.empty() || std::count(entry.scenes.begin(), entry.scenes.end(), scene))
            found = entry;
    return found;
}

struct Shots {
    Pixels start;  // empty when the game has no start page
    Vec2 startButton{0};
    Pixels play, bare;  // the same moment, with and without clock, score and pause button
    bool behindGlasses = false;
};

// Needs an open window.
Shots takeShots(const std::string& scene, const CoverWishes& wishes);

// Lets game time pass without drawing; then draws.
void pass(double seconds);
Pixels drawnFrame();
