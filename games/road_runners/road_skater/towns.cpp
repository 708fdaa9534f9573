/*
 * Lights the scene for a town, finds the town of a given type, and keeps a road of few sections
 * rolling. RollingRoad lays a random ground on both sides of each section, then moves the whole
 * road and sets the section that has passed the viewer behind the last one.
 */
#include "games/road_runners/road_skater/towns.h"

#include "engine/base/random.h"
#include "engine/draw/daylight.h"

namespace road_runners::road_skater {

namespace {
constexpr float gone = -30;  // a section is behind the viewer
}

void Town::enter(Color evening) const {
    const Color whole{evening.r, evening.g, evening.b, 1};
    // Evening covers the top twice as strongly as the bottom: at an alpha of 0.5 they take a half
    // and a quarter of it.
    mainCamera()->background = {mix(sky.top, whole, evening.a), mix(sky.bottom, whole, evening.a / 2)};
    sceneLight().sun = sun;
    sceneLight().sky = shade;
}

const Town& townOf(H_S_EnvironmentType type, const std::vector<Ref<Town>>& towns) {
    for (const auto& town : towns)
        if (town->environmentType == type) return *town;
    // Without a match the first town serves, so the list must not be empty.
    return *towns.front();
}

void RollingRoad::started() {
    const Town& town = townOf(Town::EnvironmentType, towns);
    town.enter();
    const auto grounds = town.object().children();
    for (auto& section : object().children())
        for (float side : {-1.0f, 1.0f}) {
            Ref<Object> ground = copy(grounds[randomInt(0, int(grounds.size()))], section);
            ground->setLocalPosition({side * roadWidth / 2, 0, 0});
            ground->setLocalTurn(turnAbout({0, 1, 0}, side < 0 ? 0 : 180));
        }
}

void RollingRoad::frame() {
    object().move({0, 0, -speed * frameTime()});
    Object& first = object().child(0);
    if (first.position().z > gone) return;
    // Measured from the last section, so no gap opens however long the frame was. The children
    // stay in the order of the road, which child(0) above relies on.
    first.setLocalPosition(object().child(object().childCount() - 1).localPosition() +
                           Vec3(0, 0, roadLength));
    first.setLast();
}

}  // namespace road_runners::road_skater
