/*
 * Passes a press on a thing in the world on to its Button; for the pause button the headset's
 * pause panel opens first.
 */
#include "host/headset/hu_on_mouse_down.h"

#include "host/headset/vr_camera_control.h"

void HUOnMouseDown::pointerDown(const Pointer&) {
    const std::string& name = Button->object().name;
    logWarning("HUOnMouseDown:\n{}", name);
    if (name == "ButtonPause" && VRCameraControl::Instance) VRCameraControl::Instance->OpenGamePausePanel();
    Button->press();
}
