#include "host/training/vr_config_end.h"

#include "core/packages/package_request.h"
#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "core/tools/utility_tool.h"
#include "core/web/https_config.h"
#include "core/web/pooled_http_web.h"
#include "engine/device/input.h"
#include "host/hot_update_controller.h"
#include "host/training/hu_coutse_train.h"

using namespace VRExperienceConfig;

namespace {
constexpr int tipCountsFrom = 5;  // down to 0, a second each
}  // namespace

void VRConfigEnd::InitVRConfig(int index, std::vector<VRCourseList> list) {
    GameStatic::VRCameraModel = LocalPrefs::GetInt(eyeKey);
    GameStatic::InputModel = InputModel::Gamepad;
    HotUpdateController::Instance->ButtonEnterTraining();
    _list = std::move(list);
    _currentIndex = std::max(index, 0);
}

bool VRConfigEnd::allStarted() const { return _currentIndex >= std::min(coursesADay, int(_list.size())); }

// A course whose package doesn't come is not counted, and is tried again when its time has run out.
void VRConfigEnd::PlayNextTrain() {
    if (allStarted()) return OpenTrainEndTips();  // the last one came late, behind the tip
    const VRCourseList& course = _list[_currentIndex];
    GameStatic::RasterCNName = course.rasterCNName;
    _courseTime = float(course.trainTime);
    _isCourseTime = true;
    HotUpdateController::Instance->PauseGameBgm();  // the next game may have music of its own
    PackageRequest::Instance->UpdatePackage(
        course.sceneName, {*this, [this, number = _currentIndex + 1] { courseStarts(number); }});
    showTip({});
}

void VRConfigEnd::courseStarts(int number) {
    _currentIndex = number;
    HotUpdateController::Instance->PlayGameBgm();
    PooledHttpWeb::PostJson({.Name = "VR馆操作",
                             .Url = HttpsConfig::FormalUrl + HttpsConfig::VROperator,
                             .ToJson = toJson(VROperator{.type = VROperator::play, .index = number}),
                             .IsPopup = false});
}

void VRConfigEnd::frame() {
    // A stray touch opens the question, too, and then only the gamepad is at hand.
    HUCoutseTrain& overlay = *HUCoutseTrain::Instance;
    if (overlay.question->on() && input.real().button("Submit").down) overlay.stay();
    if (!_isCourseTime) return;
    _courseTime = std::max(_courseTime - float(frameTimeReal()), 0.f);
    TimeCountText->text = UtilityTool::TimeUtility::TimeOfMs1(_courseTime);
    if (_courseTime > 0) return;
    _isCourseTime = false;
    overlay.stay();
    allStarted() ? OpenTrainEndTips() : OpenNextTrainTips();
}

void VRConfigEnd::OpenNextTrainTips() {
    showTip(NextTrainTips);
    counting = countDown(NextTrainText, "好的({0})", &VRConfigEnd::PlayNextTrain);
}

void VRConfigEnd::OpenTrainEndTips() {
    showTip(TrainEndTips);
    counting = countDown(TrainEndText, "返回({0})", &VRConfigEnd::HomeBtnOnClick);
}

void VRConfigEnd::showTip(const Ref<Object>& tip) {
    counting.stop();
    NextTrainTips->setOn(tip == NextTrainTips);
    TrainEndTips->setOn(tip == TrainEndTips);
}

// In real time: a game that is over may have stopped the clock.
Routine VRConfigEnd::countDown(Ref<Text> text, const char* pattern, void (VRConfigEnd::*then)()) {
    for (int left = tipCountsFrom; left >= 0; left--) {
        text->text = formatText(pattern, left);
        co_await realSeconds(1);
    }
    counting = {};  // what follows must not stop this routine under its own feet
    (this->*then)();
}

void VRConfigEnd::HomeBtnOnClick() {
    destroy(object());
    if (HUCoutseTrain::Instance) HUCoutseTrain::Instance->QutiCourseTrain("Experience");
}

void VRConfigEnd::askToLeave() { HUCoutseTrain::Instance->askToLeave(); }
