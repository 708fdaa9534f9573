#include "games/jump/fast_jump/pieces.h"

#include "engine/base/smoothing.h"
#include "engine/physics/events.h"
#include "engine/world/tween.h"
#include "games/kit/name_has.h"

namespace jump::fast_jump {

namespace {
constexpr float squashed = 0.3f;  // of its height, by the longest press
constexpr float stretchTime = 0.45f, landTime = 0.35f;
constexpr Vec3 stretch{-0.12f, 0.2f, 0}, flatten{0.14f, -0.16f, 0};
constexpr float dip = 0.12f, dipTime = 0.4f;
constexpr float tumbleTurn = 110, tumbleTime = 0.5f;
constexpr int sightsShown = 6;  // enough for the widest screen
}  // namespace

void FastJumpObstacle::sink() {
    get<Body>()->type = BodyType::dynamic;
    punch(look->object(), {0, -dip, 0}, dipTime, 3);
}

void FastJumpPlayer::stand(const Picture& picture, Vec2 place) {
    look->picture = picture;
    endTweens(look->object());
    look->object().setLocalAngles(Vec3(0));
    charge(0);
    get<Body>()->type = BodyType::dynamic;
    object().setPosition(place);
    rest();
}

void FastJumpPlayer::rest() {
    const Ref<Body> body = get<Body>();
    body->velocity = Vec2(0);
    body->spin = 0;
    object().setAngles(Vec3(0));
}

void FastJumpPlayer::charge(float part) {
    const float less = squashed * part;
    look->object().setLocalScale({1 + less / 2, 1 - less, 1});
}

void FastJumpPlayer::leap(Vec2 force) {
    const Ref<Body> body = get<Body>();
    if (body->type != BodyType::fixed) body->velocity = Vec2(0);
    body->addForce(force);
    charge(0);
    punchScale(look->object(), stretch, stretchTime, 3);
}

void FastJumpPlayer::land() {
    rest();
    punchScale(look->object(), flatten, landTime, 3);
}

void FastJumpPlayer::tumble(bool toTheRight) {
    turnTo(look->object(), Axis::z, toTheRight ? -tumbleTurn : tumbleTurn, tumbleTime).ease(Ease::OutQuad);
}

void FastJumpPlayer::contactEnter(const Contact& contact) {
    if (!nameHas(contact.other, "Obstacle")) return;
    if (const auto obstacle = contact.other.get<FastJumpObstacle>()) touched(*obstacle);
}

void Sights::started() {
    for (int i = 0; i < sightsShown; i++) shown.push_back(makeObject("Sight", object())->add<Sprite>());
}

void Sights::lateFrame() {
    const float middle = cam->object().position().x, passed = middle * speed;
    const int first = int(std::floor(passed / gap)) - sightsShown / 2 + 1;
    for (int i = first; i < first + sightsShown; i++) {
        const Ref<Sprite> one = shown[size_t(wrapped(float(i), sightsShown))];
        one->picture = pictures[size_t(wrapped(float(i), float(pictures.size())))];
        one->object().setLocalPosition({middle + float(i) * gap - passed, 0, 0});
    }
}

}  // namespace jump::fast_jump
