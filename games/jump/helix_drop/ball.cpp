/*
 * Lets a ball bounce and fall through a tower of rings. Contacts decide whether it bounces,
 * smashes a ring, finishes or fails, while frame() notices when it has dropped below the current
 * ring. Both ways past a ring score, break it and raise currentPlayformId, which must match the
 * ring the ball is heading for. After a failure the body is held still until Revive() lifts it and
 * goes one ring back.
 */
#include "games/jump/helix_drop/ball.h"

#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "engine/draw/model.h"
#include "engine/physics/any_collider.h"
#include "engine/physics/body3d.h"
#include "engine/physics/events.h"
#include "games/kit/pops.h"

namespace jump::helix_drop {

namespace {
constexpr float bounceSpeed = 25;
constexpr float size = 1.816f;
constexpr Vec3 flattened{2.3f, 1.7f, 2.3f};
constexpr float reviveHeight = 20;
constexpr float markHeight = 1.5f, markTime = 5;
constexpr float cameraDistance = 50;
}  // namespace

void SpiraldropMc::start(int newLevel) {
    level = newLevel;
    object().setOn(true);
    isGameStarted = true;
}

void SpiraldropMc::frame() {
    // A bounce asked for by a contact is carried out here, once, as the exchange clears the
    // request.
    if (std::exchange(setUpvelocity, false)) get<Body3D>()->velocity = {0, bounceSpeed, 0};
    if (isActive) tower->turn(isGameStarted);
    if (!isActive || !isGameStarted) return;
    if (object().position().y < tower->platforms[size_t(currentPlayformId)]->object().position().y) pass();
    // Compares the old state with the new one, so the effect is started or stopped when it changes
    // and not in each frame.
    if (std::exchange(glows, isStrong()) != isStrong()) glows ? power->play() : power->stop();
}

void SpiraldropMc::pass() {
    playOnce(passAudio);
    Ring& ring = *tower->platforms[size_t(currentPlayformId)];
    // True if the piece touched last belongs to this ring, so the ball did not fall straight
    // through.
    const bool bounced = currentPlatform && currentPlatform->isBelow(ring.object());
    ring.breakApart();
    // At level 0, leaving a ring after a bounce scores 1. The next two rings passed without a
    // touch score 1 and 2, and a third would score 3.
    if (bounced) scoreInRow = level + 1;
    scored(scoreInRow);
    if (!bounced) scoreInRow += level + 1;
    // Forgotten, so that the next ring counts as untouched until the ball lands on it.
    currentPlatform = {};
    tower->showAround(++currentPlayformId);
}

// What it smashes breaks at once, and other blocks that it touches in the same moment count no more.
void SpiraldropMc::contactEnter(const Contact& contact) {
    if (!isActive || !contact.collider.on()) return;
    Object& piece = contact.other;
    if (piece.tag == "Finish") {
        isActive = false;
        return finished();
    }
    psSplash->play();
    const bool hurts = piece.tag == "Respawn";
    // Asked before the check for hurting pieces: a strong ball breaks those too, but the row falls
    // back to its lowest value before it is scored.
    if (isStrong()) {
        if (hurts) scoreInRow = level + 1;
        currentPlatform = piece;
        return ForceDestroy();
    }
    if (hurts) return Fail();
    // Must be compared before currentPlatform is overwritten by the new piece.
    const bool again = currentPlatform == &piece;
    currentPlatform = piece;
    scoreInRow = level + 1;
    leaveMark();
    // A second landing running on the same piece ends the run while scoreNow is 0.
    if (again && scoreNow == 0) return Fail();
    playOnce(pick(splashAudio));
    bounce();
}

void SpiraldropMc::bounce() {
    setUpvelocity = true;
    scaleTo(*looks, 1, 0.3f).from(Vec3(1.25f, 0.7f, 1.25f)).ease(Ease::OutBack).alone();
}

void SpiraldropMc::ForceDestroy() {
    psExtraSplash->play();
    scored(scoreInRow);
    scoreInRow = level + 1;
    Ring& ring = *tower->platforms[size_t(currentPlayformId)];
    // Gives the whole ring the ball's material before its parts come loose.
    for (auto& model : ring.object().getAllBelow<Model>()) model->material = mcMat;
    ring.breakApart();
    playOnce(pick(splashAudio));
    bounce();
    tower->showAround(++currentPlayformId);
}

void SpiraldropMc::leaveMark() {
    const Vec3 place = object().position();
    Ref<Object> mark = copy(pick(decal), currentPlatform);
    mark->setPosition({place.x, currentPlatform->position().y + markHeight, place.z});
    mark->rotate({0, 0, float(randomInt(-180, 180))});
    shrinkAway(*mark, 0.5f).delay(markTime).thenDestroy();
}

void SpiraldropMc::Fail() {
    scoreInRow = 0;
    isActive = false;
    hold(true);
    // Done here because frame() returns before its own check once isActive is false.
    power->stop();
    glows = false;
    playOnce(deathAudio);
    object().setLocalScale(flattened);
    failed();
}

void SpiraldropMc::Revive() {
    object().setLocalScale(size);
    isActive = true;
    hold(false);
    object().move({0, reviveHeight, 0});
    // Lifted by the same 20 units as the ball, since lateFrame() would leave the camera below.
    mainCamera()->object().move({0, reviveHeight, 0});  // which follows it only downwards
    // A ball that failed at ring 4 goes on from ring 3. At ring 0 the tower is given -1, and the
    // index is then raised to 0 before it is used for the platforms again.
    tower->Revive(--currentPlayformId);
    currentPlayformId = std::max(currentPlayformId, 0);
    tower->showAround(currentPlayformId);
}

void SpiraldropMc::hold(bool still) {
    get<Body3D>()->type = still ? BodyType::kinematic : BodyType::dynamic;
    get<Body3D>()->velocity = Vec3(0);
    // Drops a bounce still waiting, which would otherwise shoot the ball up after the hold.
    setUpvelocity = false;
}

void SpiraldropCamera::lateFrame() {
    // With Yoffset 10 and the camera at 50, a ball at 45 leaves it there, and one at 35 draws it
    // down to 45.
    const float lowest = std::min(mc->position().y, object().position().y - Yoffset);
    object().setPosition({0, lowest + Yoffset, -cameraDistance});
}

}  // namespace jump::helix_drop
