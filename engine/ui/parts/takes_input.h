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
bool gameIsCovered();

// Many children tap everything twice, and the second tap was meant for what they saw at the first. So it
// reaches nothing once a button has led to another page or scene, and nobody needs to tell. Only where a
// button gives way to another one on the same page, this says that it did.
void ignoreSecondTap();
