// What tweens can change.
#include <algorithm>
#include <cmath>

#include "engine/base/random.h"
#include "engine/world/tween_state.h"

namespace {
// Something of an object with up to three axes.
struct Property {
    Vec3 (*read)(Object&);
    void (*write)(Object&, Vec3);
    const Property* sameAs = nullptr;  // two ways to tell the same thing

    // The address serves as identity: place, localPlace and anchoredPlace share that of place, so
    // alone() on a slideTo also ends a moveTo of the same object.
    const Property* kind() const { return sameAs ? sameAs : this; }
};

Rectangle& rectangleOf(Object& object) { return *Ref<Rectangle>(object.rectangle()); }  // throws without one

constexpr Property place{[](Object& object) { return object.position(); },
                         [](Object& object, Vec3 to) { object.setPosition(to); }};
constexpr Property localPlace{[](Object& object) { return object.localPosition(); },
                              [](Object& object, Vec3 to) { object.setLocalPosition(to); }, &place};
constexpr Property anchoredPlace{
    [](Object& object) { return deep(rectangleOf(object).anchoredPosition()); },
    [](Object& object, Vec3 to) { rectangleOf(object).setAnchoredPosition(flat(to)); }, &place};
constexpr Property size{[](Object& object) { return deep(rectangleOf(object).size()); },
                        [](Object& object, Vec3 to) { rectangleOf(object).setSize(flat(to)); }};
constexpr Property angles{[](Object& object) { return object.localAngles(); },
                          [](Object& object, Vec3 to) { object.setLocalAngles(to); }};
constexpr Property scale{[](Object& object) { return object.localScale(); },
                         [](Object& object, Vec3 to) { object.setLocalScale(to); }};

// Bit 0 is x, bit 1 y, bit 2 z; 0b011 leaves the depth free.
constexpr unsigned bothAxes = 0b011, allAxes = 0b111;
unsigned bitOf(Axis axis) { return 1u << int(axis); }

Vec4 between(const TweenState& tween, float part) {
    // At the end it is the goal itself, as the sum may miss it by a rounding. Parts beyond 1 go
    // past it: from 0 to 10, an easing at 1.1 gives 11.
    return part == 1 ? tween.goal : tween.from + (tween.goal - tween.from) * part;
}

void writeAxes(const TweenState& tween, const Property& property, Vec3 value) {
    if (tween.axes != allAxes) {
        // The free axes are read at the moment of writing, so what another tween has just given
        // them stays. With x alone set, 9 over 1, 2, 3 writes 9, 2, 3.
        Vec3 now = property.read(*tween.object);
        for (int axis = 0; axis < 3; axis++)
            if (!(tween.axes >> axis & 1)) value[axis] = now[axis];
    }
    property.write(*tween.object, value);
}

// From where it stands to a goal; `way` tells where it is at each part.
template <class Way>
Tween towards(Object& object, const Property& property, unsigned axes, Vec3 goal, float seconds, Way way) {
    // The tween keeps a copy of `way` but a reference to the property, which must therefore
    // outlive it, as the constants above do.
    Tween made = startTween(object, object, seconds, [&property, way](TweenState& tween, float part) {
        writeAxes(tween, property, way(tween, part));
    });
    made.state->read = [&object, &property] { return Vec4(property.read(object), 0); };
    made.state->goal = Vec4(goal, 0);
    made.state->property = property.kind();
    made.state->axes = axes;
    return made;
}

Tween straight(Object& object, const Property& property, unsigned axes, Vec3 goal, float seconds) {
    return towards(object, property, axes, goal, seconds,
                   [](const TweenState& tween, float part) { return Vec3(between(tween, part)); });
}

Tween turning(Object& object, unsigned axes, Vec3 goal, float seconds) {
    return towards(object, angles, axes, goal, seconds, [](const TweenState& tween, float part) {
        Vec3 from(tween.from), goal(tween.goal);
        // A told start is taken literally, so from 0 to 720 turns twice round. Otherwise 350 to 10
        // goes 20 forward, not 340 back, and the last step writes 10 rather than 370.
        if (part == 1 || tween.start == TweenState::Start::told) return Vec3(between(tween, part));
        Vec3 way(angleBetween(from.x, goal.x), angleBetween(from.y, goal.y), angleBetween(from.z, goal.z));
        return from + way * part;
    });
}

Tween jumping(Object& object, const Property& property, Vec3 goal, float height, float seconds) {
    return towards(object, property, allAxes, goal, seconds, [height](const TweenState& tween, float part) {
        // The rise is highest halfway, where the sine is 1. At the end it is set to zero, because
        // the sine of a rounded pi isn't quite that and the object would miss its goal.
        float rise = part == 1 ? 0 : std::sin(part * pi) * height;
        return Vec3(between(tween, part)) + Vec3(0, rise, 0);
    });
}

// On top of whatever else moves it: each step adds its difference to the last.
Tween onTop(Object& object, const Property& property, float seconds, std::function<Vec3(float)> offset) {
    // No read, goal or property is set, so from(), fromHere() and alone() have no effect on such a
    // tween.
    return startTween(object, object, seconds, [&property, offset](TweenState& tween, float part) {
        Vec3 now = offset(part);
        if (now == tween.added) return;
        // `added` is what it has contributed so far: for a way of 10, part 0.3 adds 3 and part 0.5
        // then adds 5 - 3 = 2. What others did in between is kept.
        property.write(*tween.object, property.read(*tween.object) + now - tween.added);
        tween.added = now;
    });
}

// The same, and nothing of it stays.
Tween passing(Object& object, const Property& property, float seconds, std::function<Vec3(float)> offset) {
    // TweenState::end and rewind count on the zero at part 1: they apply that part to take the
    // offset back out.
    Tween made =
        onTop(object, property, seconds, [offset](float part) { return part >= 1 ? Vec3(0) : offset(part); });
    // Clamped, because an easing that dips below 0 would give trembling a negative place among its
    // points, which can't be made an index.
    made.state->passing = made.state->clamped = true;
    return made;
}

// Points around the middle, drawn in from `strength`; begins and ends at zero.
std::function<Vec3(float)> trembling(float seconds, Vec3 strength, int vibrato, float randomness, bool fade) {
    // A vibrato of 10 over 0.5 s makes 5 stretches: from zero through four drawn points to zero
    // again. A later lasting() changes the pace, not the number of points.
    int count = std::max(2, int(float(vibrato) * seconds));
    std::vector<Vec3> points{Vec3(0)};
    float angle = randomFloat(0, 360);
    for (int i = 1; i < count; i++) {
        // Half a turn, give or take the randomness, so that a point lies roughly across from the
        // one before.
        angle += 180 + randomFloat(-randomness, randomness);
        // With five stretches the drawn points keep 0.8, 0.6, 0.4 and 0.2 of the strength.
        float left = fade ? 1 - float(i) / float(count) : 1;
        float tilt = randomFloat(-randomness, randomness) / 2;
        Vec3 way(std::cos(radians(angle)), std::sin(radians(angle)), std::sin(radians(tilt)));
        points.push_back(way * strength * left);
    }
    points.emplace_back(0);
    // The points are drawn once and kept with the function, so every loop trembles alike.
    return [points](float part) {
        float at = part * float(points.size() - 1);
        // The last stretch starts at the last point but one; without the limit, part 1 would reach
        // past the end.
        size_t index = std::min(size_t(at), points.size() - 2);
        return mix(points[index], points[index + 1], ease(Ease::OutQuad, at - float(index)));
    };
}

std::function<Vec3(float)> swinging(Vec3 way, float seconds, int vibrato, float elasticity) {
    // Counted in half swings, at least one: a vibrato of 10 over 0.3 s gives 3, thus 1.5 periods.
    // A whole number of halves brings the sine back to zero at the end.
    float swings = std::max(1.0f, std::round(float(vibrato) * seconds)) / 2;
    return [=](float part) {
        float swing = std::sin(part * swings * 2 * pi);
        // This scales the swings against `way`: with 0 it goes out and returns but doesn't swing
        // through.
        if (swing < 0) swing *= elasticity;
        return way * swing * (1 - part) * (1 - part);
    };
}

// Drawn anew whenever it gets further, so that it stands still when time does.
std::function<Vec3(float)> drawnEachStep(std::function<Vec3(float)> draw) {
    // It starts out with part 0 and no offset, so nothing is drawn until the tween has moved.
    return [draw, lastPart = 0.0f, last = Vec3(0)](float part) mutable {
        if (std::exchange(lastPart, part) != part) last = draw(part);
        return last;
    };
}

// The reverse of TweenValue: the type of the field picks how many of the four numbers are used.
void store(float& field, Vec4 numbers) { field = numbers.x; }
void store(Vec2& field, Vec4 numbers) { field = Vec2(numbers); }
void store(Vec3& field, Vec4 numbers) { field = Vec3(numbers); }
void store(Color& field, Vec4 numbers) { field = {numbers.x, numbers.y, numbers.z, numbers.w}; }

template <class Field>
Tween changeField(Component& holder, Field& field, Field goal, float seconds) {
    // The component is the target, so the tween ends with it and the reference to the field isn't
    // used after that. The field must therefore live inside `holder`.
    Tween made = startTween(holder, holder.object(), seconds,
                            [&field](TweenState& tween, float part) { store(field, between(tween, part)); });
    made.state->read = [&field] { return TweenValue(field).numbers; };
    made.state->goal = TweenValue(goal).numbers;
    // The address of the field tells it apart from the component's other fields, for alone().
    made.state->property = &field;
    return made;
}

Vec4 numbersOf(const Quat& turn) { return {turn.x, turn.y, turn.z, turn.w}; }
// Quat takes w first, while the numbers keep it last.
Quat turnOf(Vec4 numbers) { return Quat(numbers.w, numbers.x, numbers.y, numbers.z); }
}  // namespace

