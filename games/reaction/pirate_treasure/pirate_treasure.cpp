/*
 * Runs rounds in which a figure circles the middle while rocks and treasures drift outwards from
 * it. Init fills a pool of things once and resets it for each round; intro then waits for the
 * first tap. Each frame moves caught treasures, then handles the tap, spawning, drifting, circling
 * and meeting, in that order. A thing's state decides which of these steps touches it: away,
 * drifting, or flying to the score. A crash stops all but the flights until the shake is over, and
 * then the round ends.
 */
#include "games/reaction/pirate_treasure/pirate_treasure.h"

#include "core/tools/input_tool.h"
#include "engine/base/smoothing.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"

namespace reaction::pirate_treasure {

namespace {
constexpr float turnSpeed = -110;  // degrees a second
constexpr float firstAngle = -90;  // it starts at the right side, where fewer things come first
constexpr float driftSpeed = 1.2f, flightSpeed = 12, arrived = 0.1f;
// Full size is reached after 0.7 / 5 = 0.14 seconds.
constexpr float fullSize = 0.7f, growSpeed = 5;   // a second
constexpr float crashes = 0.95f, gathers = 1.2f;  // between the middles
constexpr float poolSpeed = 14;                   // degrees a second
constexpr float foam = 4.7f;                      // where rocks sink again
constexpr float shakeTime = 0.75f, shakeAmount = 0.2f;

// Gives a point to drift to. Its height is at least 5 from the middle, above or below, so a rock
// crosses the foam at 4.7 before it gets there.
Vec2 drawDirection() {
    const float x = randomFloat(-5, 5);
    return {x, randomInt(0, 5) % 2 == 1 ? randomFloat(5, 10) : randomFloat(-10, -5)};
}
}  // namespace

// ---- A round

float PirateTreasureUIController::Thing::reach() const { return isTreasure ? gathers : crashes; }

Task<> PirateTreasureUIController::intro() {
    Init();
    shell().playPage->setOn(true);
    clickBtn->setOn(true);
    // Reset before the wait, or the tap of an earlier round would let this one begin at once.
    started = false;
    co_await until([this] { return started; });
}

void PirateTreasureUIController::StartGame() {
    started = true;
    clickBtn->setOn(false);
}

void PirateTreasureUIController::Init() {
    // The things are made once and reused in later rounds. Rocks fill the first places and
    // treasures the rest, by default 0 to 11 and 12 to 19; spawn relies on this split.
    if (things.empty()) {
        for (int i = 0; i < obstacleCount + scoreObjectCount; i++) {
            const bool isTreasure = i >= obstacleCount;
            const auto& pictures = isTreasure ? scoreObjects : obstacles;
            things.push_back({copy(*thing), isTreasure});
            things.back().object->get<Sprite>()->picture = pictures[size_t(i) % pictures.size()];
        }
    }
    for (Thing& one : things) {
        one.state = Thing::away;
        one.object->setOn(false);
        giveToEye(*one.object, randomEyeColor());
    }
    giveToEye(*figure, randomEyeColor());
    nextObstacle = 0;
    nextTreasure = size_t(obstacleCount);
    rotationSpeed = turnSpeed;
    angle = firstAngle;
    minWaitTime = 1.2f;
    maxWaitTime = 2;
    // With nothing left to wait, the first thing comes up in the first frame of play.
    untilNext = played = 0;
    shaking = -1;
    showScore(playScore = 0);
    figure->setOn(true);
    crash->setOn(false);
    // Zero seconds turn nothing, but put the figure at its starting angle.
    circle(0);
}

void PirateTreasureUIController::frame() {
    if (!running()) return;
    const float seconds = frameTime();
    // Comes before the check for a crash, so treasures already caught can still arrive and count
    // during the shake. In 0.75 seconds they cover up to 9 units.
    fly(seconds);
    if (shaking >= 0) {
        if ((shaking -= seconds) < 0) end(playScore);
        return;
    }
    if (InputTool::TapDown()) {
        rotationSpeed = -rotationSpeed;
        playOnce(turned);
    }
    played += seconds;
    if ((untilNext -= seconds) <= 0) spawn();
    drift(seconds);
    circle(seconds);
    meet();
}

// ---- What comes up

void PirateTreasureUIController::spawn() {
    untilNext = randomFloat(minWaitTime, maxWaitTime);
    // Both limits shrink by 0.8 in all, which takes about 160 things, so the pace rises slowly and
    // then stays level.
    if (minWaitTime > 0.4f) minWaitTime -= 0.005f;
    if (maxWaitTime > 1.2f) maxWaitTime -= 0.005f;

    // 0, 3, 6 and 9 give a treasure, somewhat more than a third of the draws.
    const bool isTreasure = randomInt(0, 10) % 3 == 0;
    size_t& next = isTreasure ? nextTreasure : nextObstacle;
    Thing& one = things[next];
    const size_t first = isTreasure ? size_t(obstacleCount) : 0,
                 end = isTreasure ? things.size() : size_t(obstacleCount);
    // Each kind goes round within its own range: by default, rock 11 is followed by 0 and treasure
    // 19 by 12.
    next = next + 1 < end ? next + 1 : first;

    one.state = Thing::drifting;
    one.age = 0;
    one.object->setPosition(Vec2(0));
    one.object->setLocalScale(Vec3(0));
    one.object->setOn(true);
    one.direction = drawDirection();
}

void PirateTreasureUIController::drift(float seconds) {
    for (Thing& one : things) {
        if (one.state != Thing::drifting) continue;
        one.age += seconds;
        one.object->setLocalScale(Vec3(std::min(one.age * growSpeed, fullSize)));
        one.object->setPosition(stepTowards(one.object->position(), one.direction, driftSpeed * seconds));
        // Only rocks sink at the foam. A treasure stays in play until it is met or its turn comes
        // again.
        if (one.isTreasure || glm::length(Vec2(one.object->position())) < foam) continue;
        one.state = Thing::away;
        one.object->setOn(false);
    }
}

void PirateTreasureUIController::fly(float seconds) {
    // Looked up each frame, so flights follow the score's place if the view moves.
    const Vec2 target = pointInWorld(placeOnScreen(shell().score->object()));
    for (Thing& one : things) {
        if (one.state != Thing::flying) continue;
        one.object->setPosition(stepTowards(one.object->position(), target, flightSpeed * seconds));
        if (glm::distance(Vec2(one.object->position()), target) > arrived) continue;
        one.state = Thing::away;
        one.object->setOn(false);
        // Points count on arrival, not when the treasure is caught.
        playScore += ScoreFactor;
        showScore(playScore);
    }
}

// ---- The figure

void PirateTreasureUIController::circle(float seconds) {
    // Keeps the angle within one turn and its sign: -370 becomes -10.
    angle = std::fmod(angle + rotationSpeed * seconds, 360.0f);
    orbit->setLocalAngles({0, 0, angle});
    pool->setLocalAngles({0, 0, -poolSpeed * played});
    if (turnsRound) look->flipX = rotationSpeed > 0;
    else look->object().setAngles(Vec3(0));
}

void PirateTreasureUIController::meet() {
    for (Thing& one : things) {
        if (one.state != Thing::drifting ||
            glm::distance(Vec2(one.object->position()), Vec2(figure->position())) > one.reach())
            continue;
        // The loop goes on after a treasure, so several can be caught in one frame. Rocks stand
        // first in the list, so a crash returns before treasures are looked at.
        if (one.isTreasure) {
            one.state = Thing::flying;
            playOnce(pick(collected));
            continue;
        }
        playOnce(crashed);
        one.object->setOn(false);
        one.state = Thing::away;
        crash->setPosition(Vec2(figure->position()));
        // The wreck takes the figure's eye colour, so the same eye sees it in the figure's place.
        giveToEye(*crash, figure->get<OneEye>()->color);
        crash->setOn(true);
        figure->setOn(false);
        shake(*view, shakeTime, Vec3(shakeAmount, shakeAmount, 0));
        shaking = shakeTime;
        return;
    }
}

}  // namespace reaction::pirate_treasure
