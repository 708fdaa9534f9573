#pragma once
// A piece that the child carries with a finger: a card on a canvas, or anything with a collider.
//
//     - Card: {Image: {…}, Draggable: {targets: [Net, Box], carrier: Play/Board}}
//
//     card->onDrop.add(*this, [this, card](Ref<Object> target) {
//         if (target == right) card->settle(*target);   // otherwise it goes home by itself
//     });
//
// One piece is carried at a time. A finger that holds one before play begins carries it from then on. When
// play stops under the finger (the settings open, the game or the course ends, the piece is hidden or no
// longer `usable`) it is put back, and there is no drop.
#include <optional>

#include "engine/device/pointer.h"
#include "engine/media/sound.h"
#include "engine/world/signal.h"

class GameShell;

class Draggable : public Component, public HeldToSteer {
public:
    bool usable = true;

    // ---- In the hand
    bool liftsOnPress = true;  // off: once the finger moves, so that it can be tapped too
    bool keepsOffset = true;   // off: its pivot jumps under the finger
    Ref<Object> carrier;       // its parent meanwhile: on a canvas it then lies above the rest
    int liftOrder = 0;         // added meanwhile to the order of what it draws in the world
    float liftScale = 1.1f;
    Sound liftSound;

    // ---- Targets. It is over the first one that is shown, accepted and passes the test.
    enum class Test { pivot, finger, overlap };  // lies within the target; or the boxes of both meet
    Test test = Test::pivot;
    std::vector<Ref<Object>> targets;
    std::function<bool(Object& target)> accepts;  // empty: all

    // ---- Let go
    bool returns = true;      // off: it stays where it is
    float returnTime = 0.2f;  // 0: at once

    Signal<> onLift, onTap;
    Signal<> onCancel;                     // in place of the drop
    Signal<Ref<Object>> onEnter, onLeave;  // a target; the last one is left before the drop
    Signal<Ref<Object>> onDrop;            // on this target, or on none

    bool carried() const { return state == State::carried; }
    Ref<Object> over() const { return target; }

    // Each of these also takes it out of the hand, without a drop. So does a new parent.
    void settle(Object& place, bool asChild = false);  // lies on this object from now on
    void stay();
    void goHome();  // to where it was last lifted from
    void goHomeNow();

    void pointerDown(const Pointer& pointer) override;
    void drag(const Pointer& pointer) override;
    void pointerUp(const Pointer& pointer) override;
    void frame() override;
    void disabled() override;
    FIELDS(usable, liftsOnPress, keepsOffset, carrier, liftOrder, liftScale, liftSound, test, targets,
           returns, returnTime, onLift, onTap, onCancel, onEnter, onLeave, onDrop)

private:
    enum class State { resting, pressed, carried, dropped, returning };
    struct Home {
        Ref<Object> parent;
        int place = 0;  // among its siblings
        Vec3 position{0}, scale{1};
    };

    bool mayPlay() const;
    bool mayTake() const;
    bool inHand() const { return state == State::pressed || carried(); }
    void take(const Pointer& pointer);
    void lift(const Pointer& pointer);
    void follow(Vec2 point);
    void drop();
    void cancel();
    void letGo(State next);
    void glide();
    Vec3 pointAt(Vec2 screenPoint) const;
    bool isOver(Object& candidate) const;
    void setTarget(const Ref<Object>& now);
    void grow(float to);
    void raise(int to);
    void hangAtHome();

    State state = State::resting;
    int finger = 0;
    bool tapped = false;             // by a press that began in play
    std::optional<Pointer> waiting;  // a finger that will take it as soon as it may
    Vec2 fingerPoint{0};
    Vec3 grab{0};  // from the finger to its pivot
    Ref<Object> target, carriedBy;
    Ref<GameShell> shell;
    std::optional<Home> home;
    Vec3 returnFrom{0};
    float returned = 0;  // part of the way
    float grown = 1;
    int raised = 0;
};
FIELDS_IN_SOURCE(Draggable)
