/*
 * Turns, grows and takes away one sphere. The first touch by the player sends the collect signal,
 * flashes the glow and starts the shrinking, which frame() carries on until DestroyNow() clears
 * the parts a second later.
 */
#include "games/jump/free_flight/pickup_sphere.h"

#include "engine/media/sound.h"
#include "engine/physics/events.h"
#include "games/jump/free_flight/flock.h"

namespace jump::free_flight {

namespace {
constexpr float takenGlow = 0.5f, takenPace = 5, takenTime = 1;
constexpr float excitedNeighbors = 250;
}  // namespace

void FK_PickupSphere::started() {
    _bloom = findOne<ScreenEffects>();
    if (_bloom) _bloomInitValue = _bloom->glow;
    object().setTurn(randomTurn());
}

void FK_PickupSphere::frame() {
    // The rings are destroyed by then and must not be turned any more.
    if (_isDestroyed) return;
    ring1->rotate({ringRotationSpeed * frameTime(), 0, 0});
    ring2->rotate({0, ringRotationSpeed * frameTime(), 0});
    const Vec3 size = object().localScale();
    if (growingEnabled && size.x < maxScale) object().setLocalScale(size + Vec3(growthSpeed * frameTime()));
    if (!_isTweeningOut) return;
    // The clamp keeps a frame longer than 0.2 seconds from overshooting the target.
    const float part = std::clamp(frameTime() * takenPace, 0.0f, 1.0f);
    object().setLocalScale(mix(object().localScale(), Vec3(0), part));
    if (_bloom) _bloom->glow = mix(_bloom->glow, _bloomInitValue, part);
}

void FK_PickupSphere::overlapEnter(const Overlap& overlap) {
    if (_activated || overlap.other.tag != "Player") return;
    // Set before the signal, so that another overlap during the shrinking doesn't count the sphere
    // again.
    _activated = true;
    OnCollectEvent();
    if (auto source = object().getAbove<SoundSource>()) source->restart();
    if (sparks) sparks->play();
    _isTweeningOut = true;
    TweenBloom(takenGlow);
    if (auto flock = object().getAbove<FK_BoidMaster>()) flock->neighborDistance = excitedNeighbors;
    after(takenTime, [this] { DestroyNow(); });
}

void FK_PickupSphere::TweenBloom(float value) {
    if (_bloom) _bloom->glow = value;
}

void FK_PickupSphere::DestroyNow() {
    // The mix in frame() only comes close to the first glow, so it is set exactly here. The sparks
    // are left to burn out.
    TweenBloom(_bloomInitValue);
    for (auto& part : {sphere, ring1, ring2})
        if (part) destroy(part);
    _isDestroyed = true;
}

}  // namespace jump::free_flight