// ---- To a goal

Tween moveTo(Object& object, Vec3 goal, float seconds) {
    return straight(object, place, allAxes, goal, seconds);
}
Tween moveTo(Object& object, Vec2 goal, float seconds) {
    return straight(object, place, bothAxes, deep(goal), seconds);
}
Tween moveTo(Object& object, Axis axis, float goal, float seconds) {
    // The goal fills all three axes; writeAxes takes the one whose bit is set.
    return straight(object, place, bitOf(axis), Vec3(goal), seconds);
}
Tween moveLocalTo(Object& object, Vec3 goal, float seconds) {
    return straight(object, localPlace, allAxes, goal, seconds);
}
Tween moveLocalTo(Object& object, Axis axis, float goal, float seconds) {
    return straight(object, localPlace, bitOf(axis), Vec3(goal), seconds);
}
Tween slideTo(Object& object, Vec2 goal, float seconds) {
    return straight(object, anchoredPlace, bothAxes, deep(goal), seconds);
}
Tween slideTo(Object& object, Axis axis, float goal, float seconds) {
    return straight(object, anchoredPlace, bitOf(axis), Vec3(goal), seconds);
}
Tween sizeTo(Object& object, Vec2 goal, float seconds) {
    return straight(object, size, bothAxes, deep(goal), seconds);
}
Tween sizeTo(Object& object, Axis axis, float goal, float seconds) {
    return straight(object, size, bitOf(axis), Vec3(goal), seconds);
}
Tween scaleTo(Object& object, Vec3 goal, float seconds) {
    return straight(object, scale, allAxes, goal, seconds);
}
Tween scaleTo(Object& object, float goal, float seconds) { return scaleTo(object, Vec3(goal), seconds); }
Tween scaleTo(Object& object, Axis axis, float goal, float seconds) {
    return straight(object, scale, bitOf(axis), Vec3(goal), seconds);
}
Tween turnTo(Object& object, Vec3 goal, float seconds) { return turning(object, allAxes, goal, seconds); }
Tween turnTo(Object& object, Axis axis, float goal, float seconds) {
    return turning(object, bitOf(axis), Vec3(goal), seconds);
}
Tween jumpTo(Object& object, Vec3 goal, float height, float seconds) {
    return jumping(object, place, goal, height, seconds);
}
Tween jumpLocalTo(Object& object, Vec3 goal, float height, float seconds) {
    return jumping(object, localPlace, goal, height, seconds);
}

