/*
 * Drives a vehicle towards the skater, lets it swerve before other vehicles and obstacles, and
 * sends it flying when the shield knocks it. frame() looks ahead and either speeds up, picks a
 * side or keeps swerving until the way is free. Once IsCrashed is set, frame() leaves the vehicle
 * to physics, and OnSetup() makes it fit for the road again.
 */
#include "games/road_runners/road_skater/traffic.h"

#include "engine/base/random.h"
#include "engine/physics/search3d.h"
#include "games/kit/random_place.h"
#include "games/road_runners/road_skater/rules.h"

namespace road_runners::road_skater {

namespace {
constexpr float acceleration = 20, turning = 5;
constexpr float lookFrom = 10, lookFor = 10, lookHeight = 1;
constexpr float fromEdge = 0.5f;
constexpr float knock = 15, harmlessFor = 1;
constexpr Vec3 back{0, 0, -1};

// What a vehicle this wide meets 10 to 20 units ahead.
std::vector<CastHit3D> ahead(const Object& vehicle, float width, int layer) {
    // Starts well ahead of the vehicle, which is on the vehicle layer itself and could otherwise
    // be found.
    return castBox(vehicle.position() + Vec3(0, lookHeight, 0) + back * lookFrom, {width - 1, 1, 1},
                   Quat(1, 0, 0, 0), back, lookFor, {.layers = 1u << layer});
}
}  // namespace

void H_S_VehicleController::OnSetup(float speed) {
    MovementSpeed = speed;
    IsCrashed = isSteering = false;
    movementSpeed = steering = 0;
    side = -1;
    get<Body3D>()->type = BodyType::kinematic;
    smoke->setOn(false);
    // Holds colours only after a knock, one for each model in the same order, so a vehicle that
    // was never knocked is left as it is.
    for (size_t i = 0; i < originalColor.size(); i++) meshRenderer[i]->own().color = originalColor[i];
    originalColor.clear();
}

Ref<H_S_VehicleController> H_S_VehicleController::DetectedVehicle() const {
    const auto hits = ahead(object(), width(), vehicleLayer);
    return hits.empty() ? Ref<H_S_VehicleController>()
                        : hits.front().collider->bearer().get<H_S_VehicleController>();
}

bool H_S_VehicleController::IsDetectedObstacle() const {
    return !ahead(object(), width(), obstacleLayer).empty();
}

void H_S_VehicleController::frame() {
    if (IsCrashed) return;
    const float time = frameTime(), part = std::min(turning * time, 1.0f);
    const Ref<H_S_VehicleController> other = DetectedVehicle();
    const bool obstacle = IsDetectedObstacle(), free = !other && !obstacle;
    if (isSteering) {
        // The side stays as chosen until nothing is ahead, so the vehicle doesn't waver between
        // two ways.
        steering += (side - steering) * part;
        isSteering = !free;
    } else if (!free) {
        isSteering = true;
        // An obstacle goes first: halved speed before it, else the top speed of the vehicle ahead.
        // other is read only without an obstacle, and then it can't be null.
        movementSpeed = obstacle ? movementSpeed / 2 : other->MovementSpeed;
        const bool left = IsAbleTurningLeft(), right = IsAbleTurningRight();
        // Left is towards smaller x. At width 2 it may go left above x = -8 and right below 8; if
        // neither is possible, the former side stays.
        if (left && right) side = eitherWay();
        else if (left || right) side = right ? 1 : -1;
    } else {
        steering -= steering * part;
        // A speed taken over from a faster vehicle is kept: at 25 with a top speed of 20 it stays
        // 25.
        movementSpeed = std::min(movementSpeed + acceleration * time, std::max(movementSpeed, MovementSpeed));
    }
    const Vec3 facing = normalize(back + Vec3(steering, 0, 0));
    object().setTurn(turnAlong(facing));
    Vec3 place = object().position() + facing * movementSpeed * time;
    // For a width of 2 this is 15 - 1 - 0.5 = 13.5, so its side keeps half a unit from the edge.
    const float limit = roadWidth / 2 - width() / 2 - fromEdge;
    place.x = std::clamp(place.x, -limit, limit);
    object().setPosition(place);
}

void H_S_VehicleController::HandleCollideWithPlayer(Vec3 player, Color burned) {
    // A second knock would add colours beyond the number of models, and OnSetup() would then run
    // past their end.
    if (IsCrashed) return;
    IsCrashed = true;
    get<Body3D>()->type = BodyType::dynamic;
    smoke->setOn(true);
    for (auto& one : meshRenderer) {
        originalColor.push_back(one->material->color);
        one->own().color = burned;
    }
    CRHandlingCrashed(player);
}

Routine H_S_VehicleController::CRHandlingCrashed(Vec3 player) {
    co_await nextStep();
    // Pushed at the skater's place and not at its own middle, so it can spin as it flies. The
    // collider is then off for a second, in which he can't touch it.
    get<Body3D>()->addImpulseAt(normalize(object().forward() + Vec3(0, 2, 0)) * knock, player);
    meshCollider->setOn(false);
    co_await seconds(harmlessFor);
    meshCollider->setOn(true);
}

}  // namespace road_runners::road_skater
