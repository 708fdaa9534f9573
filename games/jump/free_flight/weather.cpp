/*
 * Gives the camera background and the scene light the next entry of skies at each creation, by a
 * counter kept per scene.
 */
#include "games/jump/free_flight/weather.h"

#include "engine/draw/camera.h"
#include "engine/draw/daylight.h"
#include "games/kit/per_scene.h"

namespace jump::free_flight {

namespace {
PerScene<size_t> flights(0);
}

void Weather::created() {
    // Must leave first, since the modulo below would divide by zero.
    if (skies.empty()) return;
    const Sky& sky = skies[flights.here()++ % skies.size()];
    if (Ref<Camera> camera = findOne<Camera>()) camera->background = Background(sky.top, sky.bottom);
    sceneLight().sun = sky.sun;
    sceneLight().sky = sky.light;
}

}  // namespace jump::free_flight
