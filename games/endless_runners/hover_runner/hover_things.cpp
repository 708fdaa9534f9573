/*
 * Moves the traps and handles the pickups of the hover runner. When a trap is enabled, act()
 * starts: it waits until the craft comes within a random distance, then launches one movement
 * according to obstacleType. The movements are routines that advance a frame at a time, and those
 * with a fixed duration share handlingTime. Pickups act on contact, and coins can also fly to the
 * craft while its magnet is active. Both kinds reach the craft and the tuning values through the
 * game manager, so its Instance must be set before they run.
 */
#include "games/endless_runners/hover_runner/hover_things.h"

#include "engine/base/random.h"
#include "engine/physics/events.h"
#include "games/endless_runners/hover_runner/hover_runner.h"
#include "games/kit/random_place.h"

namespace endless_runners::hover_runner {

namespace {
constexpr float sinkSpeed = 6, sinkTime = 1;
constexpr float secondBox = 0.7f;                   // the chance that two of them sink
constexpr float spinSpeed = 120;                    // degrees a second
// One full turn takes 360 / 41, about 8.8 units of travel, which suits a ball with a radius of
// about 1.4.
constexpr float rollingDegrees = 41;                // for each unit
constexpr Vec3 toLeft{1, 0, 0}, toRight{-1, 0, 0};  // axes about which things topple that way

SkimvaultGameManager& game() { return *SkimvaultGameManager::Instance; }
}  // namespace

Routine SkimvaultObstacleController::act() {
    float checkingDistance = randomFloat(game().minCheckingDistance, game().maxCheckingDistance);
    // Drawn before any movement starts, because Rotating, GrowUp and Rolling read it as their
    // duration.
    handlingTime = randomFloat(game().minObstacleHandlingTime, game().maxObstacleHandlingTime);
    const Object& craft = game().playerController->object();
    // At least one frame passes before the distance is tested, even if the trap is enabled right
    // beside the craft.
    do co_await nextFrame();
    while (glm::distance(craft.position(), object().position()) > checkingDistance);

    Vec3 place = object().position();
    using enum SkimvaultObstacleType;
    switch (obstacleType) {
        case BOXES:
            DoHide();
            break;
        case ROLLING_ROCK: {
            // The pivot is the bottom edge on the side the rock falls to, so it tips over that
            // edge instead of turning about its middle.
            Vec3 half = get<Model>()->localBounds().size() / 2.0f;
            float side = towardsCraft();
            Rotating(place + Vec3(0, -half.y, side * half.z), side > 0 ? toLeft : toRight);
            break;
        }
        case LEFT_BARRIER:
            // The pivot is the barrier's own position, so its arm is zero and only its turn
            // changes.
            Rotating(place, toRight);
            break;
        case RIGHT_BARRIER:
            Rotating(place, toLeft);
            break;
        case PYRAMID:
            GrowUp();
            break;
        case ROTATING_WALL:
            Rotating(place, {0, -towardsCraft(), 0});
            break;
        case HINGE:
            Rotating(place, {0, 0, 1});
            break;
        case SPINDLE:
        case BOMB:
            Spinning();
            break;
        case ROLLING_BALL:
            Rolling();
            break;
    }
}

float SkimvaultObstacleController::towardsCraft() const {
    int lane = rounded(object().position().z);
    // A trap on an outermost lane ignores where the craft is, or it could fall off the course.
    if (std::abs(lane) == int(lastLane)) return lane > 0 ? -1 : 1;  // always onto the course
    int way = rounded(game().playerController->object().position().z - object().position().z);
    // In the same lane neither side is nearer, so eitherWay() decides.
    return way > 0 ? 1 : way < 0 ? -1 : eitherWay();
}

void SkimvaultObstacleController::DoHide() {
    // The picks are distinct, so two sinks never push the same box. Each box gets its own routine
    // and they sink side by side.
    for (auto& box : pickDistinct(object().children(), randomFloat() <= secondBox ? 2 : 1)) sink(box);
}

Routine SkimvaultObstacleController::sink(Ref<Object> box) {
    for (float time = 0; time < sinkTime; time += frameTime()) {
        box->move(box->up() * -sinkSpeed * frameTime());
        co_await nextFrame();
    }
}

Routine SkimvaultObstacleController::Rotating(Vec3 point, Vec3 axis) {
    // Position and turn are worked out each frame from this starting state, not from the last
    // frame, so rounding errors don't add up. With a handlingTime of 2, the trap stands at 22.5
    // degrees after half a second.
    Vec3 arm = object().position() - point;
    Quat turn = object().turn();
    for (float time = 0; time < handlingTime;) {
        co_await nextFrame();
        time += frameTime();
        // The last frame usually overshoots the time, and the minimum makes the turn end at
        // exactly 90 degrees.
        Quat by = turnAbout(axis, 90 * std::min(time / handlingTime, 1.0f));
        object().setPosition(point + by * arm);
        object().setTurn(by * turn);
    }
    auto& sounds = *Pellmar::SkimvaultSoundManager::Instance;
    if (game().playing()) sounds.PlaySound(sounds.topple);
}

Routine SkimvaultObstacleController::GrowUp() {
    Vec3 size = object().localScale();
    float from = size.y;
    for (float time = 0; time < handlingTime;) {
        time += frameTime();
        // Only the height changes, from whatever the object was given up to 1.
        size.y = mix(from, 1, ease(Ease::OutQuart, time / handlingTime));
        object().setLocalScale(size);
        co_await nextFrame();
    }
}

Routine SkimvaultObstacleController::Spinning() {
    // The direction is drawn once, before the endless loop. A full turn takes three seconds.
    for (float way = eitherWay();; co_await nextFrame())
        object().rotate({0, way * spinSpeed * frameTime(), 0});
}

// From one edge to the other.
Routine SkimvaultObstacleController::Rolling() {
    float start = object().position().z, goal = start > 0 ? -lastLane : lastLane;
    // Crossing from start to -start is twice its distance from the middle: from 3, with a
    // handlingTime of 2, the ball rolls 3 units a second.
    float speed = 2 * std::abs(start) / handlingTime;
    // The exact comparison relies on stepTowards landing on the goal instead of passing it.
    while (object().position().z != goal) {
        co_await nextFrame();
        Vec3 place = object().position();
        float z = stepTowards(place.z, goal, speed * frameTime());
        // The new turn is multiplied from the left, so the ball keeps rolling about the course's x
        // axis however far it has already turned.
        object().setTurn(turnAbout({1, 0, 0}, (z - place.z) * rollingDegrees) * object().turn());
        object().setPosition({place.x, place.y, z});
    }
}

void SkimvaultObstacleController::overlapEnter(const Overlap& hit) {
    if (obstacleType != SkimvaultObstacleType::BOMB || hit.other.tag != "Player") return;
    game().explode(object().position());
    object().setOn(false);
}

// ---- Coins, laser, magnet

void SkimvaultItemController::enabled() {
    RunnerCoin::enabled();
    // Decided once on enabling: a coin enabled outside play doesn't react to the magnet until it
    // is enabled again.
    heedsMagnet = itemType == SkimvaultItemType::COIN && game().playing();
}

void SkimvaultItemController::frame() {
    RunnerCoin::frame();
    const SkimvaultPlayerController& craft = *game().playerController;
    Vec3 place = object().position(), goal = craft.object().position();
    if (!heedsMagnet || !game().playing()) return;
    // Once caught, a coin stays caught even if the magnet mode ends on its way. Only the distance
    // along x counts, so coins in other lanes are caught too.
    if (!stop) stop = craft.InMagnetMode() && std::abs(place.x - goal.x) <= game().magnetModeRadius;
    // Twice the craft's speed lets the coin catch up with a craft that is moving away.
    if (stop) object().setPosition(stepTowards(place, goal, 2 * craft.Speed() * frameTime()));
}

void SkimvaultItemController::overlapEnter(const Overlap& hit) {
    if (hit.other.tag != "Player" || !game().playing()) return;
    auto& sounds = *Pellmar::SkimvaultSoundManager::Instance;
    bool isCoin = itemType == SkimvaultItemType::COIN;
    sounds.PlaySound(isCoin ? sounds.item : sounds.power);
    if (isCoin) skimvault().addCoins(1);
    game().playerController->collect(itemType);
    game().sparkle(object().position());
    object().setOn(false);
}

}  // namespace endless_runners::hover_runner
