#include "games/road_runners/blocky_snake/snake.h"

#include "core/state/local_prefs.h"
#include "engine/draw/camera.h"
#include "engine/physics/search3d.h"
#include "games/road_runners/blocky_snake/blocky_snake.h"

namespace road_runners::blocky_snake {

namespace {
constexpr float rampTime = 2;
constexpr float holdTime = 0.1f;
constexpr float touchReach = 0.1f;
constexpr float longestStep = 0.4f;  // in one go, or a fast snake would be inside a crate before it feels it
constexpr float mostOfGap = 0.5f;

// The finger steers while it moves so fast, measured this far before the camera.
constexpr float fingerDepth = 10, fingerSpeed = 1;

const Color shellColor = Color::hex(0x8FE0FF, 0.44f);

constexpr float pushed = 0.5f, pushedOffWall = 0.8f, outerLane = 3;  // units
constexpr float shakeTime = 0.3f;
constexpr Vec3 shakeWidth{0.25f, 0, 0.1f};
constexpr float pulseTime = 0.05f;
constexpr float deathTime = 0.5f;
constexpr const char* BestDistance_PPK = "BEST_DISTANCE";

B_S_IngameManager& game() { return static_cast<B_S_IngameManager&>(*IngameManager::any); }
}  // namespace

void B_S_PlayerController::created() {
    B_S_CharacterInfor& skin = *chosenSkin();
    Ref<B_S_BodyPartController> head = get<B_S_BodyPartController>();
    Ref<B_S_BodyPartController> part = bodyPartTemplate->get<B_S_BodyPartController>();
    copy(skin.head, head->look)->setLocalPosition(Vec3(0));
    copy(skin.body, part->look)->setLocalPosition(Vec3(0));
    showAsShield(skin.head, head->shield, shellColor);
    showAsShield(skin.body, part->shield, shellColor);
    bodyParts = Pool(bodyPartTemplate);
    listActiveBodyPartControl = {head};
    for (int i = 1; i < originalBodySize; i++) AddBodyPart();
}

void B_S_PlayerController::live() {
    if (!alive && game().IsRevived) {
        get<B_S_BodyPartController>()->look->setOn(true);
        textMesh->object().setOn(true);
        for (int i = 1; i < originalBodySize; i++) AddBodyPart();
        EnableAllShields();
    }
    alive = true;
}

void B_S_PlayerController::AddBodyPart() {
    const Object& last = listActiveBodyPartControl.back()->object();
    listActiveBodyPartControl.push_back(
        bodyParts.take(last.position(), last.turn())->get<B_S_BodyPartController>());
}

// ---- One frame

void B_S_PlayerController::move() {
    if (!alive) return;
    running += frameTime();
    currentMovingSpeed = running < rampTime
                             ? mix(0, minMovingSpeed, running / rampTime)
                             : grown(minMovingSpeed, maxMovingSpeed, scoreToIncreaseMovingSpeed,
                                     movingSpeedIncreaseAmount, game().CurrentScore);
    steer();  // also while a crate holds it
    if ((hold -= frameTime()) > 0) return;

    float way = currentMovingSpeed * frameTime();
    while (way > 0) {
        if (Ref<Object> thing = ahead(size / 2)) return meet(*thing);
        const float step = std::min(way, longestStep);
        object().move(object().forward() * step);
        way -= step;
    }
    followHead();
    if (!ahead(size * 2)) game().cameraControl->FollowPlayer(object().position());
}

void B_S_PlayerController::followHead() {
    for (size_t i = 1; i < listActiveBodyPartControl.size(); i++) {
        const Object& before = listActiveBodyPartControl[i - 1]->object();
        Object& part = listActiveBodyPartControl[i]->object();
        const float gap = glm::distance(part.position(), before.position());
        const float t = std::min(gap * frameTime() / bodyDistance * currentMovingSpeed, mostOfGap);
        part.setPosition(mix(part.position(), before.position(), t));
        part.setTurn(mix(part.turn(), before.turn(), t));
    }
}

// Three feelers: from the middle of the head and from both sides.
Ref<Object> B_S_PlayerController::ahead(float length) const {
    const Vec3 middle = object().position();
    for (float side : {0.0f, -size / 3, size / 3})
        if (auto hit = castRay({middle + Vec3(side, 0, 0), object().forward()}, length + touchReach,
                               {.triggers = false}))
            return hit->collider->object();
    return {};
}

// ---- Steering

float B_S_PlayerController::heading() const { return angleBetween(0, object().angles().y); }

void B_S_PlayerController::turnTo(float heading) {
    object().setAngles({0, std::clamp(heading, -limitRotatingAngle, limitRotatingAngle), 0});
}

void B_S_PlayerController::steer() {
    const Camera& camera = *mainCamera();
    const float x =
        camera.fromScreen(deep(input.pointer.position, fingerDepth)).x - camera.object().position().x;
    const Press press = finger.read();
    if (press.held && !press.down &&
        std::abs(std::abs(x) - std::abs(firstInputX)) > fingerSpeed * frameTime())
        turnTo(heading() + std::copysign(rotatingSpeed * frameTime(), x - firstInputX));
    firstInputX = x;
}

// ---- What it runs into

void B_S_PlayerController::meet(Object& thing) {
    hold = holdTime;
    if (Ref<B_S_BlockController> block = thing.get<B_S_BlockController>()) {
        block->CountDownBrokenNumber();
        if (!IsImmortal()) loseBodyPart();
    } else if (thing.tag == "Finish") {
        loseBodyPart();
        // Thorns push it aside, or they would never let go of it; those beside a wall always away from that.
        const float at = thing.position().x;
        const float aside = std::abs(at) > outerLane ? std::copysign(pushedOffWall, -at)
                                                     : std::copysign(pushed, object().position().x - at);
        object().move({aside, 0, 0});
        shake(*get<B_S_BodyPartController>()->look, shakeTime, shakeWidth);
    } else {
        turnTo(0);  // or one stroke would leave it at the road's edge for good
    }
}

void B_S_PlayerController::loseBodyPart() {
    game().CreateBodyPartExplode(object().position());
    if (length() == 1) return PlayerDie();
    Ref<B_S_BodyPartController> next = listActiveBodyPartControl[1];
    object().setPosition(next->object().position());
    bodyParts.giveBack(next->object());
    listActiveBodyPartControl.erase(listActiveBodyPartControl.begin() + 1);
    game().play(game().sounds->destroyBody);
}

void B_S_PlayerController::PlayerDie() {
    alive = false;
    B_S_BodyPartController& head = *listActiveBodyPartControl.front();
    head.look->setOn(false);
    head.shield->setOn(false);
    textMesh->object().setOn(false);
    game().play(game().sounds->playerDead);
    const float distance = object().position().z;
    if (distance >= LocalPrefs::GetFloat(BestDistance_PPK)) LocalPrefs::SetFloat(BestDistance_PPK, distance);
    game().round.add(after(deathTime, [] { game().GameOver(); }));
}

// ---- How it looks

void B_S_PlayerController::EnableAllShields() {
    shieldLeft = activeShieldTime;
    shieldWave = 0;
}

void B_S_PlayerController::lateFrame() {
    textMesh->text = std::to_string(length());
    textMesh->object().setTurn(mainCamera()->object().turn());
    if (shieldLeft > 0 && (shieldLeft -= frameTime()) <= 0) shieldWave = 0;
    showPulse();
    showShields();
}

void B_S_PlayerController::showPulse() {
    pulse += frameTime();
    for (int i = 0; i < length(); i++) {
        const float part = std::clamp((pulse - float(i) * pulseTime) / pulseTime, 0.0f, 2.0f);
        const float grows = 1 - std::abs(part - 1);
        listActiveBodyPartControl[i]->look->setLocalScale(mix(1, bodyPartScaleFactor, grows));
    }
}

void B_S_PlayerController::showShields() {
    shieldWave++;
    for (int i = 0; i < length(); i++)
        listActiveBodyPartControl[i]->shield->setOn(alive && IsImmortal() == (i < shieldWave));
}

// ---- The camera

void B_S_CameraController::started() {
    originalZDistance =
        std::abs(std::abs(object().position().z) - std::abs(IngameManager::any->player->position().z));
}

void B_S_CameraController::FollowPlayer(Vec3 head) {
    const Vec3 here = object().position();
    const float ahead = head.z - here.z - originalZDistance;
    if (ahead <= 0) return;
    object().setPosition(
        smoothTowards(here, {head.x, here.y, here.z + ahead}, velocity, smoothTime, frameTime()));
}

void B_S_CameraController::ResetOriginalPosition(float seconds) {
    const Vec3 here = object().position();
    moveTo(object(), {0, here.y, here.z}, seconds);
}

}  // namespace road_runners::blocky_snake
