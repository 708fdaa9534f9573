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

// For what happens so many times a second, however long a frame is: how often in this one. `rest` keeps what
// is left over.
//
//     points += timesDue(rest, 60);
inline int timesDue(float& rest, float perSecond) {
    rest += perSecond * frameTime();
    const int due = int(rest);
    rest -= float(due);
    return due;
}
