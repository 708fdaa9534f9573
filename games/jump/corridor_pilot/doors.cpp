/*
 * Makes doors close, lasers blink and life-ups give way to doors. A door draws its delay and speed
 * by the level when it starts, waits, sounds its alarm and then slides a little each frame while
 * the game runs. SlidingDoors keeps that order and leaves the drawing and the steps to its two
 * kinds.
 */
#include "games/jump/corridor_pilot/doors.h"

#include "engine/base/random.h"
#include "engine/physics/events.h"
#include "games/jump/corridor_pilot/corridor_pilot.h"
#include "games/kit/glasses.h"
#include "games/kit/name_has.h"

namespace jump::corridor_pilot {

namespace {
constexpr float closeSpeedScale = 0.3f, closeTwinSpeedScale = 0.3f;
constexpr float standPlace = 2.8f;  // of single doors
constexpr float twinStart = 6.08f, twinStartBehindGlasses = 6.46f;
constexpr float rightTwinEnd = 3.6f, leftTwinEnd = -3.595f;
constexpr float burning = 1.25f, resting = 2;  // seconds

// From the second level on doors hardly wait.
float longestDelay(int level) { return level == 1 ? 1 : 0; }
float drawn(float a, float b) { return randomFloat(std::min(a, b), std::max(a, b)); }

void setX(Object& object, float x) {
    const Vec3 place = object.position();
    object.setPosition({x, place.y, place.z});
}
}  // namespace

void SlidingDoors::started() {
    game = findOne<ESPGameController>();
    // Must come first, since doorSetup reads the delay that prepare draws.
    prepare(game->levels().level);
    doorSetup();
}

Routine SlidingDoors::doorSetup() {
    co_await seconds(doorOpenDelay);
    playOnce(doorAlarm);
    playOnce(doorClose);
    doorCanOpen = true;
}

void SlidingDoors::frame() {
    if (doorCanOpen && game->running()) slide(closingSpeed * frameTime());
}

// ---- One door

void ESPDoorManager::prepare(int level) {
    const bool toTheLeft = doorDir == 1;
    doorOpenDelay = drawn(0.4f / float(level) + 0.1f, longestDelay(level));
    // On level 1 that is 0.06 to 0.4 units a second, on level 6 it is 0.36 to 0.9.
    closingSpeed = drawn(float(level) / 5, float(level) / 3 + 1) * closeSpeedScale;
    if (!behindGlasses()) {
        closingPosition = toTheLeft ? randomFloat(-2.6f, -1) : randomFloat(0.6f, 2);
    } else {
        closingPosition = toTheLeft ? randomFloat(-0.9f, -0.1f) : randomFloat(-1.3f, -1.1f);
        setX(*stand, toTheLeft ? standPlace : -standPlace);
        setX(object(), toTheLeft ? randomFloat(5.3f, 6.46f) : randomFloat(-6.46f, -5.3f));
    }
}

void ESPDoorManager::slide(float step) {
    const float x = object().position().x;
    // The max or min holds the door at its end when a step would go past it.
    setX(object(), doorDir == 1 ? std::max(x - step, closingPosition) : std::min(x + step, closingPosition));
}

// ---- Two doors

void ESPTwinDoorManager::prepare(int level) {
    doorOpenDelay = drawn(0.1f, longestDelay(level));
    closingSpeed = drawn(float(level) / 5, float(level) / 3.5f + 0.85f) * closeTwinSpeedScale;
    const float start = behindGlasses() ? twinStartBehindGlasses : twinStart;
    setX(*rightDoorObject, start);
    setX(*leftDoorObject, -start);
}

void ESPTwinDoorManager::slide(float step) {
    // This comes on top of closeTwinSpeedScale, so a closingSpeed of 0.3 moves each door 0.18
    // units a second.
    step *= ESPGameController::moveSpeedScale;
    setX(*rightDoorObject, std::max(rightDoorObject->position().x - step, rightTwinEnd));
    setX(*leftDoorObject, std::min(leftDoorObject->position().x + step, leftTwinEnd));
}

// ---- Lasers and life-ups

Routine ESPLaserManagar::laserManager() {
    for (;;) {
        playOnce(laserActive);
        beam->setOn(true);
        co_await seconds(burning);
        beam->setOn(false);
        co_await seconds(resting);
    }
}

void ESPColliderManager::overlapEnter(const Overlap& overlap) {
    // This sits on a child, so the parent has to go for the whole life-up to vanish.
    if (nameHas(overlap.other, "Door")) destroy(*object().parent());
}

}  // namespace jump::corridor_pilot
