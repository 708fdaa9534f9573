#include "games/shooting/missile_dodge/things.h"

#include "engine/physics/events.h"
#include "games/shooting/missile_dodge/missile_dodge.h"
#include "games/shooting/missile_dodge/plane.h"

namespace shooting::missile_dodge {

namespace {
constexpr float coinSpeed = 20;  // units a second

void hideWhenFar(Object& thing) {
    if (skyduel().state() == E_M_GameState::Playing && E_M_PlayerController::Instance->far(thing))
        thing.setOn(false);
}
}  // namespace

void E_M_CloudController::frame() { hideWhenFar(object()); }

void E_M_ItemController::frame() {
    hideWhenFar(object());
    if (skyduel().state() == E_M_GameState::Revive) object().setOn(false);
}

void E_M_ItemController::overlapEnter(const Overlap& hit) {
    if (taken || hit.other.tag != "Player" || skyduel().state() != E_M_GameState::Playing) return;
    taken = true;
    auto& sounds = *Wendrisk::E_M_SoundManager::Instance;
    if (itemType == E_M_ItemType::Shield) {
        sounds.PlaySound(sounds.protector);
        object().setOn(false);
    } else {
        sounds.PlaySound(sounds.coin);
        skyduel().addCoins(1);
        fly();
    }
}

Routine E_M_ItemController::fly() {
    Vec2 goal;  // moves with the camera
    do {
        co_await nextFrame();
        goal = E_M_GameManager::Instance->GetCoinImgPos();
        object().setPosition(stepTowards(flat(object().position()), goal, coinSpeed * frameTime()));
    } while (!same(flat(object().position()), goal));
    object().setOn(false);
}

}  // namespace shooting::missile_dodge
