#include "engine/world/tween.h"

#include <algorithm>
#include <cmath>

#include "engine/base/random.h"
#include "engine/base/smoothing.h"
#include "engine/world/world_parts.h"

using Values = Vec4;  // up to four numbers

struct TweenState {
    Ref<Target> target;
    Ref<Component> owner;  // for messages of callbacks, may be empty
    int scene = 0;

    // What it does with its part of the way, 0..1 after easing. `begin` reads where things stand.
    std::function<void()> begin;
    std::function<void(float part)> apply;

    float length = 0, wait = 0, time = 0;
    int loops = 1;
    bool back = false, realTime = false, paused = false, begun = false, over = false, inSequence = false;
    Ease easing = Ease::Linear;
    float overshoot = 1.70158f;
    std::shared_ptr<KeyCurve> curve;
    std::function<void()> step, done;

    // A sequence moves its members by its own clock.
    struct Member {
        float start;
        std::shared_ptr<TweenState> tween;
    };
    std::vector<Member> members;

    // An object's tweens include those of its components.
    bool isOf(const Target& one) const {
        return target.anyTarget() == &one || (target && owner && &owner->object() == &one);
    }

    float eased(float part) const {
        return curve ? curve->at(part * curve->length()) : ease(easing, part, overshoot);
    }

    float wholeLength() const { return loops < 0 ? INFINITY : wait + length * float(loops); }

    // Stands at `at` seconds since its start, the wait included.
    void show(float at) {
        if (at < wait) return;
        if (!begun) {
            begun = true;
            if (begin) begin();
        }
        float turn = length > 0 ? (at - wait) / length : (loops < 0 ? 0 : float(loops));
        if (loops >= 0) turn = std::min(turn, float(loops));
        float whole = std::floor(turn), part = turn - whole;
        if (loops >= 0 && turn >= float(loops)) whole -= 1, part = 1;  // the end of the last turn
        if (!members.empty()) {
            showMembers(whole, part * length);
        } else if (apply) {
            bool backwards = back && int64_t(whole) % 2 == 1;
            apply(eased(backwards ? 1 - part : part));
        }
    }

    void showMembers(float turn, float at) {
        if (turn != memberTurn) {
            if (memberTurn >= 0) runMembers(length + 1);  // what the last turn left undone
            memberTurn = turn;
            for (Member& member : members) member.tween->over = false;
        }
        runMembers(at);
    }

    void runMembers(float at) {
        for (Member member : std::vector(members)) {
            TweenState& tween = *member.tween;
            if (tween.over || at < member.start || !tween.target) continue;
            tween.show(at - member.start);
            if (tween.step) tween.step();
            if (at - member.start >= tween.wholeLength()) {
                tween.over = true;
                if (tween.done) tween.done();
            }
        }
    }
    float memberTurn = -1;

    void advance(float seconds) {
        time += seconds;
        bool through = time >= wholeLength() - 1e-6f;
        show(through ? wholeLength() : time);
        if (step) step();
        if (through && !over) {
            over = true;
            if (done) done();
        }
    }

    void end(bool atGoal, bool callThen) {
        if (over) return;
        over = true;
        if (atGoal && loops >= 0) show(wholeLength());
        if (callThen && done) done();
    }
};

