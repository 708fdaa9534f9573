/*
 * Drives the player's car: physicsStep sets its velocity from currentSpeed while the game plays,
 * and frame reads keys and swipes that change the speed or the lane. Lane changes, the opening
 * speed-up and the spin of a crash run as routines beside these, and finishTurn keeps a second
 * lane change from starting during the first. Hitting a traffic car costs health or ends the race
 * through die, whose PlayerDied signal tells the camera and the screenshot part.
 */
#include "games/endless_runners/crashy_racing/racing_player.h"

#include "core/tools/input_tool.h"
#include "engine/device/window.h"
#include "engine/physics/body3d.h"
#include "engine/physics/events.h"
#include "games/endless_runners/crashy_racing/crashy_racing.h"
#include "games/endless_runners/crashy_racing/racing_camera.h"
#include "games/endless_runners/crashy_racing/racing_traffic.h"

namespace endless_runners::crashy_racing {

namespace {
constexpr float usualSpeed = 45, topSpeed = 200;  // units a second; faster than that nothing speeds it up
constexpr float speedUp = 25;
constexpr float slowing = 1 / 20.0f;  // of the speeding up
constexpr float windAhead = 30;

constexpr float sidePush = 40, downPush = 600, forwardPush = 2;
constexpr float torque = 500;
}  // namespace

void RAC_PlayerController::created() { particle->setOn(false); }

void RAC_PlayerController::started() {
    // The body wants degrees: 25 radians a second are about 1432.
    get<Body3D>()->maxSpin = degrees(maxAngularVelocity);
    dress(*RunnerCharacters::any->current());
    currentSpeed = game->initialSpeed;
    IncreaseCurrentSpeed();
}

void RAC_PlayerController::dress(const RunnerCharacter& character) {
    Ref<Model> model = character.get<Model>();
    // The collider takes the same mesh as the visible model, so that contacts fit the car that is
    // seen.
    look->mesh = get<MeshCollider3D>()->mesh = model->mesh;
    look->material = model->material.copy();
}

Routine RAC_PlayerController::IncreaseCurrentSpeed() {
    while (currentSpeed < usualSpeed && game->playing()) {
        currentSpeed += game->increaseSpeedFactor * frameTime();
        co_await seconds(0.5);
    }
    // Space may have taken the speed past 45 in the meantime, and max keeps that gain.
    currentSpeed = std::max(currentSpeed, usualSpeed);
}

void RAC_PlayerController::physicsStep() {
    // Once the race is over the velocity is left alone, so that the physics can throw the wreck
    // about.
    if (game->playing()) get<Body3D>()->velocity = {0, 0, currentSpeed};
}

void RAC_PlayerController::frame() {
    if (!game->steerable()) return;
    if (InputTool::LeftArrow()) TurnLeftButton();
    else if (InputTool::RightArrow()) TurnRightButton();
    else if (input.key(Key::space).typed) TurnSpeedButton();
    readSwipe();

    float slower = game->increaseSpeedFactor * slowing * frameTime();
    // Speed and wind hold for a second after the last release that readSwipe noted. Then the speed
    // sinks to 45, and only from there is the wind turned off. With an increaseSpeedFactor of 10
    // it loses half a unit a second.
    if (gameTime() - timeAtMouseUp >= 1) {
        if (currentSpeed > usualSpeed) currentSpeed = std::max(currentSpeed - slower, usualSpeed);
        else particle->setOn(false);
    }
    particle->setPosition(object().position() + Vec3(0, 0, windAhead));
}

// ---- Steering

void RAC_PlayerController::TurnLeftButton() { steer(-1); }
void RAC_PlayerController::TurnRightButton() { steer(1); }

void RAC_PlayerController::TurnSpeedButton() {
    if (game->steerable() && finishTurn && currentSpeed < topSpeed) currentSpeed += speedUp;
}

void RAC_PlayerController::steer(float side) {
    // Rounding drops small drift, so 3.98 counts as lane 4. A step right from there leads to 8,
    // which is allowed, while one from 8 would lead to 12 and is refused.
    float from = laneOf(object().position().x), to = from + side * laneWidth;
    if (!game->steerable() || !finishTurn || std::abs(to) > lastLane) return;
    Turn(from, to);
}

Routine RAC_PlayerController::Turn(float from, float to) {
    finishTurn = false;
    float angle = to > from ? game->rotateAngle : -game->rotateAngle;
    for (float time = 0; time < game->turnTime && game->playing();) {
        co_await nextFrame();
        time += frameTime();
        // The race may have ended during the wait, and without this test the tumbling wreck would
        // be set upright again.
        if (!game->playing()) break;
        // The last frame usually overshoots turnTime. The limit of 1 makes the car end exactly on
        // its lane, with its angle back at 0.
        float part = std::min(time / game->turnTime, 1.0f);
        Vec3 place = object().position();
        place.x = mix(from, to, part);
        object().setPosition(place);
        // The angle rises to its full size halfway and falls again: a part of 0.25 or 0.75 gives
        // half of rotateAngle.
        object().setAngles({0, angle * pingPong(part * 2, 1), 0});
    }
    finishTurn = true;
}

void RAC_PlayerController::readSwipe() {
    // Read before the test of finishTurn, so a swipe that ends during a lane change is dropped and
    // doesn't steer later.
    std::optional<Swipe> swipe = swipes.read();
    if (!finishTurn) return;
    if (input.pointer.up) timeAtMouseUp = gameTime();
    if (!swipe) return;
    // As a share of the screen the limits hold for any resolution: 108 pixels on a width of 1080
    // are 0.1.
    Vec2 way = swipe->way / screenSize();
    if (std::abs(way.y) >= game->verticalThresholdSwipe) {
        particle->setOn(true);
        currentSpeed += game->increaseSpeedFactor * frameTime();
    }
    if (std::abs(way.x) > game->horizontalThresholdSwipe) steer(way.x > 0 ? 1 : -1);
}

// ---- Coins and crashes

void RAC_PlayerController::overlapEnter(const Overlap& hit) {
    // A coin that is already off is passed over, so it can't pay twice.
    if (!game->playing() || !hit.other.on() || !hit.other.get<RAC_CoinController>()) return;
    hit.other.setOn(false);
    crashyRacing().addCoins(1);
    auto& sounds = *Pellmar::RAC_SoundManager::Instance;
    sounds.PlaySound(sounds.hitGold);
}

void RAC_PlayerController::contactEnter(const Contact& hit) {
    Ref<RAC_CarController> car = hit.collider.bearer().get<RAC_CarController>();
    if (!car || !game->playing()) return;
    initialHealth -= hit.impulse;
    // This sets stopMoving as well, which makes the car's own contactEnter return early for later
    // hits.
    car->wreck();
    Vec3 way = car->object().position() - object().position();
    // At 45 or faster a hit ends the race whatever health is left. Below that, an impulse of 3
    // takes health from 5 to 2 and the race goes on.
    if (initialHealth <= 0 || currentSpeed >= usualSpeed) {
        die();
        AddForce(normalized(way));
    }
    // Pushes to the side away from the other car, and harder forward the slower this one is: at 45
    // the forward part is 310.
    get<Body3D>()->addImpulse(
        {way.x < 0 ? sidePush : -sidePush, -downPush, (topSpeed - currentSpeed) * forwardPush});
}

void RAC_PlayerController::die() {
    particle->setOn(false);
    // The body is freed before the signal goes out, so listeners find a car that can already
    // tumble.
    letTumble(*get<Body3D>());
    PlayerDied();
}

Routine RAC_PlayerController::AddForce(Vec3 dir) {
    Body3D& body = *get<Body3D>();
    for (int i = 0; i < 2; i++) {
        co_await nextStep();
        body.addTorque(dir * -torque);
    }
    co_await frameEnd();
    // Keeps each axis's direction but raises it to full spin: -3 becomes about -1432. Zero needs
    // its own case, since copysign would turn it into full spin too.
    auto fastest = [&](float spin) {
        return spin == 0 ? 0 : std::copysign(degrees(maxAngularVelocity), spin);
    };
    body.spin = {fastest(body.spin.x), fastest(body.spin.y), fastest(body.spin.z)};
}

}  // namespace endless_runners::crashy_racing
