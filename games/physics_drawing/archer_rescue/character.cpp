#include "games/physics_drawing/archer_rescue/character.h"

#include "engine/physics/body.h"
#include "games/physics_drawing/archer_rescue/archer_rescue.h"

namespace physics_drawing::archer_rescue {
namespace {
constexpr float arrowHurts = 0.2f;
constexpr float happyAfter = 0.5f, painSeconds = 0.6f;
constexpr float barBelow = 1.2f;  // the body's middle
constexpr float effectSeconds = 3;
}  // namespace

void RTMHangingCharacter::started() {
    draining.add(after(1, [this] { drain(); }));
}

void RTMHangingCharacter::lateFrame() {
    TimerBar->parent()->setPosition(body->position() - Vec3(0, barBelow, 0));
}

void RTMHangingCharacter::drain() {
    if (RTMGameManager::instance->running()) health -= 1 / timeToDie;
    checkStatus();
}

// Each check begins another count, so whoever was hit weakens faster.
void RTMHangingCharacter::checkStatus() {
    health = std::clamp(health, 0.0f, 1.0f);
    TimerBar->setLocalScale({health, 1, 1});
    if (health > 0) draining.add(after(1, [this] { drain(); }));
    else die();
}

void RTMHangingCharacter::Damage() {
    playOnce(pick(soundHurt));
    if (isDead || isRescued) return;
    face->picture = hurt;
    pain.cancel();
    pain = after(painSeconds, [this] { face->picture = worried; });
    health -= arrowHurts;
    checkStatus();
}

void RTMHangingCharacter::Rescued() {
    if (isDead || isRescued) return;
    isRescued = true;
    draining.end();
    pain.cancel();
    TimerBar->parent()->setOn(false);
    RTMGameManager::instance->Rescued(int(health * float(score)));
    after(happyAfter, [this] {
        face->picture = happy;
        playOnce(soundRescue, 0.6f);
        body->get<Body>()->freezeTurn = true;
        body->setAngles({0, 0, 0});
    });
}

void RTMHangingCharacter::die() {
    isDead = true;
    draining.end();
    pain.cancel();
    face->picture = faint;
    TimerBar->parent()->setOn(false);
    destroyAfter(copy(FXDead, body->position()), effectSeconds);
    playOnce(soundDead);
    RTMGameManager::instance->Fail();
}

}  // namespace physics_drawing::archer_rescue
