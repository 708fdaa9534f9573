#include "games/reaction/penguin_adventure/player.h"

#include "core/tools/input_tool.h"
#include "engine/base/smoothing.h"
#include "engine/physics/events.h"
#include "engine/physics/search.h"
#include "engine/world/step_clock.h"
#include "games/kit/name_has.h"
#include "games/reaction/penguin_adventure/gadgets.h"

namespace reaction::penguin_adventure {
namespace {
constexpr float groundReach = 0.2f;
constexpr float stuckAfter = 0.1f;  // seconds
constexpr float smokeEvery = 0.1f;  // seconds
constexpr float throwAngle = 30;
constexpr float deadGravity = 0.5f;
constexpr float boost = 1.45f;
constexpr float headroom = 0.9f;  // above its middle
constexpr int snowballsInPack = 10;
constexpr float flamesHeld = 100, flamesIdle = 25;  // a second
constexpr float jetHeld = 0.85f, jetIdle = 0.3f;    // volume
constexpr float jetHighest = 3.2f;                  // below the hearts

PA_GameManager& game() { return *PA_GameManager::instance; }
}  // namespace

void PA_PlayerController::created() {
    Magnet->setOn(false);
    JetPack->setOn(false);
    rig = get<Body>();
    gravityNormal = rig->gravity;
}

void PA_PlayerController::started() {
    if (PA_GlobalValue::isUsingJetpack) wearJetPack(true);
}

void PA_PlayerController::Play() {
    anim->trigger("Walk");
    play = true;
}

void PA_PlayerController::frame() {
    if (die) return;
    // A key may be let go behind a page, or while a canon holds the penguin.
    const bool up = InputTool::UpArrow(), down = InputTool::DownArrow();
    if (up != std::exchange(upHeld, up)) up ? Jump() : JumpOff();
    if (down != std::exchange(downHeld, down)) Slide(down);
    if (InputTool::RightArrowDown()) Attack();
    anim->set("Height", rig->velocity.y);
}

// ---- What it does

// Not while a canon holds it.
bool PA_PlayerController::acts() const { return !die && object().on() && game().playing(); }

void PA_PlayerController::push(Vec2 force) {
    rig->velocity = Vec2(0);
    rig->addForce(force);
}

void PA_PlayerController::Jump() {
    if (!acts()) return;
    isJumpHold = true;
    if (isUsingJetPack) {
        burn(flamesHeld, jetHeld);
        rig->gravity = gravityNormal;
    } else if (isGrounded) {
        PA_SoundManager::PlaySfx(soundJump);
        rig->gravity = gravityJump;
        push({0, jumpForce});
        copy(jumpFx, smokePoint->position());
    }
}

void PA_PlayerController::JumpOff() {
    isJumpHold = false;
    if (die) return;
    if (isUsingJetPack) burn(flamesIdle, jetIdle);
    else rig->gravity = gravityNormal;
}

void PA_PlayerController::Attack() {
    if (!acts() || isCannonFiring || game().bullets <= 0) return;
    game().bullets--;
    PA_SoundManager::PlaySfx(soundThrow);
    anim->trigger("Thrown");
    const Ref<Object> thrown = copy(Bullet, throwPoint->position(), turnFromAngles({0, 0, throwAngle}));
    thrown->get<Body>()->addForce(flat(thrown->right()) * throwForce);
}

// Under a low branch it stays down until it has passed it.
void PA_PlayerController::Slide(bool slide) {
    if (die) return;
    wantsUp = !slide && sliding;
    if (!slide || sliding) return;
    sliding = true;
    anim->set("Slide", true);
    boxColl1->setOn(false);
    boxColl2->setOn(false);
    rig->gravity = gravitySlide;
    smoke = every(smokeEvery, [this] {
        if (isGrounded) copy(smokeFx, smokePoint->position());
    });
}

bool PA_PlayerController::hasHeadroom() const {
    const ColliderSearch solid{.layers = LayerGround, .triggers = false};
    const Vec2 middle = flat(object().position());
    const float half = headroom / 2;
    return collidersInBox(middle + Vec2(0, half), {0.55f, headroom}, 0, solid).empty();
}

void PA_PlayerController::standUp() {
    sliding = wantsUp = false;
    anim->set("Slide", false);
    boxColl1->setOn(true);
    boxColl2->setOn(true);
    smoke.cancel();
    if (!isJumpHold) rig->gravity = gravityNormal;
}

void PA_PlayerController::CannonFire() {
    isCannonFiring = true;
    anim->trigger("Walk");
}

void PA_PlayerController::Dead() {
    if (die) return;
    die = true;
    anim->trigger("Die");
    JetPack->setOn(false);
    cancelTimers();
    rig->velocity = Vec2(0);
    rig->gravity = deadGravity;
    for (const Ref<Collider>& part : {Ref<Collider>(get<Collider>()), boxColl1, boxColl2}) part->setOn(false);
}

void PA_PlayerController::wearJetPack(bool worn) {
    isUsingJetPack = worn;
    rig->velocity = Vec2(0);
    rig->gravity = gravityNormal;
    JetPack->setOn(worn);
    if (worn) burn(isJumpHold ? flamesHeld : flamesIdle, isJumpHold ? jetHeld : jetIdle);
}

void PA_PlayerController::burn(float flames, float volume) {
    JetPackFire->rate = flames;
    JetPack->get<SoundSource>()->volume = volume;
}

// ---- Its way

void PA_PlayerController::physicsStep() {
    if (die) return;
    if (play && !isCannonFiring) rig->velocity.x = speed / stepTime();
    if (isUsingJetPack && object().position().y > jetHighest)
        rig->velocity.y = std::min(rig->velocity.y, 0.0f);
    else if (isUsingJetPack && isJumpHold) rig->addForce({0, jetPackForce});

    const ColliderSearch solid{.layers = LayerGround, .triggers = false, .most = 1};
    isGrounded = !collidersInCircle(flat(checkGround->position()), groundReach, solid).empty();
    anim->set("isGround", isGrounded);
    if (isGrounded) isCannonFiring = false;
    if (wantsUp && hasHeadroom()) standUp();

    if (rig->velocity.y != 0 || isGrounded || isUsingJetPack) timeStuck = stuckAfter;
    else if ((timeStuck -= stepTime()) <= 0) game().GameOver();
}

// ---- What it meets

void PA_PlayerController::overlapEnter(const Overlap& overlap) {
    // Each of its colliders tells of a thing that the first one has already taken.
    if (!overlap.collider.on() || overlap.other.doomed() || !game().playing()) return;
    pickUp(overlap.other);
}

void PA_PlayerController::collect(Object& thing) {
    thing.get<CircleCollider>()->setOn(false);
    thing.get<Animator>()->trigger("Collected");
}

void PA_PlayerController::pickUp(Object& thing) {
    auto take = [&](const Sound& sound) {
        PA_SoundManager::PlaySfx(sound);
        destroy(Ref<Object>(thing));
    };
    if (nameHas(thing, "Fruit")) {
        PA_SoundManager::PlaySfx(soundEatFruit, 0.5f);
        game().addHearts(1);
        collect(thing);
    } else if (nameHas(thing, "Bullet")) {
        take(soundCollectBullet);
        game().bullets += snowballsInPack;
    } else if (nameHas(thing, "Magnet")) {
        take(soundCollectBullet);
        Magnet->setOn(true);
        magnetEnds.cancel();
        magnetEnds = after(magnetTimer, [this] { Magnet->setOn(false); });
    } else if (nameHas(thing, "Star")) {
        PA_SoundManager::PlaySfx(soundCollectBullet, 0.7f);
        game().stars++;
        game().earn(10);
        collect(thing);
    } else if (nameHas(thing, "Bridge")) {
        thing.get<PA_Bridge>()->Work();
    } else if (nameHas(thing, "JetPack")) {
        take(soundCollectBullet);
        wearJetPack(!isUsingJetPack);
    } else if (nameHas(thing, "SpeedBoost")) {
        take(soundCollectBullet);
        isBoost = !isBoost;
        speed = isBoost ? speed * boost : speed / boost;
    }
}

void PA_PlayerController::contactEnter(const Contact& contact) {
    if (nameHas(contact.other, "Monster") || nameHas(contact.other, "Fire")) game().GameOver();
}

// ---- Its view

void PA_CameraFollow::jumpTo(float x) {
    place.x = x;
    travel = Vec2(0);
}

void PA_CameraFollow::physicsStep() {
    const Vec2 seen = flat(player->position());
    const Vec2 goal{std::clamp(seen.x + offsetX, limitedLeft, std::max(limitedLeft, limitedRight)),
                    std::clamp(seen.y, limitedDown, limitedUp)};
    travel = (goal - place) * std::clamp(smooth, 0.0f, 1.0f);
    place += travel;
}

// Bodies move only with each step, and are shown between them; so is what the camera sees.
void PA_CameraFollow::lateFrame() { object().setPosition(place + travel * (sinceStep() / stepTime())); }

// ---- Stars and snowballs

void PA_Star::frame() {
    const Vec3 goal = penguin().object().position();
    object().setPosition(stepTowards(object().position(), goal, speed * frameTime()));
}

void PA_Magnet::overlapEnter(const Overlap& overlap) {
    if (!nameHas(overlap.other, "Star")) return;
    if (const Ref<PA_Star> star = overlap.other.get<PA_Star>()) star->setOn(true);
}

void PA_Bullet::contactEnter(const Contact& contact) {
    if (object().doomed()) return;
    const bool hit = nameHas(contact.other, "Monster");
    PA_SoundManager::PlaySfx(hit ? soundHit : soundMiss);
    copy(hit ? hitFx : missFx, hit ? contact.other.position() : object().position());
    if (hit) destroy(Ref<Object>(contact.other));
    destroy(Ref<Object>(object()));
}

}  // namespace reaction::penguin_adventure
