#pragma once
#include "engine/world/component.h"

// On a page that opens while the child still taps in a game: it takes no press for longer than others.
class FirstLook : public Component {
public:
    float seconds = 1.5f;
    FIELDS(seconds)
};
