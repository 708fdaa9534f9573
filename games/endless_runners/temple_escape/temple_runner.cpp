/*
 * Moves the runner, lets the camera follow and collects coins. Each frame the runner falls or
 * jumps through its CharacterMover and is then pushed along movingDirection, while contacts
 * reported by the mover go to touch(), which sets speed, jump force, the fall limit and the corner
 * state. Whatever ends the run goes through GameOver(), which sets isDead, and after that the
 * other handlers do nothing. The camera's Stop flag links the two: until it is cleared, taps don't
 * jump.
 */
#include "games/endless_runners/temple_escape/temple_runner.h"

#include "engine/base/random.h"
#include "engine/device/input.h"
#include "engine/physics/search3d.h"
#include "games/endless_runners/temple_escape/temple_escape.h"
#include "games/endless_runners/temple_escape/temple_traps.h"
#include "games/kit/holds.h"
#include "games/kit/name_has.h"

namespace endless_runners::temple_escape {

namespace {
// Compared with the tag when the runner bumps into a thing, but with the name when it overlaps
// one. A new deadly thing needs its entry in the property that matches the way it is met.
const std::vector<std::string> listDeadTag{"ThornTrap",  "Saw",        "IceTrap",    "FireTrap",  "Bullet",
                                           "Obstacle_0", "Obstacle_1", "Obstacle_2", "Obstacle_3"};
constexpr float lowestGround = 20;  // below the runner
constexpr float belowTop = 0.2f;    // of a tile
constexpr float turnTime = 0.15f, flipTime = 0.5f;

constexpr float pushSpeed = 9, pushHeight = 0.7f, pushSpin = 400;  // degrees a second
constexpr float flightTime = 2;
constexpr float squashTime = 0.3f, squashed = 0.1f;
const Color soot = Color::hex(0x4A3B38), frost = Color::hex(0xBFEFFF);

// Swaps x and z, so forward (0, 0, 1) gives (1, 0, 0) and right gives (0, 0, 1). This is square to
// the way only for directions along an axis.
Vec3 across(Vec3 way) { return Vec3(way.z, 0, way.x); }
TempleEscapeManager& sounds() { return *TempleEscapeManager::Instance; }
}  // namespace

// Puts a copy of the chosen character under this object and keeps its Figure, which the poses,
// colours and flips need. factor has to be set before yCheckPos, which holds the first limit for
// hasFallen() until touch() replaces it.
void TES_PlayerController::started() {
    Ref<Object> look = copy(Ref<Object>(RunnerCharacters::any->current()->object()), Ref<Object>(object()));
    look->setLocalPosition(Vec3(0));
    look->setLocalTurn(Quat(1, 0, 0, 0));
    figure = look->get<Figure>();
    movingSpeed = maxMovingSpeed;
    jumpForce = maxJumpForce;
    factor = gameManager->groundSize.y - belowTop;
    yCheckPos = gameManager->firstGround->position().y + factor;
    get<CharacterMover>()->met.add(*this, [this](const Contact& contact) { touch(contact.other); });
}

void TES_PlayerController::frame() {
    if (isDead || !gameManager->playing()) return;
    run();
    // run() may just have ended the game, so isDead is asked again; otherwise one death could call
    // GameOver() twice.
    if (!isDead && !get<CharacterMover>()->onGround() && hasFallen()) {
        GameOver();
        sounds().PlaySound(sounds().fallen);
        fly(normalized(movingDirection + Vec3(0, -3, 0)) * 2.0f * maxMovingSpeed, 0, 0);
    }
}

void TES_PlayerController::run() {
    const bool press = gameManager->steerable() && input.pointer.down;
    // Worked out before turn() clears touchDisable, so a tap that turns on a corner does not also
    // jump in the same frame.
    const bool jumps = press && !touchDisable && !cameraController->Stop;
    if (touchDisable) {
        if (ranOffCorner()) {
            GameOver();
            sounds().PlaySound(sounds().fallen);
            fly((movingDirection - Vec3(0, 1, 0)) * 1.5f * maxMovingSpeed, 0, 0);
            return;
        }
        if (press) turn();
    }
    CharacterMover& mover = *get<CharacterMover>();
    if (mover.onGround()) {
        figure->setPose(Figure::Pose::run);
        jumpCount = 0;
        // Starts over from one frame's pull, about -0.23 at 60 frames a second, instead of adding
        // up while it stands. Stepping off an edge thus begins with a slow fall.
        verticalVelocity = -gravity * frameTime();
        if (jumps) jump();
    } else if (jumps && jumpCount < 2) {
        // Stepping off an edge leaves jumpCount at 0, so two jumps are still to be had in the air.
        jump();
    } else {
        verticalVelocity -= gravity * frameTime();
    }
    mover.move({0, verticalVelocity * frameTime(), 0});
    // touch() may have ended the run since frame() checked, and then only fly() should move the
    // object.
    if (!isDead) object().move(movingDirection * movingSpeed * frameTime());
}

void TES_PlayerController::jump() {
    jumpCount++;
    // Replaces the speed rather than adding to it, so a second jump rises as far from where it
    // starts as the first. With gravity 14, a force of 10 lifts about 100 / 28 = 3.6 units, and
    // the 2 left after a sticky tile only 0.14.
    verticalVelocity = jumpForce;
    figure->setPose(Figure::Pose::jump);
    sounds().PlaySound(jumpCount == 2 ? sounds().doubleJump : sounds().jump);
    if (jumpCount == 2) turnBy(figure->object(), {360, 0, 0}, flipTime).ease(Ease::OutQuad);
}

// ---- What it steps on

void TES_PlayerController::touch(Object& thing) {
    // Sorts what the mover met by name first, then by tag. Anything that is no new corner, sticky
    // tile or deadly thing counts as plain ground and gives back full speed and jump force.
    if (isDead) return;
    // Only the first contact with a corner arms the turn. Later contacts with the same one fall
    // through to the last branch, or the corner would be armed again right after the turn.
    if (nameHas(thing, "LastGround") && currentLastGround.get() != &thing) {
        currentLastGround = thing;
        touchDisable = true;
    } else if (nameHas(thing, "SpeedDownTrap")) {
        if (movingSpeed != minMovingSpeed) sounds().PlaySound(sounds().slowed);
        movingSpeed = minMovingSpeed;
        jumpForce = minJumpForce;
    } else if (holds(listDeadTag, thing.tag)) {
        harm(thing);
    } else {
        movingSpeed = maxMovingSpeed;
        jumpForce = maxJumpForce;
        // Stairs lead down, so their limit lies stairHeight lower, and running down them doesn't
        // pass for a fall.
        yCheckPos = thing.position().y + factor - (nameHas(thing, "Stair") ? stairHeight : 0);
    }
}

// True once the runner is half a corner tile past its centre, measured along the way it runs: on a
// tile 3 long, from 1.5 on. Needs currentLastGround, which touch() sets along with touchDisable.
bool TES_PlayerController::ranOffCorner() const {
    Vec3 beyond = object().position() - currentLastGround->position();
    return dot(beyond, movingDirection) >= dot(gameManager->lastGroundSize, movingDirection) / 2;
}

void TES_PlayerController::turn() {
    gameManager->runner().score++;
    sounds().PlaySound(sounds().turn);
    currentLastGround->get<TES_LastGroundController>()->Change();
    touchDisable = false;
    // The axis and the target come from the old direction, so both are taken before
    // movingDirection changes. A runner heading along +z who turns at z = 10.6 on a corner at z =
    // 10 slides back to 10 while already running along +x.
    Axis axis = movingDirection == forward ? Axis::z : Axis::x;
    toMiddle =
        moveTo(object(), axis, dot(currentLastGround->position(), movingDirection), smoothFixedPosTime);
    movingDirection = movingDirection == forward ? right : forward;
    turnTo(object(), Axis::y, movingDirection == right ? 90 : 0, turnTime);
}

// Being low is not enough: there must also be no ground within lowestGround below. The ray starts
// 0.1 above the feet, so that a tile right at their height is still hit.
bool TES_PlayerController::hasFallen() const {
    return object().position().y <= yCheckPos &&
           !castRay({object().position() + Vec3(0, 0.1f, 0), {0, -1, 0}}, lowestGround, {.triggers = false});
}

// ---- Ends

void TES_PlayerController::GameOver() {
    isDead = true;
    // The slide to the middle of the way and the mover would both work against fly(), which moves
    // the object by itself.
    toMiddle.end();
    get<CharacterMover>()->setOn(false);
    gameManager->GameOver();
}

void TES_PlayerController::harm(Object& thing) {
    // The thorns sit on the trap's first child, which must carry the controller. The runner then
    // goes on to the last branch below and falls like after any other hit.
    if (nameHas(thing, "ThornTrap")) thing.child(0).get<TES_ThornTrapController>()->GoUp();
    Ref<Object> effect;
    if (nameHas(thing, "FireTrap")) {
        figure->setColor(soot);
        effect = copy(firedParticle, object().position());
    } else if (nameHas(thing, "IceTrap")) {
        figure->setColor(frost);
        figure->setPace(0);
        effect = copy(freezingParticle, object().position());
    } else {
        figure->setPose(Figure::Pose::fall);
    }
    GameOver();
    // Thrown sideways and up: running along +z the speed is about (7.4, 5.2, 0), which gravity
    // then bends down.
    fly(normalized(across(movingDirection) + Vec3(0, pushHeight, 0)) * pushSpeed, gravity, pushSpin);
}

// Carries the dead runner for flightTime and then switches the object off. It goes on over many
// frames while its callers return at once, so its values are passed by copy. The spin turns only
// the figure, not the object that moves.
Routine TES_PlayerController::fly(Vec3 speed, float pull, float spin) {
    for (float time = 0; time < flightTime; time += frameTime()) {
        object().move(speed * frameTime());
        speed.y -= pull * frameTime();
        figure->object().rotate({0, 0, spin * frameTime()});
        co_await nextFrame();
    }
    object().setOn(false);
}

// Meets things by overlap instead of contact, so the name is compared here. The fireball doesn't
// throw the runner.
void TES_PlayerController::overlapEnter(const Overlap& hit) {
    if (isDead || !gameManager->playing()) return;
    if (holds(listDeadTag, hit.other.name)) {
        harm(hit.other);
    } else if (nameHas(hit.other, "FireBall")) {
        GameOver();
        figure->setPace(0);
        figure->setColor(soot);
        turnTo(figure->object(), Axis::x, 90, squashTime);
        // After the quarter turn about x the figure's own z stands upright, so shrinking z to a
        // tenth presses it flat on the ground.
        scaleTo(figure->object(), {1, 1, squashed}, squashTime);
    }
}

// ---- The camera

void TES_CameraController::started() {
    // The base goes first, since place is read below. Both stored values are what lateFrame()
    // measures from.
    RunnerCamera::started();
    mist = rockMaterial->fade;
    firstHeight = place.y;
}

bool TES_CameraController::follows() {
    const auto& runner = *playerTransform->get<TES_PlayerController>();
    if (Stop && runner.gameManager->playing()) {
        Vec3 seen = mainCamera()->toPart(playerTransform->position());
        // Waits until the runner is at x 0.5 or more and y 0.65 or less of the view: (0.4, 0.6)
        // still waits, (0.5, 0.6) lets go.
        Stop = seen.y > 0.65f || seen.x < 0.5f;
        // Taken anew each frame while waiting, so the camera starts to follow from where it
        // stands, without a jerk.
        originalDistance = place - playerTransform->position();
    }
    return !Stop && !runner.isDead;
}

// Only ever onward, and down the stairs.
Vec3 TES_CameraController::goal() const {
    // With place (4, 10, 7) and a base goal of (3, 12, 8) the result is (4, 10, 8), so a jump
    // never lifts the camera.
    Vec3 goal = RunnerCamera::goal();
    return {std::max(goal.x, place.x), std::min(goal.y, place.y), std::max(goal.z, place.z)};
}

void TES_CameraController::lateFrame() {
    RunnerCamera::lateFrame();
    // Counted from the first values rather than added up each frame, so it can't drift: a camera 3
    // units lower shifts both parts of the fade by -3.
    rockMaterial->fade = mist + Vec2(place.y - firstHeight);
}

// ---- Coins

void TES_CoinController::enabled() {
    RunnerCoin::enabled();
    // Drawn for each coin, so that neighbours don't spin in step.
    turnSpeed = randomFloat(240, 420);
}

void TES_CoinController::overlapEnter(const Overlap& hit) {
    if (hit.other.tag != "Player" || stop || !TES_GameManager::Instance->playing()) return;
    sounds().PlaySound(sounds().coin);
    temple().addCoins(1);
    GoUp(object().parent());
}

}  // namespace endless_runners::temple_escape
