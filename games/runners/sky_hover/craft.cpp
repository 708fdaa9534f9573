/*
 * Flies the craft and aims the camera at it. The state decides what a frame does: it sways in
 * Prepare, flashes, speeds up, steers and advances in Living, and does nothing in Die. A hit on
 * something tagged Finish only calls GameOver(); the state changes in PlayerDie(). The camera
 * reads the state through the static Instance, and follows the turn that lean() gave the craft.
 */
#include "games/runners/sky_hover/craft.h"

#include "engine/physics/collider3d.h"
#include "engine/physics/events.h"
#include "games/kit/thumbs.h"
#include "games/runners/sky_hover/sky_hover.h"

namespace runners::sky_hover {

namespace {
constexpr float levelTime = 0.5f;  // seconds
constexpr float flashes = 2.5f;    // a second, and no more than three
constexpr float faintest = 0.35f;
constexpr float burstTime = 1.5f;
constexpr float noseUp = 12;                     // degrees: the child sees its back
constexpr float windTurns = 1.6f, windLean = 7;  // while it waits
constexpr Vec3 lookedAt{0, 6, 0};                // from the craft, which so flies below the middle
}  // namespace

void SkyHoverPlayerController::PlayerPrepare() {
    playerState = SkyHoverPlayerState::Prepare;
    const Ref<SkyHoverCharacterInfo> character =
        RunnerCharacters::any->current()->get<SkyHoverCharacterInfo>();
    const Ref<Model> looks = character->get<Model>();
    get<Model>()->mesh = looks->mesh;
    // A copy of its own, because flash() writes the alpha and would otherwise fade the character's
    // material too.
    get<Model>()->material = looks->material.copy();
    lefTrail->setLocalPosition(character->leftTrail->localPosition());
    rightTrail->setLocalPosition(character->rightTrail->localPosition());
    MovingSpeed = minForwardSpeed;
    show(true, false);
}

void SkyHoverPlayerController::show(bool craft, bool trails) {
    get<Model>()->setOn(craft);
    lefTrail->setOn(trails);
    rightTrail->setOn(trails);
}

void SkyHoverPlayerController::PlayerLiving() {
    playerState = SkyHoverPlayerState::Living;
    show(true, true);
    flashingLeft = flashingTime;
}

void SkyHoverPlayerController::PlayerDie() {
    playerState = SkyHoverPlayerState::Die;
    RunnerSounds::any->PlaySound(RunnerSounds::any->gameOver);
    Ref<Object> burst = copy(playerExplodeTemplate, object().position());
    // The burst may be gone before its time is up, hence the test.
    game->after(burstTime, [burst] {
        if (burst) destroy(burst);
    });
    show(false, false);
}

void SkyHoverPlayerController::frame() {
    if (playerState == SkyHoverPlayerState::Prepare) lean(std::sin(gameTime() * windTurns) * windLean);
    if (playerState != SkyHoverPlayerState::Living) return;
    flash();
    speedUp();
    steer();
    object().move({0, 0, MovingSpeed * frameTime()});
}

void SkyHoverPlayerController::speedUp() {
    const int steps = skyHover().score / distanceToIncreaseForwardSpeed;
    // Only steps not yet paid for count. With 300 points a step, a score of 650 makes 2 steps; if
    // 1 was taken before, the speed rises once by 5. From 85 to the limit of 200 takes 23 steps,
    // or 6900 points.
    const int due = steps - std::exchange(speedSteps, steps);
    MovingSpeed = std::min(MovingSpeed + float(due) * forwardSpeedIncreaseAmount, maxForwardSpeed);
}

void SkyHoverPlayerController::steer() {
    if (const float side = game->steerable() ? halfHeld() : 0; side != 0) {
        Vec3 place = object().position();
        place.x = std::clamp(place.x + side * movingLeftAndRightSpeed * frameTime(), limitLeft, limitRight);
        object().setPosition(place);
        // Moving towards +x rolls it by a negative angle. At 25 degrees a second the full 20 take
        // 0.8 seconds.
        roll = stepTowards(roll, -side * limitZAngle, turingSpeed * frameTime());
        rollAtRelease = roll;
        sinceRelease = 0;
    } else {
        sinceRelease += frameTime();
        // Levels out from the roll at release, not from the current one, so it takes the same time
        // from any angle: 20 degrees are down to 10 after 0.25 seconds.
        roll = mix(rollAtRelease, 0, sinceRelease / levelTime);
    }
    lean(roll);
}

void SkyHoverPlayerController::lean(float roll) {
    // The right factor acts first: the nose goes up, then the raised craft rolls about the world's
    // z axis, its line of flight.
    object().setTurn(turnAbout({0, 0, 1}, roll) * turnAbout({1, 0, 0}, -noseUp));
}

void SkyHoverPlayerController::flash() {
    flashingLeft = std::max(flashingLeft - frameTime(), 0.0f);
    get<MeshCollider3D>()->setOn(flashingLeft == 0);
    // Starts at 0, so the craft begins opaque. After 0.2 seconds the cosine is -1, the wave 1 and
    // the alpha 0.35; after 0.4 it is opaque again.
    const float wave = (1 - std::cos((flashingTime - flashingLeft) * flashes * 2 * pi)) / 2;
    get<Model>()->material->color.a = flashingLeft == 0 ? 1 : mix(1, faintest, wave);
}

void SkyHoverPlayerController::overlapEnter(const Overlap& hit) {
    if (playerState == SkyHoverPlayerState::Living && hit.other.tag == "Finish") game->GameOver();
}

// ---- The camera

bool SkyHoverCameraController::follows() {
    return SkyHoverPlayerController::Instance->PlayerState() == SkyHoverPlayerState::Living;
}

void SkyHoverCameraController::lateFrame() {
    RunnerCamera::lateFrame();
    if (!follows()) return;
    const Quat& turn = playerTransform->turn();
    // Both the point above the craft and the up vector are turned with it, which makes the horizon
    // tilt. This comes after the base class's step, so that it settles the aim.
    object().lookAt(playerTransform->position() + turn * lookedAt, turn * Vec3(0, 1, 0));
}

}  // namespace runners::sky_hover
