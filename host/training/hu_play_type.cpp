#include "host/training/hu_play_type.h"

#include "core/session/module_manager.h"
#include "core/tools/utility_tool.h"
#include "engine/base/text.h"
#include "engine/device/input.h"
#include "engine/media/web_view.h"
#include "host/headset/vr_camera_control.h"
#include "host/hot_update_controller.h"
#include "host/requests/hot_port_controller.h"
#include "host/training/hu_game_type_controller.h"

namespace {
enum Eyes { both, left, right };

Eyes eyesOf(const ModuleConfig::BeginTrainResult& course, bool secondHalf) {
    if (!course.isTrainInOneEye) return both;
    const std::string& plan = course.vrEyeType;
    if (plan == "left" || plan == "right") return plan == "left" ? left : right;
    if (plan == "left_then_right") return secondHalf ? right : left;
    if (plan == "right_then_left") return secondHalf ? left : right;
    return both;
}

constexpr float leastInterval = 1;  // or a course without one would send a record with every frame

// On a desktop many games are played without a pointer.
bool touchedNow(const Input& real) {
    auto isHeld = [](const Press& press) { return press.down || press.held || press.up; };
    return isHeld(real.pointer) || isHeld(real.anyKey()) || std::ranges::any_of(real.pad.buttons, isHeld) ||
           real.pad.leftStick != Vec2(0) || real.pad.rightStick != Vec2(0);
}

const ModuleConfig::BeginTrainResult& course() { return ModuleManager::GetInstance().BeginTrainResult; }
}  // namespace

void HUPlayType::OpenPlayTypePanel() {
    object().setOn(true);
    bool known = course().difficulty >= 0 && course().difficulty < int(PlayTypeSprList.size());
    ImgPlayType->object().setOn(known);
    if (known) ImgPlayType->picture = PlayTypeSprList[course().difficulty];
    running = true;
    sinceRecord = touchTime = 0;
    courseTime = course().courseTime;
    VRSetCameraModel(false);
}

void HUPlayType::frame() {
    if (running) count(frameTimeReal());
    const Input& real = input.real();
    if (touchedNow(real)) touchTime += frameTime() * 1000;
    for (const Finger& finger : real.fingers)
        if (finger.phase != Finger::moved && finger.phase != Finger::resting)
            touchTime += finger.sinceChange * 1000;
}

void HUPlayType::count(double seconds) {
    sinceRecord += seconds;
    if (sinceRecord > std::max(course().uploadInterval, leastInterval)) {
        sinceRecord = 0;
        UploadInterval();
    }
    if (courseTime < course().courseTime / 2 && !secondHalf) VRSetCameraModel(true);
    courseTime -= seconds;
    TextPlayTime->text = UtilityTool::TimeUtility::TimeOfMs1(float(std::max(courseTime, 0.0)));
    if (courseTime <= 0) CourseTimeEnd();
}

void HUPlayType::UploadInterval() {
    if (!HotPortController::Instance) return;
    HotPortController::Instance->PostKeepTime(
        {
            .gameResourceId = course().gameResourceId,
            .remainderTrainedTime = float(courseTime),
            .trainModelConfigCourseId = course().trainModelConfigCourseId,
            .touchDuration = float(touchTime),
            .score = parseInt(GameStatic::GameTrainScore).value_or(0),
            .trainingDuration = course().courseTime,
        },
        {*this, [this] { OnKeepTime(); }});
}

// A scene for a headset reads it when it opens, so after half time from the next round on.
void HUPlayType::VRSetCameraModel(bool isTrainHalf) {
    secondHalf = isTrainHalf;
    if (!course().isVr) return;
    GameStatic::VRCameraModel = eyesOf(course(), isTrainHalf);
    GameStatic::InputModel = InputModel::Gamepad;
}

// ---- Pause. The game behind it goes on.

void HUPlayType::ButtonPause() {
    if (VRCameraControl::Instance) VRCameraControl::Instance->OpenGamePausePanel();
    object().setOn(false);
    running = false;
    webPages.hide();
    PauseType->OpenPlayTypePanel(float(courseTime));
}

void HUPlayType::ContinueTraining() {
    object().setOn(true);
    webPages.show();
    running = true;
}

// ---- End

void HUPlayType::CourseTimeEnd() {
    running = false;
    object().setOn(false);
    for (auto& page : findAll<WebView>(true)) destroy(page->object());
    if (HotUpdateController::Instance) HotUpdateController::Instance->OpenGameBgmSetPanel(false);
    UploadInterval();
    if (HUGameTypeController::Instance) HUGameTypeController::Instance->OpenTrainEndPanel();
}

void HUPlayType::leave() {
    running = false;
    object().setOn(false);
    PauseType->object().setOn(false);
}
