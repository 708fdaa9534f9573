/*
 * Gives each level its colours and roadside scenery, and holds the camera nearer to the middle of
 * the road.
 */
#include "games/runner_templates_a/coin_hoarder/street.h"

#include "games/runner_templates_a/coin_hoarder/hoarder_game.h"

namespace runner_templates_a::coin_hoarder {

void Street::enter(int level) {
    // Levels count from 1 and the districts repeat: with three of them, level 4 looks like level
    // 1.
    here = districts.at((level - 1) % districts.size());
    ground->own().color = here.ground;
    mainCamera()->background = {here.top, here.bottom};
}

void Street::dress(Object& side) const {
    const std::string shown = pick(here.sides);
    for (auto& one : side.children()) one->setOn(one->name == shown);
}

Vec3 StreetCamera::goal() const {
    Vec3 goal = CameraRootController::goal();
    const Vec3 road = game().PlayerController->CurrentForwardDir;
    // Takes back the share 1 - aside of the offset: 1.5 of 2 units if `aside` is 0.25.
    setAcross(goal, road, across(goal, road) - game().offMiddle() * (1 - aside));
    return goal;
}

}  // namespace runner_templates_a::coin_hoarder
