#include "games/runners/submarine/player.h"

#include "engine/physics/events.h"
#include "engine/world/routine.h"
#include "engine/world/time.h"
#include "engine/world/tween.h"
#include "games/kit/name_has.h"
#include "games/runners/submarine/layers.h"

namespace runners::submarine {

using Status = IRT_PlayerStatus;
using Vulnerability = IRT_PlayerVulnerability;

namespace {
constexpr Vec3 nudge(0.4f, 0.2f, 0);  // out of the harbour
constexpr float nudgeTime = 0.5f;
constexpr float shieldTime = 0.25f, graceTime = 0.3f;
constexpr float reviveStep = 0.5f;
constexpr float floorBelow = 0.8f;                 // the lowest way
constexpr float sinkFactor = 0.6f, landed = 0.1f;  // units above the floor
constexpr float softFrom = 0.5f, smokesFrom = 0.25f;
constexpr float smokeTime = 2;
}  // namespace

void IRT_PlayerManager::started() {
    startingPos = object().localPosition();
    Reset();
}

void IRT_PlayerManager::EnableSubmarine() {
    inRun = powerupUsage = true;
    playerStatus = Status::Idle;
    playerVulnerability = Vulnerability::Enabled;
    showSkin(true);
    bubbles->play();
    round.add(moveBy(object(), nudge, nudgeTime));
}

void IRT_PlayerManager::Reset() {
    round.end();
    grace.cancel();
    inRun = powerupUsage = false;
    playerStatus = Status::Idle;
    protect(Vulnerability::Disabled, false);
    shield->setLocalScale(0);
    extraSpeedFront->setOn(false);
    extraSpeedTail->setOn(false);
    for (auto& effect : {bubbles, smoke, reviveParticle}) effect->clear();
    subRenderer->object().setLocalAngles({0, 0, 0});
    object().setLocalPosition(startingPos);
    showSkin(true);
}

void IRT_PlayerManager::ChangeSkin(int id) {
    currentSkinID = id;
    if (playerStatus != Status::Crashed) showSkin(true);
}

void IRT_PlayerManager::showSkin(bool whole) {
    subRenderer->picture = subTextures.at(size_t(currentSkinID) * 2 + (whole ? 1 : 0));
}

// ---- Up and down

void IRT_PlayerManager::rise() {
    if (playerStatus < Status::Sinking) playerStatus = Status::MovinUp;
}

void IRT_PlayerManager::flip() {
    if (playerStatus >= Status::Sinking) return;
    playerStatus = playerStatus == Status::MovinUp ? Status::MovingDown : Status::MovinUp;
}

void IRT_PlayerManager::advance() {
    if (!inRun) return;
    const float gain = maxVerticalSpeed * frameTime();
    if (playerStatus == Status::MovinUp) {
        speed += gain;
        if (minDepth - height() < depthEdge) limitUp();
        else limitDown();
        move();
    } else if (playerStatus == Status::MovingDown) {
        speed -= gain;
        if (height() - maxDepth < depthEdge) limitDown();
        else limitUp();
        move();
    } else if (playerStatus == Status::Sinking) {
        sink();
    }
}

// Near a bound the speed towards it falls to nothing.
void IRT_PlayerManager::limitUp() {
    const float left = minDepth - height();
    if (left < depthEdge) speed = std::min(speed, maxVerticalSpeed * left / depthEdge);
}
void IRT_PlayerManager::limitDown() {
    const float left = height() - maxDepth;
    if (left < depthEdge) speed = std::max(speed, -maxVerticalSpeed * left / depthEdge);
}

void IRT_PlayerManager::move() {
    subRenderer->object().setLocalAngles({0, 0, speed * maxRotation / maxVerticalSpeed});
    object().setLocalPosition(object().localPosition() + Vec3(0, speed * frameTime(), 0));
}

void IRT_PlayerManager::sink() {
    const float above = height() - (maxDepth - floorBelow);
    if (above <= landed) {
        playerStatus = Status::Crashed;
        round.add(after(smokeTime, [this] { smoke->stop(); }));
        return onCrash();
    }
    limitUp();
    speed -= frameTime() * maxVerticalSpeed * sinkFactor;
    if (above < softFrom) speed = std::max(speed, -2 * maxVerticalSpeed * above);
    if (above < smokesFrom && !smoke->alive()) smoke->play();
    move();
}

// ---- What it meets

void IRT_PlayerManager::overlapEnter(const Overlap& overlap) {
    Object& other = overlap.other;
    if (!inRun || !other.on()) return;
    if (nameHas(other, "Coin")) {
        takeAway(other);
        effectPlayer->play(coinCollectedClip);
        onCoin(other);
    } else if (other.tag == "Finish") {
        hit(other);
    } else if (other.get<IRT_Powerup>()) {
        takeAway(other);
        effectPlayer->play(powerupCollectedClip);
        onPowerup(other);
    }
}

void IRT_PlayerManager::hit(Object& obstacle) {
    takeAway(obstacle);
    effectPlayer->play(explosionClip);
    onObstacle(obstacle);
    if (playerVulnerability == Vulnerability::Shielded) {
        CollapseShield();
        onShieldLost();
    } else if (playerVulnerability == Vulnerability::Enabled) {
        playerVulnerability = Vulnerability::Disabled;
        powerupUsage = false;
        playerStatus = Status::Sinking;
        showSkin(false);
        bubbles->stop();
    }
}

// ---- Protection

// Whatever protects anew outlasts the moment of grace after the shield before.
void IRT_PlayerManager::protect(Vulnerability kind, bool shielded) {
    grace.cancel();
    playerVulnerability = kind;
    normalCollider->setOn(!shielded);
    shieldCollider->setOn(shielded);
}

void IRT_PlayerManager::RaiseShield() {
    protect(Vulnerability::Shielded, true);
    round.add(scaleTo(*shield, 1, shieldTime).alone());
}

void IRT_PlayerManager::CollapseShield() {
    protect(Vulnerability::Disabled, false);
    round.add(scaleTo(*shield, 0, shieldTime).alone());
    grace = after(graceTime, [this] { playerVulnerability = Vulnerability::Enabled; });
}

void IRT_PlayerManager::ActivateExtraSpeed() {
    extraSpeedFront->setOn(true);
    extraSpeedTail->setOn(true);
    RaiseShield();
    playerVulnerability = Vulnerability::Disabled;
    powerupUsage = false;
}

void IRT_PlayerManager::DisableExtraSpeed() {
    extraSpeedFront->setOn(false);
    extraSpeedTail->setOn(false);
    CollapseShield();
    powerupUsage = true;
}

// ---- Once more

void IRT_PlayerManager::Revive() { round.add(ReviveProcess()); }

Routine IRT_PlayerManager::ReviveProcess() {
    showSkin(true);
    smoke->clear();
    reviveParticle->play();
    subRenderer->object().setLocalAngles({0, 0, 0});
    round.add(moveBy(object(), {0, std::abs(height() - maxDepth), 0}, reviveStep));
    co_await seconds(reviveStep);
    playerStatus = Status::Idle;
    playerVulnerability = Vulnerability::Enabled;
    bubbles->play();
    co_await seconds(reviveStep);
    powerupUsage = true;
    reviveParticle->clear();
}

}  // namespace runners::submarine
