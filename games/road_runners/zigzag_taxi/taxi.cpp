/*
 * Moves the taxi onto the next roof, or to the end of a bad bridge and down into the fog. A drive
 * lasts its way divided by the speed, so a caller can reckon when it arrives. A fall or an
 * explosion hides the vehicle, and putBackOn() shows it again on a roof.
 */
#include "games/road_runners/zigzag_taxi/taxi.h"

#include "games/road_runners/zigzag_taxi/platform.h"

namespace road_runners::zigzag_taxi {

namespace {
constexpr float turnTime = 1;
constexpr float fallTime = 1, fallGravity = 18, fallTurn = 160;  // degrees a second, nose first
constexpr float fogDepth = -4.5f;
}  // namespace

Routine ZT_PlayerController::CRMoveToNextPlatform(Ref<ZT_PlatformController> next) {
    const Vec3 goal = next->object().position();
    co_await moveTo(object(), goal, glm::distance(object().position(), goal) / float(MovementSpeed))
        .ease(Ease::OutCubic);
    // A straight road skips the turn and its second; below 0.999 the two ways differ by more than
    // about 2.6 degrees.
    if (dot(object().forward(), next->object().forward()) < 0.999f)
        co_await turnInWorldTo(object(), next->object().turn(), turnTime).ease(Ease::OutCubic);
}

Routine ZT_PlayerController::CRMoveToEndOfBridge(Vec3 end, float room) {
    co_await moveTo(object(), end, glm::distance(object().position(), end) / float(MovementSpeed));
    co_await fall(room);
}

Routine ZT_PlayerController::fall(float room) {
    // Taken once, before the nose dips, so the dive doesn't bend the way. At speed 4 it is 2.4
    // units a second, but with a room of 0.8 only 0.8, or the taxi would reach the next roof.
    Vec3 speed = object().forward() * std::min(float(MovementSpeed) * 0.6f, room / fallTime);
    bool above = true;
    for (float time = 0; time < fallTime; time += frameTime()) {
        speed.y -= fallGravity * frameTime();
        object().move(speed * frameTime());
        object().rotate({fallTurn * frameTime(), 0, 0});
        if (above && object().position().y < fogDepth) {
            above = false;
            cloud->object().setPosition(object().position());
            cloud->play();
        }
        co_await nextFrame();
    }
    look->setOn(false);
}

void ZT_PlayerController::HandleTimeOut() {
    stopRoutines();
    explosion->object().setPosition(object().position() + Vec3(0, 0.8f, 0));
    explosion->play();
    look->setOn(false);
}

void ZT_PlayerController::putBackOn(ZT_PlatformController& platform) {
    object().setPosition(platform.object().position());
    object().setTurn(platform.object().turn());
    look->setOn(true);
}

}  // namespace road_runners::zigzag_taxi
