#pragma once
// For slings, pens and whatever else follows a finger from where it takes hold. Read it in every frame of
// play, in place of the pointer: for it a finger comes `down`, too, that was there before play began or after
// a page, or that stays when another one lifts.
//
//     const Press press = finger.read();   // HeldFinger finger;
//     if (press.down) grab(pointerInWorld());
//     if (press.held) pull(pointerInWorld());
//     else if (press.up) shoot();
//     else putBack();                       // nobody is there, or the finger was taken away
#include "engine/device/input.h"
#include "engine/world/time.h"

class HeldFinger {
public:
    Press read() {
        const Press& pointer = input.pointer;
        const bool followed = held && frameNumber() == lastRead + 1;
        lastRead = frameNumber();
        held = pointer.held;
        return {pointer.down || (held && !followed), held, pointer.up && followed};
    }

private:
    int64_t lastRead = 0;
    bool held = false;
};