Tween turnInWorldTo(Object& object, Quat goal, float seconds) {
    Tween made = startTween(object, object, seconds, [goal](TweenState& tween, float part) {
        tween.object->setTurn(mix(turnOf(tween.from), goal, part));
    });
    made.state->read = [&object] { return numbersOf(object.turn()); };
    // Shares its property with turnTo, so that alone() sees both as leading the same thing.
    made.state->property = &angles;
    return made;
}

Tween moveAlong(Object& object, std::vector<Vec3> points, float seconds, bool smooth) {
    Vec3 goal = points.empty() ? object.position() : points.back();
    points.insert(points.begin(), object.position());
    // Without any points the goal is where the object stands, and the path is filled up to the two
    // entries that one stretch needs.
    points.resize(std::max<size_t>(points.size(), 2));
    auto way = std::make_shared<std::vector<Vec3>>(std::move(points));
    return towards(object, place, allAxes, goal, seconds, [way, smooth](const TweenState& tween, float part) {
        // The start may be read after a delay or told by from(), so both ends are set at each
        // step.
        way->front() = Vec3(tween.from);
        way->back() = Vec3(tween.goal);
        if (smooth) return pointOnPath(*way, part);
        float at = part * float(way->size() - 1);
        // Every stretch takes the same time, whatever its length: with three points, part 0.75
        // gives 1.5, the middle of the second stretch. The limits keep the index on a stretch when
        // an easing leaves 0 to 1.
        size_t index = std::min(size_t(std::max(at, 0.0f)), way->size() - 2);
        return mix((*way)[index], (*way)[index + 1], at - float(index));
    });
}

