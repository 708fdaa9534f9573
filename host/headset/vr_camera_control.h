#pragma once
#include "core/state/singletons.h"
#include "engine/draw/camera.h"
#include "engine/ui/canvas.h"

// The view for a headset: each half of the screen is for one eye. Both eyes see all that the scene's own
// camera would show, from two places side by side, and every canvas stands before them like a picture on a
// wall.
//
// A scene whose name contains "VR" gets one by itself, which goes wherever the scene's camera goes. A game
// that moves its view on its own in a headset puts `CameraControl: {VRCameraControl: {}}` into its scene.
class VRCameraControl : public ComponentSingleton<VRCameraControl> {
public:
    static constexpr int startOrder = -900;  // before anybody measures a canvas

    enum class VRtrainModel { Binoculus, LeftEye, RightEye };  // as in GameStatic::VRCameraModel

    bool followsCamera = false;

    void SetCameraModel(int index);
    void SetUICanvasScale(float size);
    void SetCameraMoveX(float x);                // how far each eye stands from the middle
    static float scaleOf(const Object& canvas);  // a game's own is smaller than an eye's picture

    // The course's pause panel is read without the headset: flat, over the whole screen.
    void OpenGamePausePanel();
    void CloseGamePausePanel();  // starts the game anew

    void created() override;
    void started() override;
    void destroyed() override;
    void look();  // before each drawing, when everything has moved

    FIELDS(followsCamera, OpenGamePausePanel, CloseGamePausePanel)

private:
    Ref<Camera> eye(const char* name);
    Ref<Camera> ownCamera();  // the scene's; it draws no more

    Ref<Camera> _leftCamera, _rightCamera, _mainCamera;
    std::vector<Ref<Canvas>> _canvas;
    uint32_t followed = 0;        // the pose of the scene's camera that the rig has taken over
    float apart = 0, height = 0;  // height: half of what the scene's camera shows at the canvases
};
