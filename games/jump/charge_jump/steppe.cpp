/*
 * Dresses the land along the route with copies of region objects and clears it again behind the
 * doll. reach() is the way in: it works through the stops up to a fixed lead, lets setUp() look
 * for free places, destroys what lies too far back, and moves and tints the ground. Both the
 * random tries and the clearing rest on the list of things placed so far.
 */
#include "games/jump/charge_jump/steppe.h"

#include "engine/base/random.h"
#include "engine/world/tween.h"

namespace jump::charge_jump {

namespace {
constexpr int ahead = 22, behind = 7;  // stops
constexpr int regionLength = 15;       // stops
constexpr int tries = 8;
constexpr int plantCount = 3;
constexpr float sightRadius = 1.9f, plantRadius = 0.3f;
constexpr float drumRadius = 0.75f;
constexpr float farthestAside = 9;
constexpr float tile = 4;  // of the grass
constexpr float changeTime = 3;
}  // namespace

void Steppe::reach(Route& route, int stop) {
    for (; done < stop + ahead; done++) {
        // Stops 0 to 14 take the first region, 15 to 29 the second, and so on in a circle. There
        // must be at least one region, or the remainder divides by zero.
        const Region& region = regions[size_t(std::max(done, 0) / regionLength) % regions.size()];
        setUp(route, done, region.sights, sightRadius);
        for (int i = 0; i < plantCount; i++) setUp(route, done, region.plants, plantRadius);
    }
    std::erase_if(things, [&](Thing& thing) {
        if (thing.stop >= stop - behind) return false;
        destroy(thing.object);
        return true;
    });
    const Vec2 here = route.stop(stop).place;
    // The ground moves in whole tiles, so that its pattern seems to stay put: x = 5 gives
    // round(1.25) * 4 = 4.
    ground->setPosition(
        {std::round(here.x / tile) * tile, ground->position().y, std::round(here.y / tile) * tile});
    const Color color = regions[size_t(stop / regionLength) % regions.size()].grass;
    // The colour changes only when reach() is called with the very first stop of a region; at stop
    // 0 it takes no time.
    if (stop % regionLength == 0) change(*grass, grass->own().color, color, stop ? changeTime : 0);
}

void Steppe::setUp(Route& route, int stop, const std::vector<Ref<Object>>& among, float radius) {
    // The way runs along x or z, so on the whole it leads diagonally. This ahead hides the
    // constant of the same name.
    const Vec2 ahead(0.7071f), aside(0.7071f, -0.7071f);
    // As if the way had come from somewhere before the first drum.
    auto placeOf = [&](int number) { return number < 0 ? ahead * float(number) : route.stop(number).place; };
    // A place must clear the nearby drums and the things already there; a large one keeps 1.9 +
    // 0.75 = 2.65 from a drum's middle. After eight misses the stop goes without.
    for (int i = 0; i < tries; i++) {
        const Vec2 place = placeOf(stop) + aside * randomFloat(-farthestAside, farthestAside) +
                           ahead * randomFloat(-0.5f, 0.5f);
        bool free = true;
        for (int other = stop - behind; free && other < stop + behind; other++)
            free = glm::distance(placeOf(other), place) > radius + drumRadius;
        for (const Thing& thing : things)
            free = free && glm::distance(thing.place, place) > radius + thing.radius;
        if (!free) continue;
        Ref<Object> thing = copy(pick(among), Vec3(place.x, ground->position().y, place.y));
        things.push_back({thing, place, radius, stop});
        return;
    }
}

}  // namespace jump::charge_jump
