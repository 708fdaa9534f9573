/*
 * Flies the player, and turns the world's view around the planet with it. The player itself moves
 * only up and down, while the frame that holds it rotates and so carries it along the path. Each
 * frame reads the finger, moves the player and then shows its state. Contacts set what lies below
 * or start die() and carry(), which run on over several frames. After a crash the player still
 * falls, but the rotation stops, and PlayerDied follows once the fall has had its time.
 */
#include "games/endless_runners/orbit_flap/orbit_player.h"

#include "core/tools/input_tool.h"
#include "engine/draw/camera.h"
#include "engine/physics/events.h"
#include "games/endless_runners/orbit_flap/orbit_flap.h"
#include "games/kit/name_has.h"

namespace endless_runners::orbit_flap {

namespace {
constexpr float ceilingMargin = 0.5f;
constexpr float overAfter = 2, tumbleTime = 0.35f;
constexpr float magnetTime = 10, magnetCaught = 0.5f;  // seconds, units
constexpr float orbitSpeed = -10;                      // degrees a second
constexpr float followedHeight = 0.45f;
constexpr float restBeats = 0.7f, flapBeats = 4;

OrbitFlapGameManager& game() { return *OrbitFlapGameManager::Instance; }
}  // namespace

void OrbitFlapWheel::frame() { object().rotate({0, 0, speed * frameTime()}); }

void OrbitFlapWings::frame() {
    // Kept between 0 and 1, one whole beat, so it stays precise in long games. A change of beats
    // alters the pace without a jump in the wings.
    time = wrapped(time + frameTime() * beats, 1);
    float angle = mix(lowest, highest, (1 + std::sin(time * 2 * pi)) / 2);
    left->setLocalAngles({0, 0, -angle});
    right->setLocalAngles({0, 0, angle});
}

// ---- Flying

void OrbitFlapPlayerController::started() { ground = object().localPosition().y; }

void OrbitFlapPlayerController::frame() {
    // holds() stands first so that it runs in every frame. Behind another condition it could be
    // skipped, and a finger already down would later count as a new press.
    const bool flaps = holds() && game().steerable() && !isDead;
    if (game().playing()) move(flaps);
    show(flaps);
}

bool OrbitFlapPlayerController::holds() {
    // Compares the last frame with this one, so the flap sounds once for each press and not in
    // every frame.
    const bool held = std::exchange(holding, InputTool::Tap());
    if (holding && !held && game().alive() && game().running()) {
        auto& sounds = *OrbitFlapSoundManager::Instance;
        sounds.PlaySound(sounds.flap);
    }
    return holding;
}

void OrbitFlapPlayerController::move(bool flaps) {
    float height = object().localPosition().y;
    const bool walks = game().isPlayerWalking,
               hovers = flaps && !walks && height >= maxFlyHeight - ceilingMargin;
    // Set anew in each frame and not added to, so the player rises evenly while held instead of
    // speeding up.
    if (flaps) speed = walks ? forceGround : force;
    // Within 0.5 of maxFlyHeight the player hovers, as gravity is left out too. After letting go,
    // it falls from a speed of 0.
    if (hovers) speed = 0;
    else speed -= gravityForce * frameTime();
    height += speed * frameTime();
    if (height <= ground) height = ground, speed = 0;
    object().setLocalPosition({0, height, 0});
}

void OrbitFlapPlayerController::show(bool flaps) {
    wings->beats = flaps ? flapBeats : restBeats;
    const bool stands = object().localPosition().y <= ground;
    if (!game().playing()) return;
    if (!isDead)
        figure->setPose(!stands ? Figure::Pose::jump : overWater ? Figure::Pose::run : Figure::Pose::walk);
    const bool splashes = overWater && !game().isPlayerWalking && !isDead;
    // The spray is started or stopped only when the state changes, not in each frame.
    if (std::exchange(sprays, splashes) == splashes) return;
    if (splashes) spray->play();
    else spray->stop();
}

// ---- What it meets

void OrbitFlapPlayerController::overlapEnter(const Overlap& hit) {
    // Comes before the test for isDead, so a magnet can still be collected during the fall.
    if (nameHas(hit.other, "Magnet")) carry(hit.other);
    if (isDead) return;
    if (nameHas(hit.other, "Crow") && game().playing()) {
        game().DestroyEnemys();
        die();
    } else if (nameHas(hit.other, "Water")) {
        overWater = true;
    } else if (nameHas(hit.other, "Grass")) {
        game().isPlayerWalking = true;
        PlayerWalking();
    }
}

void OrbitFlapPlayerController::overlapExit(const Overlap& hit) {
    if (nameHas(hit.other, "Water")) overWater = false;
    if (nameHas(hit.other, "Grass")) game().isPlayerWalking = false;
}

Routine OrbitFlapPlayerController::die() {
    // Set before anything else, so further crows are ignored and holding no longer lifts the
    // player.
    isDead = true;
    turnTo(*body, {0, 0, 180}, tumbleTime);
    game().isPlayerWalking = false;
    // One push only: flaps is false from now on, so gravity in move() slows it and brings it down.
    speed = force;  // a last leap
    figure->setPose(Figure::Pose::jump);
    auto& sounds = *OrbitFlapSoundManager::Instance;
    sounds.PlaySound(sounds.gameOver);
    co_await seconds(overAfter);
    PlayerDied();
}

// A magnet comes by itself, and then draws apples and coins for a while.
Routine OrbitFlapPlayerController::carry(Ref<Object> magnet) {
    while (magnet && distance(magnet->position(), object().position()) > magnetCaught) co_await nextFrame();
    // The magnet can be destroyed while it is awaited, for example when the game ends.
    if (!magnet) co_return;
    auto& sounds = *OrbitFlapSoundManager::Instance;
    sounds.PlaySound(sounds.collectItem);
    magnet->get<OrbitFlapMagnet>()->pickUp(object());
    // Magnets can overlap, and each call counts its own. If two are held, the end of the first
    // leaves 1 and the indicator stays off. Only the last one turns it on again.
    magnets++;
    indicator->setOn(false);
    co_await seconds(magnetTime);
    if (magnet) destroy(magnet);
    indicator->setOn(--magnets == 0);
}

// ---- Around the planet

void OrbitFlapTargetCameraController::frame() {
    // Stands still from the crash on, not just from the end of the game.
    if (!target || !game().alive()) return;
    object().rotate({0, 0, orbitSpeed * frameTime()});
    showSky();
}

void OrbitFlapTargetCameraController::showSky() const {
    if (skies.empty()) return;
    // Negated because the frame turns backwards, while places on the planet count clockwise. A
    // tour at 10 degrees a second passes all skies in 36 seconds.
    const Color low = colorAround(skies, -object().angles().z);
    mainCamera()->background = Background(low * low, low);  // fuller high up
}

void OrbitFlapCameraController::attach(Object& player) {
    playerTransform = player;
    // The offset is whatever lies between camera and player at this moment, so both must be in
    // place before the call.
    originalDistance = object().position() - player.position();
    ground = glm::length(player.position());
}

bool OrbitFlapCameraController::follows() { return playerTransform && game().playing(); }

// It rises less than the player, or what comes along near the ground would be out of sight.
Vec3 OrbitFlapCameraController::goal() const {
    // Heights are distances from the planet's middle at the origin. From a ground of 18, a player
    // at 20 moves the camera's height to 18.9 only.
    const float height = mix(ground, glm::length(playerTransform->position()), followedHeight);
    return playerTransform->up() * height + playerTransform->turn() * originalDistance;
}

}  // namespace endless_runners::orbit_flap
