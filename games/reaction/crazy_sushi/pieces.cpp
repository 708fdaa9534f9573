#include "games/reaction/crazy_sushi/pieces.h"

#include "engine/base/random.h"
#include "engine/device/input.h"
#include "engine/draw/particles.h"
#include "engine/physics/events.h"
#include "engine/physics/physics.h"
#include "engine/world/timers.h"
#include "games/kit/halves.h"
#include "games/kit/name_has.h"
#include "games/kit/pops.h"
#include "games/reaction/crazy_sushi/crazy_sushi.h"

namespace reaction::crazy_sushi {
namespace {
constexpr float smallest = 0.8f, largest = 1.2f;  // balls
constexpr float splashTime = 1;
constexpr float betweenBalls = 0.03f, strewn = 0.1f;
constexpr float betweenPoints = 0.03f;  // seconds of flight
constexpr float lastPoint = 0.5f;       // their size shrinks to this
constexpr float forceOfSpeed = 50;      // acts for one step, a fiftieth of a second
// A blade that lies still or bounces for ever is lost: it falls through everything.
constexpr float stillSpeed = 0.7f, longestStill = 0.5f, longestFlight = 9;
constexpr float bladeSpin = 720;
constexpr float raisingTime = 0.6f;

CrazySGameControl& game() { return *CrazySGameControl::Instance; }
}  // namespace

// ---- Balls

void CrazySBall::started() {
    object().setLocalScale(randomFloat(smallest, largest));
    if (!ListSprite.empty()) {
        const int kind = randomInt(0, int(ListSprite.size()));
        imBall->picture = ListSprite[size_t(kind)];
        if (size_t(kind) < ListColor.size()) ColorBall = ListColor[size_t(kind)];
    }
    get<CircleCollider>()->radius = imBall->area().size().x / 2;
}

void CrazySBall::overlapEnter(const Overlap& overlap) {
    if (overlap.other.name == "Blade") cut(CrazySBladeControl::Instance->get<Body>()->velocity);
}

void CrazySBall::cut(Vec2 along) {
    for (Ref<Half>& half : cutInTwo(object(), {.along = along}))
        half->fly({.drift = along * 0.25f, .speed = 2.5f, .seconds = splashTime});
    Ref<Object> splash = copy(EFBoom, object().position());
    splash->get<Particles>()->setColor(ColorBall);
    destroyAfter(splash, splashTime);
    game().wasCut(*this);
    destroy(object());
}

void CrazySAddBallControl::frame() {
    if (empty() || !game().running()) return;
    timeDelay -= frameTime();
    if (timeDelay > 0) return;
    timeDelay = betweenBalls;
    tempBall++;
    const Vec2 aside(randomFloat(-strewn, strewn));
    Ref<Object> ball =
        copy(TemplateBall, object().position() + deep(aside), Quat(1, 0, 0, 0), Ref<Object>(object()));
    game().ListBall.push_back(ball->get<CrazySBall>());
}

// ---- The blade

void CrazySBladeControl::started() {
    // Those of the blade before are still there.
    for (int i = parentPoin->childCount(); i < numPoint; i++)
        copy(TemplatePoin, parentPoin)->setLocalScale(mix(1, lastPoint, float(i) / float(numPoint)));
    arrPoint = parentPoin->children();
    growIn(*object().find("Look"), 0.2f, raisingTime);
}

void CrazySBladeControl::BladeDown() {
    isDrag = true;
    _direction = {0, 0};
    _progress = 0;
}

void CrazySBladeControl::BladeUp() {
    flying = true;
    parentPoin->setOn(false);
    Body& Rig = *get<Body>();
    Rig.type = BodyType::dynamic;
    Rig.addForce(_direction * ForceBullet * forceOfSpeed * _progress);
    Rig.spin = _direction.x < 0 ? bladeSpin : -bladeSpin;
    game().wasThrown();
}

void CrazySBladeControl::frame() {
    if (flying) return tire();
    if (isDrag && !_joy->held()) {
        isDrag = false;
        if (input.pointer.up) return BladeUp();  // or the finger was taken away
    }
    if (!isDrag && _joy->held() && game().running()) BladeDown();
    if (isDrag) showWay(_joy->value);
    parentPoin->setOn(isDrag && _progress > 0);
}

void CrazySBladeControl::showWay(Vec2 pull) {
    _direction = normalized(pull);
    _progress = glm::length(pull);
    const Vec2 from = flat(BulletPos->position()), speed = _direction * ForceBullet * _progress;
    for (int i = 0; i < numPoint; i++) {
        const float time = float(i) * betweenPoints;
        arrPoint[size_t(i)]->setPosition(from + speed * time + gravity() * time * time / 2.0f);
    }
}

void CrazySBladeControl::tire() {
    flight += frameTime();
    still = glm::length(get<Body>()->velocity) < stillSpeed ? still + frameTime() : 0;
    if (still > longestStill || flight > longestFlight) rim->setOn(false);
}

void CrazySBladeControl::contactEnter(const Contact& contact) {
    if (nameHas(contact.other, "square")) game().bounced();
}

void CrazySBladeControl::overlapEnter(const Overlap& overlap) {
    if (overlap.other.tag == "Finish") game().EndGame();
}

}  // namespace reaction::crazy_sushi
