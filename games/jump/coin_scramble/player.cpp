/*
 * Moves the rabbit to its target, frame by frame, and carries out what powers and pigs ask of it.
 * The game renews the target through SetTargetPosition(), and the other operations are called by
 * name. Die() ends the round through the game controller.
 */
#include "games/jump/coin_scramble/player.h"

#include "engine/base/log.h"
#include "games/jump/coin_scramble/coin_scramble.h"

namespace jump::coin_scramble {

namespace {
constexpr float arrived = 0.05f;
constexpr float growTime = 1, growSpeed = 5;
}  // namespace

void CFGPlayer::frame() {
    const Vec3 place = object().position(), way = targetPosition - place;
    const bool walks = length(way) > arrived;
    animatorObject->setPose(walks ? Figure::Pose::run : Figure::Pose::idle);
    // Only while it walks, as a target at its own place gives no direction to look in.
    if (walks) object().lookAt(targetPosition);
    object().setPosition(stepTowards(place, targetPosition, moveSpeed * speedMultiplier * frameTime()));
}

void CFGPlayer::SetSpeedMultiplier(float value) {
    speedMultiplier = value;
    animatorObject->setPace(value);
    value > 1 ? wind->play() : wind->stop();
}

Routine CFGPlayer::Rescale(float targetScale) {
    for (float time = 0; time < growTime; time += frameTime()) {
        co_await nextStep();
        object().setLocalScale(mix(object().localScale().x, targetScale, growSpeed * frameTime()));
    }
    // The blending leaves a small rest, under one percent after a second, so the exact size is set
    // at the end.
    object().setLocalScale(targetScale);
}

void CFGPlayer::Die() {
    // Several pigs may touch it at once; the flag lets the first death through and turns away the
    // rest.
    if (isImmortal || isDead)
        return logWarning("CFGPlayer.Die:isImmortal: {}, isDead: {}", isImmortal ? "True" : "False",
                          isDead ? "True" : "False");
    isDead = true;
    // The effect takes its place and turn from the rabbit, so it is copied before the rabbit goes.
    copy(deathEffect, object().position(), object().turn());
    destroy(Ref<Object>(object()));
    findTagged("GameController")->get<CFGGameController>()->GameOver();
}

}  // namespace jump::coin_scramble
