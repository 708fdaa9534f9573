#pragma once
#include <functional>

#include "engine/world/fields.h"

class Object;
class Timer;
struct Pointer;  // engine/device/pointer.h
struct Overlap;  // engine/physics/events.h
struct Contact;

// A piece of behaviour on an object. Override the hooks you need; they are always public.
class Component : public Target {
public:
    ~Component() override;
    virtual const ClassInfo& classInfo() const = 0;  // written by FIELDS(...)

    // Life, in this order.
    virtual void created() {}      // once, when its object is first shown
    virtual void enabled() {}      // at every showing
    virtual void started() {}      // once, before its first frame
    virtual void frame() {}        // every frame
    virtual void physicsStep() {}  // every 0.02 s of game time
    virtual void lateFrame() {}    // when all frame() hooks, tweens and animations are through
    virtual void disabled() {}     // at every hiding
    virtual void destroyed() {}    // once, if it was ever created

    // The pointer on a visible graphic or a collider. Each kind goes to the nearest object upward that has
    // it.
    virtual void pointerEnter(const Pointer&) {}
    virtual void pointerExit(const Pointer&) {}
    virtual void pointerOver(const Pointer&) {}  // every frame, colliders only
    virtual void pointerDown(const Pointer&) {}
    virtual void pointerUp(const Pointer&) {}  // to whoever had the press, wherever the pointer is by now
    virtual void pointerClick(const Pointer&) {}
    virtual void dragBegin(const Pointer&) {}
    virtual void drag(const Pointer&) {}
    virtual void dragEnd(const Pointer&) {}

    // Colliders: overlaps when one of the two is a trigger, contacts when both are solid. 2D, 3D and UI
    // alike.
    virtual void overlapEnter(const Overlap&) {}
    virtual void overlapStay(const Overlap&) {}
    virtual void overlapExit(const Overlap&) {}
    virtual void contactEnter(const Contact&) {}
    virtual void contactStay(const Contact&) {}
    virtual void contactExit(const Contact&) {}

    // Its fields were written by a scene file, a copy or an animation.
    virtual void fieldsWritten() {}

    // Seen by a camera, no longer seen by any.
    virtual void seen() {}
    virtual void unseen() {}

    // The whole app.
    virtual void appPaused(bool paused) {}  // to the background and back
    virtual void appFocused(bool focused) {}
    virtual void appQuitting() {}

    Object& object() const { return *owner; }
    bool on() const { return switchedOn; }  // its own switch
    void setOn(bool on);
    bool active() const;  // on, and its object is shown
    bool doomed() const;  // being destroyed, itself or with its object: searches, physics and events skip it

    // The nearest component of a class on this object; empty when there is none.
    template <class T>
    Ref<T> get() const;

    // Timed calls survive hiding and end with the component. See timers.h.
    Timer after(float seconds, std::function<void()> call);
    Timer every(float seconds, std::function<void()> call);
    Timer every(float first, float period, std::function<void()> call);
    // The same by operation name, to be asked for and cancelled by that name.
    Timer after(float seconds, std::string_view operation);
    Timer every(float first, float period, std::string_view operation);
    bool pending(std::string_view operation = {}) const;
    void cancelTimers(std::string_view operation = {});  // all of them without a name

    void stopRoutines();  // all of its own; the one that calls this ends at its next wait

private:
    friend class Object;
    friend class HookList;
    friend struct WorldParts;

    Object* owner = nullptr;
    struct Strand* routines = nullptr;  // its own, on whatever object
    bool switchedOn = true;
    bool createDone = false, enableDone = false, startDone = false, startWaiting = false;
    bool isDoomed = false;
    int places[3] = {-1, -1, -1};  // in the world's lists for frame, physicsStep, lateFrame
};

namespace fields {
template <class T>
HookSet hooksOf() {
// A hook that a class did not override still has Component's own type.
#define HAS(hook, ...) .hook = !std::is_same_v<decltype(&T::hook), void (Component::*)(__VA_ARGS__)>
    return {HAS(frame),
            HAS(physicsStep),
            HAS(lateFrame),
            HAS(pointerEnter, const Pointer&),
            HAS(pointerExit, const Pointer&),
            HAS(pointerOver, const Pointer&),
            HAS(pointerDown, const Pointer&),
            HAS(pointerUp, const Pointer&),
            HAS(pointerClick, const Pointer&),
            HAS(dragBegin, const Pointer&),
            HAS(drag, const Pointer&),
            HAS(dragEnd, const Pointer&),
            HAS(overlapEnter, const Overlap&),
            HAS(overlapStay, const Overlap&),
            HAS(overlapExit, const Overlap&),
            HAS(contactEnter, const Contact&),
            HAS(contactStay, const Contact&),
            HAS(contactExit, const Contact&),
            HAS(seen),
            HAS(unseen)};
#undef HAS
}
}  // namespace fields
