#pragma once
// Changes over time.
//
//     moveTo(*star, {0, 3, 0}, 0.5f).ease(Ease::OutBack).then([this] { land(); });
//     change(*label, label->color.a, 0, 0.3f);      // any number, vector or colour that a component holds
//     scaleTo(*heart, 1.2f, 0.2f).loop(2, true);    // there and back
//
// The easing is linear unless set. A tween runs on hidden objects too and ends silently with its target.
// Several relative ones (…By, shake, punch) on one object add up. Scene changes end what the scene started.
#include <functional>
#include <memory>

#include "engine/base/curves.h"
#include "engine/world/object.h"
#include "engine/world/rectangle.h"

struct TweenState;

class Tween {
public:
    Tween& ease(Ease ease, float overshoot = 1.70158f);
    Tween& ease(KeyCurve curve);
    Tween& delay(float seconds);
    Tween& loop(int times = -1, bool thereAndBack = false);  // -1: for ever
    Tween& unscaled();                                       // runs at any time scale
    Tween& onStep(std::function<void()> call);
    Tween& then(std::function<void()> call);  // when it is through, not when it is ended early

    // Ends it where it is, or at its goal; with or without the completion call.
    void end(bool atGoal = false, bool callThen = false) const;
    void pause() const;
    void resume() const;
    void restart() const;
    bool running() const;  // also while paused

    std::shared_ptr<TweenState> state;
};

Tween moveTo(Object& object, Vec3 goal, float seconds);  // in the world
Tween moveTo(Object& object, Vec2 goal, float seconds);  // keeps its depth
Tween moveLocalTo(Object& object, Vec3 goal, float seconds);
Tween moveBy(Object& object, Vec3 way, float seconds);    // as its parent sees it
Tween slideTo(Object& object, Vec2 goal, float seconds);  // anchored position of a UI object
Tween sizeTo(Object& object, Vec2 goal, float seconds);
Tween turnTo(Object& object, Vec3 localAngles, float seconds);  // the shorter way round
Tween turnBy(Object& object, Vec3 angles, float seconds);       // as far as it says, also beyond 360
Tween scaleTo(Object& object, Vec3 goal, float seconds);
Tween scaleTo(Object& object, float goal, float seconds);
// Through all points, in the world; smooth or from corner to corner.
Tween moveAlong(Object& object, std::vector<Vec3> points, float seconds, bool smooth = true);

// A tremble around where it stands that dies down, unless `fade` is off.
Tween shake(Object& object, float seconds, Vec3 strength, int vibrato = 10, float randomness = 90,
            bool fade = true);
Tween shakeTurn(Object& object, float seconds, Vec3 strength, int vibrato = 10, bool fade = true);
Tween shakeScale(Object& object, float seconds, Vec3 strength, int vibrato = 10, bool fade = true);
// A push that swings out.
Tween punch(Object& object, Vec3 way, float seconds, int vibrato = 10, float elasticity = 1);
Tween punchTurn(Object& object, Vec3 angles, float seconds, int vibrato = 10, float elasticity = 1);
Tween punchScale(Object& object, Vec3 by, float seconds, int vibrato = 10, float elasticity = 1);

// A number, vector or colour inside a component.
Tween change(Component& owner, float& field, float goal, float seconds);
Tween change(Component& owner, Vec2& field, Vec2 goal, float seconds);
Tween change(Component& owner, Vec3& field, Vec3 goal, float seconds);
Tween change(Component& owner, Color& field, Color goal, float seconds);
// Any number from one value to another, through a callback.
Tween count(Component& owner, float from, float to, float seconds, std::function<void(float)> step);
// Nothing but time, for sequences.
Tween pauseFor(Component& owner, float seconds);

// One after another: sequence(owner).add(a).with(b).add(c). Its tweens are taken over by the sequence.
class Sequence : public Tween {
public:
    Sequence& add(Tween tween);                // after all before it
    Sequence& with(Tween tween);               // together with the last one added
    Sequence& at(float seconds, Tween tween);  // at a time of its own
    Sequence& wait(float seconds);
    Sequence& call(std::function<void()> call);  // at this point
};
Sequence sequence(Component& owner);

// Everything that runs on an object or component, or on all of them; those of kept objects stay.
void endTweens(const Target& target, bool atGoal = false, bool callThen = false);
void endAllTweens();
bool hasTweens(const Target& target);
