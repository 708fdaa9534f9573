// The clock of tweens, their handles and their sequences. What they change is in tween_kinds.cpp.
#include <algorithm>
#include <cmath>

#include "engine/world/tween_state.h"
#include "engine/world/world_parts.h"

namespace {
// A tween of one second thus counts as through from 0.999999 s on.
constexpr double rounding = 1e-6;    // seconds; sums of frame times fall short of a round length by this
constexpr size_t mostAtOnce = 1000;  // a chain of tweens without length must not hold up the frame

using Stage = TweenState::Stage;
using Running = std::vector<std::shared_ptr<TweenState>>;

Running& runningTweens() {
    static Running& all = *new Running;  // outlives class-wide handles
    return all;
}

// The flag and the list change together, here and in the sweep of runTweens, so a tween restarted
// before the sweep isn't listed twice.
void enlist(const std::shared_ptr<TweenState>& tween) {
    if (!std::exchange(tween->listed, true)) runningTweens().push_back(tween);
}

// Numbers beyond the count stay: a Vec2 of 5, 6 over 1, 2, 3, 0 gives 5, 6, 3, 0.
Vec4 over(Vec4 base, const TweenValue& value) {
    for (int i = 0; i < value.count; i++) base[i] = value.numbers[i];
    return base;
}

// An object's tweens include those of its components.
bool isOf(const TweenState& tween, const Target& target) {
    return tween.target && (tween.target.anyTarget() == &target || tween.object == &target);
}

// Those that aren't over, with the members of sequences.
template <class Test>
void gather(const std::shared_ptr<TweenState>& tween, const Test& test, Running& found) {
    if (tween->over()) return;
    if (test(*tween)) found.push_back(tween);
    for (auto& member : tween->members) gather(member.tween, test, found);
}

template <class Test>
Running tweensThat(const Test& test) {
    // A list of its own, because ending a tween can make calls that enlist others, which would
    // upset a walk through runningTweens(). A member may still be listed until the next sweep; it
    // is skipped here, as gather finds it through its sequence.
    Running found;
    for (auto& tween : runningTweens())
        if (!tween->inSequence) gather(tween, test, found);
    return found;
}

Running tweensOn(const Target& target) {
    return tweensThat([&](TweenState& tween) { return isOf(tween, target); });
}

template <class Set>
Tween& set(Tween& tween, Set set) {
    if (tween.state) set(*tween.state);
    return tween;
}

Tween& addCall(Tween& tween, std::vector<TweenState::Call> TweenState::*calls, Component& owner,
               std::function<void()> call) {
    return set(tween, [&](TweenState& state) {
        (state.*calls).push_back({owner, std::move(call)});
        // The last owner given takes over as starter and so decides the scene, whichever component
        // started the tween.
        state.starter = owner;
        state.sceneAtStart = WorldParts::sceneOf(owner.object());
    });
}
}  // namespace

// ---- One tween

Tween startTween(Target& target, Object& object, float seconds, TweenState::Apply apply, Component* starter) {
    auto state = std::make_shared<TweenState>();
    state->target = target;
    state->object = &object;
    // Otherwise it is the component at work right now; runTweens sets that around each advance, so
    // tweens made in calls inherit the starter.
    state->starter = starter ? starter : actingComponent.get();
    state->sceneAtStart = WorldParts::sceneOf(state->starter ? state->starter->object() : object);
    state->length = std::max(seconds, 0.0f);
    state->apply = std::move(apply);
    enlist(state);
    return Tween{state};
}

// Asked anew each time: what is kept forever may have started its tweens before it was.
int TweenState::scene() const { return starter ? WorldParts::sceneOf(starter->object()) : sceneAtStart; }

// The pause lies between passes, hence one fewer: a delay of 1, three passes of 2 and pauses of
// 0.5 make 1 + 6 + 1 = 8 seconds.
double TweenState::wholeLength() const {
    return loops < 0 ? INFINITY : double(wait) + double(length) * loops + double(waitBetween) * (loops - 1);
}

