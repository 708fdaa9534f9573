/*
 * Runs a round: a clock of running time sends a door at each tick and, at some ticks, starts
 * routines that wait a while before they place a visual layer or a laser. Life-ups come from a
 * loop of their own, which begin adds to the round. When the ship has lost its last heart it calls
 * crash, which ends the round with its score; ended then stores and shows that score and lets the
 * ship drift away.
 */
#include "games/jump/corridor_pilot/corridor_pilot.h"

#include "core/state/local_prefs.h"
#include "core/tools/utility_tool.h"
#include "engine/base/random.h"
#include "games/kit/glasses.h"
#include "games/kit/pops.h"

namespace jump::corridor_pilot {

namespace {
constexpr float height = 0.4f, lifeUpHeight = 0.52f;  // of what comes
constexpr float doorSide = 2.7f;
constexpr float lifeUpPlace = 6.5f, lifeUpSide = 3;
constexpr float visualPlace = 16;
constexpr float firstLaser = 26.5f;                     // seconds
constexpr float soonestLifeUp = 10, latestLifeUp = 20;  // seconds after the one before
constexpr float leavingHeight = 1.5f, leavingPlace = -16;

// Each part of a thing goes to one eye.
void ChangeAllChildColor(Object& thing) {
    for (auto& part : thing.children()) giveToEye(*part, eyeColor(randomInt(0, 10) < 6));
}
}  // namespace

float ESPGameController::worldSpeed() const { return running() ? levels().moveSpeed * moveSpeedScale : 0; }

void ESPGameController::begin(int) { round.add(cloneHelpers()); }

void ESPGameController::frame() {
    // Keys are heard before the check, so they also work while the game is paused or over.
    hearKeys();
    if (!running()) return;
    sinceBegin += frameTime();
    if (sinceBegin > nextTick) {
        // The interval is read anew at each tick, so a new level changes the next gap. With 6
        // seconds, doors come just after seconds 1, 7 and 13.
        nextTick += levels().cloneInterval;
        cloneDoor();
        if (createVisualLayer) round.add(cloneVisualTopLayer());
        if (createLaser && sinceBegin >= firstLaser) round.add(cloneLaser());
    }
    passTime();
}

// ---- What comes along the corridor

Ref<Object> ESPGameController::place(const std::vector<Ref<Object>>& templates, Vec3 at, bool tinted) {
    Ref<Object> made = copy(pick(templates), at);
    if (tinted) ChangeAllChildColor(*made);
    return made;
}

void ESPGameController::cloneDoor() {
    // A quarter of the draws give twin doors, 0.4 of them a right door and 0.35 a left one.
    const float chance = randomFloat();
    if (chance == 0 || chance >= 0.75f) {
        place(TwinDoorArray, {0, height, randomFloat(8, 10)});
        return;
    }
    const bool fromRight = chance < 0.4f;
    place(fromRight ? doorArrayRight : doorArrayLeft,
          {fromRight ? doorSide : -doorSide, height, randomFloat(8, 14)});
}

Routine ESPGameController::cloneVisualTopLayer() {
    // The flag stays down until the wait is over, so that ticks in the meantime don't start a
    // second one.
    createVisualLayer = false;
    co_await seconds(randomInt(0, 5) >= 2 ? randomFloat(10, 11) : randomFloat(3, 4));
    createVisualLayer = true;
    place(visualArrays, {0, height, visualPlace});
}

Routine ESPGameController::cloneLaser() {
    createLaser = false;
    co_await seconds(randomFloat(3.5f, 7));
    createLaser = true;
    place(laserArray, {0, height, randomFloat(6.5f, 8.5f)}, tintsLasers);
}

Routine ESPGameController::cloneHelpers() {
    for (;;) {
        co_await seconds(randomFloat(soonestLifeUp, latestLifeUp));
        growIn(*place(helpers, {randomFloat(-lifeUpSide, lifeUpSide), lifeUpHeight, lifeUpPlace}), 0.2f,
               0.4f);
    }
}

// ---- The end

void ESPGameController::crash() {
    playOnce(gameOverSfx);
    end(player->playerScore);
}

void ESPGameController::ended(bool) {
    LocalPrefs::SetInt(sceneKey("{0}lastScore"), player->playerScore);
    shell().overScore->text = UtilityTool::StringUtility::ToKMB(player->playerScore);
    shell().overBest->text = "历史最佳：" + UtilityTool::StringUtility::ToKMB(int(shell().best()));
    leaveCorridor();
}

// It drifts backwards out of the corridor.
Routine ESPGameController::leaveCorridor() {
    Object& ship = player->object();
    const Vec3 from = ship.position();
    for (float part = 0; part < 1;) {
        part = std::min(part + frameTime() / 2, 1.0f);
        // Starts and stops gently: a quarter of the time covers about 0.16 of the way, half the
        // time covers half.
        const float smooth = part * part * (3 - 2 * part);
        ship.setPosition({from.x, leavingHeight, mix(from.z, leavingPlace, smooth)});
        co_await nextFrame();
    }
}

}  // namespace jump::corridor_pilot
