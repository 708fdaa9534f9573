#pragma once
#include "engine/world/world.h"

// Changes the whole picture of the camera on the same object.
class ScreenEffects : public Component {
public:
    float blur = 0;         // 0..1 and more: how far everything runs together
    float glow = 0;         // how strongly bright parts shine out, up to white-out
    float glowFrom = 0.8f;  // the brightness from which they do
    float saturation = 1;   // 0: grey, above 1: richer
    float scratches = 0;    // 0..1, of an old film

    bool changes() const { return blur > 0 || glow > 0 || saturation != 1 || scratches > 0; }

    FIELDS(blur, glow, glowFrom, saturation, scratches)
};
FIELDS_IN_SOURCE(ScreenEffects)