void TweenState::advance(float seconds) {
    bool waited = time < wait;
    time += seconds;
    // With a delay of 0.5, a time of 0.48 and a frame of 0.1, the time stops at 0.5 instead of
    // 0.58; start calls and motion come with the next frame.
    if (waited && dropsSurplus) time = std::min<double>(time, wait);
    else reach(time, true);
}

// Brings it to a time counted from the beginning of its delay. False means it was cut short: a
// call ended or restarted it or destroyed its target, so the steps after that no longer apply.
bool TweenState::reach(double at, bool withCalls) {
    if (at < wait - rounding) return true;
    if (stage == Stage::waiting) {
        stage = Stage::moving;
        // The start calls go first, so a place they give the target is the one that is then read
        // as the start.
        if (withCalls && !make(starts)) return false;
        if (read && target && start == Start::late && !fromKnown) from = read();
        fromKnown = true;
    }
    bool through = at >= wholeLength() - rounding;
    double moved = std::max(at - wait, 0.0), period = double(length) + waitBetween;
    // With passes of 1 and pauses of 0.5 the period is 1.5: 3.2 seconds after the delay, pass 2 is
    // due, counted from 0, and 0.2 of it has gone by. A period of zero can't divide, so pass 0
    // stays due.
    int64_t due = through ? loops - 1 : period > 0 ? int64_t(moved / period) : 0;
    while (pass < due)
        if (!beginPass(withCalls)) return false;
    // The first pass goes without the product: a sequence with an endless member has an infinite
    // period, and 0 times infinity is not a number.
    double inPass = through ? length : pass > 0 ? moved - double(pass) * period : moved;
    if (!show(std::min<double>(inPass, length), withCalls)) return false;
    if (withCalls && !make(steps)) return false;
    if (through) {
        // Set before the last calls, so that one of them can restart the tween without its new
        // stage being overwritten.
        stage = Stage::through;
        if (withCalls) complete();
    }
    return true;
}

bool TweenState::beginPass(bool withCalls) {
    bool goesOn = repeat == Repeat::onward;
    if ((goesOn || !members.empty()) && !show(length, withCalls)) return false;  // what is left of the last
    pass++;
    if (goesOn && target) {
        if (read) from = read();
        // With the old offset forgotten, a relative tween adds its way anew: a moveBy of 2 stands
        // at 2 after the first pass and at 4 after the second.
        added = Vec3(0);
    }
    int now = run;
    readyMembers(goesOn);
    return run == now;
}

// Unless the loop leads onward, what they moved goes back to where it first stood, the last one's first.
void TweenState::readyMembers(bool goesOn) {
    // Backwards, for members on the same property: if one led from 0 to 3 and the next from 3 to
    // 5, undoing gives 3, then 0. The other order would leave it at 3.
    for (size_t i = members.size(); i-- > 0;) {
        TweenState& member = *members[i].tween;
        if (member.stage == Stage::ended || member.stage == Stage::waiting) continue;
        member.stage = Stage::waiting;
        member.pass = 0;
        if (goesOn) {
            member.added = Vec3(0);
            member.fromKnown = false;
        } else if (member.apply && member.target) {
            member.apply(member, 0);
        }
        member.readyMembers(goesOn);
    }
}

bool TweenState::show(double inPass, bool withCalls) {
    int now = run;
    if (apply && target) {
        float part = length > 0 ? float(inPass / length) : 1;
        // Passes count from 0, so odd ones lead back: a quarter in, the part is 0.75. Turned
        // before the easing, the way back retraces the way out.
        if (repeat == Repeat::thereAndBack && pass % 2 == 1) part = 1 - part;
        part = formula ? formula(part) : ease(easing, part, overshoot);
        apply(*this, clamped ? std::clamp(part, 0.0f, 1.0f) : part);
    }
    for (size_t i = 0; i < members.size() && run == now && (target || !withCalls); i++) {
        // A copy, because a call may add to the sequence, and the list may then move in memory.
        Member member = members[i];
        if (member.tween->over() || !member.tween->target) continue;
        // At the very end no rounding may leave a member short of its goal.
        member.tween->reach(inPass >= length ? member.tween->wholeLength() : inPass - member.start,
                            withCalls);
    }
    return run == now && (target || !withCalls);
}

