#include "games/jump/charge_jump/charge_jump.h"

#include "core/tools/input_tool.h"
#include "engine/base/format.h"
#include "engine/draw/camera.h"
#include "engine/draw/model.h"
#include "engine/physics/events.h"
#include "engine/world/tween.h"
#include "games/kit/game_shell.h"
#include "host/headset/vr_camera_control.h"

namespace jump::charge_jump {

namespace {
constexpr float bodyScale = 0.1f, headHeight = 0.29f, stageHeight = -0.25f;  // at rest
constexpr float bodySquash = 0.05f, headSquash = 0.1f;                       // a second
constexpr float riseTime = 0.2f, rollTime = 0.6f, cameraTime = 1, turnTime = 0.25f, growTime = 0.3f;
constexpr float growFrom = 0.4f;
constexpr float facingAlongX = 205, facingAlongZ = -25;  // so that the child sees its face
constexpr float hover = 0.01f;  // so that drum and foot don't push each other while the drum sinks
constexpr float stepSpeed = 1.2f;
constexpr float upright = 0.99f;  // of a drumhead's normal: eight degrees at most
constexpr int startClip = 0, firstOverClip = 1, firstLandingClip = 6;
constexpr int keptStages = 6;  // behind it
constexpr int puffs = 10, sparkCount = 14;
constexpr float lowerAtStart = 0.36f;   // the camera, so that the doll stands above the start button
constexpr float eyeFromMiddle = 0.43f;  // in a headset; the usual 0.96 is too far for things so near
constexpr float lyingTurn = -85, fallTime = 0.3f;

Vec2 fromAbove(Vec3 place) { return {place.x, place.z}; }
Vec3 onGround(Vec2 place, float height = 0) { return {place.x, height, place.y}; }
}  // namespace

Vec3 ChargeJumpPlayer::way() const {
    return onGround(fromAbove(next->position()) - fromAbove(current->position()));
}

// ---- Start

void ChargeJumpPlayer::started() {
    weight = get<Body3D>();
    weight->center = Vec3(0);
    weight->gravity = 0;
    route = Route(MaxDistance);
    current = Stage;
    spot = object().position();
    SpawnStage();
    Object& camera = mainCamera()->object();
    cameraAway = camera.position() - object().position();
    camera.setPosition(camera.position() - Vec3(0, lowerAtStart, 0));
    if (VRCameraControl::Instance) VRCameraControl::Instance->SetCameraMoveX(eyeFromMiddle);
}

void ChargeJumpPlayer::begin(int) {
    for (const Ref<Object>& part : {Head, Body}) part->get<Model>()->own().picture = pick(TemplateText);
    if (shell().beganAtOnce()) mainCamera()->object().setPosition(spot + cameraAway);
    else MoveCamera();
    round.add(start());
}

Routine ChargeJumpPlayer::start() {
    playOnce(SoundClips.at(startClip));
    co_await seconds(SoundClips.at(startClip).length());
    mode = Mode::stands;
}

void ChargeJumpPlayer::SpawnStage() {
    const Stop& stop = route.stop(number + 1);
    next = copy(BoxTemplates.empty() ? Stage : pick(BoxTemplates), onGround(stop.place, stageHeight));
    const Vec3 size(stop.width, fullHeight, stop.width);
    scaleTo(*next, size, growTime).from(size * growFrom).ease(Ease::OutBack);
    next->get<Model>()->own().picture = pick(TemplateText);
    steppe->reach(route, number);
}

float ChargeJumpPlayer::neededCharge() const {
    return chargeFor(glm::distance(fromAbove(next->position()), fromAbove(spot)), Factor);
}

// ---- On a drum

void ChargeJumpPlayer::frame() {
    if (mode == Mode::stands) stand();
    if (!running() || mode != Mode::stands) return;
    if (InputTool::Tap()) charge();
    else if (timer > 0) letGo(InputTool::TapUp());
}

void ChargeJumpPlayer::stand() {
    const Vec2 place = stepTowards(fromAbove(object().position()), fromAbove(spot), stepSpeed * frameTime());
    const float top = current->position().y + current->localScale().y / 2;
    object().setPosition(onGround(place, top + hover));
    weight->velocity = Vec3(0);
}

void ChargeJumpPlayer::charge() {
    if (timer == 0) {
        Particle->play();
        stretching->restart();
    }
    const float seconds = frameTime();
    timer += seconds;
    TextGameTanLi->text = formatText("{0:F3}", timer * Factor);
    if (current->localScale().y > lowestHeight) {
        Body->setLocalScale(Body->localScale() + Vec3(1, -1, 1) * bodySquash * seconds);
        Head->setLocalPosition(Head->localPosition() - Vec3(0, headSquash * seconds, 0));
        const Vec3 down(0, squashSpeed * seconds, 0);
        current->setLocalScale(current->localScale() - down);
        current->setLocalPosition(current->localPosition() - down);
        stand();
    }
}

void ChargeJumpPlayer::letGo(bool leaps) {
    Particle->stop();
    stretching->stop();
    scaleTo(*Body, bodyScale, riseTime);
    moveLocalTo(*Head, Axis::y, headHeight, riseTime);
    moveLocalTo(*current, Axis::y, stageHeight, riseTime);
    scaleTo(*current, Axis::y, fullHeight, riseTime);
    const float seconds = std::exchange(timer, 0);
    if (leaps) OnJump(seconds);
}

void ChargeJumpPlayer::OnJump(float seconds) {
    mode = Mode::flies;
    playOnce(leap);
    weight->gravity = 1;
    weight->addImpulse(normalized(way()) * seconds * Factor + Vec3(0, upwardPush, 0));
    turnBy(*roll, {0, 0, -360}, rollTime);
}

// ---- In the air and down again

void ChargeJumpPlayer::contactEnter(const Contact& contact) {
    const bool rises = contact.velocity.y < 0;  // the drum that it leaps off goes down, as it sees it
    if (mode != Mode::flies || rises) return;
    if (contact.other.name == "Ground" || contact.points != 1 || contact.normal.y < upright) fall();
    else land(contact.other, contact.point);
}

void ChargeJumpPlayer::land(Object& on, Vec3 point) {
    mode = Mode::stands;
    weight->gravity = 0;
    puff->emit(puffs);
    if (&on == current.get()) {  // and on from there
        spot = object().position();
        return;
    }

    AddScore(glm::distance(fromAbove(point), fromAbove(on.position())));
    left.push_back(current);
    if (int(left.size()) > keptStages) {
        destroy(left.front());
        left.erase(left.begin());
    }
    current = on;
    number++;
    SpawnStage();

    // It steps into line with the next drum, which it might be unable to reach from the side.
    spot = onGround(route.stop(number).way.x != 0 ? Vec2(point.x, on.position().z)
                                                  : Vec2(on.position().x, point.z));
    turnTowardsNext();
    MoveCamera();
}

void ChargeJumpPlayer::turnTowardsNext() {
    const bool alongX = route.stop(number).way.x != 0;
    const Quat before = looks->turn();
    object().setAngles({0, alongX ? 0.0f : -90.0f, 0});
    looks->setTurn(before);
    turnTo(*looks, {0, alongX ? facingAlongX : facingAlongZ, 0}, turnTime);
}

void ChargeJumpPlayer::AddScore(float offCentre) {
    playOnce(SoundClips.at(size_t(randomInt(firstLandingClip, int(SoundClips.size())))));
    lastReward = rewardFor(offCentre, lastReward);
    if (lastReward > 1) sparks->emit(sparkCount);
    points += lastReward;
    showScore(points);
}

void ChargeJumpPlayer::MoveCamera() {
    round.add(moveTo(mainCamera()->object(), spot + cameraAway, cameraTime).ease(Ease::OutQuad));
}

void ChargeJumpPlayer::fall() {
    mode = Mode::waits;
    playOnce(SoundClips.at(size_t(randomInt(firstOverClip, firstLandingClip))));
    puff->emit(puffs);
    endTweens(*roll);
    turnTo(*roll, {0, 0, lyingTurn}, fallTime);
    end(points);
}

}  // namespace jump::charge_jump
