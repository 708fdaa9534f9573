#include "games/reaction/pirate_treasure/pirate_treasure.h"

#include "engine/base/smoothing.h"
#include "engine/ui/parts/takes_input.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/kit/on_screen.h"
#include "games/kit/tapped_game.h"

namespace reaction::pirate_treasure {

namespace {
constexpr float turnSpeed = -110;  // degrees a second
constexpr float driftSpeed = 1.2f, flightSpeed = 12, arrived = 0.1f;
constexpr float fullSize = 0.7f, growSpeed = 5;  // a second
constexpr float crashes = 0.8f, gathers = 1;     // between the middles
constexpr float poolSpeed = 14;                  // degrees a second
constexpr float foam = 4.7f;                     // where rocks sink again
constexpr float shakeTime = 0.75f, shakeAmount = 0.2f;
constexpr int wonFrom = 5;  // treasures; a new best is a win, too
constexpr int steered = 3;  // taps, without which it was luck

constexpr float peaceful = 10;  // seconds in which no rock comes up for a figure that just goes on
constexpr int draws = 30;
constexpr float patience = 3, helpsIdleAfter = 6;
constexpr float foreseen = 4, step = 0.05f, spare = 0.12f;
constexpr float close = 0.6f, soon = 1.1f, apart = 0.8f;  // seconds

Vec2 drawDirection() {
    const float x = randomFloat(-5, 5);
    return {x, randomInt(0, 5) % 2 == 1 ? randomFloat(5, 10) : randomFloat(-10, -5)};
}
}  // namespace

// ---- A round

float PirateTreasureUIController::Thing::reach() const { return isTreasure ? gathers : crashes; }

Task<> PirateTreasureUIController::intro() {
    ignoreSecondTap();
    Init();
    shell().playPage->setOn(true);
    clickBtn->setOn(true);
    hand->tap(*tapSpot);
    started = false;
    co_await until([this] { return started; });
}

void PirateTreasureUIController::StartGame() {
    started = true;
    clickBtn->setOn(false);
    hand->hide();
}

void PirateTreasureUIController::begin(int) { showScore(0); }

void PirateTreasureUIController::Init() {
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
        one.object->get<Sprite>()->color = Color::white;
    }
    giveToEye(*figure, randomEyeColor());
    nextObstacle = 0;
    nextTreasure = size_t(obstacleCount);
    rotationSpeed = turnSpeed;
    angle = 0;
    minWaitTime = 1.2f;
    maxWaitTime = 2;
    untilNext = played = waited = idle = 0;
    shaking = -1;
    playScore = caught = taps = 0;
    figure->setOn(true);
    crash->setOn(false);
    circle(0);
}

void PirateTreasureUIController::frame() {
    if (!running()) return;
    const float seconds = frameTime();
    fly(seconds);
    if (shaking >= 0) {
        if ((shaking -= seconds) < 0)
            end(playScore, taps >= steered && (caught >= wonFrom || playScore > shell().best()));
        return;
    }
    idle += seconds;
    if (tappedGame()) {
        rotationSpeed = -rotationSpeed;
        taps++;
        idle = waited = 0;
        playOnce(turned);
    }
    if (waitsForTap(seconds)) return;
    played += seconds;
    if ((untilNext -= seconds) <= 0) spawn();
    drift(seconds);
    circle(seconds);
    meet();
}

void PirateTreasureUIController::leaving(bool) { hand->hide(); }

// ---- What comes up

