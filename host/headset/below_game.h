#pragma once
#include "engine/world/component.h"

// The clock of a course. In a headset it moves from its corner to the middle below the game, where it hides
// nothing that the child has to see.
class BelowGame : public Component {
public:
    void frame() override;
    FIELDS()

private:
    bool below = false;
    Vec2 otherAnchor{0.5f, 1}, otherPlace{0, -1290};  // of the two places, the one that waits
};
