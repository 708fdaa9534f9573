#pragma once
// What a child does, whatever it holds: touch and keyboard, or a gamepad while the phone sits in a headset.
// Ask in frame(). Without a gamepad its buttons are never pressed and its sticks rest.
#include "core/state/game_static.h"
#include "engine/device/input.h"

struct InputTool {
    // …Down: in this frame; …Up: let go in this frame; the plain name: held.
    static bool TapDown() { return tap().down; }
    static bool TapUp() { return tap().up; }
    static bool Tap() { return tap().held; }
    static bool SpaceDown() { return space().down; }
    static bool SpaceUp() { return space().up; }
    static bool Space() { return space().held; }
    static bool UpArrowDown() { return up().down; }
    static bool UpArrowUp() { return up().up; }
    static bool UpArrow() { return up().held; }
    static bool DownArrowDown() { return down().down; }
    static bool DownArrowUp() { return down().up; }
    static bool DownArrow() { return down().held; }
    static bool LeftArrowDown() { return left().down; }
    static bool LeftArrowUp() { return left().up; }
    static bool LeftArrow() { return left().held; }
    static bool RightArrowDown() { return right().down; }
    static bool RightArrowUp() { return right().up; }
    static bool RightArrow() { return right().held; }

    static Vec2 LeftStick();
    static Vec2 RightStick();                        // rests without a gamepad
    static Vec2 GetAxis() { return input.stick(); }  // arrows, WASD or the left stick, -1 to 1

    static bool IsHandleIn() { return input.pad.connected; }

    static bool GetKeyDown(Key key) { return input.key(key).down; }
    static bool GetKeyUp(Key key) { return input.key(key).up; }
    static bool GetKey(Key key) { return input.key(key).held; }

private:
    static Press tap();
    static Press space();
    static Press up();
    static Press down();
    static Press left();
    static Press right();
};
