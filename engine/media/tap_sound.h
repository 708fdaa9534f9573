#pragma once
#include "engine/media/sound.h"

// A soft answer to every press of the control beside it.
class TapSound : public Component {
public:
    Sound clip;
    float volume = 0.5f;
    void pointerClick(const Pointer&) override;
    FIELDS(clip, volume)
};
