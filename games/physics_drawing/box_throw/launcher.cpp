/*
 * Turns a finger's press, pull and release into a throw. The frame sets the ball down, draws the
 * lines and, on release, keeps the pull; the next physics step uses it once to give the ball its
 * speed and signals the throw. In between aiming() stays true, so that nobody takes the ball for
 * one at rest. Press and pointer are both brought into the plane of the balls, which makes pulls
 * world units.
 */
#include "games/physics_drawing/box_throw/launcher.h"

#include "engine/device/input.h"
#include "engine/draw/camera.h"
#include "engine/physics/physics.h"
#include "games/physics_drawing/box_throw/box_throw.h"

namespace physics_drawing::box_throw {
namespace {
constexpr float areaWithin = 100;  // of the camera
// Below this a pull has no direction, and normalizing it in aim() would divide by nearly zero.
constexpr float leastDrag = 1e-5f;
constexpr int pathPoints = 4, stepsBetween = 5;
constexpr float fallOfPath = 0.25f;           // of gravity: it only shows the way
constexpr float heardFrom = 1, loudFrom = 6;  // units a second
constexpr float isSpringy = 0.5f;             // a surface's bounce
}  // namespace

void TBObjectThrowScript::started() { instanceObjThrow = *this; }

// Where the ray through it meets the plane in which balls fly.
Vec3 TBObjectThrowScript::GetWorldPosition(Vec2 screenPoint) const {
    const Ray ray = mainCamera()->ray(screenPoint);
    // From a camera 10 in front of the plane, a ray that gains 0.8 in depth per unit meets it at
    // 10 / 0.8 = 12.5.
    return ray.at((object().position().z - ray.from.z) / ray.along.z);
}

void TBObjectThrowScript::frame() {
    const bool aims = TBGameController::GControlManager->aims();
    const Press now = aims ? finger.read() : Press();
    // An empty Press when aiming is over, or a finger lost without a release: the ball in hand
    // goes. This has to come before the return.
    if (!now.held && !now.up && isShowTrajectory) removeBall();
    if (!aims) return;
    const Ref<Collider3D> area = get<Collider3D>();
    const bool onArea = area->on() && area->meets(mainCamera()->ray(input.pointer.position), areaWithin);
    if (now.down && (input.pointer.down || !ballObj)) {  // a hand that rests leaves the thrown ball alone
        // Before the area is asked, so a press elsewhere clears the ball, too.
        removeBall();
        if (onArea) press();
    }
    if (now.up && isShowTrajectory) {
        isMouseUp = true;
        thrown = pulled();  // another finger may count from now on
        isShowTrajectory = false;
        hideLines();
    }
    if (now.held && isShowTrajectory) {
        if (onArea) {
            SetTrajectoryLineRenderesActive(true);
            // Updated on the area alone, which limits the strength of a throw; the direction goes
            // on following the finger.
            trajectoryDist = glm::length(pulled());
        }
        if (glm::length(pulled()) >= leastDrag) aim();
    }
    // While the list is open, its taps must not set balls down.
    colliderStatus(TBScrollViewController::islevelOpen);
}

void TBObjectThrowScript::removeBall() {
    if (ballObj) destroy(ballObj);
    ballObj = {};
    isShowTrajectory = false;
    hideLines();
}

void TBObjectThrowScript::press() {
    TBGameManager::instance().CurrentGameState = TBGameState::PlayState;
    mMouseDownPos = input.pointer.position;
    const Vec3 place = GetWorldPosition(mMouseDownPos);
    ballObj = copy(ball, place, Quat(1, 0, 0, 0));
    ballObj->name = "Ball";
    isShowTrajectory = true;
    // Made at the first press and merely moved at later ones.
    if (!shadowBall) shadowBall = copy(ballShadowPatch, place, Quat(1, 0, 0, 0), Ref<Object>(object()));
    shadowBall->setPosition(place);
    playOnce(sets);
}

Vec2 TBObjectThrowScript::pulled() const {
    // Points away from the finger, the way the ball will fly: a finger 2 to the left gives (2, 0).
    return flat(GetWorldPosition(mMouseDownPos) - GetWorldPosition(input.pointer.position));
}

void TBObjectThrowScript::aim() {
    const Vec3 from = ballObj->position();
    // One unit long, however far the pull.
    trailLine->points = {from, deep(flat(from) - glm::normalize(pulled()))};
    DisplayTrajectoryLineRenderer(trajectoryDist);
}

void TBObjectThrowScript::DisplayTrajectoryLineRenderer(float distance) {
    const Vec2 from = ballObj ? flat(ballObj->position()) : Vec2(0);
    const Vec2 velocity = pulled() * velocityFactor * distance;
    pathLine->points = {deep(from)};
    for (int i = 1; i <= pathPoints; i++) {
        const float time = float(i * stepsBetween) * stepTime();
        // Points after 5, 10, 15 and 20 physics steps. A true fall would have the factor 0.5 here,
        // so the line droops half as much.
        pathLine->points.push_back(deep(from + velocity * time + gravity() * fallOfPath * time * time));
    }
}

void TBObjectThrowScript::SetTrajectoryLineRenderesActive(bool active) { pathLine->setOn(active); }
void TBObjectThrowScript::resetLineRenderer(Line& line) { line.points.clear(); }
void TBObjectThrowScript::colliderStatus(bool isActive) { get<Collider3D>()->setOn(!isActive); }

void TBObjectThrowScript::hideLines() {
    SetTrajectoryLineRenderesActive(false);
    resetLineRenderer(*pathLine);
    resetLineRenderer(*trailLine);
}

void TBObjectThrowScript::physicsStep() {
    // The exchange uses up the release even if the ball has been taken away meanwhile, so it can't
    // throw a later one.
    if (!std::exchange(isMouseUp, false) || !ballObj) return;
    Body3D& body = *ballObj->get<Body3D>();
    body.gravity = 1;
    // A pull of 1.5 gives 1.5 * 1.2 * 1.5 = 2.7.
    body.velocity = deep(thrown * velocityFactor * speed * trajectoryDist);
    playOnce(throws);
    onThrow();
}

void Bouncing::contactEnter(const Contact& contact) {
    // The part of the speed straight at the surface counts, so rolling along the floor is silent.
    // 3 units a second sound at half volume, 6 and more at full.
    const float speed = std::abs(glm::dot(contact.velocity, contact.normal));
    if (speed < heardFrom) return;
    playOnce(contact.collider.bounce > isSpringy ? boing : knock, std::min(speed / loudFrom, 1.0f));
}

}  // namespace physics_drawing::box_throw
