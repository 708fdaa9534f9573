/*
 * Runs what lies on the ground: thorns and moving tiles as endless routines begun by
 * StartActivity, coins and items by the player's touch. Whatever falls behind the view is switched
 * off rather than destroyed, so it can be used again. The moving tiles watch the player's
 * invincibility, so the player must exist first.
 */
#include "games/runners/ground_pack/things.h"

#include "engine/physics/events.h"
#include "games/runners/ground_pack/ground.h"
#include "games/runners/ground_pack/player.h"

namespace runners::ground_pack {

namespace {
constexpr Vec3 hidden{0, -0.5f, 0}, thornRise{0, 1, 0};
constexpr float thornsUp = 1, thornsDown = 2, standing = 2;  // seconds

bool invincible() { return ER_PlayerController::Instance->isInInvincibleMode; }
}  // namespace

// ---- Traps

void ER_TrapController::StartActivity() {
    if (trapType == ER_TrapType::THORNS_TRAP) prick(object().child(0));
    if (trapType == ER_TrapType::MOVING_TRAP) riseAndSink();
}

Routine ER_TrapController::prick(Ref<Object> thorn) {
    // Both moves are relative, so the thorn has to start from the hidden place; up and down then
    // cancel out.
    thorn->setLocalPosition(hidden);
    while (true) {
        co_await moveBy(*thorn, thornRise, thornMovingSpeed);
        co_await seconds(thornsUp);
        co_await moveBy(*thorn, -thornRise, thornMovingSpeed);
        co_await seconds(thornsDown);
    }
}

// While the player is invincible it comes up, and stays.
Routine ER_TrapController::riseAndSink() {
    const Vec3 low = object().position(), high = low + Vec3(0, originalPosY, 0);
    for (bool up = true; !invincible(); up = !up) {
        // Starting at -2 holds the tile still for 2 seconds, as the part is clamped to 0; only
        // then does it move, for movingTrapSpeed seconds.
        float time = -standing;
        while (time < movingTrapSpeed && !invincible()) {
            time += frameTime();
            const float part = std::clamp(time / movingTrapSpeed, 0.0f, 1.0f);
            object().setPosition(mix(low, high, up ? part : 1 - part));
            co_await nextFrame();
        }
    }
    // Invincibility may cut a move short, so the tile is set to its full height here.
    object().setPosition(high);
}

// ---- Coins and items

void ER_GoldController::overlapEnter(const Overlap& hit) {
    if (hit.other.tag != "Player" || stop || groundPack().state() != ER_GameState::Playing) return;
    playSound("coin");
    groundPack().addCoins(1);
    GoUp(object().parent());
}

void ER_ItemController::overlapEnter(const Overlap& hit) {
    if (hit.other.tag == "Player") object().setOn(false);
}

void ER_ObjectReseter::frame() {
    if (ER_Ground::Instance->leftBehind(object())) object().setOn(false);
}

}  // namespace runners::ground_pack
