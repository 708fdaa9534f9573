#pragma once
// One picture for each eye, behind coloured glasses. While the eyes are kept apart, what is pure red, green
// or blue is drawn into that channel of the screen alone, and so is all that hangs below it: it changes
// nothing in what the other eye gets. Everything else is toned down towards grey, so that either glass lets
// it through. Games come here by games/kit/glasses.h.
#include "engine/base/color.h"
#include "engine/world/component.h"

enum class Eye : unsigned char {
    bare,  // no glasses: colours are what they are
    both,
    red,
    green,
    blue,
};
inline bool isOneEye(Eye eye) { return eye > Eye::both; }

void keepEyesApart(bool apart);
bool eyesKeptApart();

Eye eyeOf(Color color);               // both, unless it is pure
Eye eyeOf(const Component& visible);  // by its own colour, else by the nearest thing above it that tells

// Gives its object and all below it to the eye of this colour, whatever their pictures and tints are, short
// of another pure one. White gives them back to both.
class OneEye : public Component {
public:
    static constexpr unsigned char role = 103;
    Color color = Color::white;
    FIELDS(color)
};
FIELDS_IN_SOURCE(OneEye)

// What lies below it is no part of a game and keeps its colours behind glasses: gratings, the rest's picture.
class TrueColors : public Component {
public:
    static constexpr unsigned char role = 104;
    FIELDS()
};
FIELDS_IN_SOURCE(TrueColors)

// The tint of a thing in the world or on a canvas; white for other components.
Color tintOf(const Component& component);
inline Color (*tintOnCanvas)(const Component&) = nullptr;  // set by engine/ui