namespace {
using Running = std::vector<std::shared_ptr<TweenState>>;

Running& running() {
    static Running& all = *new Running;
    return all;
}

void guardedCall(const TweenState& tween, const std::function<void()>& call) {
    try {
        call();
    } catch (...) {
        logThrown(tween.owner.get(), "a tween");
    }
}

Tween start(Target& target, Component* owner, Object& object, float seconds, std::function<void()> begin,
            std::function<void(float)> apply) {
    auto state = std::make_shared<TweenState>();
    state->target = target;
    state->owner = owner;
    state->scene = WorldParts::sceneOf(object);
    state->length = std::max(seconds, 0.0f);
    state->begin = std::move(begin);
    state->apply = std::move(apply);
    running().push_back(state);
    return Tween{state};
}

// From where it stands to a goal.
template <class Value, class Read, class Write>
Tween towards(Target& target, Component* owner, Object& object, Value goal, float seconds, Read read,
              Write write) {
    auto from = std::make_shared<Value>();
    return start(
        target, owner, object, seconds, [from, read] { *from = read(); },
        [from, goal, write](float part) { write(part == 1 ? goal : *from + (goal - *from) * part); });
}

// On top of whatever else moves it: each step adds its difference to the last.
template <class Read, class Write>
Tween onTop(Object& object, float seconds, std::function<Vec3(float)> offset, Read read, Write write) {
    auto last = std::make_shared<Vec3>(0);
    return start(
        object, nullptr, object, seconds, [last] { *last = Vec3(0); },
        [=](float part) {
            Vec3 now = offset(part);
            write(read() + now - *last);
            *last = now;
        });
}

auto localPlace(Object& object) {
    return [&object] { return object.localPosition(); };
}
auto setLocalPlace(Object& object) {
    return [&object](Vec3 place) { object.setLocalPosition(place); };
}
auto localAngles(Object& object) {
    return [&object] { return object.localAngles(); };
}
auto setLocalAngles(Object& object) {
    return [&object](Vec3 angles) { object.setLocalAngles(angles); };
}
auto localScale(Object& object) {
    return [&object] { return object.localScale(); };
}
auto setLocalScale(Object& object) {
    return [&object](Vec3 scale) { object.setLocalScale(scale); };
}

// Points around the middle, drawn in from `strength`; begins and ends at zero.
std::function<Vec3(float)> trembling(float seconds, Vec3 strength, int vibrato, float randomness, bool fade) {
    int count = std::max(2, int(float(vibrato) * seconds));
    std::vector<Vec3> points{Vec3(0)};
    float angle = randomFloat(0, 360);
    for (int i = 1; i < count; i++) {
        angle += 180 + randomFloat(-randomness, randomness);
        float left = fade ? 1 - float(i) / float(count) : 1;
        float tilt = randomFloat(-randomness, randomness) / 2;
        Vec3 way(std::cos(radians(angle)), std::sin(radians(angle)), std::sin(radians(tilt)));
        points.push_back(way * strength * left);
    }
    points.emplace_back(0);
    return [points](float part) {
        float at = part * float(points.size() - 1);
        size_t index = std::min(size_t(at), points.size() - 2);
        return mix(points[index], points[index + 1], ease(Ease::OutQuad, at - float(index)));
    };
}

std::function<Vec3(float)> swinging(Vec3 way, float seconds, int vibrato, float elasticity) {
    float swings = std::max(1.0f, std::round(float(vibrato) * seconds)) / 2;
    return [=](float part) {
        float swing = std::sin(part * swings * 2 * pi);
        if (swing < 0) swing *= elasticity;
        return part >= 1 ? Vec3(0) : way * swing * (1 - part) * (1 - part);
    };
}
}  // namespace

// ---- Settings and control

Tween& Tween::ease(Ease ease, float overshoot) {
    state->easing = ease;
    state->overshoot = overshoot;
    return *this;
}
Tween& Tween::ease(KeyCurve curve) {
    state->curve = std::make_shared<KeyCurve>(std::move(curve));
    return *this;
}
Tween& Tween::delay(float seconds) {
    state->wait = seconds;
    return *this;
}
Tween& Tween::loop(int times, bool thereAndBack) {
    state->loops = times;
    state->back = thereAndBack;
    return *this;
}
Tween& Tween::unscaled() {
    state->realTime = true;
    return *this;
}
Tween& Tween::onStep(std::function<void()> call) {
    state->step = std::move(call);
    return *this;
}
Tween& Tween::then(std::function<void()> call) {
    state->done = std::move(call);
    return *this;
}
void Tween::end(bool atGoal, bool callThen) const {
    if (state && state->target) guardedCall(*state, [&] { state->end(atGoal, callThen); });
}
void Tween::pause() const {
    if (state) state->paused = true;
}
void Tween::resume() const {
    if (state) state->paused = false;
}
void Tween::restart() const {
    if (!state) return;
    state->time = 0;
    state->begun = false;
    if (!state->over) return;
    state->over = false;
    Running& all = ::running();
    if (std::find(all.begin(), all.end(), state) == all.end()) all.push_back(state);
}
bool Tween::running() const { return state && !state->over && state->target; }