// ---- Relative

Tween moveBy(Object& object, Vec3 way, float seconds) {
    return onTop(object, localPlace, seconds, [way](float part) { return way * part; });
}
Tween turnBy(Object& object, Vec3 by, float seconds) {
    return onTop(object, angles, seconds, [by](float part) { return by * part; });
}

Tween shake(Object& object, float seconds, Vec3 strength, int vibrato, float randomness, bool fade) {
    return passing(object, localPlace, seconds, trembling(seconds, strength, vibrato, randomness, fade));
}
Tween shakeTurn(Object& object, float seconds, Vec3 strength, int vibrato, bool fade) {
    return passing(object, angles, seconds, trembling(seconds, strength, vibrato, 90, fade));
}
Tween shakeScale(Object& object, float seconds, Vec3 strength, int vibrato, bool fade) {
    return passing(object, scale, seconds, trembling(seconds, strength, vibrato, 90, fade));
}
Tween jitter(Object& object, float seconds, Vec3 strength) {
    return passing(object, place, seconds, drawnEachStep([strength](float) {
                       return strength * Vec3{randomFloat(-1, 1), randomFloat(-1, 1), randomFloat(-1, 1)};
                   }));
}
Tween shakeGrowing(Object& object, float seconds, float distance) {
    // Halfway it strays half the distance. The last step brings it back from the full distance to
    // zero at once.
    return passing(object, place, seconds,
                   drawnEachStep([distance](float part) { return randomDirection() * distance * part; }));
}
Tween punch(Object& object, Vec3 way, float seconds, int vibrato, float elasticity) {
    return passing(object, localPlace, seconds, swinging(way, seconds, vibrato, elasticity));
}
Tween punchTurn(Object& object, Vec3 by, float seconds, int vibrato, float elasticity) {
    return passing(object, angles, seconds, swinging(by, seconds, vibrato, elasticity));
}
Tween punchScale(Object& object, Vec3 by, float seconds, int vibrato, float elasticity) {
    return passing(object, scale, seconds, swinging(by, seconds, vibrato, elasticity));
}

// ---- Of components

Tween change(Component& holder, float& field, float goal, float seconds) {
    return changeField(holder, field, goal, seconds);
}
Tween change(Component& holder, Vec2& field, Vec2 goal, float seconds) {
    return changeField(holder, field, goal, seconds);
}
Tween change(Component& holder, Vec3& field, Vec3 goal, float seconds) {
    return changeField(holder, field, goal, seconds);
}
Tween change(Component& holder, Color& field, Color goal, float seconds) {
    // An easing that overshoots would otherwise push a channel past its start or goal.
    return changeField(holder, field, goal, seconds).clamped();
}

Tween count(Component& owner, float from, float to, float seconds, std::function<void(float)> step) {
    auto reached = std::make_shared<float>(from);  // where a new goal sets out from
    auto apply = [reached, step = std::move(step)](TweenState& tween, float part) {
        step(*reached = between(tween, part).x);
    };
    Tween made = startTween(owner, owner.object(), seconds, std::move(apply), &owner);
    made.state->read = [reached] { return Vec4(*reached); };
    made.state->from = Vec4(from);
    // Told, so that reach doesn't replace it with a reading when the delay is over, and a restart
    // counts from the same number again.
    made.state->start = TweenState::Start::told;
    made.state->goal = Vec4(to);
    return made;
}

Tween pauseFor(Component& owner, float seconds) {
    // With no apply, show has nothing to move, yet delay, loops and calls run as usual. A sequence
    // is such a pause that grows with its members.
    return startTween(owner, owner.object(), seconds, {}, &owner);
}
