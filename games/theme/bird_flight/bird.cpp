#include "games/theme/bird_flight/bird.h"

#include "engine/base/smoothing.h"
#include "engine/world/time.h"
#include "engine/world/tween.h"

namespace theme::bird_flight {

namespace {
constexpr Vec2 flapVelocity{3, 3};
// Its beak points where it goes. Degrees: for each unit a second, at most, and a second.
constexpr float tiltBySpeed = 7, steepest = 40, tiltSpeed = 300;
constexpr float tumbleTime = 0.6f;
constexpr int crashStars = 10;
}  // namespace

void Bird_Bird::SetSkinChar(std::vector<Picture> frames) {
    _skinList = std::move(frames);
    if (!_skinList.empty()) rbSprite->picture = _skinList[0];
}

void Bird_Bird::GetLife() {
    rb->type = BodyType::dynamic;
    rb->velocity = Vec2(0);
}

void Bird_Bird::Animate() {
    timer += frameTime() * speed;
    if (timer >= 1 && !_skinList.empty()) {
        timer = 0;
        frameCount = (frameCount + 1) % _skinList.size();
        rbSprite->picture = _skinList[frameCount];
    }

    Object& looks = rbSprite->object();
    const float tilt = std::clamp(rb->velocity.y * tiltBySpeed, -steepest, steepest);
    looks.setLocalAngles({0, 0, stepTowardsAngle(looks.localAngles().z, tilt, tiltSpeed * frameTime())});
}

void Bird_Bird::Flap() {
    playOnce(wingbeat);
    rb->velocity = flapVelocity;
}

void Bird_Bird::Tumble() {
    stars->emit(crashStars);
    turnBy(rbSprite->object(), {0, 0, 360}, tumbleTime).ease(Ease::OutQuad);
}

}  // namespace theme::bird_flight