bool TweenState::make(std::vector<Call>& calls) {
    int now = run;
    // The count is taken first, so calls added by a call wait for the next time. Once one ends or
    // restarts the tween, the rest are left out.
    for (size_t i = 0, count = calls.size(); i < count && run == now && target; i++) {
        Call one = calls[i];  // it may add others
        if (!one.owner) continue;
        bool worked = false;
        guarded(*one.owner, "a tween's call", [&] {
            one.call();
            worked = true;
        });
        if (!worked) calls[i].owner = nullptr;  // it would fail again in every frame
    }
    return run == now && target;
}

void TweenState::complete() {
    if (hides && target) object->setOn(false);
    if (destroys && target) destroy(Ref<Object>(object));
    make(thens);
}

void TweenState::end(bool atGoal, bool withCalls) {
    if (over()) return;
    // A new number tells reach, show and make, which may be at work further up the stack, that
    // this course is over; they compare it and return.
    int now = ++run;
    withCalls = withCalls && target;
    if (atGoal && std::isfinite(wholeLength())) {
        // Done if it came through, or if a call restarted or ended it meanwhile. An endless tween
        // doesn't get here and ends where it is.
        if (reach(wholeLength(), withCalls) || run != now) return;
        withCalls = false;  // one of its calls destroyed the target
    }
    stage = Stage::ended;
    if (passing && target) apply(*this, 1);
    for (Member& member : members) member.tween->end(false, false);
    if (withCalls) complete();
}

void TweenState::rewind() {
    // Part 1 of a passing tween is an offset of zero. This must come while `added` still tells
    // what to take back; once zeroed, the offset would stay in the object.
    if (passing && target) apply(*this, 1);
    run++;
    stage = Stage::waiting;
    time = 0;
    pass = 0;
    fromKnown = false;
    added = Vec3(0);
    for (Member& member : members) member.tween->rewind();
}

// ---- Settings

Tween& Tween::ease(Ease ease, float overshoot) {
    return set(*this, [&](TweenState& tween) {
        tween.easing = ease;
        tween.overshoot = overshoot;
        tween.formula = nullptr;
    });
}
Tween& Tween::ease(KeyCurve curve) {
    // The part runs from 0 to 1, the curve over its own length: with a length of 2, part 0.25 is
    // read at 0.5.
    return ease([curve = std::move(curve)](float part) { return curve.at(part * curve.length()); });
}
Tween& Tween::ease(std::function<float(float)> formula) {
    return set(*this, [&](TweenState& tween) { tween.formula = std::move(formula); });
}
Tween& Tween::clamped() {
    return set(*this, [](TweenState& tween) { tween.clamped = true; });
}
Tween& Tween::from(TweenValue start) {
    return set(*this, [&](TweenState& tween) {
        if (!tween.read || !tween.target) return;
        tween.from = over(tween.read(), start);
        tween.start = TweenState::Start::told;
        tween.apply(tween, 0);
    });
}
Tween& Tween::fromHere() {
    return set(*this, [](TweenState& tween) {
        if (!tween.read || !tween.target) return;
        tween.from = tween.read();
        tween.start = TweenState::Start::early;
    });
}
Tween& Tween::alone() {
    return set(*this, [](TweenState& mine) {
        // Rivals must share an axis: one on x (0b001) and one on y (0b010) leave each other be.
        // Relative tweens have no property, so they neither end others here nor are ended.
        auto isRival = [&](TweenState& other) {
            return &other != &mine && other.target == mine.target && other.property == mine.property &&
                   (other.axes & mine.axes);
        };
        if (mine.property)
            for (auto& rival : tweensThat(isRival)) rival->end(false, false);
    });
}

