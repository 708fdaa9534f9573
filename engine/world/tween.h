#pragma once
// Changes over time.
//
//     moveTo(*star, {0, 3, 0}, 0.5f).ease(Ease::OutBack).then(*this, [this] { land(); });
//     change(*label, label->color.a, 0, 0.3f);      // any number, vector or colour that a component holds
//     scaleTo(*heart, 1.2f, 0.2f).loop(2, true);    // there and back
//     co_await slideTo(*card, Axis::y, 200, 0.3f);  // in a routine
//
// The easing is linear unless set. A tween runs on hidden objects too and ends silently with its target.
// Several relative ones (…By, shake, punch) on one object add up; a shake or punch leaves nothing behind,
// however it ends.
//
// A tween belongs to the scene of the component that started it, or of the one that its calls name. If its
// target outlives that scene, the target is put at the goal.
#include <functional>
#include <memory>

#include "engine/base/curves.h"
#include "engine/world/object.h"
#include "engine/world/rectangle.h"
#include "engine/world/routine.h"

struct TweenState;
class TweenEnd;

enum class Axis { x, y, z };

// A start or goal. A single number stands for all axes; a Vec2 leaves the depth as it is.
struct TweenValue {
    TweenValue(float value) : numbers(value), count(4) {}
    TweenValue(Vec2 value) : numbers(value, 0, 0), count(2) {}
    TweenValue(Vec3 value) : numbers(value, 0), count(3) {}
    TweenValue(Color value) : numbers(value.r, value.g, value.b, value.a), count(4) {}
    Vec4 numbers;
    int count;
};

// A handle; the tween runs without it. Whatever is asked of an empty one does nothing.
class Tween {
public:
    enum class Beat { frame, physicsStep, lateFrame };  // it moves after the hooks of that name

    // ---- Its course
    Tween& ease(Ease ease, float overshoot = 1.70158f);
    Tween& ease(KeyCurve curve);
    Tween& ease(std::function<float(float)> formula);
    Tween& clamped();  // never beyond start or goal, whatever the easing; colours are so by themselves
    // Tweens with a goal read their start when the delay is over, unless one of these says otherwise.
    Tween& from(TweenValue start);  // shown at once
    Tween& fromHere();
    Tween& alone();  // ends those that lead the same property of its target to another goal

    // ---- Its time
    Tween& lasting(float seconds);
    Tween& delay(float seconds);
    Tween& delayEachLoop(float seconds);
    Tween& loop(int times = -1, bool thereAndBack = false);  // -1: for ever. Sequences never run backwards
    Tween& loopOnward(int times = -1);                       // each pass starts where the last one ended
    Tween& unscaled();                                       // runs at any time scale
    Tween& beat(Beat beat);
    Tween& dropSurplus();  // of the frame in which the delay ends, nothing counts for the motion
    Tween& startAtOnce();  // made in another tween's call, it moves in that very frame

    // ---- Its calls. They add up, and each is dropped when its owner is destroyed.
    Tween& onStart(Component& owner, std::function<void()> call);  // when the delay is over
    Tween& onStep(Component& owner, std::function<void()> call);   // after each move
    Tween& then(Component& owner, std::function<void()> call);     // when it is through, not when ended early
    Tween& thenHide();                                             // the target's object
    Tween& thenDestroy();

    // Ends it where it is, or at its goal; with or without the calls that were still to come.
    void end(bool atGoal = false, bool callThen = false) const;
    void pause() const;
    void resume() const;
    void restart() const;  // from where the target stands by then, or from its from()
    bool running() const;  // also while paused

    // co_await answers whether it came through. A routine that is stopped in this wait ends the tween.
    TweenEnd endFor(std::shared_ptr<Strand> waiting) const;

    std::shared_ptr<TweenState> state;
};

class TweenEnd {
public:
    TweenEnd(std::shared_ptr<Strand> waiting, Tween tween)
        : waiting(std::move(waiting)), tween(std::move(tween)) {}
    TweenEnd(const TweenEnd&) = delete;
    ~TweenEnd();
    bool await_ready() const;
    void await_suspend(std::coroutine_handle<>) const;
    bool await_resume() const;

private:
    std::shared_ptr<Strand> waiting;
    Tween tween;
};

