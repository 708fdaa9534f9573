#include "games/runners/ball_rescue/ball.h"

#include "engine/physics/events.h"
#include "engine/physics/search3d.h"
#include "games/kit/name_has.h"

namespace runners::ball_rescue {

namespace {
constexpr float squashTime = 0.4f;
constexpr Vec3 squashed{1.25f, 0.75f, 1};
constexpr float rollsBy = 0.6f;  // degrees for each pixel
constexpr float uprightAfter = 0.15f, uprightPull = 8;
constexpr float shadowRise = 0.02f, shadowReach = 2;

std::optional<CastHit3D> below(Object& ball) {
    return castRay({ball.position(), {0, -1, 0}}, endless, {.triggers = false, .skip = Ref<Object>(ball)});
}
}  // namespace

void BallRescueBallController::wear(const Ref<Object>& looks) {
    for (const auto& old : rolls->children()) destroy(old);
    copy(looks, rolls);
}

void BallRescueBallController::Hop() {
    if (std::exchange(jumping, true)) return;
    hopped();
    Body3D& body = *get<Body3D>();
    body.velocity = Vec3(0);
    body.addImpulse({0, jumpForce, 0});
    scaleTo(*aniTransform, 1, squashTime).from(squashed).ease(Ease::OutBack).alone();
}

// ---- What it meets

void BallRescueBallController::contactEnter(const Contact& contact) {
    Object& other = contact.other;
    if (nameHas(other, "Platform1")) {
        const auto ground = below(object());
        if (ground && nameHas(ground->object(), "Platform1")) landed(ground->point);
        Hop();
    } else if (nameHas(other, "HopPlatform")) {
        meetGlass(other);
    } else if (other.name == "anniu") {
        Hop();
        other.get<BallRescueAnNuiObj>()->OnCollision();
    }
}

void BallRescueBallController::meetGlass(Object& glass) {
    const auto ground = below(object());
    Ref<BallRescuePlatformObj> layer = glass.parent()->get<BallRescuePlatformObj>();
    if (!ground || !layer) return;
    if (breaksGlass && !layer->locked) return broke(layer, ground->point, layer->isPerfect(ground->point));
    landed(ground->point);
    Hop();
}

void BallRescueBallController::overlapEnter(const Overlap& overlap) {
    if (nameHas(overlap.other, "Coins")) tookCoin(Ref<Object>(overlap.other));
    else if (nameHas(overlap.other, "ZhangAi")) hit();
}

// ---- Looks

void BallRescueBallController::RotateBall(float inputX) {
    roll += inputX * rollsBy;
    rolledAt = 0;
}

// Left alone, it shows its face again, wherever the ground turns.
void BallRescueBallController::frame() {
    rolledAt += frameTime();
    if (rolledAt > uprightAfter) roll = mixAngle(roll, 0, uprightPull * frameTime());
    rolls->setAngles({0, 0, roll});
}

void BallRescueBallShadow::lateFrame() {
    const auto ground = below(*ball);
    if (ground) object().setPosition(ground->point + Vec3(0, shadowRise, 0));
    const float part = ground ? ground->distance / shadowReach : 0;
    object().setLocalScale(mix(minSize, maxSize, part));
}

}  // namespace runners::ball_rescue
