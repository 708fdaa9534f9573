#pragma once
// Where the spheres of a flight float.
#include "engine/base/json.h"
#include "engine/base/random.h"

namespace jump::free_flight {

struct Stop {
    Vec3 at{0};
    bool storks = false;  // circle around it
    RECORD(at, storks)
};
using Route = std::vector<Stop>;

constexpr int stages = 5;  // the routes of routes.data go in so many steps from easy to hard

// What stands in the fields, from above.
struct Landmark {
    Vec2 at;
    float radius, height;
};

// For writing routes.data anew: one that keeps clear of them, if one was found.
std::optional<Route> drawRoute(int stage, const std::vector<Landmark>& landmarks, Random& chance);

}  // namespace jump::free_flight
