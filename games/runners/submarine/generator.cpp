#include "games/runners/submarine/generator.h"

#include "engine/world/time.h"

namespace runners::submarine {

namespace {
constexpr float unitsPerSecond = 10;  // of distance, at the first speed
constexpr float hangarEnd = -30, hangarTime = 4.75f;
constexpr float reviveTime = 0.5f;  // until the old speed is back
}  // namespace

void IRT_LevelGenerator::started() { hangarStartPosX = hangar->localPosition().x; }

void IRT_LevelGenerator::StartToGenerate() {
    canModifySpeed = true;
    for (auto& layer : movingLayers) layer->StartGenerating();
    torpedoLayer->StartGenerating();
    powerupLayer->StartGenerating();
}

void IRT_LevelGenerator::Reset() {
    canModifySpeed = false;
    changing.reset();
    speedMultiplier = 1;
    distance = hangarWay = 0;
    for (auto& layer : movingLayers) layer->Reset();
    torpedoLayer->Reset();
    powerupLayer->Reset();
    particleLayer->Reset();
    moveHangar();
}

void IRT_LevelGenerator::advance() {
    const float time = frameTime();
    if (canModifySpeed) speedMultiplier += speedIncreaseRate * time;
    bool stopped = false;
    if (changing) {
        Change& change = *changing;
        change.progress = std::min(change.progress + time / change.time, 1.0f);
        speedMultiplier = mix(change.from, change.to, change.progress);
        stopped = change.progress == 1 && change.to == 0;
        if (change.progress == 1) changing.reset();
    }
    distance += speedMultiplier * unitsPerSecond * time;
    for (auto& layer : movingLayers) layer->advance(speedMultiplier);
    for (auto& layer : scrollingLayers) layer->advance(speedMultiplier);
    torpedoLayer->advance(speedMultiplier);
    powerupLayer->advance(speedMultiplier);
    particleLayer->advance(speedMultiplier);
    hangarWay = std::min(hangarWay + time / hangarTime * speedMultiplier, 1.0f);
    moveHangar();
    if (stopped) onStopped(CurrentDistance());
}

void IRT_LevelGenerator::moveHangar() {
    const Vec3 place = hangar->localPosition();
    hangar->setLocalPosition({mix(hangarStartPosX, hangarEnd, hangarWay), place.y, place.z});
}

// ---- Other speeds

void IRT_LevelGenerator::setSpawning(bool on) { torpedoLayer->canSpawn = powerupLayer->canSpawn = on; }

void IRT_LevelGenerator::StopGeneration(float time) {
    canModifySpeed = false;
    lastSpeedMultiplier = speedMultiplier;
    setSpawning(false);
    changing = Change{speedMultiplier, 0, time};
}

// The world keeps this speed until an extra speed ends or the next run begins.
void IRT_LevelGenerator::ContinueGeneration() {
    setSpawning(true);
    changing = Change{speedMultiplier, lastSpeedMultiplier, reviveTime};
}

void IRT_LevelGenerator::StartExtraSpeed(float newSpeed) {
    canModifySpeed = false;
    lastSpeedMultiplier = changing ? changing->to : speedMultiplier;
    changing.reset();
    speedMultiplier = newSpeed;
}

void IRT_LevelGenerator::EndExtraSpeed() {
    canModifySpeed = true;
    speedMultiplier = lastSpeedMultiplier;
}

}  // namespace runners::submarine
