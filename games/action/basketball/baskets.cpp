/*
 * Moves hoops by small steps of time, as the caller hands them in. Most baskets share goTo, which
 * walks at constant speed, and cycle, which picks the next destination on arrival; points or a
 * clock decide when they set out. The waypoint basket keeps its own path and eases along it.
 */
#include "games/action/basketball/baskets.h"

#include "engine/base/random.h"

namespace action::basketball {

namespace {
constexpr float near = 0.01f;
}

// The object stays where it is; baskets that rest at centerDes walk back there in later moves.
void BKBMover::Reset() {
    currentDestination = 0;
    allowMoving = false;
}

bool BKBMover::goTo(Vec2 goal, float seconds) {
    const Vec2 from = object().position(), way = goal - from;
    const float distance = glm::length(way), step = speed * seconds;
    // Landing exactly on the goal prevents overshooting, and a division by zero when already
    // there.
    object().setPosition(distance <= step ? goal : from + way * (step / distance));
    return glm::distance(Vec2(object().position()), goal) < near;
}

void BKBMover::cycle(float seconds) {
    if (Destination.empty() || !goTo(Destination[currentDestination % Destination.size()], seconds)) return;
    // With two of three destinations in use the index goes 0, 1, 0. destinations() must be at
    // least 1, or the remainder has no divisor.
    currentDestination = (currentDestination + 1) % std::min(Destination.size(), size_t(destinations()));
}

void BKBBasket::move(float seconds, int points) {
    if (allowMoving) cycle(seconds);
    else goTo(centerDes, seconds);
    if (points >= pointToMove) allowMoving = true;
    if (points >= pointToMove2) limitDes = 3;
}

void BKBBasketSliding::move(float seconds, int) {
    if (goTo(Destination.at(0), seconds)) object().setPosition(Destination.at(1));
}

void BKBBasketTimeChallenge::Reset() {
    BKBMover::Reset();
    isRunning = false;
}

void BKBBasketTimeChallenge::StartRun() {
    if (!std::exchange(isRunning, true)) timeStart = realTime();
}

// Until the first shot the whole timer is left; afterwards it falls to 0 and no further.
float BKBBasketTimeChallenge::timeLeft() const {
    return isRunning ? std::max(timer - float(realTime() - timeStart), 0.0f) : timer;
}

void BKBBasketTimeChallenge::move(float seconds, int) {
    if (allowMoving) cycle(seconds);
    else goTo(centerDes, seconds);
    if (timeLeft() <= timerToMove) allowMoving = true;
}

float BKBNormalBasket::Ease(float x) const {
    const float power = easeAmount + 1, up = std::pow(x, power);
    return up / (up + std::pow(1 - x, power));
}

void BKBNormalBasket::move(float seconds, int points) {
    // Waypoints are offsets from where the object stands at the first call, and are fixed then.
    if (globalWaypoints.empty())
        for (Vec2 place : Destination) globalWaypoints.push_back(place + Vec2(object().position()));
    if (points < pointToMove || (wait -= seconds) > 0 || globalWaypoints.size() < 2) return;
    const size_t count = globalWaypoints.size();
    const Vec2 from = globalWaypoints[fromWaypointIndex % count],
               to = globalWaypoints[(fromWaypointIndex + 1) % count];
    percentBetweenWaypoints =
        std::min(percentBetweenWaypoints + seconds * speed / glm::distance(from, to), 1.0f);
    object().setPosition(from + (to - from) * Ease(percentBetweenWaypoints));
    if (percentBetweenWaypoints < 1) return;
    percentBetweenWaypoints = 0;
    wait = waitTime;
    fromWaypointIndex++;
    // With three points, the index reaches 2 after the second leg; the list is then reversed and
    // the way back starts at 0.
    if (cyclic || fromWaypointIndex + 1 < count) return;
    fromWaypointIndex = 0;
    std::ranges::reverse(globalWaypoints);
}

void BKBBaskList::enabled() {
    const auto looks = object().children();
    const int shown = randomInt(0, int(looks.size()));
    for (int i = 0; i < int(looks.size()); i++) looks[size_t(i)]->setOn(i == shown);
}

}  // namespace action::basketball
