/*
 * Foretells the penguin's run and picks the deed that keeps it alive, with the simulation split
 * into small steps. The constructor notes what stands or flies near the penguin, and the rest only
 * reads those lists. In trouble, a Motion holds the imagined penguin: act applies the button, move
 * carries it on, and fails judges the new place, in that order for each step. Above this, roomFor
 * repeats the run with growing waits and deed compares the ways.
 */
#include "games/reaction/penguin_adventure/test_foresight.h"

#include "engine/physics/physics.h"
#include "engine/physics/search.h"
#include "games/kit/name_has.h"
#include "games/reaction/penguin_adventure/gadgets.h"
#include "games/reaction/penguin_adventure/monsters.h"

namespace reaction::penguin_adventure {
namespace {
// Both the length of a simulated step and the factor that turns the jump's force into speed, so
// changing it changes how high the imagined jumps go.
constexpr float step = 0.02f;
constexpr Vec2 sight{30, 20};
constexpr float feet = 0.4f, tall = 0.95f, low = 0.4f, halfWidth = 0.3f;  // from its middle
// Added on all four sides, so a danger 1 unit wide is treated as 1.5 wide.
constexpr float caution = 0.25f;                                          // units around a danger
constexpr float deep = -20, reach = 0.6f;           // of the world; from its middle to what feels it
constexpr float sinksAfter = 1;                     // units below the water's face
constexpr float landed = 0.5f;                      // seconds that it must go well after a jump
constexpr float roomStep = 0.06f, mostRoom = 0.8f;  // seconds
constexpr float passedBy = 0.6f;                    // units behind what was in the way
constexpr float foreseen = 1.4f;                    // seconds
constexpr float longest = 3.2f;                     // seconds that a jump may take
constexpr float standsLost = 0.25f;                 // seconds in front of a wall
constexpr float springSpeed = 15;
constexpr float jetLag = 0.3f;  // seconds that a flight needs to turn
// The middle values are seconds on the button; a deed's wait isn't set here but by the caller that
// tries it.
constexpr Deed ways[] = {{Deed::jump, 0.1f}, {Deed::jump, 0.4f}, {Deed::slide, 1.6f}, {Deed::jump, 1.7f}};

Bounds2D flatBounds(Collider& collider) {
    const Bounds box = collider.bounds();
    return {flat(box.min), flat(box.max)};
}
Bounds2D moved(const Bounds2D& box, Vec2 way) { return {box.min + way, box.max + way}; }
}  // namespace

Foresight::Foresight(Course& course) : course(course), penguin(reaction::penguin_adventure::penguin()) {
    const Vec2 middle = flat(penguin.object().position()) + Vec2(sight.x / 2 - 4, 0);
    for (const Ref<Collider>& found : collidersInBox(middle, sight)) {
        Object& thing = found->object();
        const Bounds2D box = flatBounds(*found);
        // Triggers can be passed through and give springs, ends and prizes; solid things give
        // planks and dangers. One that matches neither group is ignored.
        if (found->trigger) {
            if (thing.get<PA_Springs>()) springs.push_back(box);
            else if (thing.get<PA_Canon>() || thing.get<PA_Castle>()) ends.push_back(box);
            else if (nameHas(thing, "Star") || nameHas(thing, "Fruit")) prizes.push_back(box.center());
        } else if (&thing != &course.ground->object() && (1u << thing.layer & groundMask)) {
            planks.push_back(box);
        } else if (thing.get<Monster>() || nameHas(thing, "Monster") || nameHas(thing, "Fire")) {
            seeMonster(thing, box);
        }
    }
}

// Turns a monster into a box with a velocity, a start time and, if it falls, a floor, which is all
// that after needs to tell its place at any moment.
void Foresight::seeMonster(Object& monster, const Bounds2D& box) {
    Danger danger{.box = box};
    const Ref<Body> body = monster.get<Body>();
    if (const Ref<PA_EnemyBullet> dart = monster.get<PA_EnemyBullet>())
        danger.velocity = -flat(monster.right()) * dart->speed / stepTime();
    else if (body) danger.velocity = body->velocity;

    if (const Ref<PA_MonsterFish> fish = monster.get<PA_MonsterFish>()) {
        danger.falls = true;
        danger.floor = deep;
        // A fish that hasn't attacked yet is given the velocity of the leap to come, as its body
        // doesn't have it yet.
        if (!fish->isAttack) danger.velocity = fish->leap();
        // A leap already counted down gives its remaining time, at least 0. Otherwise the time is
        // worked out from the penguin's way to the eye.
        if (const auto until = fish->untilLeap()) danger.from = std::max(*until, 0.0f);
        else if (const Ref<PA_MonsterFishDetect> eye = monster.parent()->getBelow<PA_MonsterFishDetect>())
            danger.from = (eye->object().position().x - reach - penguin.object().position().x) * stepTime() /
                              penguin.speed +
                          fish->delayAttack;
    } else if (monster.get<PA_MonsterIV>() || (body && body->type == BodyType::dynamic)) {
        danger.falls = true;
        // The search begins at the monster's own lower edge, so one that stands on the ground
        // keeps its height.
        danger.floor = box.min.y;
        while (danger.floor > deep && !course.isGround({box.center().x, danger.floor - 0.05f}))
            danger.floor -= 0.1f;
        // One that hangs there will have fallen.
        if (monster.get<PA_MonsterIV>()) danger.box = moved(box, {0, danger.floor - box.min.y});
    }
    dangers.push_back(danger);
}

Bounds2D Foresight::Danger::after(float seconds) const {
    seconds = std::max(seconds - from, 0.0f);
    Vec2 way = velocity * seconds;
    // Start speed plus half of gravity times the time squared, but never lower than the floor
    // allows.
    if (falls) way.y = std::max(way.y + gravity().y * seconds * seconds / 2, floor - box.min.y);
    return moved(box, way);
}

bool Foresight::isSolid(const Bounds2D& box) const {
    for (float x : {box.min.x, box.center().x, box.max.x})
        for (float y : {box.min.y, box.center().y, box.max.y})
            if (course.isGround({x, y})) return true;
    // Planks are compared as whole boxes, since they needn't follow the squares of the ground.
    return std::ranges::any_of(planks, [&](const Bounds2D& plank) { return plank.overlaps(box); });
}

Bounds2D Foresight::Motion::box(float lift) const {
    // Lift raises only the lower edge; the upper one depends on whether the penguin slides.
    return {at + Vec2(-halfWidth, lift - feet), at + Vec2(halfWidth, slides ? low : tall)};
}

// Does what the button asks for at this time.
void Foresight::act(Motion& motion, const Deed& deed, float time) const {
    // A wait of 0.2 and a hold of 0.4 press the button from 0.2 up to, but not including, 0.6
    // seconds.
    const bool held = time >= deed.wait && time < deed.wait + deed.hold;
    motion.slides = held && deed.kind == Deed::slide;
    // A slide may begin in the air, a jump only from the ground. Once acted is set, holding on
    // doesn't start another jump.
    if (held && !motion.acted && (motion.grounded || motion.slides)) {
        motion.acted = true;
        if (!motion.slides) motion.velocity.y = penguin.jumpForce * step;
    }
    // The jump's own gravity lasts only while the button is held after take-off, which is why a
    // longer hold gives a different flight.
    motion.gravity = motion.slides          ? penguin.gravitySlide
                     : held && motion.acted ? penguin.gravityJump
                                            : penguin.gravityNormal;
}

void Foresight::move(Motion& motion) const {
    // Tried on a copy, so a blocked way leaves the position as it was. Along and up are tested
    // apart, and a penguin at a wall can still rise or fall.
    Motion next = motion;
    next.at.x += penguin.speed / stepTime() * step;
    if (!isSolid(next.box(0.12f))) motion.at = next.at, motion.stands = 0;
    else if (motion.velocity.y <= 0) motion.stands += step;

    motion.velocity.y += gravity().y * motion.gravity * step;
    next = motion;
    next.at.y += motion.velocity.y * step;
    // Has to be read before the velocity is set to 0 below, or a landing would never be noticed.
    motion.grounded = isSolid(next.box(0)) && motion.velocity.y < 0;
    if (isSolid(next.box(0))) motion.velocity.y = 0;
    else motion.at = next.at;
    for (const Bounds2D& spring : springs)
        if (spring.overlaps(motion.box(0))) motion.velocity.y = springSpeed, motion.grounded = false;
}

bool Foresight::fails(const Motion& motion, float time) const {
    const float water = course.waterBed->object().position().y;
    // Harm without any monster: stuck at a wall for over 0.25 seconds, or feet more than 1 unit
    // under the water's face.
    if (motion.stands > standsLost || motion.at.y - feet < water - sinksAfter) return true;
    return std::ranges::any_of(dangers, [&](const Danger& one) {
        const Bounds2D box = one.after(time);
        return Bounds2D{box.min - caution, box.max + caution}.overlaps(motion.box(0));
    });
}

std::optional<float> Foresight::trouble(const std::optional<Deed>& deed, float seconds, float beyond) const {
    const Ref<Body> body = penguin.get<Body>();
    Motion motion{flat(penguin.object().position()), body->velocity, body->gravity};
    // A penguin on its way up doesn't count as standing, even if its flag still says so.
    motion.grounded = penguin.isGrounded && body->velocity.y <= 0.1f;
    float onGround = 0;  // seconds since it has landed
    for (float time = 0; time < seconds; time += step) {
        // Before the move, so a jump already lifts the penguin in the same step; move then clears
        // grounded.
        if (deed) act(motion, *deed, time);
        move(motion);
        const Bounds2D box = motion.box(0);
        if (std::ranges::any_of(ends, [&](const Bounds2D& end) { return end.overlaps(box); })) return {};
        if (fails(motion, time)) return motion.at.x;
        // Starts only after the deed was done, and leaves out the slide itself. The sum isn't
        // cleared when the penguin leaves the ground again.
        if (motion.acted && motion.grounded && !motion.slides) onGround += step;
        // Landing isn't enough: the penguin must also have passed the place where it would have
        // come to harm.
        if (onGround > landed && motion.at.x > beyond) return {};
    }
    return {};
}

// For how long it may still be put off; below 0 when it doesn't help now.
float Foresight::roomFor(Deed deed, float beyond) const {
    const float late = deed.wait;
    float room = -roomStep;
    // The time looked at grows with the wait, so a late jump is followed as long as an early one:
    // a wait of 0.5 gives 3.7 seconds.
    while (room < mostRoom && !trouble(deed, longest + deed.wait, beyond)) {
        room += roomStep;
        deed.wait = late + room + roomStep;
    }
    return room;
}

std::optional<Deed> Foresight::deed(float late, float spare) const {
    // Looks further ahead by the delay and the spare time, so that trouble is seen while there is
    // still room to act.
    const auto ahead = trouble({}, foreseen + late + spare);
    if (!ahead) return {};
    std::optional<Deed> saving;
    float most = -roomStep / 2;
    for (Deed way : ways) {  // the easiest first
        way.wait = late;
        const float room = roomFor(way, *ahead + passedBy);
        // Ends the search at once, even if ways further down the list would have less room.
        if (room > spare + 2 * roomStep) return {};
        if (room >= spare) return way;
        if (room > most) saving = way, most = room;
    }
    // The way with the most room among those that fall short of spare, or nothing if none helps.
    return saving;
}

bool Foresight::holdsJet() const {
    const Vec2 at = flat(penguin.object().position());
    float goal = 0, nearest = 8;
    for (Vec2 prize : prizes)
        if (prize.x > at.x + 0.5f && prize.x - at.x < nearest) nearest = prize.x - at.x, goal = prize.y;
    // Looks 0.3 seconds ahead, since the flight answers late; rising fast lets go before the
    // prize's height is reached.
    return at.y + penguin.get<Body>()->velocity.y * jetLag < goal;
}

}  // namespace reaction::penguin_adventure
