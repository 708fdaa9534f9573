/*
 * Moves the camera after its player in lateFrame(). The shake is added to the object and never to
 * `place`, so it can't pile up or disturb the following.
 */
#include "games/kit/runner_camera.h"

#include "engine/base/random.h"

void RunnerCamera::started() {
    place = object().position();
    originalDistance = place - playerTransform->position();
}

void RunnerCamera::Shake() { currentShakeDuration = shakeDuration; }

Vec3 RunnerCamera::goal() const {
    Vec3 goal = playerTransform->position() + originalDistance;
    if (keepsHeight) goal.y = place.y;
    return goal;
}

void RunnerCamera::lateFrame() {
    if (follows()) {
        place = smoothTime > 0 ? smoothTowards(place, goal(), velocity, smoothTime, frameTime()) : goal();
        if (turnTime) {
            // Exponential, so the turning speed doesn't hang on the frame rate.
            float part = *turnTime > 0 ? 1 - std::exp(-frameTime() / *turnTime) : 1;
            object().setTurn(glm::slerp(object().turn(), playerTransform->turn(), part));
        }
    }
    object().setPosition(place);
    if (currentShakeDuration <= 0) return;
    object().move(randomInBall() * shakeAmount);
    // By default a shake lasts 0.1 / 0.3, about 0.33 seconds.
    currentShakeDuration -= frameTime() * decreaseFactor;
}

FIELDS_HERE(RunnerCamera)
