/*
 * Moves the pups, hives and bees of a level and tells the game when a pup comes to harm. Hives
 * copy out bees one at a time while the game keeps them open, and a bee picks a pup when it starts
 * and is pushed towards it in the physics steps. The rest is decided by contacts, mostly by the
 * tag of what was met: they cut a pup's balloon, make a bee charge, or end a pup or a bee.
 */
#include "games/physics_drawing/save_my_pet/pets.h"

#include "engine/base/random.h"
#include "engine/physics/collider.h"
#include "games/kit/interval.h"
#include "games/physics_drawing/save_my_pet/audio.h"
#include "games/physics_drawing/save_my_pet/save_my_pet.h"

namespace physics_drawing::save_my_pet {
namespace {
constexpr float flyForce = 5, chargeForce = 10;
constexpr float uneven = 0.5f;  // seconds by which a bee comes earlier or later
constexpr float nearHive = 0.5f;
constexpr float effectSeconds = 3, risesBy = 9;
constexpr float balloonDrag = 12;
constexpr float leastTurnSpeed = 0.4f;  // below it a bee doesn't turn round

SMPGameController& game() { return *SMPGameController::instance; }
}  // namespace

// ---- Pups

void SMPDogController::hang() {
    hangs = true;
    balloon->setOn(true);
    get<Body>()->drag = balloonDrag;
}

void SMPDogController::Activate() { get<Body>()->type = BodyType::dynamic; }

void SMPDogController::Hurt() {
    if (face->picture == hurt) return;  // or it would cry on and on behind the end page
    SMPAudioManager::instance->play(dogAudio);
    face->picture = hurt;
    punchScale(look->object(), {0.25f, -0.2f, 0}, 0.5f);
    game().GameOver();
}

void SMPDogController::rejoice() {
    face->picture = happy;
    jumpLocalTo(look->object(), look->object().localPosition(), 0.7f, 0.45f).loop(2);
}

void SMPDogController::contactEnter(const Contact& contact) {
    // Only the first contact lets the balloon go; the pup then falls without its drag.
    if (std::exchange(hangs, false)) {
        get<Body>()->drag = 0;
        moveBy(*balloon, {0, risesBy, 0}, effectSeconds).ease(Ease::InQuad);
    }
    const std::string& met = contact.other.tag;
    // Touching two such things at once would otherwise make it leave twice.
    if ((met == "Lava" || met == "Water" || met == "Spike") && !object().doomed()) leave();
}

void SMPDogController::leave() {
    SMPAudioManager::instance->play(dogAudio);
    Ref<Object> gone = copy(deathVfx, object().position());
    gone->find("Pup")->get<Sprite>()->picture = look->picture;
    moveBy(*gone, {0, risesBy, 0}, effectSeconds).ease(Ease::InQuad).thenDestroy();
    game().GameOver();
    destroy(Ref<Object>(object()));
}

// ---- Hives

void SMPBeeCellular::drawDelay() { currentGenDelay = genDelay + randomFloat(-uneven, uneven); }

void SMPBeeCellular::frame() {
    if (!game().hivesOpen() || currentBeeTotal >= beeTotalInCell) return;
    if (!intervalOver(genTimer, currentGenDelay)) return;
    currentBeeTotal++;
    copy(beeTemplates, object().position() + deep(randomInCircle() * nearHive));
    punchScale(object(), Vec3(0.15f), 0.4f);
    drawDelay();
}

// ---- Bees

void SMPBeeController::started() {
    // Chosen once. When that pup is gone, the bee gets no more push and doesn't look for another.
    target = pick(game().dogList());
    beeSound->mute = !SMPAudioManager::soundState();
}

void SMPBeeController::StartToAttack() {
    currentState = STATE::ATTACK;
    // Each new touch starts the wait before the charge again.
    timer = 0;
}

void SMPBeeController::physicsStep() {
    Body& body = *get<Body>();
    // At slower speeds it keeps its side, or it would flicker when it hovers.
    if (std::abs(body.velocity.x) > leastTurnSpeed) look->setLocalScale({body.velocity.x < 0 ? -1 : 1, 1, 1});
    if (!target) return;
    const bool charges = currentState == STATE::ATTACK;
    // After a touch the bee gets no push until charingTime is over, then twice the usual force.
    if (charges && (timer += frameTime()) < charingTime) return;
    // Drawn anew in each step, so the flight is unsteady. The values are negative or 0 and are
    // subtracted, so the aim moves right and up from the pup.
    const Vec2 beside(-float(randomInt(0, 2)), -float(randomInt(0, 2)));
    const Vec2 way = flat(target->object().position() - object().position()) - beside;
    body.addForce(normalized(way) * (charges ? chargeForce : flyForce));
}

void SMPBeeController::contactEnter(const Contact& contact) {
    const std::string& met = contact.other.tag;
    if (met == "Dog" || met == "Bee" || met == "Line") StartToAttack();
    if (met == "Line") beeSound->playOnce(bounceSound);
    if (Ref<SMPDogController> dog = contact.other.get<SMPDogController>()) dog->Hurt();
    // Spikes aren't among these, so thorns don't stop a bee.
    if (met == "Lava" || met == "Water") {
        destroyAfter(copy(deathVfx, object().position()), effectSeconds);
        destroy(Ref<Object>(object()));
    }
}

}  // namespace physics_drawing::save_my_pet
