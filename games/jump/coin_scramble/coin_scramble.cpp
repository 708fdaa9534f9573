/*
 * Runs a round of the coin game: it steers the rabbit, sends coins and pigs, and keeps score,
 * levels and power-ups. frame() first rolls the shown score towards the true one, then, once the
 * start delay is over, steers and spawns. Touches and power-ups call the public operations by
 * name, and those meant for the rabbit are passed on through tellPlayer(). Levels depend on the
 * true score, while the number and the bar show the rolling one. There must be at least one level.
 */
#include "games/jump/coin_scramble/coin_scramble.h"

#include "engine/base/format.h"
#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "games/jump/coin_scramble/things.h"
#include "games/kit/game_shell.h"

namespace jump::coin_scramble {

namespace {
constexpr float rollSpeed = 10;
constexpr float stickReach = 0.2f;  // ahead of the rabbit
constexpr float levelTextTime = 1.5f;
constexpr float floorTime = 1.5f;
}  // namespace

void CFGGameController::begin(int) {
    const Vec3 place = startPosition->position();
    player = copy(playerObject, place, startPosition->turn());
    startPosition->setOn(false);
    // Without this the rabbit would be sent off to the origin, where the target starts.
    targetPosition = place;
    player->SetTargetPosition(place);
    showScore(0);
    showLevel();
}

void CFGGameController::frame() {
    if (score > scoreCount) {  // after the end, too
        scoreCount = mix(scoreCount, score, rollSpeed * frameTime());
        // Blending alone only creeps closer, so the last hundredth is skipped and the rolling
        // comes to an end.
        if (score - scoreCount < 0.01f) scoreCount = score;
        UpdateScore();
    }
    if (!running()) return;
    if (startDelay > 0) {
        startDelay -= frameTime();
        return;
    }
    steer();
    if (itemDelayCount > 0) itemDelayCount -= frameTime();
    else spawnItem();
    // enemyCount is not lowered again, so the limit covers the pigs of the whole round, not those
    // present.
    if (enemyCount >= levels[size_t(currentLevel)].enemyLimit) return;
    if (enemyDelayCount > 0) enemyDelayCount -= frameTime();
    else spawnEnemy();
}

// ---- Steering

void CFGGameController::steer() {
    const Vec2 stick = input.stick();
    if (input.pointer.held || input.pointer.movement != Vec2(0)) usingMouse = true;
    // The stick is looked at last and wins when both are used in one frame. After that its device
    // stays in charge until the other one is used.
    if (stick != Vec2(0)) usingMouse = false;
    const Vec3 place = player->object().position();
    if (!usingMouse) {
        // The target is renewed just ahead of the rabbit each frame, so letting go stops it within
        // 0.2. An axis at rest keeps its old target.
        if (stick.x != 0) targetPosition.x = place.x + std::copysign(stickReach, stick.x);
        if (stick.y != 0) targetPosition.z = place.z + std::copysign(stickReach, stick.y);
    } else if (input.pointer.held) {
        const Ray ray = mainCamera()->ray(input.pointer.position);
        // Where the ray meets the ground at y = 0: from height 10 with a slope of -0.5 it is 20
        // along. A ray that does not point down never gets there, so the old target stays.
        if (ray.along.y < 0) targetPosition = ray.at(-ray.from.y / ray.along.y);
    }
    targetPosition = gameAreaLimits.nearest(targetPosition);
    player->SetTargetPosition(targetPosition);
}

// ---- What comes

Ref<Object> CFGGameController::spawn(const std::vector<CFGSpawn>& among) {
    const int number = pickWeighted(among, &CFGSpawn::spawnChance);
    if (number < 0) return {};
    return copy(among[size_t(number)].spawnObject, gameAreaLimits.place());
}

void CFGGameController::spawnItem() {
    itemDelayCount = itemDelay;
    spawn(items);
}

void CFGGameController::spawnEnemy() {
    enemyDelayCount = enemyDelay;
    enemyCount++;
    Ref<Object> enemy = spawn(enemies);
    if (Ref<CFGEnemy> one = enemy ? enemy->get<CFGEnemy>() : Ref<CFGEnemy>())
        one->gameAreaLimits = gameAreaLimits;
}

// ---- Score and levels

void CFGGameController::ChangeScore(int change) {
    if (!running()) return;
    score += float(scoreMultiplier * change);
    UpdateScore();
}

void CFGGameController::UpdateScore() {
    showScore(int(std::ceil(scoreCount)));
    // One call rises by one level at most. After a large gain the next ones follow from frame(),
    // which calls this again while the shown score is still rolling.
    if (currentLevel < int(levels.size()) - 1 &&
        score >= float(levels[size_t(currentLevel)].scoreToNextLevel))
        LevelUp();
    // The bar spans the current level alone: between 200 and 500, a shown score of 350 fills half
    // of it.
    const int before = currentLevel == 0 ? 0 : levels[size_t(currentLevel) - 1].scoreToNextLevel;
    progressCanvas->set(
        partOf(float(before), float(levels[size_t(currentLevel)].scoreToNextLevel), scoreCount));
}

void CFGGameController::LevelUp() {
    if (!running() || currentLevel >= int(levels.size()) - 1) return;
    currentLevel++;
    // A new level starts the wait for the next pig afresh.
    enemyDelayCount = enemyDelay;
    showLevel();
    TextGameLevl->text = formatText("第{0}关", currentLevel + 1);
    TextGameLevl->object().setOn(true);
    round.add(after(levelTextTime, [this] { TextGameLevl->object().setOn(false); }));
    playOnce(soundLevelUp);
}

void CFGGameController::showLevel() {
    progressText->text = toText(currentLevel + 1);
    change(*floor, floor->own().color, floorColors[size_t(currentLevel) % floorColors.size()], floorTime);
}

// ---- Power-ups

void CFGGameController::tellPlayer(std::string_view operation, const Value& value) {
    if (player) player->object().call(operation, value);
}

void CFGGameController::SetGiant(float value) {
    // The value sets the size only. The two toggles just flip, so calls must come in pairs, one to
    // start and one to end.
    RescalePlayer(value);
    ToggleImmortal();
    ToggleKiller();
}

void CFGGameController::ActivatePowerup(int index) {
    if (!running() || index < 0 || index >= int(powerups.size())) return;
    CFGPowerup& power = powerups[size_t(index)];
    // A power already at work is merely refilled, and its running routine carries on. A second
    // routine would call the start function again and flip the toggles back.
    if (std::exchange(power.left, power.duration) <= 0) round.add(runPowerup(index));
}

Routine CFGGameController::runPowerup(int index) {
    // This reference is held across frames, so the list must not be resized while a power runs.
    CFGPowerup& power = powerups[size_t(index)];
    power.icon->object().setOn(true);
    if (!power.startFunction.empty()) object().call(power.startFunction, power.startParamater);
    while (power.left > 0) {
        power.icon->amount = power.left / power.duration;
        co_await nextFrame();
        power.left -= frameTime();
    }
    // Nothing waits between the time running out and this call, so a new pickup cannot slip in
    // before the end.
    if (!power.endFunction.empty()) object().call(power.endFunction, power.endParamater);
    power.icon->object().setOn(false);
}

void CFGGameController::GameOver() { end(score); }

}  // namespace jump::coin_scramble
