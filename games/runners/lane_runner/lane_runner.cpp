#include "games/runners/lane_runner/lane_runner.h"

#include "engine/base/format.h"
#include "engine/draw/camera.h"
#include "games/kit/sound_named.h"
#include "host/headset/vr_camera_control.h"

namespace runners::lane_runner {

namespace {
constexpr int deathSounds = 5;
constexpr double loadingTime = 1;  // seconds for a look at the place before it begins
constexpr float barSpeed = 5;      // it fills by so much of what is missing, each second

constexpr float follow = 5;  // of the gap, each second
constexpr float shakeTime = 0.2f, shakeWay = 0.05f;
constexpr float eyeFromMiddle = 0.5f;  // in a headset; the usual 0.96 is too far for a runner so near

// The part of a gap that closes in this frame.
float part(float speed) { return std::min(speed * frameTime(), 1.0f); }
}  // namespace

// ---- The camera

// It rests until the runner has come past it into the picture.
Vec3 ER_CameraFollow::goal() const {
    const Vec3 runner = target->position();
    return (runner.z < 0 ? Vec3(0) : runner) + Vec3(camX, height, distance);
}

void ER_CameraFollow::started() {
    posCamera = goal();
    object().setPosition(posCamera);
    object().setAngles({angle, 0, 0});
    if (VRCameraControl::Instance) VRCameraControl::Instance->SetCameraMoveX(eyeFromMiddle);
}

void ER_CameraFollow::ActiveShake() { shake = shakeTime; }

void ER_CameraFollow::lateFrame() {
    posCamera = {mix(Vec2(posCamera), Vec2(goal()), part(follow)), goal().z};
    shake = std::max(shake - frameTime(), 0.0f);
    object().setPosition(posCamera + Vec3(shake > 0 ? randomFloat(-shakeWay, shakeWay) : 0, 0, 0));
}

// ---- The run

void ER_GameController::ChangeGS() {
    auto dress = [](std::vector<Material>& materials, const std::vector<Picture>& pictures) {
        if (pictures.empty()) return;
        const Picture picture = pick(pictures);
        for (Material& material : materials) material->picture = picture;
    };
    dress(roadMaterials, roadImgs);
    dress(tunnelMaterials, tunnelImgs);
}

Task<bool> ER_GameController::prepare() {
    co_await seconds(loadingTime);
    co_return true;
}

void ER_GameController::begin(int) {
    speed = starterSpeed;
    countAddSpeed = 0;
    life = starterLife;
    coin = distance = distanceCheck = 0;
    patSysm->loadingComplete = true;
    runner->Reset();
}

void ER_GameController::frame() {
    if (Image_ProgressBar->object().shown()) {
        percentCount = mix(percentCount, patSysm->loadingPercent, part(barSpeed));
        Image_ProgressBar->set(percentCount / 100);
        Text_ProgressBar->text = formatText("{0:F2}%", percentCount);
    }
    if (!running() || life <= 0 || runner->object().position().z <= 0) return;
    distance += speed * frameTime();
    distanceCheck += speed * frameTime();
    if (distanceCheck < speedAddEveryDistance) return;
    distanceCheck = 0;
    countAddSpeed++;
    speed = std::min(speed + speedAdd, speedMax);
}

float ER_GameController::speedHere() const {
    return std::min(starterSpeed + float(countAddSpeed) * speedAdd, speedMax);
}

void ER_GameController::addCoins(float coins) {
    coin += coins;
    showScore(int(coin));
}

void ER_GameController::PlayingSound(const std::string& soundName) {
    playOnce(soundNamed(sound_List, soundName));
}

void ER_GameController::playDeathSound() {
    playOnce(sound_List.at(randomInt(0, std::min(deathSounds, int(sound_List.size())))));
}

void ER_GameController::GameOver() { end(int(coin)); }

}  // namespace runners::lane_runner
