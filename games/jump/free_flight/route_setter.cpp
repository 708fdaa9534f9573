/*
 * Copies a pickup or flock template to the stops of one route at creation.
 */
#include "games/jump/free_flight/route_setter.h"

#include "games/kit/per_scene.h"

namespace jump::free_flight {

namespace {
PerScene<int> lastRoute(-1);
}  // namespace

void RouteSetter::created() {
    for (const Stop& stop : asked ? *asked : draw())
        copy(stop.storks ? flock : pickup, stop.at, Quat(1, 0, 0, 0), object());
}

Route RouteSetter::draw() const {
    int& last = lastRoute.here();
    const int all = int(routes->size()), easy = all / stages;
    // With 50 routes, a negative last draws between 0 and 10; afterwards the index moves on by a
    // random step and wraps.
    last = last < 0 ? randomInt(0, easy) : (last + randomInt(1, all)) % all;
    return (*routes)[size_t(last)];
}

}  // namespace jump::free_flight
