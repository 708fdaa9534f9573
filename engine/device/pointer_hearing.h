#pragma once
// Who hears a pointer's events and how a drag goes, alike for the UI and for colliders.
#include <initializer_list>

#include "engine/device/pointer.h"
#include "engine/world/object.h"

struct PointerHook {
    bool HookSet::*has;
    void (Component::*call)(const Pointer&);
    const char* name;

    bool heardBy(const Object& object) const;  // by a component that is on
    // An end also goes to what was hidden under the finger, or that would wait for it for ever.
    void tell(const Ref<Object>& to, const Pointer& pointer, bool hiddenToo = false) const;
};

namespace pointerHooks {
#define HOOK(name, hook) \
    inline constexpr PointerHook name { &HookSet::hook, &Component::hook, #hook }
HOOK(enter, pointerEnter);
HOOK(exit, pointerExit);
HOOK(over, pointerOver);
HOOK(down, pointerDown);
HOOK(up, pointerUp);
HOOK(click, pointerClick);
HOOK(dragBegin, dragBegin);
HOOK(drag, drag);
HOOK(dragEnd, dragEnd);
#undef HOOK

// The nearest object upward that has one of these.
Ref<Object> nearest(const Ref<Object>& from, std::initializer_list<PointerHook> hooks);
bool isHeldToSteer(const Ref<Object>& under);  // whoever would hear a press there
}  // namespace pointerHooks

// One press as a drag: dragBegin once it has left the place of the press, drag at each move, then dragEnd.
class PointerDrag {
public:
    void press(const Ref<Object>& under);
    bool isAboutToBegin(const Pointer& pointer) const;
    void follow(const Pointer& pointer);
    void release(const Pointer& pointer);
    const Ref<Object>& taker() const { return dragged; }

private:
    Ref<Object> dragged;
    bool begun = false;
};

// What is known of one finger or the mouse; the UI and the colliders each follow it by rules of their own.
struct PointerTrack {
    Pointer pointer;
    bool isNew = true;  // seen for the first time; if it doesn't come down now, it lay there before
    bool held = false;
    PointerDrag dragging;
    Ref<Object> clicked;  // who gets the click, as long as nothing comes between

    void place(Vec2 to) {
        pointer.movement = to - pointer.position;
        pointer.position = to;
    }
};
