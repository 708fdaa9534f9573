#pragma once
// For what happens again and again in frame(), but only while the game says so.
//
//     if (running() && intervalOver(sinceTick, 1)) secondsLeft--;
#include "engine/world/time.h"

// Adds this frame to `waited`. The next interval starts from 0: what the frame ran over is dropped.
inline bool intervalOver(float& waited, float seconds) {
    if ((waited += frameTime()) < seconds) return false;
    waited = 0;
    return true;
}
