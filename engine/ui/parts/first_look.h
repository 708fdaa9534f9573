#pragma once
#include "engine/world/component.h"

// On a page that comes by itself while the child still taps at what lay there before: it takes no press for
// so long. It can be dragged at once.
class FirstLook : public Component {
public:
    float seconds = 0.8f;

    FIELDS(seconds)
};
FIELDS_IN_SOURCE(FirstLook)
