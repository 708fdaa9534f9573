#pragma once
#include "engine/world/component.h"

// On a page that covers a game: while it is shown, pointer, keys and gamepad work its controls and reach
// nothing else. To the game `input` looks as if nobody touched anything.
class TakesInput : public Component {
public:
    void enabled() override;
    FIELDS()
};
FIELDS_IN_SOURCE(TakesInput)
