#pragma once
// The camera follows the box, and rolls until its wall is at the bottom again.
#include "engine/draw/camera.h"
#include "games/jump/speed_box/events.h"

namespace jump::speed_box {

class SpeedBox_CameraController : public Component {
public:
    Ref<Object> Target;
    Ref<Camera> camera;
    float LerpFollow = 7, LerpRot = 10;
    float RateChange = 0.05f;  // seconds after a change of walls until it rolls; it follows after half
    float FoVTarget = 160;     // in slow motion

    void created() override;
    void lateFrame() override;
    FIELDS(Target, camera, LerpFollow, LerpRot, RateChange, FoVTarget)

private:
    void follow();
    void roll();
    void zoom();

    float distance = 0, verticalDif = 0;  // from the target, along the tunnel and upwards
    float defaultView = 60;
    Vec3 defaultPlace{0}, defaultAngles{0};
    double followsFrom = 0, rollsFrom = 0, zoomedUntil = 0;
    bool isPlay = false;
};

// Below it, on the way to the camera: leans into the box's way, and nods after a change of walls.
class SpeedBox_CameraTil : public Component {
public:
    float smooth = 4;
    float tiltAngle = 6;
    float m_time = 0.2f;
    float DelayDown = 0.4f, DownAmount = 8;

    void created() override;
    void frame() override;
    FIELDS(smooth, tiltAngle, m_time, DelayDown, DownAmount)

private:
    Routine nod();
    Routine nodding;
};

}  // namespace jump::speed_box
