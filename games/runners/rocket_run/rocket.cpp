/*
 * Moves the rocket, reports what it meets, and lets the camera and the stars follow. Both the
 * figure of eight and the finger end in moveTowards, which also turns the rocket. Touches and hits
 * count only while active(), and the listeners of onTouch and onSolidCollision decide what comes
 * of them. After explode or a solid hit, ResetPlayer has to run before the rocket is seen again.
 */
#include "games/runners/rocket_run/rocket.h"

#include "engine/device/input.h"
#include "engine/physics/body.h"
#include "engine/physics/events.h"
#include "engine/world/tween.h"
#include "games/kit/in_world.h"
#include "games/kit/name_has.h"

namespace runners::rocket_run {

namespace {
constexpr Vec2 eight{3, 1.5f};  // how far the figure of eight reaches
constexpr float flickerTime = 0.05f, explosionTime = 1;
constexpr Color struck(1, 0.7f, 0.7f, 0.7f);
}  // namespace

void RR_Player::frame() {
    if (tutorial) {
        const float t = float(gameTime()), scale = 2 / (3 - std::cos(2 * t));
        moveTowards(eight * Vec2(std::cos(t), std::sin(2 * t)) * scale);
    }
    const bool held = active() && input.pointer.held;
    dragIndicator->setOn(held);
    if (!held) return;
    const Vec2 finger = pointerInWorld();
    dragIndicator->setPosition(finger);
    moveTowards(finger);
}

void RR_Player::moveTowards(Vec2 destination) {
    const Vec2 from = flat(object().position());
    // It makes a share of the remaining way per frame: with speed 2 at 60 frames a second a
    // thirtieth, so a farther finger pulls faster. The limit of 1 keeps a long frame from
    // overshooting.
    Vec2 place = mix(from, destination, std::min(speed * frameTime(), 1.0f));
    place.x = std::clamp(place.x, -farthest, farthest);
    object().setPosition(place);
    const Vec2 left = destination - place;
    // So close, the direction means little, and the rocket keeps its turn.
    if (glm::length(left) < 0.01f) return;
    const Quat goal = turnFromAngles({0, 0, signedAngle({0, 1}, left)});
    object().setTurn(glm::slerp(object().turn(), goal, std::min(rotationSpeed * frameTime(), 1.0f)));
}

void RR_Player::takeOff() {
    tutorial = false;
    flying = true;
}

void RR_Player::ResetPlayer() {
    object().setPosition(Vec2(0));
    get<Body>()->velocity = Vec2(0);
    spriteRenderer->object().setOn(true);
    spriteRenderer->color = Color::white;
    smokeParticles->play();
    flying = false;
    tutorial = true;
}

void RR_Player::explode() {
    flying = false;
    spriteRenderer->object().setOn(false);
    smokeParticles->stop();
    burst();
}

void RR_Player::burst() {
    for (auto& effect : {explosionSmokeTemplate, explosionRocketTemplate})
        destroyAfter(copy(effect, object().position()), explosionTime);
}

void RR_Player::flicker() {
    spriteRenderer->color = struck;
    after(flickerTime, [this] { spriteRenderer->color = Color::white; });
}

void RR_Player::overlapEnter(const Overlap& overlap) {
    if (active()) onTouch(overlap.other);
}

void RR_Player::contactEnter(const Contact& contact) {
    if (!active() || shieldActive || !nameHas(contact.other, "ObstacleOrWall")) return;
    // Cleared before the signal, so a second contact finds active() false and doesn't end the
    // flight twice.
    flying = false;
    spriteRenderer->object().setOn(false);
    onSolidCollision();
}

// ---- The camera

void RR_CameraFollowTarget::lateFrame() {
    if (!target->active()) return;
    const Vec2 goal = flat(target->object().position()) + Vec2(xOffset, yOffset);
    placeAt(mix(flat(object().position()), goal, std::min(speed * frameTime(), 1.0f)));
}

void RR_CameraFollowTarget::ResetCameraPosition() { placeAt(Vec2(0)); }

void RR_CameraFollowTarget::placeAt(Vec2 place) {
    object().setPosition(place);
    // The stars shift against the camera by a part of its way, wrapped at one tile so that they
    // don't run out. At x = 70 that part is 21, and with a tile of 20 they stand at -1.
    const Vec2 passed = place * starPart;
    stars->setLocalPosition({-wrapped(passed.x, starTile.x), -wrapped(passed.y, starTile.y), 20});
}

Color RR_CameraFollowTarget::sky() const {
    // At y = 90 or -90 way is 1.5, so with three colours the sky is half skies[1] and half
    // skies[2]. After the last comes the first again. skies must not be empty, as count divides.
    const float way = std::abs(object().position().y) / skyEvery;
    const size_t now = size_t(way), count = skies.size();
    return mix(skies[now % count], skies[(now + 1) % count], way - float(now));
}

}  // namespace runners::rocket_run