// ---- What can be changed

Tween moveTo(Object& object, Vec3 goal, float seconds) {
    return towards(
        object, nullptr, object, goal, seconds, [&object] { return object.position(); },
        [&object](Vec3 place) { object.setPosition(place); });
}
Tween moveTo(Object& object, Vec2 goal, float seconds) {
    return towards(
        object, nullptr, object, goal, seconds, [&object] { return flat(object.position()); },
        [&object](Vec2 place) { object.setPosition(place); });
}
Tween moveLocalTo(Object& object, Vec3 goal, float seconds) {
    return towards(object, nullptr, object, goal, seconds, localPlace(object), setLocalPlace(object));
}
Tween moveBy(Object& object, Vec3 way, float seconds) {
    return onTop(
        object, seconds, [way](float part) { return way * part; }, localPlace(object), setLocalPlace(object));
}
Tween slideTo(Object& object, Vec2 goal, float seconds) {
    Ref<Rectangle> mine = object.rectangle();
    return towards(
        object, nullptr, object, goal, seconds, [mine] { return mine->anchoredPosition(); },
        [mine](Vec2 place) { mine->setAnchoredPosition(place); });
}
Tween sizeTo(Object& object, Vec2 goal, float seconds) {
    Ref<Rectangle> mine = object.rectangle();
    return towards(
        object, nullptr, object, goal, seconds, [mine] { return mine->size(); },
        [mine](Vec2 size) { mine->setSize(size); });
}
Tween turnTo(Object& object, Vec3 goal, float seconds) {
    auto way = std::make_shared<std::pair<Vec3, Vec3>>();
    return start(
        object, nullptr, object, seconds,
        [=, &object] {
            Vec3 from = object.localAngles();
            *way = {
                from,
                {angleBetween(from.x, goal.x), angleBetween(from.y, goal.y), angleBetween(from.z, goal.z)}};
        },
        [=, &object](float part) {
            object.setLocalAngles(part == 1 ? goal : way->first + way->second * part);
        });
}
Tween turnBy(Object& object, Vec3 angles, float seconds) {
    return onTop(
        object, seconds, [angles](float part) { return angles * part; }, localAngles(object),
        setLocalAngles(object));
}
Tween scaleTo(Object& object, Vec3 goal, float seconds) {
    return towards(object, nullptr, object, goal, seconds, localScale(object), setLocalScale(object));
}
Tween scaleTo(Object& object, float goal, float seconds) { return scaleTo(object, Vec3(goal), seconds); }

Tween moveAlong(Object& object, std::vector<Vec3> points, float seconds, bool smooth) {
    auto way = std::make_shared<std::vector<Vec3>>();
    return start(
        object, nullptr, object, seconds,
        [=, &object] {
            *way = {object.position()};
            way->insert(way->end(), points.begin(), points.end());
        },
        [=, &object](float part) {
            if (smooth) return object.setPosition(pointOnPath(*way, part));
            float at = part * float(way->size() - 1);
            size_t index = std::min(size_t(std::max(at, 0.0f)), way->size() - 2);
            object.setPosition(mix((*way)[index], (*way)[index + 1], at - float(index)));
        });
}

