/*
 * Foretells flights by calculation, without moving anything in the world. `bestPull` tries a grid
 * of pulls, makes each a flight with `flightAfter` and has `blocksOnWay` judge it; `isTimeToTap`
 * asks similar questions of a bird in the air. Both lean on `Obstacles`, a snapshot of the
 * manager's children taken when it is constructed, so it has to be made anew once things have
 * moved.
 */
#include "games/physics_drawing/slingshot_birds/shot_maker.h"

#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "games/physics_drawing/slingshot_birds/level_maker.h"
#include "games/physics_drawing/slingshot_birds/manager.h"

namespace physics_drawing::slingshot_birds {
namespace {
// What the spring does with a bird in the time that it has.
constexpr float speedOfPull = 6.93f;  // for each unit that it was pulled back
constexpr float partLeft = 0.41f;     // of the way to the sling's middle
constexpr float fallsBy = 0.98f;      // units a second, by its own weight

constexpr float birdRadius = 0.5f;
constexpr float roomBeside = 0.13f;            // what it should pass by,
constexpr float overlap = 0.2f;                // and what it should hit
constexpr float step = 0.03f, longest = 2.4f;  // seconds
constexpr float skillFrom = 0.3f, skillStep = 0.06f;
constexpr int mostBlocks = 2;  // that a bird breaks through

constexpr float lowest = -40, highest = 68, angleStep = 2;  // degrees
constexpr float strengths[] = {1, 0.82f, 0.66f};
constexpr float blockCosts = 25, weakCosts = 60;   // as many degrees higher
constexpr float mayMissBy = 4, grazingCosts = 30;  // degrees that a small hand errs by
constexpr float surelyInArea = 2;                  // of the black bird

// Only the sideways speed is turned round; a rising bird goes on rising.
Flight turnedBack(const Flight& flight) { return {flight.from, flight.velocity * Vec2(-1, 1)}; }

// How many it meets before a clock that this bird or its skill can reach on this flight.
std::optional<int> blocksOnWay(const SlingfowlBird& bird, const Obstacles& all, const Flight& flight) {
    // A direct hit goes before any skill. The optional is tested, not the number, so a clear way
    // with 0 blocks counts as found.
    if (std::optional<int> blocks = all.blocksBefore(flight)) return blocks;
    if (dynamic_cast<const SlingfowlGreenBird*>(&bird))
        return all.blocksWithSkill(flight,
                                   [&](const Flight& then) { return all.blocksBefore(turnedBack(then)); });
    if (!dynamic_cast<const SlingfowlBlackBird*>(&bird)) return {};
    // The black bird needs a clock within 2 units of where it is tapped. What stands between them
    // isn't looked at, so the answer is 0 blocks.
    return all.blocksWithSkill(flight, [](const Flight& then) -> std::optional<int> {
        const auto isNear = [&](const auto& clock) {
            return glm::distance(flat(clock->object().position()), then.from) < surelyInArea;
        };
        return std::ranges::any_of(SlingfowlGameManager::_instance->target, isNear) ? std::optional(0)
                                                                                    : std::nullopt;
    });
}
}  // namespace

Vec2 Flight::at(float seconds) const {
    return from + velocity * seconds + gravity() * seconds * seconds / 2.0f;
}

Flight flightAfter(Vec2 pull) {
    // A pull of (-1, 0) starts the flight 0.41 left of the sling's middle, with a velocity of
    // (6.93, -0.98).
    return {slingPlace + pull * partLeft, -pull * speedOfPull - Vec2(0, fallsBy)};
}

Obstacles::Obstacles() {
    for (Ref<Collider>& one : SlingfowlGameManager::_instance->object().getAllBelow<Collider>()) {
        // What has no `SlingfowlTarget` counts as firm; one with `isTarget` unset is a block that
        // may break. The bounds are upright boxes, so a tilted thing takes up more room here than
        // its shape does.
        if (one->trigger || one->object().get<SlingfowlBird>()) continue;
        Ref<SlingfowlTarget> target = one->object().get<SlingfowlTarget>();
        const Bounds bounds = one->bounds();
        all.push_back({{flat(bounds.min), flat(bounds.max)},
                       !target            ? Kind::firm
                       : target->isTarget ? Kind::clock
                                          : Kind::block});
    }
}

bool Obstacles::Obstacle::touches(Vec2 bird) const {
    // Careful both ways: a clock has to come within 0.3 of the bird's middle to count as hit,
    // while anything else is already in the way at 0.63. The clamp finds the nearest point of the
    // box, which is the middle itself when that lies inside.
    const float reach = birdRadius + (kind == Kind::clock ? -overlap : roomBeside);
    return glm::distance(glm::clamp(bird, area.min, area.max), bird) < reach;
}

bool Obstacles::isFree(Vec2 bird) const {
    // There is no limit to the left or above. Clocks count as obstacles here too.
    return bird.y > floorHeight + birdRadius && bird.x < fieldEnd - birdRadius &&
           std::ranges::none_of(all, [&](const Obstacle& one) { return one.touches(bird); });
}

std::optional<int> Obstacles::blocksBefore(const Flight& flight) const {
    std::vector<const Obstacle*> blocks;
    // Blocks don't slow the foretold bird or turn it aside; its flight goes on as if they were
    // air.
    for (float time = step; time < longest; time += step) {
        const Vec2 at = flight.at(time);
        if (at.y < floorHeight || at.x > fieldEnd) return {};
        for (const Obstacle& one : all) {
            if (!one.touches(at)) continue;
            if (one.kind == Kind::clock) return int(blocks.size());
            // A bird overlaps the same block for several steps, so each is counted once, by its
            // address. With two met, a clock gives 2; a third block ends the search.
            if (!std::ranges::count(blocks, &one)) blocks.push_back(&one);
            if (one.kind == Kind::firm || int(blocks.size()) > mostBlocks) return {};
        }
    }
    return {};
}

std::optional<int> Obstacles::blocksWithSkill(const Flight& flight, const Tapped& tapped) const {
    for (float time = skillFrom; time < longest; time += skillStep) {
        const Vec2 at = flight.at(time);
        // The bird must still be in free air when it is tapped, so the first time at which it
        // touches something ends the search. Otherwise the earliest tap that works decides.
        if (!isFree(at)) return {};
        if (std::optional<int> blocks = tapped({at, flight.velocity + gravity() * time})) return blocks;
    }
    return {};
}

std::optional<Vec2> bestPull(const SlingfowlBird& bird) {
    const Obstacles obstacles;
    std::optional<Vec2> best;
    float least = 1000;
    for (float strength : strengths)
        for (float angle = lowest; angle <= highest; angle += angleStep) {
            const auto pullAt = [&](float at) { return turned({-fullPull * strength, 0}, at); };
            const auto blocksAt = [&](float at) {
                return blocksOnWay(bird, obstacles, flightAfter(pullAt(at)));
            };
            // Flat and strong pulls are cheapest. At full strength, 10 degrees through one block
            // cost 10 + 25 = 35, while 20 degrees at 0.82 with a clear way cost 20 + 10.8 = 30.8
            // and win.
            float cost = std::abs(angle) + weakCosts * (1 - strength);
            // Costs only grow from here on, so a pull that is already too dear needs no flight
            // worked out. On a tie the earlier one stays.
            if (cost >= least) continue;
            const std::optional<int> blocks = blocksAt(angle);
            if (!blocks) continue;
            cost += blockCosts * float(*blocks);
            // If a hand that errs by 4 degrees to either side would miss, the pull costs 30 more,
            // but it remains a choice when nothing better turns up.
            if (cost < least && !(blocksAt(angle - mayMissBy) && blocksAt(angle + mayMissBy)))
                cost += grazingCosts;
            if (cost >= least) continue;
            least = cost;
            best = pullAt(angle);
        }
    return best;
}

bool isTimeToTap(SlingfowlBird& bird) {
    const auto isClock = [](const auto& block) { return block && block->isTarget; };
    // The black bird keeps its own list of blocks, so no snapshot is needed.
    if (const auto* black = dynamic_cast<SlingfowlBlackBird*>(&bird))
        return std::ranges::any_of(black->blocks, isClock);
    const Obstacles all;
    const Flight now{flat(bird.object().position()), bird.get<Body>()->velocity};
    // The yellow bird is foretold at twice its present velocity. `blocksOnWay` leaves this skill
    // out, so `bestPull` aims it as if it were plain.
    if (dynamic_cast<SlingfowlYellowBird*>(&bird))
        return all.blocksBefore({now.from, now.velocity * 2.0f}).has_value();
    // The green one turns back only when its present flight reaches no clock, so that a good shot
    // isn't spoiled. Other birds get false.
    return dynamic_cast<SlingfowlGreenBird*>(&bird) && !all.blocksBefore(now) &&
           all.blocksBefore(turnedBack(now));
}

}  // namespace physics_drawing::slingshot_birds