void PirateTreasureUIController::spawn() {
    untilNext = randomFloat(minWaitTime, maxWaitTime);
    if (minWaitTime > 0.4f) minWaitTime -= 0.005f;
    if (maxWaitTime > 1.2f) maxWaitTime -= 0.005f;

    const bool isTreasure = randomInt(0, 10) % 3 == 0;
    size_t& next = isTreasure ? nextTreasure : nextObstacle;
    Thing& one = things[next];
    const size_t first = isTreasure ? size_t(obstacleCount) : 0,
                 end = isTreasure ? things.size() : size_t(obstacleCount);
    next = next + 1 < end ? next + 1 : first;

    one.state = Thing::drifting;
    one.age = 0;
    one.object->setPosition(Vec2(0));
    one.object->setLocalScale(Vec3(0));
    one.object->setOn(true);
    one.direction = drawDirection();
    for (int i = 0; i < draws && !isTreasure && played < peaceful && meets(false, rotationSpeed) < foreseen;
         i++)
        one.direction = drawDirection();
}

void PirateTreasureUIController::drift(float seconds) {
    for (Thing& one : things) {
        if (one.state != Thing::drifting) continue;
        one.age += seconds;
        one.object->setLocalScale(Vec3(std::min(one.age * growSpeed, fullSize)));
        one.object->setPosition(stepTowards(one.object->position(), one.direction, driftSpeed * seconds));
        if (one.isTreasure || glm::length(Vec2(one.object->position())) < foam) continue;
        one.state = Thing::away;
        one.object->setOn(false);
    }
}

void PirateTreasureUIController::fly(float seconds) {
    const Vec2 target = pointInWorld(placeOnScreen(shell().score->object()));
    for (Thing& one : things) {
        if (one.state != Thing::flying) continue;
        one.object->setPosition(stepTowards(one.object->position(), target, flightSpeed * seconds));
        if (glm::distance(Vec2(one.object->position()), target) > arrived) continue;
        one.state = Thing::away;
        one.object->setOn(false);
        playScore += ScoreFactor;
        showScore(playScore);
    }
}

// ---- The figure

void PirateTreasureUIController::circle(float seconds) {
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
        if (one.isTreasure) {
            one.state = Thing::flying;
            caught++;
            playOnce(pick(collected));
            continue;
        }
        playOnce(crashed);
        one.object->setOn(false);
        one.state = Thing::away;
        crash->setPosition(Vec2(figure->position()));
        giveToEye(*crash, figure->get<OneEye>()->color);
        crash->setOn(true);
        figure->setOn(false);
        shake(*view, shakeTime, Vec3(shakeAmount, shakeAmount, 0));
        shaking = shakeTime;
        hand->hide();
        return;
    }
}

// ---- Help

float PirateTreasureUIController::meets(bool treasure, float speed) const {
    const float distance = glm::length(Vec2(figure->localPosition()));
    const Vec2 start = figure->localPosition();
    const float from = std::atan2(start.y, start.x) + glm::radians(angle);
    for (float time = 0; time < foreseen; time += step) {
        const float turn = from + glm::radians(speed * time);
        const Vec2 place = Vec2(std::cos(turn), std::sin(turn)) * distance;
        for (const Thing& one : things) {
            if (one.state != Thing::drifting || one.isTreasure != treasure) continue;
            const Vec2 there = stepTowards(one.object->position(), one.direction, driftSpeed * time);
            if (glm::distance(there, place) < one.reach() + (treasure ? -spare : spare)) return time;
        }
    }
    return foreseen;
}

// For a new child, and one who waits for help, all stands still where a tap would save or win something.
bool PirateTreasureUIController::waitsForTap(float seconds) {
    const bool helps = (caught < lessons || idle > helpsIdleAfter) && waited < patience;
    const float back = -rotationSpeed;
    const float hits = helps ? meets(false, rotationSpeed) : foreseen,
                hitsBack = helps ? meets(false, back) : 0;
    const bool saves = hits < close && hitsBack > hits + apart;
    const bool wins =
        helps && meets(true, back) < soon && meets(true, rotationSpeed) > 2 * soon && hitsBack > soon + apart;
    const bool waits = helps && (saves || wins);
    hand->keepTapping(waits ? tapSpot : nullptr);
    if (waits) waited += seconds;
    return waits;
}

}  // namespace reaction::pirate_treasure
