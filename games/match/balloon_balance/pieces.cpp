#include "games/match/balloon_balance/pieces.h"

#include "games/kit/name_has.h"
#include "games/match/balloon_balance/balloon_balance.h"

namespace match::balloon_balance {
namespace {
constexpr float smashSeconds = 5;
constexpr float mostSpinImpulse = 250, firstPush = 50;
}  // namespace

void BalanceMasterMainBar::started() { get<Body>()->mass = barMass; }

void BalanceMasterPhysicsObject::contactEnter(const Contact& contact) {
    if (!nameHas(contact.other, "Ground")) return;
    if (thuds) BalanceMasterSoundManager::instance->PlaySound(BalanceMasterSoundManager::fall);
    smash();
}

void BalanceMasterPhysicsObject::smash() {
    destroyAfter(copy(smashEffect, object().position() - Vec3(0, 0, 0.1f), object().turn()), smashSeconds);
    destroy(Ref<Object>(object()));
    BalanceMasterGameControl::Current->HandleLose();
}

void BalanceMasterSphere::started() {
    Ref<Body> body = get<Body>();
    body->addTurnImpulse(randomFloat(-mostSpinImpulse, mostSpinImpulse));
    body->addForce({0, -firstPush});
}

void BalanceMasterBladeRotate::contactEnter(const Contact& contact) {
    if (Ref<BalanceMasterCube> cargo = contact.other.get<BalanceMasterCube>()) cargo->smash();
    else if (Ref<BalanceMasterBalloon> balloon = contact.other.get<BalanceMasterBalloon>()) balloon->kill();
}

void BalanceMasterWindZone::overlapStay(const Overlap& overlap) {
    if (!nameHas(overlap.other, "Balloon")) return;
    if (Ref<Body> body = overlap.other.get<Body>()) body->addForce(windForce);
}

void BalanceMasterEndingLine::overlapEnter(const Overlap& overlap) {
    if (overlap.other.tag == "Player") BalanceMasterGameControl::Current->HandleWin();
}

}  // namespace match::balloon_balance
