/*
 * Moves a ball from the sling through its flight to its end, and draws the bands and the dots that
 * go with it. The ball runs through four states: resting, pressed, launched and spent. A finger
 * takes it from resting to launched, falling back into the pouch makes it rest again, and the
 * other ways to end a flight go through spend. Springs hold ball and pouch in place, so they are
 * switched off while a finger moves them and on again afterwards.
 */
#include "games/physics_drawing/touch_ball/ball.h"

#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "games/kit/in_world.h"
#include "games/kit/name_has.h"
#include "games/physics_drawing/touch_ball/touch_ball.h"

namespace physics_drawing::touch_ball {
namespace {
constexpr float reach = 1.6f;              // a finger that comes down so near holds the ball
constexpr int unpressable = 2;             // the layer that presses pass through
constexpr float pouchCatchesAfter = 0.5f;  // the ball has left it by then
constexpr int magnetHolds = 70;            // steps
constexpr float longestFlight = 10;        // seconds; it may ride on something for ever
constexpr float lastBallStays = 1;
constexpr float sideOfView = 14;     // nobody sees it fall into the milk there
constexpr float dotsShrink = 0.55f;  // the last one's size
}  // namespace

// ---- The sling

Vec2 Sling::midPos() const { return flat(lr1->object().position() + lr2->object().position()) / 2.0f; }

void Sling::carry(Vec2 place) {
    // The spring would pull the pouch back against the place set here; letGo turns it on again.
    patch->get<SpringJoint>()->setOn(false);
    patch->setPosition(place);
}
void Sling::letGo() { patch->get<SpringJoint>()->setOn(true); }
void Sling::catches(bool on) { patch->get<BoxCollider>()->setOn(on); }

void Sling::lateFrame() {
    for (Line* band : {lr1.get(), lr2.get()}) {
        band->points = {band->object().position(), patch->position()};
        band->width = startingWidth;
        band->endWidth = endingWidth;
    }
}

void TBTrajectory::setTrajectoryPoints(Vec2 start, Vec2 velocity) {
    // The dots are copied from the template at the first call and reused from then on; hide just
    // switches them off.
    while (int(trajectoryPoints.size()) < numOfTrajectoryPoints)
        trajectoryPoints.push_back(copy(dot, Ref<Object>(object())));
    for (int i = 0; i < numOfTrajectoryPoints; i++) {
        // The places come from start + v * t + g * t² / 2 at steps of 0.01 seconds, so ten dots
        // show the first tenth of a second.
        const float time = 0.01f * float(i + 1);
        Object& one = *trajectoryPoints[i];
        one.setOn(true);
        one.setPosition(start + velocity * time + gravity() * time * time / 2.0f);
        one.setLocalScale(mix(1.0f, dotsShrink, float(i) / float(numOfTrajectoryPoints)));
    }
}

void TBTrajectory::hide() {
    for (Ref<Object>& one : trajectoryPoints) one->setOn(false);
}

// ---- In the sling

void TBPlayerController::frame() {
    if (state == State::pressed || (state == State::resting && TBGameManagerNew::instance->aims())) {
        const Press now = finger.read();
        // A press changes the state at once, so the same frame goes on to pull or let go.
        if (now.down && isGrabbed()) press();
        if (state == State::pressed) now.held ? pull() : letGo(now.up);
    }
    if (state == State::launched && newBallCheck && !inBubble) watch();
}

bool TBPlayerController::isGrabbed() const {
    return state == State::resting && glm::distance(pointerInWorld(), flat(object().position())) < reach;
}

void TBPlayerController::press() {
    state = State::pressed;
    // Kept through the pull, so the ball doesn't jump to the finger when it is grabbed off its
    // middle.
    grip = pointerInWorld() - flat(object().position());
    get<Body>()->type = BodyType::kinematic;
    get<SpringJoint>()->setOn(false);
    playOnce(stretch);
}

void TBPlayerController::pull() {
    pointer = pointerInWorld() - grip;
    const Vec2 middle = sling->midPos(), way = pointer - middle;
    // The ball stops at maxStretch from the middle, while pointer keeps the finger's full
    // distance. The 0.001 avoids a division by zero when both places are the same.
    object().setPosition(middle + way * std::min(1.0f, maxStretch / std::max(glm::length(way), 0.001f)));
    sling->carry(flat(object().position()));
    // An impulse divided by the mass is the velocity that throwBall will give, so the dots and the
    // flight agree.
    trajectory->setTrajectoryPoints(flat(object().position()), launchPull() * power / get<Body>()->mass);
}

// The other way, and no stronger than it can be.
Vec2 TBPlayerController::launchPull() const {
    // Measured from slingPlace to the pointer, not to the ball. A pull of (-4, -3) is 5 long and
    // is cut to 3, which gives (2.4, 1.8); with a power of 15 the impulse is (36, 27).
    const Vec2 way = slingPlace - pointer;
    return way * std::min(1.0f, mostPull / std::max(glm::length(way), 0.001f));
}

void TBPlayerController::letGo(bool shoots) {
    get<Body>()->type = BodyType::dynamic;
    trajectory->hide();
    sling->letGo();
    // Without a proper release, or after too short a pull, the ball goes back on its spring and
    // waits again.
    if (shoots && glm::distance(pointer, sling->midPos()) > minStretch) return throwBall();
    get<SpringJoint>()->setOn(true);
    state = State::resting;
}

void TBPlayerController::throwBall() {
    state = State::launched;
    TBGameManagerNew::instance->ShowPlayerInfo();
    playOnce(release);
    object().layer = unpressable;
    get<Trail>()->setOn(true);
    get<Body>()->gravity = 1;
    get<Body>()->addImpulse(launchPull() * power);
    after(releaseTime, [this] { newBallCheck = true; });
    // Were the pouch to catch at once, it would take back the ball that is just leaving it. By the
    // time this runs the flight may be over, hence the look at the state.
    after(releaseTime + pouchCatchesAfter, [this] {
        if (state == State::launched) sling->catches(true);
    });
}

// It fell back into the pouch, and may be shot again.
void TBPlayerController::rest() {
    // A timer left from the last shot would otherwise start the checks on a ball that lies in the
    // sling or has just been shot again.
    cancelTimers();
    state = State::resting;
    newBallCheck = false;
    slowFor = flownFor = 0;
    object().layer = 0;
    object().setPosition(slingPlace);
    Body& body = *get<Body>();
    body.velocity = {0, 0};
    body.spin = 0;
    body.gravity = 0;
    get<SpringJoint>()->setOn(true);
    get<Trail>()->setOn(false);
    sling->catches(false);
    TBGameManagerNew::instance->ShowFreeBall();
}

// ---- In flight

void TBPlayerController::watch() {
    // One frame at minVelocity or above starts the count anew, so a ball that is slow for a moment
    // at the top of its arc isn't taken as lying still.
    slowFor = glm::length(get<Body>()->velocity) < minVelocity ? slowFor + frameTime() : 0;
    flownFor += frameTime();
    if (slowFor >= ballCheckDelay || flownFor >= longestFlight) spend();
}

void TBPlayerController::overlapEnter(const Overlap& overlap) {
    if (state != State::launched) return;
    if (overlap.other.name == "Patch" && !inBubble) rest();
    else if (nameHas(overlap.other, "Laser")) {
        playOnce(zap);
        spend();
    }
}

void TBPlayerController::overlapExit(const Overlap& overlap) {
    if (!nameHas(overlap.other, "Down") || inBubble || state != State::launched) return;
    if (std::abs(object().position().x) > sideOfView) playOnce(away);
    spend();
}

void TBPlayerController::contactStay(const Contact& contact) {
    // Comparing with == calls spend at the seventieth step alone, not at each one after it.
    if (nameHas(contact.other, "MagnetObj") && ++magnet == magnetHolds) spend();
}

void TBPlayerController::spend() {
    // A beam, the milk and the watch may end the same flight; the ball is counted as spent once.
    if (state != State::launched) return;
    state = State::spent;
    sling->catches(false);
    destroyAfter(Ref<Object>(object()), TBGameManagerNew::instance->ballSpent() ? 0 : lastBallStays);
}

}  // namespace physics_drawing::touch_ball
