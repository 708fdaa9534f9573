/*
 * Moves the player tile by tile in a loop: a routine carries out one move and raises a flag, the
 * next frame sees the flag and lands, and landing starts the next move. A tap only changes the
 * heading for the move to come. Landing looks for ground, traps and obstacles by rays and either
 * goes on or ends the run by not moving again. A star switches taps off and lets the player steer
 * itself until it stands on safe ground.
 */
#include "games/runners/ground_pack/player.h"

#include "core/tools/input_tool.h"
#include "engine/base/random.h"
#include "engine/draw/animator.h"
#include "engine/physics/body3d.h"
#include "engine/physics/events.h"
#include "games/kit/name_has.h"
#include "games/runners/ground_pack/ground_pack.h"

namespace runners::ground_pack {

namespace {
constexpr Vec3 forward{0, 0, 1}, right{1, 0, 0}, up{0, 1, 0};
constexpr float reach = 0.6f, safeReach = 1;  // down to the ground
constexpr float sight = 1.2f, pushed = 1;     // of obstacles
constexpr float withinTile = 0.25f;           // below its middle
constexpr float pushForce = 250, pushTorque = 150;
constexpr float squashFrom = 0.25f, squashTime = 0.05f;  // only slower moves end with one
constexpr Vec3 squashed{1.1f, 0.9f, 1.1f};
constexpr float half = 0.4f;    // of a cube that tips over
constexpr float shrunk = 0.1f;  // when it is lost
constexpr float milk = -0.2f, deepest = -20;
constexpr float lastSeconds = 3;  // of invincibility, at the usual pace
constexpr float effectTime = 2;

void show(const Ref<Object>& effect, Vec3 place) { destroyAfter(copy(effect, place), effectTime); }
}  // namespace

void ER_PlayerController::created() {
    Instance = *this;
    if (randomChance(0.5f)) switchHeading();
}

void ER_PlayerController::RefreshCharacter() {
    for (auto& before : playerMesh->children()) destroy(before);
    const Ref<ER_Character> chosen = RunnerCharacters::any->current()->get<ER_Character>();
    copy(Ref<Object>(chosen->object()), playerMesh);
    isRollAnimationType = chosen->animationType == ER_AnimationType::ROLL;
    // A rolling cube starts upright, while a hopper has to face its way.
    theChild->setLocalTurn(isRollAnimationType ? Quat(1, 0, 0, 0) : turnAlong(movingDirection));
}

// ---- Taps

void ER_PlayerController::frame() {
    if (!gameManager->steerable()) return;
    if (!startRun) {
        // The first steerable frame only sets off, so a tap in that frame does not switch the way.
        setOff();
    } else if (InputTool::TapDown() && !touchDisable) {
        gameManager->DifficultyConfig();
        switchHeading();
    }
    // The flag is cleared before landing, because landing may start a new move that raises it
    // again.
    if (std::exchange(endMovingAndRoll, false)) land();
}

void ER_PlayerController::setOff() {
    startRun = true;
    if (auto ground = groundBelow(reach)) gameManager->ground->HighLightObject(ground->object());
    PlayerStarted();
    move();
}

// ---- Moves

void ER_PlayerController::move() {
    if (isRollAnimationType) roll(movingDirection);
    else hop(movingDirection);
}

Routine ER_PlayerController::roll(Vec3 heading) {
    // The heading was passed by value, so a tap during the move cannot bend it. The axis lies
    // across it, level with the ground.
    const Vec3 from = object().position(), axis = glm::cross(up, heading);
    const Quat before = theChild->turn();
    for (float part = 0; part < 1;) {
        // Held at 1, so the last step ends exactly one tile on and errors do not add up over the
        // run.
        part = std::min(part + frameTime() / movingTime, 1.0f);
        const float angle = radians(90 * part);
        theChild->setTurn(glm::normalize(turnAbout(axis, 90 * part) * before));
        // The middle rises as the cube stands on its edge: nothing at 0 and 90 degrees, and at 45
        // degrees 0.4 * (1.414 - 1), about 0.17.
        theChild->setLocalPosition(up * half * (std::sin(angle) + std::cos(angle) - 1));  // on its edge
        object().setPosition(from + heading * part);
        co_await nextFrame();
    }
    // At the usual 0.25 there is no squash; at 0.3 it adds two times 0.05 seconds to the move.
    if (movingTime > squashFrom) {
        co_await scaleTo(object(), squashed, squashTime);
        co_await scaleTo(object(), 1, squashTime);
    }
    endMovingAndRoll = true;
}

Routine ER_PlayerController::hop(Vec3 heading) {
    const Vec3 from = object().position();
    theChild->setLocalTurn(turnAlong(heading));
    const Ref<ClipPlayer> clips = playerMesh->get<ClipPlayer>();
    clips->play(jump);
    const float time = isInInvincibleMode ? movingTime : clips->length();
    // The clip is fitted to the move: one of 0.3 seconds plays at double speed when the move takes
    // 0.15.
    clips->speed = clips->length() / time;
    for (float part = 0; part < 1 && gameManager->playing();) {
        part = std::min(part + frameTime() / time, 1.0f);
        object().setPosition(from + heading * part);
        co_await nextFrame();
    }
    endMovingAndRoll = true;
}

// ---- Landings

std::optional<CastHit3D> ER_PlayerController::groundBelow(float length) const {
    return solidAt(object().position(), -up, length);
}

std::optional<CastHit3D> ER_PlayerController::obstacleAhead(float length) const {
    auto hit = solidAt(object().position(), movingDirection, length);
    return hit && nameHas(hit->object(), "Obstacle") ? hit : std::nullopt;
}

void ER_PlayerController::land() {
    playSound("jump");
    // Counted before the ground is looked for, so the move that ends in a hole still scores.
    groundPack().score++;
    const auto ground = groundBelow(reach);
    if (!ground) return fall();
    const Object& tile = ground->object();
    const bool burns = nameHas(tile, "FireTrap") || nameHas(tile, "IceTrap");
    if (burns && !isInInvincibleMode) return sufferTrap(tile);
    gameManager->ground->HighLightObject(ground->object());
    // An invincible player picks its way by the edges and pushes obstacles away; otherwise an
    // obstacle within 1.2 turns it.
    if (isInInvincibleMode) steerBeside(tile);
    else if (obstacleAhead(sight)) switchHeading();
    move();
}

void ER_PlayerController::fall() {
    // No move follows, so the flag stays down and nothing lands again.
    Die();
    playSound("sad_whistle");
    object().setLocalScale(object().localScale() - shrunk);
    sink();
}

Routine ER_PlayerController::sink() {
    // Makes the splash come once, in the first frame below the milk's surface, though the sinking
    // goes on to -20.
    bool dry = true;
    while (object().position().y > deepest) {
        object().move(-up * fallingSpeed * frameTime());
        if (dry && object().position().y < milk) {
            dry = false;
            show(splash, object().position());
        }
        co_await nextFrame();
    }
}

void ER_PlayerController::sufferTrap(const Object& trap) {
    Die();
    playSound("hit");
    object().setLocalScale(object().localScale() - shrunk);
    if (trap.get<ER_TrapController>()->trapType == ER_TrapType::ICE_TRAP) {
        copy(freezeCube, object().position());
        return;
    }
    show(fireParticle, object().position());
    for (auto& part : playerMesh->getAllBelow<Model>()) part->own().color = burnColor;
}

// ---- Invincible

void ER_PlayerController::overlapEnter(const Overlap& hit) {
    if (!gameManager->playing()) return;
    const Vec3 place = hit.other.position();
    if (nameHas(hit.other, "ThornHit")) {
        if (isInInvincibleMode) return;
        playSound("hit");
        playerMesh->get<ClipPlayer>()->play(die);
        Die();
    } else if (nameHas(hit.other, "ReplaceItem")) {
        playSound("point");
        show(hitReplaceItemParticle, place);
        gameManager->ground->HandleHitReplaceItem();
    } else if (nameHas(hit.other, "InvisibleItem")) {
        playSound("levelup");
        show(hitInvisibleItemParticle, place);
        // Taps are off only during a star, so a second one shows its effect but neither prolongs
        // the first nor takes the quick pace for the usual one.
        if (touchDisable) return;
        touchDisable = isInInvincibleMode = true;
        // Read before the pace is changed, since it is what the player returns to.
        const float usual = isRollAnimationType ? movingTime : playerMesh->get<ClipPlayer>()->length();
        movingTime = limitedMovingTime;
        beInvincible(usual);
    }
}

Routine ER_PlayerController::beInvincible(float usualTime) {
    aura->setOn(true);
    uIManager->ShowInvicibleTimeImg();
    const float total = invincibleTime + lastSeconds;
    for (float time = 0; time < total;) {
        gameManager->ground->HandleHitReplaceItem();
        time += frameTime();
        // With 5 seconds of invincibleTime the whole lasts 8, and the last 3 run at the usual pace
        // to give warning. Halfway, at 4 seconds, the image shows 0.5.
        if (time >= invincibleTime) movingTime = usualTime;
        uIManager->SetAmount(1 - time / total);
        co_await nextFrame();
    }
    uIManager->HideInvicibleTimeImg();
    // The time is up, but protection stays until the tile below is no trap and has ground on both
    // ways. A tile that fails is followed by a wait of a second; with no ground below, the next
    // frame looks again.
    while (true) {
        const auto ground = groundBelow(safeReach);
        if (ground && safeBeside(ground->object())) break;
        co_await (ground ? seconds(1) : nextFrame());
    }
    aura->setOn(false);
    touchDisable = isInInvincibleMode = false;
}

namespace {
bool groundBeside(const Object& tile, Vec3 heading) {
    // Starts a quarter below the tile's middle, so that the ray meets the side of a neighbour
    // rather than what stands on it.
    return solidAt(tile.position() - up * withinTile, heading, 1).has_value();
}
}  // namespace

bool ER_PlayerController::safeBeside(const Object& tile) const {
    return !nameHas(tile, "Trap") && groundBeside(tile, forward) && groundBeside(tile, right);
}

// Away from the edge, and through whatever stands in the way.
void ER_PlayerController::steerBeside(const Object& tile) {
    // With ground on both sides the heading stays; with none on either, it becomes right.
    if (!groundBeside(tile, forward)) movingDirection = right;
    else if (!groundBeside(tile, right)) movingDirection = forward;
    const auto obstacle = obstacleAhead(pushed);
    if (!obstacle) return;
    const Ref<Body3D> body = obstacle->object().get<Body3D>();
    // The body has to be dynamic before the push, or the force would not move it.
    body->type = BodyType::dynamic;
    body->addForce((movingDirection + up) * pushForce);
    body->addTorque(movingDirection * pushTorque);
}

}  // namespace runners::ground_pack
