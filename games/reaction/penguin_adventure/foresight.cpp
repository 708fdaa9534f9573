/*
 * Plays the penguin's next seconds in advance to decide whether it must jump or slide. The
 * constructor takes a snapshot of what is near: springs, planks, prizes, ends and dangers with
 * their expected flight. From this, trouble simulates a run with or without a deed, roomFor finds
 * how long a deed can be put off, and deed chooses among the ways. The real penguin is only read,
 * so a Foresight is worth no more than the moment it was made in.
 */
#include "games/reaction/penguin_adventure/foresight.h"

#include "engine/physics/physics.h"
#include "engine/physics/search.h"
#include "games/kit/name_has.h"
#include "games/reaction/penguin_adventure/gadgets.h"
#include "games/reaction/penguin_adventure/monsters.h"

namespace reaction::penguin_adventure {
namespace {
constexpr float step = 0.02f;
constexpr Vec2 sight{30, 20};
// Upright the penguin reaches from 0.4 below its middle to 0.95 above it; a slide lowers the upper
// edge to 0.4.
constexpr float feet = 0.4f, tall = 0.95f, low = 0.4f, halfWidth = 0.3f;  // from its middle
constexpr float caution = 0.25f;                                          // units around a danger
constexpr float deep = -20, reach = 0.6f;           // of the world; from its middle to what feels it
constexpr float sinksAfter = 1;                     // units below the water's face
constexpr float landed = 0.5f;                      // seconds that it must go well after a jump
constexpr float roomStep = 0.06f, mostRoom = 0.8f;  // seconds
constexpr float passedBy = 0.6f;                    // units behind what was in the way
constexpr float foreseen = 1.4f;                    // seconds
constexpr float longest = 3.2f;                     // seconds that a jump may take
constexpr float standsLost = 0.25f;                 // seconds in front of a wall
// Kind and seconds held; the wait is filled in when a way is tried. The order matters, since the
// first way that fits is taken.
constexpr Deed ways[] = {{Deed::jump, 0.1f}, {Deed::jump, 0.4f}, {Deed::slide, 1.6f}, {Deed::jump, 1.7f}};

Bounds2D flatBounds(Collider& collider) {
    const Bounds box = collider.bounds();
    return {flat(box.min), flat(box.max)};
}
Bounds2D moved(const Bounds2D& box, Vec2 way) { return {box.min + way, box.max + way}; }
}  // namespace

Foresight::Foresight(Course& course) : course(course), penguin(reaction::penguin_adventure::penguin()) {
    // Shifted forward by 11, so the box of 30 reaches from 4 units behind the penguin to 26 ahead.
    const Vec2 middle = flat(penguin.object().position()) + Vec2(sight.x / 2 - 4, 0);
    for (const Ref<Collider>& found : collidersInBox(middle, sight)) {
        Object& thing = found->object();
        const Bounds2D box = flatBounds(*found);
        if (found->trigger) {
            if (thing.get<PA_Springs>()) springs.push_back(box);
            else if (thing.get<PA_Canon>() || thing.get<PA_Castle>()) ends.push_back(box);
            else if (nameHas(thing, "Star") || nameHas(thing, "Fruit")) prizes.push_back(box.center());
        } else if (&thing != &course.ground->object() && (1u << thing.layer & groundMask)) {
            // The ground is kept out, because its one box would cover the gaps too; isGround asks
            // for it square by square.
            planks.push_back(box);
        } else if (thing.get<Monster>() || nameHas(thing, "Monster") || nameHas(thing, "Fire")) {
            seeMonster(thing, box);
        }
    }
}

void Foresight::seeMonster(Object& monster, const Bounds2D& box) {
    Danger danger{.box = box};
    const Ref<Body> body = monster.get<Body>();
    if (const Ref<PA_EnemyBullet> dart = monster.get<PA_EnemyBullet>())
        danger.velocity = -flat(monster.right()) * dart->speed / stepTime();
    else if (body) danger.velocity = body->velocity;

    if (const Ref<PA_MonsterFish> fish = monster.get<PA_MonsterFish>()) {
        danger.falls = true;
        danger.floor = deep;
        if (!fish->isAttack) danger.velocity = fish->leap();
        if (const auto until = fish->untilLeap()) danger.from = std::max(*until, 0.0f);
        else if (const Ref<PA_MonsterFishDetect> eye = monster.parent()->getBelow<PA_MonsterFishDetect>())
            danger.from = (eye->object().position().x - reach - penguin.object().position().x) * stepTime() /
                              penguin.speed +
                          fish->delayAttack;
    } else if (monster.get<PA_MonsterIV>() || (body && body->type == BodyType::dynamic)) {
        danger.falls = true;
        danger.floor = box.min.y;
        // Feels downwards in steps of 0.1 for the ground under its middle. Over a gap the search
        // ends at deep.
        while (danger.floor > deep && !course.isGround({box.center().x, danger.floor - 0.05f}))
            danger.floor -= 0.1f;
        // One that hangs there will have fallen.
        if (monster.get<PA_MonsterIV>()) danger.box = moved(box, {0, danger.floor - box.min.y});
    }
    dangers.push_back(danger);
}

Bounds2D Foresight::Danger::after(float seconds) const {
    // Until its start the danger stays where it is: with from at 0.5, 0.3 seconds give no motion
    // and 0.8 seconds give 0.3 seconds of it.
    seconds = std::max(seconds - from, 0.0f);
    Vec2 way = velocity * seconds;
    // The lower edge stops at the floor, while the way along goes on.
    if (falls) way.y = std::max(way.y + gravity().y * seconds * seconds / 2, floor - box.min.y);
    return moved(box, way);
}

bool Foresight::isSolid(const Bounds2D& box) const {
    // Nine points are enough for squares of one unit, as the penguin's box is less than two units
    // wide and high and the points lie under one unit apart.
    for (float x : {box.min.x, box.center().x, box.max.x})
        for (float y : {box.min.y, box.center().y, box.max.y})
            if (course.isGround({x, y})) return true;
    return std::ranges::any_of(planks, [&](const Bounds2D& plank) { return plank.overlaps(box); });
}

// Gives the x where the penguin comes to harm, or nothing if it reaches an end, lands well beyond
// the given x or gets through the whole time.
std::optional<float> Foresight::trouble(const std::optional<Deed>& deed, float seconds, float beyond) const {
    const Ref<Body> body = penguin.get<Body>();
    const float drop = gravity().y, speed = penguin.speed / stepTime();
    const float waterFace = course.waterBed->object().position().y;
    Vec2 at = flat(penguin.object().position()), velocity = body->velocity;
    bool grounded = penguin.isGrounded && velocity.y <= 0.1f, acted = false;
    float factor = body->gravity, stands = 0, sinceLanding = 0;

    for (float time = 0; time < seconds; time += step) {
        const bool held = deed && time >= deed->wait && time < deed->wait + deed->hold;
        const bool slides = deed && deed->kind == Deed::slide && held;
        // A jump needs ground under it. If the button is held in the air, the jump comes on
        // landing, provided it is still held then.
        if (held && deed->kind == Deed::jump && !acted && grounded) {
            acted = true;
            grounded = false;
            // A push acts for one step, so force times step gives the speed: 750 would make 15
            // units a second.
            velocity.y = penguin.jumpForce * step;
        }
        if (deed && deed->kind == Deed::jump)
            factor = held && acted ? penguin.gravityJump : penguin.gravityNormal;
        if (slides) factor = penguin.gravitySlide, acted = true;
        else if (deed && deed->kind == Deed::slide) factor = penguin.gravityNormal;

        auto boxAt = [&](Vec2 place, float lift = 0.05f) {
            return Bounds2D{place + Vec2(-halfWidth, lift - feet),
                            place + Vec2(halfWidth, slides ? low : tall)};
        };
        // Along, unless something is in the way.
        const Vec2 ahead = at + Vec2(speed * step, 0);
        // The lower edge is lifted by 0.12 so that the ground underfoot doesn't count as a wall.
        // Time in front of a real one adds up unless the penguin is rising, and any step forward
        // clears it.
        if (!isSolid(boxAt(ahead, 0.12f))) at = ahead, stands = 0;
        else if (velocity.y <= 0 && (stands += step) > standsLost) return at.x;
        // Up or down.
        velocity.y += drop * factor * step;
        const Vec2 next = at + Vec2(0, velocity.y * step);
        // Being stopped on the way down is a landing, on the way up a bumped head; both end the
        // upright motion.
        if (!isSolid(boxAt(next, 0))) {
            at = next;
            grounded = false;
        } else {
            grounded = velocity.y < 0;
            velocity.y = 0;
        }
        if (at.y - feet < waterFace - sinksAfter) return at.x;

        const Bounds2D body = boxAt(at, 0);
        for (const Bounds2D& spring : springs)
            if (spring.overlaps(body)) velocity.y = 750 * step, grounded = false;
        // Checked before the dangers, so reaching a canon or the castle counts even if something
        // is close by.
        if (std::ranges::any_of(ends, [&](const Bounds2D& end) { return end.overlaps(body); })) return {};
        for (const Danger& one : dangers) {
            Bounds2D danger = one.after(time);
            danger.min -= caution, danger.max += caution;
            if (danger.overlaps(body)) return at.x;
        }
        // While a slide lasts, this condition can't hold, so only the time on the ground after it
        // counts.
        if (acted && grounded && time > deed->wait + (slides ? deed->hold : 0)) sinceLanding += step;
        if (sinceLanding > landed && at.x > beyond) return {};
    }
    return {};
}

// For how long it may still be put off; below 0 when it doesn't help now.
float Foresight::roomFor(Deed deed, float beyond) const {
    const float late = deed.wait;
    // One step below zero stands for a deed that fails even at once. If waits of 0 and 0.06 work
    // and 0.12 doesn't, the room is 0.06.
    float room = -roomStep;
    while (room < mostRoom && !trouble(deed, longest + deed.wait, beyond)) {
        room += roomStep;
        deed.wait = late + room + roomStep;
    }
    return room;
}

std::optional<Deed> Foresight::deed(float late, float spare) const {
    const auto ahead = trouble({}, foreseen + late + spare);
    if (!ahead) return {};
    std::optional<Deed> saving;
    // Half a step below zero, so a way with room 0 can still be chosen but a failing one can't.
    float most = -roomStep / 2;
    for (Deed way : ways) {  // the easiest first
        way.wait = late;
        const float room = roomFor(way, *ahead + passedBy);
        // With this much room there is no hurry, and a later call can decide. For a spare of 0.1,
        // room 0.3 means wait, 0.18 means act, and 0.06 is only kept as the best so far.
        if (room > spare + 2 * roomStep) return {};
        if (room >= spare) return way;
        if (room > most) saving = way, most = room;
    }
    return saving;
}

bool Foresight::holdsJet(float late) const {
    const Vec2 at = flat(penguin.object().position());
    // With no prize within 8 units ahead, the goal is height 0.
    float goal = 0, nearest = 8;
    for (Vec2 prize : prizes)
        if (prize.x > at.x + 0.5f && prize.x - at.x < nearest) nearest = prize.x - at.x, goal = prize.y;
    // Compares where the penguin will be, not where it is: at height 1, sinking by 2 a second and
    // with late at 0, it counts as 0.4 and holds the jet for a prize at 0.5.
    return at.y + penguin.get<Body>()->velocity.y * (0.3f + late) < goal;
}

}  // namespace reaction::penguin_adventure
