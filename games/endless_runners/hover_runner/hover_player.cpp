#include "games/endless_runners/hover_runner/hover_player.h"

#include "engine/draw/line.h"
#include "engine/physics/events.h"
#include "engine/physics/search3d.h"
#include "games/endless_runners/hover_runner/hover_runner.h"
#include "games/kit/name_has.h"
#include "games/kit/thumbs.h"

namespace endless_runners::hover_runner {

namespace {
const Quat ahead = turnAbout({0, 1, 0}, 90);  // its model looks along +z
constexpr float tiltFaster = 5;               // degrees a second for each unit of turnSpeed
constexpr float groundWithin = 5;

constexpr float endsSoon = 2, blinkTime = 0.4f;  // seconds of a power

constexpr float fallPart = 0.5f, fallSpin = 2;
constexpr float goneAfter = 0.2f;

// It blinks before it ends.
bool isSeen(float left) { return left > endsSoon || std::fmod(left, blinkTime) > blinkTime / 2; }
}  // namespace

void SkimvaultPlayerController::started() { RefreshChara(); }

void SkimvaultPlayerController::RefreshChara() {
    if (trail) destroy(trail);
    for (auto& beam : listLaserPoint) destroy(beam);
    listLaserPoint.clear();
    Object& character = RunnerCharacters::any->current()->object();
    Ref<Model> model = character.get<Model>();
    get<Model>()->mesh = get<MeshCollider3D>()->mesh = model->mesh;
    get<Model>()->material = model->material.copy();
    for (auto& mark : character.children()) {
        bool isTrail = nameHas(*mark, "Trail");
        Ref<Object> made = copy(isTrail ? trailTemplate : laserPointTemplate, Ref<Object>(object()));
        made->setLocalPosition(mark->localPosition());
        if (isTrail) {
            trail = made;
        } else {
            made->get<Line>()->points = {Vec3(0), Vec3(0, 0, game->laserLength)};
            listLaserPoint.push_back(made);
        }
    }
    SetLaserState(InLaserMode());
}

void SkimvaultPlayerController::frame() {
    if (!game->playing()) return;
    object().move({Speed() * frameTime(), 0, 0});
    if (!falling) steer();
    countDown();
    if (InLaserMode()) shoot();
    else if (!disableCheckGameOver && !falling && !overGround()) fall();
}

void SkimvaultPlayerController::steer() {
    const float lean = game->steerable() ? -halfHeld() : 0;
    if (lean != 0) {
        Vec3 place = object().position();
        place.z = std::clamp(place.z + lean * turnSpeed * frameTime(), -lastLane, lastLane);
        object().setPosition(place);
    }
    tilt = stepTowards(tilt, lean * turnAngle, turnSpeed * tiltFaster * frameTime());
    object().setTurn(turnAbout({1, 0, 0}, tilt) * ahead);
}

// ---- Laser and magnet

void SkimvaultPlayerController::IncreaseSpeed() {
    normalSpeed += speedIncreaseFactor;
    maxSpeed += speedIncreaseFactor;
}

void SkimvaultPlayerController::collect(SkimvaultItemType item) {
    if (item == SkimvaultItemType::LASER) laserTime = game->laserModeTime;
    if (item == SkimvaultItemType::MAGNET) magnetTime = game->magnetModeTime;
}

void SkimvaultPlayerController::countDown() {
    // Over a gap it lasts until there is ground again, or it would end the game.
    if (laserTime > blinkTime || overGround()) laserTime = std::max(laserTime - frameTime(), 0.0f);
    magnetTime = std::max(magnetTime - frameTime(), 0.0f);
    SetLaserState(isSeen(laserTime));
    magnetSign->setOn(isSeen(magnetTime));
}

void SkimvaultPlayerController::SetLaserState(bool active) {
    for (auto& beam : listLaserPoint) beam->setOn(active);
}

void SkimvaultPlayerController::shoot() {
    for (auto& beam : listLaserPoint)
        for (const CastHit3D& hit : castRayAll({beam->position(), {1, 0, 0}}, game->laserLength))
            if (hit.object().tag == "Respawn") {
                game->destroyObstacle(hit.object());
                break;
            }
}

// ---- Ends

bool SkimvaultPlayerController::overGround() const {
    Vec3 nose = object().position() + Vec3(get<Model>()->localBounds().size().z / 2, 0, 0);
    return bool(castRay({nose, {0, -1, 0}}, groundWithin, {.triggers = false}));
}

Routine SkimvaultPlayerController::fall() {
    falling = true;
    co_await nextFrame();
    float speed = Speed();
    Die(-1);
    while (object().position().y > game->lake->position().y) {
        object().move(Vec3(1, -1, 0) * speed * fallPart * frameTime());
        object().rotate({speed * fallSpin * frameTime(), 0, 0});
        co_await nextFrame();
    }
    game->splash(object().position());
    object().setOn(false);
}

void SkimvaultPlayerController::overlapEnter(const Overlap& hit) {
    if (!game->playing() || hit.other.tag != "Respawn") return;
    game->explode(object().position(), true);
    cameraController->Shake();
    Die(goneAfter);
}

void SkimvaultPlayerController::Die(float disappearAfter) {
    PlayerDied();
    SetLaserState(false);
    if (disappearAfter >= 0) after(disappearAfter, [this] { object().setOn(false); });
}

// ---- The camera

bool SkimvaultCameraController::follows() {
    if (!game->playing()) return false;
    if (!isFollow) {
        originalDistance = place - playerTransform->position();
        isFollow = -originalDistance.x > game->distanceCamtoPlayer;
    }
    return isFollow;
}

}  // namespace endless_runners::hover_runner
