#pragma once
// What pointer hooks are told: pointerDown(const Pointer& pointer).
#include "engine/base/math.h"
#include "engine/world/ref.h"

class Object;

struct Pointer {
    int id = mouse;    // the finger's number, or the mouse
    Vec2 position{0};  // in game pixels from the lower left
    Vec2 movement{0};  // since the last frame
    Vec2 pressPosition{0};
    Ref<Object> pressed;     // what the press went to, until it is released
    Ref<Object> under;       // the topmost thing under it now
    bool lay = false;        // at its press: the finger was there before, so this is no tap
    bool cancelled = false;  // at its end: it was taken away and not let go, so nothing is shot or judged

    static constexpr int mouse = -1;
};

// A base of components that are steered by being held. They are pressed as well by a finger that already lay
// there when they came into view, or when a page over them closed. Sliding onto them in play presses nothing.
struct HeldToSteer {};

// Whether a UI graphic takes the pointer at this point of the screen, and colliders behind it don't. The UI
// answers.
inline bool (*uiShields)(Vec2 screenPoint) = [](Vec2) { return false; };