Tween moveTo(Object& object, Vec3 goal, float seconds);  // in the world
Tween moveTo(Object& object, Vec2 goal, float seconds);  // keeps its depth
Tween moveLocalTo(Object& object, Vec3 goal, float seconds);
Tween moveBy(Object& object, Vec3 way, float seconds);    // as its parent sees it
Tween slideTo(Object& object, Vec2 goal, float seconds);  // anchored position of a UI object
Tween sizeTo(Object& object, Vec2 goal, float seconds);
Tween turnTo(Object& object, Vec3 localAngles,
             float seconds);                               // the shorter way round, unless from() is told
Tween turnBy(Object& object, Vec3 angles, float seconds);  // as far as it says, also beyond 360
Tween turnInWorldTo(Object& object, Quat goal, float seconds);  // as one turn about one axis
Tween scaleTo(Object& object, Vec3 goal, float seconds);
Tween scaleTo(Object& object, float goal, float seconds);
// Through all points, in the world; smooth or from corner to corner.
Tween moveAlong(Object& object, std::vector<Vec3> points, float seconds, bool smooth = true);
// In an arc that is `height` above the straight way in its middle.
Tween jumpTo(Object& object, Vec3 goal, float height, float seconds);
Tween jumpLocalTo(Object& object, Vec3 goal, float height, float seconds);

// One axis; the others stay free for whatever else moves them.
Tween moveTo(Object& object, Axis axis, float goal, float seconds);
Tween moveLocalTo(Object& object, Axis axis, float goal, float seconds);
Tween slideTo(Object& object, Axis axis, float goal, float seconds);
Tween sizeTo(Object& object, Axis axis, float goal, float seconds);
Tween turnTo(Object& object, Axis axis, float localAngle, float seconds);
Tween scaleTo(Object& object, Axis axis, float goal, float seconds);

// A tremble around where it stands that dies down, unless `fade` is off.
Tween shake(Object& object, float seconds, Vec3 strength, int vibrato = 10, float randomness = 90,
            bool fade = true);
Tween shakeTurn(Object& object, float seconds, Vec3 strength, int vibrato = 10, bool fade = true);
Tween shakeScale(Object& object, float seconds, Vec3 strength, int vibrato = 10, bool fade = true);
// A new place in each frame, in the world: anywhere within ± strength, or ever farther in any direction.
Tween jitter(Object& object, float seconds, Vec3 strength);
Tween shakeGrowing(Object& object, float seconds, float distance);
// A push that swings out.
Tween punch(Object& object, Vec3 way, float seconds, int vibrato = 10, float elasticity = 1);
Tween punchTurn(Object& object, Vec3 angles, float seconds, int vibrato = 10, float elasticity = 1);
Tween punchScale(Object& object, Vec3 by, float seconds, int vibrato = 10, float elasticity = 1);

// A number, vector or colour inside a component.
Tween change(Component& holder, float& field, float goal, float seconds);
Tween change(Component& holder, Vec2& field, Vec2 goal, float seconds);
Tween change(Component& holder, Vec3& field, Vec3 goal, float seconds);
Tween change(Component& holder, Color& field, Color goal, float seconds);
// Any number from one value to another, through a call that ends with its owner.
Tween count(Component& owner, float from, float to, float seconds, std::function<void(float)> step);
// Nothing but time, for sequences.
Tween pauseFor(Component& owner, float seconds);

// One after another: sequence(owner).add(a).with(b).add(c). Its tweens are taken over by the sequence, which
// ends with its owner.
class Sequence : public Tween {
public:
    Sequence& add(Tween tween);                // after all before it
    Sequence& with(Tween tween);               // together with the last one added
    Sequence& at(float seconds, Tween tween);  // at a time of its own
    Sequence& wait(float seconds);
    Sequence& call(std::function<void()> call);  // at this point
};
Sequence sequence(Component& owner);

// All that run on an object or component, those inside sequences too.
void endTweens(const Target& target, bool atGoal = false, bool callThen = false);
bool hasTweens(const Target& target);

// All of the game's that run now. It spares the host's, and the unscaled ones with which pages open.
void endAllTweens();
