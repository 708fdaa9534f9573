/*
 * Moves a traffic car along its lane and lets it change lanes when a ray finds something within 15
 * units ahead. physicsStep holds the speed and looks ahead, CheckAndTurn picks a side, and Turn
 * slides the car across over several frames while isTurning bars another change. After wreck has
 * set stopMoving and stopTurn, the car is left to the physics, apart from the short push of
 * AddForce.
 */
#include "games/endless_runners/crashy_racing/racing_traffic.h"

#include "engine/base/random.h"
#include "engine/physics/any_collider.h"
#include "engine/physics/events.h"
#include "engine/physics/search3d.h"
#include "games/endless_runners/crashy_racing/racing_parts.h"
#include "games/kit/random_place.h"

namespace endless_runners::crashy_racing {

namespace {
constexpr Vec3 eyes{0, 0.5f, 0};
constexpr float sight = 15;
constexpr float gap = 10;       // before and behind, on the lane that it changes to
constexpr float steering = 15;  // degrees

constexpr float push = 100, spin = 40;

// Coins are no hindrance.
bool blocked(Vec3 from, Vec3 direction, float length) {
    return bool(castRay({from, direction}, length, {.triggers = false}));
}
}  // namespace

void RAC_CarController::drive(float newSpeed, float newTurnTime, bool reverse) {
    speed = newSpeed;
    turnTime = newTurnTime;
    isReverseCar = reverse;
    // Must follow the new isReverseCar, because movingDirection depends on it.
    object().setTurn(turnAlong(movingDirection()));
}

void RAC_CarController::physicsStep() {
    if (!stopMoving) get<Body3D>()->velocity = movingDirection() * speed;
    if (isReverseCar || stopTurn || isTurning) return;
    if (blocked(object().position() + eyes, movingDirection(), sight)) CheckAndTurn();
}

// Gives up without a change if both sides are barred or the chosen lane lacks room. As long as the
// way stays blocked, physicsStep asks again at its next step, and the draw may then fall on the
// other side.
void RAC_CarController::CheckAndTurn() {
    Vec3 from = object().position() + eyes;
    float lane = laneOf(from.x);
    auto isFree = [&](float side) {
        // From lane 8 a step right would end at 12, beyond lastLane, so only the left can be free
        // there.
        return std::abs(lane + side * laneWidth) <= lastLane && !blocked(from, {side, 0, 0}, laneWidth);
    };
    bool left = isFree(-1), right = isFree(1);
    if (!left && !right) return;
    float side = left && right ? eitherWay() : left ? -1 : 1;
    Vec3 beside = from + Vec3(side * laneWidth, 0, 0);
    if (!blocked(beside, {0, 0, 1}, gap) && !blocked(beside, {0, 0, -1}, gap)) Turn(side);
}

Routine RAC_CarController::Turn(float side) {
    isTurning = true;
    float start = object().position().x;
    for (float time = 0; time < turnTime && !stopTurn; time += frameTime()) {
        // With a turnTime of 0.6, after 0.15 seconds the car is one unit across and turned by 7.5
        // degrees.
        float part = time / turnTime;
        Vec3 place = object().position();
        place.x = mix(start, start + side * laneWidth, part);
        object().setPosition(place);
        object().setAngles({0, side * steering * pingPong(part * 2, 1), 0});
        co_await nextFrame();
    }
    isTurning = false;
    // A car wrecked on the way stays where it is. Setting its place and angles now would undo its
    // tumbling.
    if (stopTurn) co_return;
    // The loop ends before part reaches 1, so the exact lane and a straight heading are set here.
    object().setPosition({start + side * laneWidth, object().position().y, object().position().z});
    object().setAngles({0, 0, 0});
}

void letTumble(Body3D& body) {
    body.freezeX = body.freezeY = body.freezeZ = false;
    body.freezeTurnX = body.freezeTurnY = body.freezeTurnZ = false;
}

void RAC_CarController::wreck() {
    stopMoving = stopTurn = true;
    letTumble(*get<Body3D>());
}

// The player's car sees to its own crashes as long as it races.
void RAC_CarController::contactEnter(const Contact& hit) {
    if (stopMoving) return;
    Object& other = hit.collider.bearer();
    bool late = other.tag == "Player" && crashyRacing().state() != RAC_GameState::Playing;
    if (!late && !other.get<RAC_CarController>()) return;
    wreck();
    AddForce(object().position() - other.position());
}

Routine RAC_CarController::AddForce(Vec3 dirCollision) {
    for (int i = 0; i < 2; i++) {
        co_await nextStep();
        // The difference in position isn't normalised, so distance adds force: a car 4 units ahead
        // of the other gets 100 up and 400 forward at each of the two steps.
        get<Body3D>()->addForce((Vec3(0, 1, 0) + dirCollision) * push);
        get<Body3D>()->addTorque(dirCollision * spin);
    }
}

}  // namespace endless_runners::crashy_racing