Tween& Tween::lasting(float seconds) {
    return set(*this, [&](TweenState& tween) { tween.length = std::max(seconds, 0.0f); });
}
Tween& Tween::delay(float seconds) {
    return set(*this, [&](TweenState& tween) { tween.wait = std::max(seconds, 0.0f); });
}
Tween& Tween::delayEachLoop(float seconds) {
    return set(delay(seconds), [](TweenState& tween) { tween.waitBetween = tween.wait; });
}
Tween& Tween::loop(int times, bool thereAndBack) {
    return set(*this, [&](TweenState& tween) {
        tween.loops = times == 0 ? 1 : times;
        tween.repeat = thereAndBack ? TweenState::Repeat::thereAndBack : TweenState::Repeat::again;
    });
}
Tween& Tween::loopOnward(int times) {
    return set(loop(times), [](TweenState& tween) { tween.repeat = TweenState::Repeat::onward; });
}
Tween& Tween::unscaled() {
    return set(*this, [](TweenState& tween) { tween.realTime = true; });
}
Tween& Tween::beat(Beat beat) {
    return set(*this, [&](TweenState& tween) { tween.beat = beat; });
}
Tween& Tween::dropSurplus() {
    return set(*this, [](TweenState& tween) { tween.dropsSurplus = true; });
}
Tween& Tween::startAtOnce() {
    return set(*this, [](TweenState& tween) { tween.startsAtOnce = true; });
}

Tween& Tween::onStart(Component& owner, std::function<void()> call) {
    return addCall(*this, &TweenState::starts, owner, std::move(call));
}
Tween& Tween::onStep(Component& owner, std::function<void()> call) {
    return addCall(*this, &TweenState::steps, owner, std::move(call));
}
Tween& Tween::then(Component& owner, std::function<void()> call) {
    return addCall(*this, &TweenState::thens, owner, std::move(call));
}
Tween& Tween::thenHide() {
    return set(*this, [](TweenState& tween) { tween.hides = true; });
}
Tween& Tween::thenDestroy() {
    return set(*this, [](TweenState& tween) { tween.destroys = true; });
}

// ---- Control

void Tween::end(bool atGoal, bool callThen) const {
    std::shared_ptr<TweenState> tween = state;  // a call may overwrite this handle
    if (!tween) return;
    try {
        tween->end(atGoal, callThen);
    } catch (...) {
        logThrown(tween->starter.get(), "a tween");
        tween->stage = Stage::ended;
    }
}
void Tween::pause() const {
    if (state) state->paused = true;
}
void Tween::resume() const {
    if (state) state->paused = false;
}
void Tween::restart() const {
    if (!state || !state->target) return;
    state->rewind();
    // One that was over may have been swept from the list. A member isn't listed again, as its
    // sequence moves it.
    if (!state->inSequence) enlist(state);
}
bool Tween::running() const { return state && !state->over() && state->target; }

TweenEnd Tween::endFor(std::shared_ptr<Strand> waiting) const { return {std::move(waiting), *this}; }
TweenEnd::~TweenEnd() {
    if (waiting->stopped) tween.end();
}
// A stopped routine must not go on, so it suspends even if the tween is over.
bool TweenEnd::await_ready() const { return !waiting->stopped && !tween.running(); }
void TweenEnd::await_suspend(std::coroutine_handle<>) const {
    PromiseBase::Pause::begin(waiting, until([tween = tween] { return !tween.running(); }));
}
bool TweenEnd::await_resume() const { return tween.state && tween.state->stage == Stage::through; }

// ---- Sequences

