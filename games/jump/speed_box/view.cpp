/*
 * Moves the camera after the box, in lateFrame(), and leans it by a local turn in a second
 * component. A change of walls does not move the view directly: it sets the times before which
 * following and rolling pause, and starts a nod. Both parts then read the present wall or
 * direction in each frame.
 */
#include "games/jump/speed_box/view.h"

#include <algorithm>

#include "engine/base/smoothing.h"
#include "games/jump/speed_box/easing.h"
#include "games/jump/speed_box/tunnel.h"

namespace jump::speed_box {

namespace {
constexpr float zoomIn = 1, zoomOut = 4;  // part of the way left, each real second
}

void SpeedBox_CameraController::created() {
    // The starting pose is both the resting view and the source of the offsets, so Target and
    // camera must be set by now.
    defaultPlace = object().position();
    defaultAngles = object().angles();
    defaultView = camera->fieldOfView;
    const Vec3 away = defaultPlace - Target->position();
    distance = away.z;
    verticalDif = away.y;

    SpeedBox_Event& events = SpeedBox_Event::Global;
    events.OnStartPlay.add(*this, [this] { isPlay = true; });
    events.OnFailGame.add(*this, [this] { isPlay = false; });
    // In real time, as game time may itself be slowed.
    events.OnSlowMotion.add(*this, [this](float duration) { zoomedUntil = realTime() + duration; });
    events.OnChangeSide.add(*this, [this](SpeedBox_LevelSides, bool) {
        followsFrom = gameTime() + RateChange / 2;
        rollsFrom = gameTime() + RateChange;
    });
}

void SpeedBox_CameraController::lateFrame() {
    if (!Target) return;
    if (gameTime() >= followsFrom) follow();
    if (gameTime() >= rollsFrom) roll();
    zoom();
}

void SpeedBox_CameraController::follow() {
    Vec3 goal = defaultPlace;
    if (isPlay) {
        // The height offset turns with the wall: at a roll of 180 degrees, (0, v, 0) becomes (0,
        // -v, 0), and the camera sits on the other side of the box.
        const Vec3 up = turnFromAngles(SpeedBox_ChangerManager::Instance().CurrentSide().LevelRotation) *
                        Vec3(0, verticalDif, 0);
        goal = Target->position() + up + Vec3(0, 0, distance);
    }
    object().setPosition(mix(object().position(), goal, frameTime() * easeLerpExtreme(LerpFollow)));
}

void SpeedBox_CameraController::roll() {
    Vec3 goal = defaultAngles;
    // Only the roll comes from the wall; the other two angles stay as at the start.
    if (isPlay) goal.z = SpeedBox_ChangerManager::Instance().CurrentSide().LevelRotation.z;
    const float part = std::min(frameTime() * easeLerpExtreme(LerpRot), 1.0f);
    object().setTurn(mixRound(object().turn(), turnFromAngles(goal), part));
}

void SpeedBox_CameraController::zoom() {
    const bool zoomed = realTime() < zoomedUntil;
    // From 60 towards 160, a first frame of 1/60 second widens the view by about 1.7; the way back
    // is four times as quick.
    camera->fieldOfView = mix(camera->fieldOfView, zoomed ? FoVTarget : defaultView,
                              frameTimeReal() * (zoomed ? zoomIn : zoomOut));
}

// ---- Leaning

void SpeedBox_CameraTil::created() {
    SpeedBox_Event::Global.OnChangeSide.add(*this, [this](SpeedBox_LevelSides, bool) {
        nodding.stop();
        nodding = nod();
    });
}

void SpeedBox_CameraTil::frame() {
    const float lean = SpeedBox_PlayerController::Instance().MoveDirection * tiltAngle;
    const float part = std::min(frameTime() * easeLerpExtreme(smooth), 1.0f);
    object().setLocalTurn(mixRound(object().localTurn(), turnFromAngles({0, 0, lean}), part));
}

Routine SpeedBox_CameraTil::nod() {
    co_await seconds(DelayDown);
    // Taken after the delay, so that the nod starts from the lean of that moment. Nothing here
    // turns it back: frame() eases towards a turn without pitch.
    const Quat from = object().localTurn(), to = from * turnFromAngles({DownAmount, 0, 0});
    for (float time = 0; time < m_time;) {
        time += frameTime();
        object().setLocalTurn(mixRound(from, to, std::min(time / m_time, 1.0f)));
        co_await nextFrame();
    }
}

}  // namespace jump::speed_box
