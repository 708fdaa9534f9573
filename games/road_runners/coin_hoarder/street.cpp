/*
 * Gives each level its district, from which dress() fills the roadsides, so enter() has to come
 * first, and holds the camera nearer to the road's middle.
 */
#include "games/road_runners/coin_hoarder/street.h"

#include "games/road_runners/coin_hoarder/coin_hoarder.h"

namespace road_runners::coin_hoarder {

void Street::enter(int level) {
    // Levels count from 1: with 3 districts, level 4 is back at the first.
    here = districts.at((level - 1) % districts.size());
    ground->own().color = here.ground;
    mainCamera()->background = {here.top, here.bottom};
}

void Street::dress(Object& side) {
    for (auto& before : side.children()) Pool::giveBackToItsPool(before);
    const std::string name = pick(here.sides);
    pools.try_emplace(name, things->find(name)).first->second.takeUnder(side);
}

Vec3 StreetCamera::goal() const {
    Vec3 goal = CameraRootController::goal();
    const Vec3 road = game().PlayerController->CurrentForwardDir;
    // With aside at 0.5, being 2 off the middle pulls the goal back by 1.
    setAcross(goal, road, across(goal, road) - game().offMiddle() * (1 - aside));
    return goal;
}

}  // namespace road_runners::coin_hoarder