Tween shake(Object& object, float seconds, Vec3 strength, int vibrato, float randomness, bool fade) {
    return onTop(object, seconds, trembling(seconds, strength, vibrato, randomness, fade), localPlace(object),
                 setLocalPlace(object));
}
Tween shakeTurn(Object& object, float seconds, Vec3 strength, int vibrato, bool fade) {
    return onTop(object, seconds, trembling(seconds, strength, vibrato, 90, fade), localAngles(object),
                 setLocalAngles(object));
}
Tween shakeScale(Object& object, float seconds, Vec3 strength, int vibrato, bool fade) {
    return onTop(object, seconds, trembling(seconds, strength, vibrato, 90, fade), localScale(object),
                 setLocalScale(object));
}
Tween punch(Object& object, Vec3 way, float seconds, int vibrato, float elasticity) {
    return onTop(object, seconds, swinging(way, seconds, vibrato, elasticity), localPlace(object),
                 setLocalPlace(object));
}
Tween punchTurn(Object& object, Vec3 angles, float seconds, int vibrato, float elasticity) {
    return onTop(object, seconds, swinging(angles, seconds, vibrato, elasticity), localAngles(object),
                 setLocalAngles(object));
}
Tween punchScale(Object& object, Vec3 by, float seconds, int vibrato, float elasticity) {
    return onTop(object, seconds, swinging(by, seconds, vibrato, elasticity), localScale(object),
                 setLocalScale(object));
}

namespace {
template <class Value>
Tween changeField(Component& owner, Value& field, Value goal, float seconds) {
    auto from = std::make_shared<Value>();
    return start(
        owner, &owner, owner.object(), seconds, [from, &field] { *from = field; },
        [from, &field, goal](float part) { field = part == 1 ? goal : *from * (1 - part) + goal * part; });
}
}  // namespace

Tween change(Component& owner, float& field, float goal, float seconds) {
    return changeField(owner, field, goal, seconds);
}
Tween change(Component& owner, Vec2& field, Vec2 goal, float seconds) {
    return changeField(owner, field, goal, seconds);
}
Tween change(Component& owner, Vec3& field, Vec3 goal, float seconds) {
    return changeField(owner, field, goal, seconds);
}
Tween change(Component& owner, Color& field, Color goal, float seconds) {
    return changeField(owner, field, goal, seconds);
}

Tween count(Component& owner, float from, float to, float seconds, std::function<void(float)> step) {
    return start(owner, &owner, owner.object(), seconds, {},
                 [=](float part) { step(part == 1 ? to : from + (to - from) * part); });
}
Tween pauseFor(Component& owner, float seconds) {
    return start(owner, &owner, owner.object(), seconds, {}, {});
}

// ---- Sequences

Sequence sequence(Component& owner) {
    Sequence made;
    made.state = pauseFor(owner, 0).state;
    return made;
}
Sequence& Sequence::at(float seconds, Tween tween) {
    tween.state->inSequence = true;
    state->members.push_back({seconds, tween.state});
    state->length = std::max(state->length, seconds + tween.state->wholeLength());
    return *this;
}
Sequence& Sequence::add(Tween tween) { return at(state->length, std::move(tween)); }
Sequence& Sequence::with(Tween tween) {
    return at(state->members.empty() ? 0 : state->members.back().start, std::move(tween));
}
Sequence& Sequence::wait(float seconds) {
    state->length += seconds;
    return *this;
}
Sequence& Sequence::call(std::function<void()> call) {
    auto member = std::make_shared<TweenState>();
    member->target = state->target;
    member->done = std::move(call);
    state->members.push_back({state->length, member});
    return *this;
}

// ---- All of them

void runTweens() {
    Running now = running();
    for (auto& tween : now) {
        if (tween->over || tween->paused || tween->inSequence || !tween->target) continue;
        bool through = false;
        guardedCall(*tween, [&] {
            tween->advance(tween->realTime ? frameTimeReal() : frameTime());
            through = true;
        });
        if (!through) tween->over = true;  // it would fail again in every frame
    }
    std::erase_if(running(), [](auto& tween) { return tween->over || tween->inSequence || !tween->target; });
}

void endTweens(const Target& target, bool atGoal, bool callThen) {
    for (auto& tween : Running(running()))
        if (tween->isOf(target)) Tween{tween}.end(atGoal, callThen);
}

bool hasTweens(const Target& target) {
    return std::any_of(running().begin(), running().end(),
                       [&](auto& tween) { return !tween->over && tween->isOf(target); });
}

void endAllTweens() {
    for (auto& tween : running())
        if (tween->scene != 0) tween->over = true;
}
