/*
 * Steers the car by blending a velocity in its own frame and turning that into the body's world
 * velocity at each physics step. The sideways part of this velocity is also what counts as
 * drifting, which the trails poll each frame. Contacts only set or clear a flag, and drive chooses
 * its way of turning by it. The walls take their places from the camera's size at the start, and
 * the camera follows its target late in the frame.
 */
#include "games/runners/neon_drift/car.h"

#include "engine/physics/body.h"
#include "engine/physics/events.h"

namespace runners::neon_drift {

namespace {
// Along a wall it turns slowly, and quickly once it has come to a stand there.
constexpr float CollisionAngularVelocity = 40, CollisionAngularVelocityPerpendicular = 480;
constexpr float standing = 1;
}  // namespace

void NeonDrift_Car::created() { _localVelocity.y = _velocity; }

// Raises the capacity and scales the loss on top of their present values, so a second call would
// compound them. It belongs once at the start of a run.
void NeonDrift_Car::fillTank(int extraCapacity, float lossMultiplier) {
    _startTankCapacity += float(extraCapacity);
    _tankMinusPerSecond *= lossMultiplier;
    _currentTankCapacity = _startTankCapacity;
}

void NeonDrift_Car::drive(Side held) {
    Body& body = *get<Body>();
    const float side = held == Side::left ? 1 : held == Side::right ? -1 : 0;
    const float turning = frameTime() * _lerpSpeedAngularVelocity, sliding = frameTime() * _lerpSpeedVelocity;
    if (!_isInCollisionWithBound) {
        // Each step closes a fraction of the gap: at 0.02 seconds, with a rate of 1 and 270
        // degrees, the spin first grows by 5.4. Left is a positive spin but a slide to the car's
        // right, hence outwards.
        body.spin = mix(body.spin, side * _angularVelocity, turning);
        _localVelocity.x = mix(_localVelocity.x, side * _velocity, sliding);
    } else {
        // Read before the velocity is overwritten below, so it shows what the physics left of the
        // last one.
        const bool stands = glm::length(body.velocity) < standing;
        body.spin = side * (stands ? CollisionAngularVelocityPerpendicular : CollisionAngularVelocity);
        _localVelocity.x = side == 0 ? mix(_localVelocity.x, 0, sliding) : 0;
    }
    body.velocity = flat(object().directionToWorld(deep(_localVelocity)));
    _currentTankCapacity -= _tankMinusPerSecond * frameTime();
}

void NeonDrift_Car::glide() {
    Body& body = *get<Body>();
    body.spin = mix(body.spin, 0, frameTime() * _lerpSpeedAngularVelocity);
    body.velocity = mix(body.velocity, Vec2(0), frameTime());
}

void NeonDrift_Car::contactExit(const Contact&) {
    _isInCollisionWithBound = false;
    // Otherwise the spin set at the wall, up to 480, would fade only gradually in the free blend.
    get<Body>()->spin = 0;
}

void NeonDrift_CarTrail::frame() {
    // Goes on only when the two disagree: drifting without trails, or trails without drifting.
    if (car->IsDrifting() != trails.empty()) return;
    if (trails.empty()) {
        for (auto& wheel : wheelsTransforms) trails.push_back(copy(_trailRendererTemplate, wheel));
        return;
    }
    for (auto& trail : trails) {
        // Let go of its wheel, the trail stays on the street until its last piece has faded.
        trail->object().setParent({});
        trail->after(trail->seconds, [trail] { destroy(trail->object()); });
    }
    trails.clear();
}

void NeonDrift_BoundsManager::started() {
    const Vec2 half = mainCamera()->halfSize();
    const auto put = [](BoxCollider& wall, Vec2 place, Vec2 size) {
        wall.object().setLocalPosition(deep(place, wall.object().localPosition().z));
        wall.size = size;
    };
    // Centred on the edge, a wall one unit thick reaches half a unit into the view.
    put(*leftBound, {-half.x, 0}, {1, 2 * half.y});
    put(*rightBound, {half.x, 0}, {1, 2 * half.y});
    put(*BottonBound, {0, -half.y}, {2 * half.x, 1});
}

void NeonDrift_CameraMain::lateFrame() {
    const float y = target->position().y + targetOffsetY;
    if (y > object().position().y) object().setPosition(Vec2(object().position().x, y));
    // At a height of 15 and a tile of 14 the offset is -1; its jump of a whole tile falls where
    // the picture repeats.
    street->setLocalPosition({0, -wrapped(object().position().y, streetTile), street->localPosition().z});
}

}  // namespace runners::neon_drift
