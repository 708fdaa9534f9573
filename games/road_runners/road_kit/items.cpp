#include "games/road_runners/road_kit/items.h"

#include "engine/physics/any_collider.h"
#include "engine/physics/events.h"
#include "games/road_runners/road_kit/ingame.h"
#include "games/road_runners/road_kit/road.h"

namespace road_runners {

void ItemController::enabled() {
    rotatingSpeed = randomFloat(minRotatingSpeed, maxRotatingSpeed);
    pulled = false;
}

void ItemController::frame() {
    object().rotate({0, rotatingSpeed * frameTime(), 0});
    const IngameManager& game = *IngameManager::any;
    if (!game.playing()) return;
    if (game.leftBehind(object())) return giveBack();
    if (!pulled && !(itemType == ItemType::COIN && game.magnetic() && isPulled())) return;
    pulled = true;  // it keeps coming, also when the magnet has lost its power
    object().setPosition(
        stepTowards(object().position(), game.player->position(), road().own.pullSpeed * frameTime()));
}

bool ItemController::isPulled() const {
    Vec3 way = object().position() - IngameManager::any->player->position();
    const float reach = road().own.pullReach;
    switch (road().own.pull) {
        case Pull::allRound:
            return way.y = 0, glm::length(way) <= reach;
        case Pull::ahead:
            return way.z > 0 && glm::length(way) <= reach;
        case Pull::aheadInDepth:
            return way.z > 0 && way.z <= reach;
        case Pull::none:
            break;
    }
    return false;
}

void ItemController::overlapEnter(const Overlap& overlap) {
    if (!object().on() || !IngameManager::any->playing() || overlap.collider.bearer().tag != "Player") return;
    IngameManager::any->pickedUp(*this);
    if (effect) {
        effect->object().setPosition(object().position());
        effect->play();
    }
    giveBack();
}

void ItemController::giveBack() {
    object().setParent({});
    if (!Pool::giveBackToItsPool(object())) object().setOn(false);
}

// ---- Modes

void ModePanel::created() { panel->setOn(false); }

void ModePanel::start(float seconds) {
    if (lasts()) return;
    whole = left = seconds;
    slider->value = 1;
    panel->setOn(true);
}

void ModePanel::end() {
    if (!lasts()) return;
    left = 0;
    panel->setOn(false);
    onEnd();
}

void ModePanel::frame() {
    if (!lasts()) return;
    const float now = left - frameTime();
    if (now <= 0) return end();
    left = now;
    slider->value = left / whole;
}

}  // namespace road_runners
