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

// Tell it when a page gives way to another, or to play. Many children tap everything twice, and the second
// tap was meant for what they saw at the first: it reaches nothing at all.
void ignoreSecondTap();
