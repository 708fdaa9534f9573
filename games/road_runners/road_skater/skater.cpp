/*
 * Moves the skater along the road in each frame, checks what his board touches, and plays out a
 * crash or the finish. While he rides, the place and steering in riding lead, and the object is
 * set from them. In a crash the two bodies become dynamic and tumble by themselves until putBack()
 * fixes them again. isStopControl shuts frame() off during both the tumble and the roll-out, so
 * that the routines alone move him. started() has to run first, since it finds the rider, board
 * and figure that the rest uses.
 */
#include "games/road_runners/road_skater/skater.h"

#include "core/tools/input_tool.h"
#include "engine/physics/search3d.h"
#include "games/kit/group_of.h"
#include "games/road_runners/road_skater/road_skater.h"

namespace road_runners::road_skater {

namespace {
constexpr float height = 1;       // of his middle above the road
constexpr float speedUpTime = 2;  // from standing
constexpr float lean = 14;        // degrees

constexpr float flashTime = 2, flashesASecond = 2, faintest = 0.25f;
constexpr float markHeight = 2, markRises = 15, markTime = 1.5f;

constexpr float thrownBack = 15, boardThrownBack = 10, thrownOn = 18, boardThrownOn = 15;
constexpr float liesAtLeast = 1, liesAtMost = 2.5f;

constexpr float rollOutTime = 5, straighten = 4;
}  // namespace

void H_S_PlayerController::started() {
    const Object& chosen = look->child(0);
    rider = chosen.find("Rider");
    board = chosen.find("Board");
    // Hung under the bodies, so that the looks follow when these tumble. The bodies' local places
    // are kept below, for putBack() to undo the tumble.
    rider->setParent(skaterRigidbody->object());
    board->setParent(skateboardRigidbody->object());
    figure = rider->getBelow<Figure>();
    savedSkaterLocalPos = skaterRigidbody->object().localPosition();
    savedSkateboardLocalPos = skateboardRigidbody->object().localPosition();
    showTrails(false);
}

void H_S_PlayerController::PlayerLiving() {
    isStopControl = false;
    movementSpeed = onTheWay = 0;
    showTrails(true);
}

void H_S_PlayerController::putBack(float z) {
    // Steering falls back to 0 as well, so he sets out straight ahead.
    riding = {{0, std::nearbyint(z)}};
    simulate(false);
    skaterRigidbody->object().setLocalPosition(savedSkaterLocalPos);
    skateboardRigidbody->object().setLocalPosition(savedSkateboardLocalPos);
    for (auto& body : {skaterRigidbody, skateboardRigidbody}) body->object().setLocalTurn(Quat(1, 0, 0, 0));
    figure->setPose(Figure::Pose::idle);
    place();
    // Runs down only in flash(), which frame() calls while he rides, so none of the spared time is
    // lost before PlayerLiving().
    flashing = flashTime;
}

void H_S_PlayerController::place() {
    // The road is flat: y of the ride is z of the world.
    object().setPosition({riding.place.x, height, riding.place.y});
    object().setTurn(turnAlong({riding.facing().x, 0, riding.facing().y}));
    rider->setLocalAngles({0, 0, -riding.steering * lean});
}

void H_S_PlayerController::simulate(bool simulated) {
    for (auto& body : {skaterRigidbody, skateboardRigidbody}) {
        body->type = simulated ? BodyType::dynamic : BodyType::fixed;
        body->velocity = body->spin = Vec3(0);
    }
}

void H_S_PlayerController::showTrails(bool shown) {
    for (auto& trail : trails) trail->object().setOn(shown);
}

// ---- Riding

void H_S_PlayerController::frame() {
    if (isStopControl || !game->playing()) return;
    const float time = frameTime();
    onTheWay += time;
    // Grows evenly to full speed: with MovementSpeed 20 he does 10 after one second and 20 from
    // the second one on.
    movementSpeed = MovementSpeed * std::min(onTheWay / speedUpTime, 1.0f);
    riding.steer(InputTool::Tap() ? 1 : -1, SteeringSpeed, time);
    riding.move(movementSpeed, time);
    place();
    flash();
    HitThings();
}

// Softly, for quick flashes can harm children.
void H_S_PlayerController::flash() {
    if (flashing <= 0) return;
    flashing = std::max(flashing - frameTime(), 0.0f);
    // Goes from 0 to 1. At the start flashing is 2, which gives cos(8 pi) = 1, and at the end
    // cos(0) = 1, so he begins and ends opaque.
    const float wave = std::cos(flashing * flashesASecond * 2 * pi) / 2 + 0.5f;
    showAs(mix(faintest, 1.0f, wave));
}

void H_S_PlayerController::showAs(float alpha) {
    for (auto& part : {rider, board})
        for (auto& model : part->getAllBelow<Model>()) model->own().color.a = alpha;
}

bool H_S_PlayerController::touches(int layer) {
    const Bounds box = skateboardMeshCollider->bounds();
    // The mask holds one bit for each layer. The box is not turned with the board but lies along
    // the world's axes.
    return !collidersInBox(box.center(), box.size(), Quat(1, 0, 0, 0), {.layers = 1u << layer}).empty();
}

// Whoever is over the finish line is through, whatever else he touches.
void H_S_PlayerController::HitThings() {
    if (touches(finishLayer)) return game->CompletedLevel();
    const bool shielded = game->shieldMode->lasts();
    if (shielded) KnockVehicles();
    const bool vehicle = !shielded && !isFlashing() && touches(vehicleLayer);
    // Each kind he touches costs a life, so a vehicle and a wall at once cost two. The shield
    // spares him vehicles only; obstacles still count.
    const int hits = vehicle + (!isFlashing() && touches(obstacleLayer)) + touches(barrierLayer);
    if (hits > 0) Crash(hits, vehicle);
}

void H_S_PlayerController::KnockVehicles() {
    const Bounds bubble = boundsOf(*shieldMeshRenderer);
    for (auto& hit :
         collidersInSphere(bubble.center(), bubble.size().x / 2, {.layers = 1u << vehicleLayer})) {
        const Ref<H_S_VehicleController> vehicle = hit->bearer().get<H_S_VehicleController>();
        // A knocked vehicle can stay inside the bubble for several frames; without this the sound
        // would play again in each.
        if (!vehicle || vehicle->IsCrashed) continue;
        vehicle->HandleCollideWithPlayer(object().position(), game->vehicleBurnedColor);
        playOnce(vehicleCrashed);
    }
}

// ---- Crashing

void H_S_PlayerController::Crash(int lives, bool byVehicle) {
    // Stops frame() from the next one on, so the same touch can't cost lives again while he
    // tumbles.
    isStopControl = true;
    lifeAmount = std::max(lifeAmount - lives, 0);
    // A wall can stop him in the middle of a flash, and flash() won't run during the tumble, so he
    // is made opaque here.
    flashing = 0;
    showAs(1);
    playOnce(playerCrashed);
    game->showLives(lifeAmount);
    Ref<Object> mark = copy(reduceLifeEffect, object().position() + Vec3(0, markHeight, 0));
    moveBy(*mark, {0, markRises, 0}, markTime).thenDestroy();
    change(groupOf(*mark), groupOf(*mark).alpha, 0, markTime);
    CRHandlingPlayerCrashed(byVehicle);
}

Routine H_S_PlayerController::CRHandlingPlayerCrashed(bool byVehicle) {
    co_await nextStep();
    cameraRoot->Shake();
    simulate(true);
    figure->setPose(Figure::Pose::fall);
    const Vec3 facing = object().forward();
    // A vehicle throws him back and steeply, two up for one back; anything else throws him onwards
    // at 45 degrees. The way has length 1, so the strength comes from the constants alone.
    const Vec3 way = normalize(byVehicle ? Vec3(0, 2, 0) - facing : facing + Vec3(0, 1, 0));
    skaterRigidbody->addImpulse(way * (byVehicle ? thrownBack : thrownOn));
    skateboardRigidbody->addImpulse(way * (byVehicle ? boardThrownBack : boardThrownOn));
    float lain = 0;
    // Rest counts only after the first second, and after 2.5 seconds he is put back even if a body
    // still moves.
    while (lain < liesAtLeast || (!skaterRigidbody->resting() && lain < liesAtMost)) {
        co_await nextFrame();
        lain += frameTime();
    }
    showTrails(false);
    if (lifeAmount <= 0) {
        game->GameOver();
        co_return;
    }
    // riding stood still during the tumble, so this is how far he had come when he crashed. The
    // bodies have to be fixed again before PlayerLiving() gives control back.
    putBack(riding.place.y);
    PlayerLiving();
}

// ---- Through the finish

void H_S_PlayerController::PlayerCompletedLevel() {
    isStopControl = true;
    showAs(1);
    figure->setPose(Figure::Pose::cheer);
    CRHandlingActionsReachedFinishLine();
}

Routine H_S_PlayerController::CRHandlingActionsReachedFinishLine() {
    for (float time = 0; time < rollOutTime; time += frameTime()) {
        // Steering to 0 turns him straight down the road, four times as quickly as he steers in
        // play.
        riding.steer(0, SteeringSpeed * straighten, frameTime());
        riding.move(MovementSpeed, frameTime());
        place();
        co_await nextFrame();
    }
}

}  // namespace road_runners::road_skater
