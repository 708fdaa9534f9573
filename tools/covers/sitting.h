#pragma once
// A game sits for its pictures: it is opened, started as a child would start it, and played for a moment.
#include "engine/base/json.h"
#include "engine/draw/picture.h"
#include "engine/world/content.h"

// An entry of a game's covers.data. Of several the last one counts that names the scene, or names none.
struct CoverWishes {
    std::vector<std::string> scenes;
    std::string hint;   // how to play, in one sentence
    std::string plays;  // another scene sits for the pictures
    int level = 0, seed = 1;
    std::string levelKey;           // where a game without the host's levels stores its own: it gets `level`
    std::optional<float> seconds;   // the moment, from a second after the last page; without it the one with
                                    // the most to see. Then only what follows is played:
    std::string taps, drags, keys;  // as for look: "960,540@1 700,300@2"
    // Before play a child is shown the finger on this picture: where it touches, and the way it then goes.
    std::optional<Vec2> hand;
    std::vector<Vec2> way;
    bool toAndFro = false;  // and back
    bool holds = false;     // it stays down for a while
    std::vector<std::string>
        pad;              // in a headset, what counts on the gamepad: Left, Right, Up, Down, Stick, Button
    std::string padHint;  // there in place of `hint`, if that speaks of fingers
    std::optional<Vec3> view;        // middle and width of what the cover shows
    bool keepsButtons = false;       // also those at the sides: they are answers
    std::vector<std::string> hides;  // these objects
    Picture emblem;                  // a sticker in its quietest corner, for a game that is dark or plain;
                                     // without a hand it lies over the picture before play, too
    RECORD(scenes, plays, hint, taps, drags, keys, level, seed, seconds, hand, way, toAndFro, holds, pad,
           padHint, view, keepsButtons, hides, emblem, levelKey)
};

inline CoverWishes wishesFor(const std::vector<CoverWishes>& entries, const std::string& scene) {
    CoverWishes found;
    for (const CoverWishes& entry : entries)
        if (entry.scenes.empty() || std::count(entry.scenes.begin(), entry.scenes.end(), scene))
            found = entry;
    return found;
}

struct Shots {
    Pixels play, bare;  // the same moment, with and without clock, score and pause button
    bool behindGlasses = false;
};

// Needs an open window.
Shots takeShots(const std::string& scene, const CoverWishes& wishes);

// Lets game time pass without drawing; then draws.
void pass(double seconds);
Pixels drawnFrame();
