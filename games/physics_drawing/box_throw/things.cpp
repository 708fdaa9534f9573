/*
 * Runs the two moving things of a level. The fan checks in each physics step whether the ball in
 * play is above it, and starts a short lift for every such step. The button goes down on a hard
 * enough hit, sets off its animator and starts a timer that brings it up again; a press of the
 * pointer does the same sooner. Both read their position once at the start, so they must be in
 * place by then.
 */
#include "games/physics_drawing/box_throw/things.h"

#include "engine/base/random.h"
#include "engine/device/input.h"
#include "engine/physics/collider3d.h"
#include "engine/world/routine.h"
#include "games/physics_drawing/box_throw/launcher.h"

namespace physics_drawing::box_throw {
namespace {
constexpr float degreesOfMinute = 6;  // a second, for one turn a minute
constexpr float leastLift = 1, mostLift = 1.5f, liftLost = 0.5f, lostAfter = 0.1f;
constexpr float pushDepth = 0.2f, upAfter = 2;
constexpr float softestPush = 2;  // units a second: a missed ball that rolls back doesn't press it
}  // namespace

// ---- The fan

void TBFanScript::started() {
    const float x = object().position().x;
    // The zone is lopsided: a fan at x = 3 lifts from 2 to 3.5. It has no upper limit.
    FanLeftX = x - offset;
    FanRightX = x + offset / 2;
}

void TBFanScript::frame() {
    object().rotate({0, 0, rotationsPerMinute * degreesOfMinute * frameTime()});
    FanAirPart->setPosition(object().position());
}

void TBFanScript::physicsStep() {
    const Ref<Object>& ball = TBObjectThrowScript::instanceObjThrow->ballObj;
    const bool above = ball && ball->position().x > FanLeftX && ball->position().x < FanRightX &&
                       ball->position().y > object().position().y;
    if (above) lift(ball->get<Body3D>());
    // The sound plays on the first step above the fan; lifting must fall back to false before it
    // can play again.
    if (above && !std::exchange(lifting, above)) playOnce(lifts);
    lifting = above;
}

// Each lift adds 1 to 1.5 and takes back 0.5 a tenth of a second later, so 0.5 to 1 remains. Lifts
// from successive steps overlap and add up. The ball is tested after each wait because it may be
// gone by then.
Routine TBFanScript::lift(Ref<Body3D> ball) {
    co_await nextFrame();
    if (ball) ball->velocity.y += randomFloat(leastLift, mostLift);
    co_await seconds(lostAfter);
    if (ball) ball->velocity.y -= liftLost;
}

// ---- The button

void TBPushButtonScript::started() {
    startPos = object().position();
    endPos = startPos - Vec3(0, pushDepth, 0);
}

void TBPushButtonScript::frame() {
    if (input.pointer.down) PushEnable();
}

void TBPushButtonScript::contactEnter(const Contact& contact) {
    // Speed into the face counts, not along it: a ball rolling past at 10 but touching with 1
    // doesn't press.
    const float speed = std::abs(glm::dot(contact.velocity, contact.normal));
    if (contact.other.name == "Ball" && speed > softestPush) PushDisable();
}

void TBPushButtonScript::PushEnable() {
    up.cancel();
    get<Collider3D>()->setOn(true);
    object().setPosition(startPos);
    trigger("UpTrigger", "DownTrigger");
}

void TBPushButtonScript::PushDisable() {
    // With the collider off, the ball can't press a button that is already down.
    get<Collider3D>()->setOn(false);
    object().setPosition(endPos);
    trigger("DownTrigger", "UpTrigger");
    playOnce(clicks);
    up.cancel();
    up = after(upAfter, [this] { PushEnable(); });
}

// A trigger waits until it is used; one that came when nothing was to be done must not undo this one.
void TBPushButtonScript::trigger(const std::string& now, const std::string& before) {
    TaskAnim->clear(before);
    TaskAnim->trigger(now);
}

}  // namespace physics_drawing::box_throw
