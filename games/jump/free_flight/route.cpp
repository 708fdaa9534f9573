/*
 * Draws a random route for a stage, sphere by sphere from the take-off point. Each candidate is
 * kept only if it lies within the fields and clear of earlier spheres and landmarks, and the next
 * one is drawn from there.
 */
#include "games/jump/free_flight/route.h"

namespace jump::free_flight {

namespace {
constexpr Vec3 takeOff{0, 9, 50};
constexpr float lowest = 9, nearest = 55;            // between any two spheres
constexpr float leastWay = 62, mostWay = 92;         // from one to the next
constexpr float roomForSphere = 15, roomForWay = 8;  // to whatever stands in the fields
const Bounds2D fields{{-190, -50}, {190, 330}};
constexpr int tries = 60;

// What each stage allows. One turn at the most is a sharp one in the first stages.
struct Rules {
    int stops;
    float turn, climb, highest;
    int flocks;
};
constexpr Rules rules[stages] = {
    {4, 28, 1, 11, 0}, {5, 42, 3, 14, 1}, {6, 58, 5, 18, 1}, {7, 75, 7, 23, 2}, {8, 95, 9, 28, 2}};

// Distance to the stretch between the ends, not to the endless line: for (13, 4) and a way from
// (0, 0) to (10, 0), part is clamped to 1 and the result is 5. The ends must differ.
float distanceToWay(Vec2 point, Vec2 from, Vec2 to) {
    const Vec2 way = to - from;
    const float part = std::clamp(glm::dot(point - from, way) / glm::dot(way, way), 0.0f, 1.0f);
    return glm::length(point - from - way * part);
}
}  // namespace

std::optional<Route> drawRoute(int stage, const std::vector<Landmark>& landmarks, Random& chance) {
    const Rules& rule = rules[stage];
    Route route;
    Vec3 from = takeOff;
    float heading = 0;
    auto clear = [&](Vec3 at) {
        const Vec2 place(at.x, at.z);
        return fields.contains(place) &&
               std::ranges::none_of(route,
                                    [&](const Stop& stop) { return glm::length(stop.at - at) < nearest; }) &&
               std::ranges::none_of(landmarks, [&](const Landmark& mark) {
                   // A landmark matters only if the lower end of the way is less than 8 above its
                   // top.
                   return std::min(from.y, at.y) < mark.height + roomForWay &&
                          (glm::length(mark.at - place) < mark.radius + roomForSphere ||
                           distanceToWay(mark.at, {from.x, from.z}, place) < mark.radius + roomForWay);
               });
    };
    for (int left = tries; int(route.size()) < rule.stops; left--) {
        // The tries are counted anew for each sphere. When they run out the whole route is given
        // up, and the caller draws another.
        if (left == 0) return {};
        // Nobody meets the first one by flying straight on.
        const float turn =
            randomFloat(route.empty() ? 16 : rule.turn / 3, route.empty() ? 24 : rule.turn, chance) *
            (randomChance(0.5f, chance) ? 1 : -1);
        const float way = randomFloat(leastWay, mostWay, chance), angle = radians(heading + turn);
        // Heading 0 runs along z: turn 20 and way 70 lead from (0, 50) to about (24, 116).
        Vec3 at = from + Vec3(std::sin(angle), 0, std::cos(angle)) * way;
        at.y = std::clamp(from.y + randomFloat(-rule.climb, rule.climb, chance), lowest, rule.highest);
        // Rounded before the check, so that the place checked is the place kept.
        at = Vec3(rounded(at.x), rounded(at.y), rounded(at.z));
        if (!clear(at)) continue;
        route.push_back({at});
        from = at;
        heading += turn;
        left = tries;
    }
    // Numbering starts at 1, so the first sphere never has storks.
    std::vector<int> later(route.size() - 1);
    std::iota(later.begin(), later.end(), 1);
    for (int number : pickDistinct(later, rule.flocks, chance)) route[size_t(number)].storks = true;
    return route;
}

}  // namespace jump::free_flight
