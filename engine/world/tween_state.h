#pragma once
// The inside of a tween, for engine/world alone.
#include "engine/world/tween.h"

struct TweenState {
    // Shows a part of the way, 0..1 after easing. Only called while the target lives.
    using Apply = std::function<void(TweenState& tween, float part)>;

    // ---- What it changes
    Ref<Target> target;
    Object* object = nullptr;    // the target or its object; good as long as the target is
    std::function<Vec4()> read;  // where things stand; none for those that need no start
    Apply apply;
    Vec4 from{0}, goal{0};
    // Where `from` comes from: read when it begins to move, read before, or told in numbers.
    enum class Start { late, early, told } start = Start::late;
    Vec3 added{0};           // by a relative one, so far
    bool fromKnown = false;  // in this run
    bool passing = false;    // a shake or punch: what it added goes when it ends

    // Two with the same property and an axis in common work against each other.
    const void* property = nullptr;
    unsigned axes = ~0u;

    // ---- Whose it is
    Ref<Component> starter;
    int sceneAtStart = 0;
    int scene() const;

    // ---- Its course and time
    Ease easing = Ease::Linear;
    float overshoot = 1.70158f;
    std::function<float(float)> formula;
    enum class Repeat { again, thereAndBack, onward } repeat = Repeat::again;
    float length = 0, wait = 0, waitBetween = 0;
    int loops = 1;
    Tween::Beat beat = Tween::Beat::frame;
    bool clamped = false, realTime = false, dropsSurplus = false, startsAtOnce = false;

    // ---- Its calls
    struct Call {
        Ref<Component> owner;
        std::function<void()> call;
    };
    std::vector<Call> starts, steps, thens;
    bool hides = false, destroys = false;

    // A sequence moves its members by its own clock.
    struct Member {
        double start;
        std::shared_ptr<TweenState> tween;
    };
    std::vector<Member> members;

    // ---- Where it is
    enum class Stage { waiting, moving, through, ended } stage = Stage::waiting;
    double time = 0;  // since its start, the wait included
    int64_t pass = 0;
    int run = 0;  // changes when it is ended or restarted: what was under way in the run before breaks off
    bool paused = false, inSequence = false, listed = false;

    bool over() const { return stage >= Stage::through; }
    double wholeLength() const;
    void advance(float seconds);
    void end(bool atGoal, bool withCalls);
    void rewind();

private:
    // False when one of its calls ended or restarted it, or destroyed the target.
    bool reach(double at, bool withCalls);
    bool beginPass(bool withCalls);
    bool show(double inPass, bool withCalls);
    bool make(std::vector<Call>& calls);
    void readyMembers(bool goesOn);
    void complete();
};

// It runs from the next beat on. Without a starter it is the acting component's.
Tween startTween(Target& target, Object& object, float seconds, TweenState::Apply apply,
                 Component* starter = nullptr);
