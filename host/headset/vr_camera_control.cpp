#include "host/headset/vr_camera_control.h"

#include "core/state/game_static.h"
#include "core/tools/utility_tool.h"
#include "engine/device/window.h"
#include "engine/draw/drawn.h"
#include "host/gratings/raster_manager.h"

namespace {
constexpr float distance = 10;             // from the eyes to the canvases, which stand where the rig does
constexpr float eyesApart = 0.0005f;       // from the middle, for each pixel of the screen's width
constexpr float mostApart = 0.11f;         // too, in half widths of what is seen at the canvases
constexpr float gameCanvasScale = 0.7f;    // the rim of a headset's picture is hard to see
constexpr int hiddenLayer = 6;             // for neither eye
constexpr Vec3 pausePlace{100, 100, 100};  // far from every game

bool isSmaller(const Object& canvas) { return canvas.name.find("UICanvas") != std::string::npos; }

void openInHeadset() {
    if (!UtilityTool::ScenesUtility::IsVR() || findOne<VRCameraControl>(true)) return;
    makeObject("CameraControl")->add<VRCameraControl>().followsCamera = true;
}
PhaseHook opening(Phase::sceneLoaded, 100, openInHeadset);

void lookAhead() {
    if (VRCameraControl::Instance && VRCameraControl::Instance->active()) VRCameraControl::Instance->look();
}
PhaseHook looking(Phase::layout, -200, lookAhead);
}  // namespace

void VRCameraControl::created() {
    ComponentSingleton::created();
    _leftCamera = eye("LeftCamera");
    _rightCamera = eye("RightCamera");
    for (auto& canvas : findAll<Canvas>(true))
        if (canvasOf(canvas->object()) == canvas) _canvas.push_back(canvas);
}

Ref<Camera> VRCameraControl::eye(const char* name) {
    Ref<Object> place = object().find(name);
    if (!place) place = makeObject(name, object());
    place->setLocalPosition({0, 0, -distance});
    Ref<Camera> camera = place->get<Camera>();
    return camera ? camera : place->add<Camera>();
}

// All before the first picture: a start page that lies flat over both halves for a moment would flicker.
void VRCameraControl::started() {
    if (!ownCamera()) {  // a game of canvases alone
        Ref<Object> head = makeObject("Main Camera");
        head->setPosition({0, 0, -distance});
        head->add<Camera>().background = Color::black;  // around its picture
    }
    look();
    for (auto& canvas : _canvas) {
        if (!canvas) continue;
        if (canvas->kind == Canvas::Kind::overlay) canvas->layer = "RenderInFront";
        canvas->kind = Canvas::Kind::camera;
        canvas->camera = _leftCamera;
        canvas->distance = distance;
        canvas->fit();
        canvas->kind = Canvas::Kind::world;
    }
    _leftCamera->part = {0, 0, 0.5f, 1};
    _rightCamera->part = {0.5f, 0, 1, 1};
    SetCameraModel(GameStatic::VRCameraModel);
    SetUICanvasScale(gameCanvasScale);
    SetCameraMoveX(screenSize().x * eyesApart);
    // Half a screen is tall: an eye sees more above and below than the scene's camera does. Backdrops and
    // gratings reach as far.
    for (auto& canvas : _canvas)
        if (canvas && (canvas->layer == DrawLayer("Background") || canvas->get<RasterManager>()))
            canvas->object().setLocalScale(canvas->object().localScale() * (_leftCamera->size / height));
}

void VRCameraControl::SetCameraModel(int index) {
    _leftCamera->blind = index == int(VRtrainModel::RightEye);
    _rightCamera->blind = index == int(VRtrainModel::LeftEye);
    // What can be seen can be pressed.
    for (auto& canvas : _canvas)
        if (canvas) canvas->camera = _leftCamera->blind ? _rightCamera : _leftCamera;
}

void VRCameraControl::SetUICanvasScale(float size) {
    for (auto& canvas : _canvas)
        if (canvas && isSmaller(canvas->object()))
            canvas->object().setLocalScale(canvas->object().localScale() * size);
}

float VRCameraControl::scaleOf(const Object& canvas) { return isSmaller(canvas) ? gameCanvasScale : 1; }

void VRCameraControl::SetCameraMoveX(float x) {
    apart = x;
    look();
}

// Games go on using their own camera: they move it, zoom it and ask it what lies where.
Ref<Camera> VRCameraControl::ownCamera() {
    Ref<Camera> own;
    for (Camera* camera : shownNow().cameras) {
        if (_leftCamera == camera || _rightCamera == camera || camera->pictureSize != Vec2(0)) continue;
        camera->blind = true;
        if (!own || (camera->object().tag == "MainCamera" && own->object().tag != "MainCamera")) own = camera;
    }
    return own;
}

void VRCameraControl::look() {
    float zoom = 1;
    if (Ref<Camera> own = ownCamera()) {
        const Object& head = own->object();
        if (followsCamera && followed != head.poseStamp()) {
            followed = head.poseStamp();
            object().setTurn(head.turn());
            object().setPosition(head.position() + head.forward() * distance);
        }
        Vec2 half = own->halfSize(distance);
        // A narrow view spreads the eyes' pictures, until nobody could see them as one.
        const float aside = std::min(apart, half.x * mostApart);
        _leftCamera->object().setLocalPosition({-aside, 0, -distance});
        _rightCamera->object().setLocalPosition({aside, 0, -distance});
        for (auto& eye : {_leftCamera, _rightCamera}) {
            float high = std::max(half.y, (half.x + aside) / eye->aspect());
            eye->perspective = own->perspective;
            eye->size = high;
            eye->fieldOfView = degrees(2 * std::atan(high / distance));
            eye->near = own->near;
            eye->far = own->far;
            eye->background = own->background;
            eye->without = {hiddenLayer};
        }
        zoom = height > 0 ? half.y / height : 1;
        height = half.y;
    }
    for (auto& canvas : _canvas) {
        if (!canvas || canvas->kind != Canvas::Kind::world) continue;
        if (zoom != 1) canvas->object().setLocalScale(canvas->object().localScale() * zoom);
        canvas->object().setTurn(object().turn());
        canvas->object().setPosition(object().position());
    }
}

void VRCameraControl::OpenGamePausePanel() {
    if (_mainCamera) return;
    GameStatic::IsGameVRPause = true;
    Ref<Object> place = makeObject("2DCamera");
    place->tag = "MainCamera";
    place->setPosition(pausePlace);
    _mainCamera = place->add<Camera>();
    _mainCamera->far = 2 * distance;
    for (auto& canvas : _canvas) {
        if (!canvas || canvas->object().name.find("HotUpdateCanvas") == std::string::npos) continue;
        canvas->kind = Canvas::Kind::camera;
        canvas->camera = _mainCamera;
    }
    object().setOn(false);
}

void VRCameraControl::CloseGamePausePanel() {
    GameStatic::IsGameVRPause = false;
    UtilityTool::ScenesUtility::LoadLocalScene();
}

// The host's canvas stays when the scene goes.
void VRCameraControl::destroyed() {
    for (auto& canvas : _canvas)
        if (canvas) canvas->kind = Canvas::Kind::overlay;
}