Sequence sequence(Component& owner) { return {pauseFor(owner, 0)}; }

Sequence& Sequence::at(float seconds, Tween tween) {
    if (!state || !tween.state) return *this;
    tween.state->inSequence = true;
    state->members.push_back({seconds, tween.state});
    // Measured now, so delay, length and loops must be set before the tween is added. At 1.5 with
    // a length of 1 it stretches a sequence of 2 to 2.5; an endless one makes it endless.
    state->length = std::max(state->length, float(seconds + tween.state->wholeLength()));
    return *this;
}
Sequence& Sequence::add(Tween tween) { return at(state ? state->length : 0, std::move(tween)); }
Sequence& Sequence::with(Tween tween) {
    return at(state && !state->members.empty() ? float(state->members.back().start) : 0, std::move(tween));
}
Sequence& Sequence::wait(float seconds) {
    if (state) state->length += seconds;
    return *this;
}
Sequence& Sequence::call(std::function<void()> call) {
    if (!state || !state->target) return *this;
    // The cast holds because sequence() is built on pauseFor, whose target is the owning component
    // itself.
    auto& owner = static_cast<Component&>(*state->target);
    return add(pauseFor(owner, 0).then(owner, std::move(call)));
}

// ---- All of them

void runTweens(Tween::Beat beat) {
    Running& all = runningTweens();
    float real = beat == Tween::Beat::physicsStep ? stepTime() : frameTimeReal();
    for (size_t i = 0, before = all.size(); i < std::min(all.size(), before + mostAtOnce); i++) {
        TweenState& tween = *all[i];
        if (tween.over() || tween.inSequence) continue;
        if (!tween.target) tween.end(false, false);  // the members of a sequence may have things to undo
        // Tweens enlisted by calls during this loop have an index from `before` on and wait for
        // the next run, unless told to start at once.
        if (tween.over() || tween.beat != beat || tween.paused || (i >= before && !tween.startsAtOnce))
            continue;
        Ref<Component> acted = std::exchange(actingComponent, tween.starter);
        try {
            tween.advance(tween.realTime ? real : frameTime());
        } catch (...) {
            logThrown(tween.starter.get(), "a tween");
            tween.end(false, false);  // it would fail again in every frame
        }
        actingComponent = acted;
    }
    // They go only once the list is whole again: what their calls hold may end other tweens as it goes.
    Running gone;
    std::erase_if(all, [&](auto& tween) {
        tween->listed = !tween->over() && !tween->inSequence;
        if (!tween->listed) gone.push_back(tween);
        return !tween->listed;
    });
}

void endTweens(const Target& target, bool atGoal, bool callThen) {
    for (auto& tween : tweensOn(target)) Tween{tween}.end(atGoal, callThen);
}
bool hasTweens(const Target& target) { return !tweensOn(target).empty(); }

void endAllTweens() {
    auto ofTheGame = [](TweenState& tween) {
        return !tween.inSequence && !tween.realTime && tween.scene() != 0;
    };
    for (auto& tween : tweensThat(ofTheGame)) Tween{tween}.end();
}

void endSceneTweens(int first, int last) {
    auto isLeft = [&](TweenState& tween) {
        return !tween.inSequence && tween.scene() >= first && tween.scene() <= last;
    };
    // Endless ones have no goal in time and stop where they are.
    for (auto& tween : tweensThat(isLeft)) Tween{tween}.end(true);
}

void endFiniteTweensBelow(const Object& top) {
    Running found;
    auto isBelow = [&](TweenState& tween) { return tween.target && tween.object->isBelow(top); };
    // The length is that of the whole sequence, so an endless one is passed over with its finite
    // members too. In a finite one, members below `top` can end while the others go on.
    for (auto& tween : runningTweens())
        if (!tween->inSequence && std::isfinite(tween->wholeLength())) gather(tween, isBelow, found);
    for (auto& tween : found) Tween{tween}.end();
}
