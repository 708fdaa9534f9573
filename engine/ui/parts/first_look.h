#pragma once
#include "engine/world/component.h"

// On a page that opens while the child still taps at what lay there before: it takes no press for so long,
// and nothing of a tap that is repeated quickly. It can be dragged at once.
class FirstLook : public Component {
public:
    float seconds = 0.8f;

    void enabled() override;
    FIELDS(seconds)
};
FIELDS_IN_SOURCE(FirstLook)
