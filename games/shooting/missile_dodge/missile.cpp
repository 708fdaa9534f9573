#include "games/shooting/missile_dodge/missile.h"

#include "engine/base/random.h"
#include "engine/physics/events.h"
#include "games/shooting/missile_dodge/missile_dodge.h"
#include "games/shooting/missile_dodge/plane.h"

namespace shooting::missile_dodge {

void E_M_MissileController::enabled() {
    const auto [slowest, fastest] = std::minmax(minMovingSpeed, maxMovingSpeed);
    movingSpeed = randomFloat(slowest, fastest);
    rotatingSpeed = randomFloat(minRotatingSpeed, maxRotatingSpeed);
}

void E_M_MissileController::physicsStep() {
    const Vec3 way = E_M_PlayerController::Instance->object().position() - object().position();
    steer(*get<Body>(), flat(way), movingSpeed, rotatingSpeed);
    if (skyduel().state() != E_M_GameState::Playing) explode();
}

void E_M_MissileController::overlapEnter(const Overlap& hit) {
    const std::string& tag = hit.other.tag;
    if (!object().on() || (tag != "Player" && tag != "Finish" && tag != "Respawn")) return;
    if (skyduel().state() == E_M_GameState::Playing) {
        auto& sounds = *RunnerSounds::any;
        sounds.PlaySound(sounds.gameOver);
    }
    explode();
}

void E_M_MissileController::explode() {
    E_M_GameManager::Instance->PlayMissileExplosion(object().position());
    object().setOn(false);
}

}  // namespace shooting::missile_dodge
