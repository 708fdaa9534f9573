/*
 * Works out how to pull the ball so that it hits a thing, and which thing to hit next. pullsTo()
 * tries the arcs in turn: pullFor() solves the flight for one, then wayTo() follows it through the
 * colliders as they stand at this moment. nextTarget() picks a pin or its helper and asks
 * pullsTo() whether it can be hit now.
 */
#include "games/physics_drawing/touch_ball/shot_maker.h"

#include "engine/physics/search.h"
#include "games/kit/name_has.h"
#include "games/physics_drawing/touch_ball/movers.h"
#include "games/physics_drawing/touch_ball/stage.h"

namespace physics_drawing::touch_ball {
namespace {
constexpr float speedOfPull = 6;               // of the ball, for each unit that it was pulled back
constexpr float ballRadius = 0.45f;            // and a little room
constexpr float step = 0.03f, longest = 2.6f;  // seconds

struct Arc {
    float strength;  // of the greatest pull
    bool high;
};
constexpr Arc arcs[] = {{1, false},   {0.85f, false}, {0.7f, false}, {0.6f, true},
                        {0.7f, true}, {0.8f, true},   {0.9f, true}};

// None when it is out of reach.
std::optional<Vec2> pullFor(Vec2 target, const Arc& arc) {
    const float speed = mostPull * arc.strength * speedOfPull, square = speed * speed, g = -gravity().y;
    Vec2 pull{-mostPull * arc.strength, 0};
    // The flight starts from the pulled-back place, which itself depends on the angle, so the
    // angle is worked out five times, each time from the newest start.
    for (int i = 0; i < 5; i++) {
        const Vec2 way = target - (slingPlace + pull);
        // The usual formula for a throw: a negative root means that this speed can't reach the
        // target, else the two signs give the flat and the high angle.
        const float root = square * square - g * (g * way.x * way.x + 2 * way.y * square);
        if (root < 0) return {};
        const float tangent = (square + (arc.high ? 1.0f : -1.0f) * std::sqrt(root)) / (g * way.x);
        pull = turned({-mostPull * arc.strength, 0}, degrees(std::atan(tangent)));
    }
    return pull;
}

enum class Way { free, barred, barredForNow };

// Beams go off and gates open, so the way there is worth waiting for.
Way wayPast(const Collider& collider) {
    // Asked before the trigger test, or a beam that is a trigger would pass as free.
    if (nameHas(collider.object(), "Laser")) return Way::barredForNow;
    if (collider.trigger) return Way::free;
    Ref<TBMovingPlatform> gate = collider.object().getAbove<TBMovingPlatform>();
    // A gate whose component is off waits for a button and won't open by itself.
    return gate && gate->on() ? Way::barredForNow : Way::barred;
}

Way wayTo(const Object& target, Vec2 pull, const Ref<Object>& ball) {
    const Vec2 from = slingPlace + pull, velocity = -pull * speedOfPull;
    bool later = false;
    // After 1/6 second the ball has covered the pull and is back at the sling, so the search
    // begins there.
    for (float time = 1 / speedOfPull; time < longest; time += step) {
        const Vec2 at = from + velocity * time + gravity() * time * time / 2.0f;
        bool barred = false;
        for (Ref<Collider>& found : collidersInCircle(at, ballRadius, {.skip = ball})) {
            if (found->object().isBelow(target)) return later ? Way::barredForNow : Way::free;
            const Way past = wayPast(*found);
            barred = barred || past == Way::barred;
            later = later || past == Way::barredForNow;
        }
        // Judged after the whole circle, so a target touched together with a wall still counts as
        // met.
        if (barred) return Way::barred;
    }
    return Way::barred;
}
}  // namespace

std::vector<Vec2> pullsTo(const Object& target) {
    std::vector<Vec2> found;
    Ref<TBPlayerController> ball = findOne<TBPlayerController>();
    if (!ball) return found;
    for (const Arc& arc : arcs) {
        std::optional<Vec2> pull = pullFor(flat(target.position()), arc);
        if (!pull) continue;
        const Way way = wayTo(target, *pull, Ref<Object>(ball->object()));
        // An easier way will open soon, so the empty list tells the caller to wait.
        if (way == Way::barredForNow && found.empty()) return found;
        if (way == Way::free) found.push_back(*pull);
    }
    return found;
}

Ref<Object> nextTarget(const TBLevelManager& stage, const Level& level) {
    Ref<Object> fallback;
    for (size_t i = 0; i < stage.pins.size(); i++) {
        const Ref<TBPins>& pin = stage.pins[i];
        if (!pin || pin->dead) continue;
        Ref<Object> target = pin->object();
        // A button may have to be pressed first, and a portal has to be there.
        for (int helper = level.pins[i].helper; helper >= 0;) {
            const Ref<Object>& thing = stage.things[helper];
            if (!thing) break;
            Ref<TBButtonLvl4> button = thing->get<TBButtonLvl4>();
            if (button && button->pressed) {
                // A pressed button is done with. If it made something appear, that thing is next;
                // after the other kinds, -1 ends the loop and the pin itself is the target.
                helper = button->does == Switch::objAppear ? level.things[helper].target : -1;
                continue;
            }
            target = thing;
            break;
        }
        if (target->get<TBTeleport>()) target = target->get<TBTeleport>()->A;
        if (!pullsTo(*target).empty()) return target;
        if (!fallback) fallback = target;
    }
    return fallback;
}

}  // namespace physics_drawing::touch_ball
