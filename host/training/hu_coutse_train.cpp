#include "host/training/hu_coutse_train.h"

#include "core/packages/package_request.h"
#include "core/state/game_static.h"
#include "core/state/path_static.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "core/web/https_config.h"
#include "core/web/pooled_http_web.h"
#include "engine/media/sound.h"
#include "engine/media/video_player.h"
#include "host/hot_update_controller.h"
#include "host/overlays/set_active_request.h"
#include "host/training/vr_config_end.h"

namespace {
constexpr double logInterval = 60;  // seconds
}

// ---- Into a course

void HUCoutseTrain::startCourse(const EducationCourseConfig::Course& course, const std::string& scene,
                                const std::string& backTo) {
    GameStatic::Course = std::make_shared<EducationCourseConfig::Course>(course);
    GameStatic::RasterCNName = course.gratingName;
    logWarning("进入课程：{0}", course.gratingName);
    auto begin = [this, backTo] {
        GameStatic::PackageName = backTo;
        OpenEnlightenment();
        HotUpdateController::Instance->ButtonEnterTraining();
    };
    PackageRequest::Instance->UpdatePackage(scene, {*this, begin});
}

void HUCoutseTrain::OpenEnlightenment() {
    if (!GameStatic::Course) return;
    open(GameStatic::Course->trainTime, EnlightenmentStartObj, EnlightenmentOverObj);
    posting = true;
}

void HUCoutseTrain::OpenClassRoom(float time) { open(time, ClassRoomStartObj, ClassRoomOverObj); }

void HUCoutseTrain::OpenVRConfig(int index, std::vector<VRExperienceConfig::VRCourseList> list) {
    stop();
    Ref<Object> runner =
        OtherTool::Instantiate(std::string(PathStatic::LocalPath::Coutse) + "VRExperience", object());
    runner->setFirst();  // below the question
    playlist = runner->get<VRConfigEnd>();
    playlist->InitVRConfig(index, std::move(list));
    playlist->PlayNextTrain();
}

bool HUCoutseTrain::inPlaylist() const { return bool(playlist); }

void HUCoutseTrain::open(float time, const Ref<Object>& start, const Ref<Object>& over) {
    stop();
    courseTime = time;
    sinceLog = 0;
    running = true;
    overObject = over;
    showTime();
    start->setOn(true);
}

// ---- The clock

void HUCoutseTrain::frame() {
    if (!running) return;
    courseTime = std::max(courseTime - frameTimeReal(), 0.0);
    showTime();
    if (posting && (sinceLog += frameTimeReal()) >= logInterval) {
        sinceLog = 0;
        PostSaveTraiLog();
    }
    if (courseTime <= 0) timeIsUp();
}

void HUCoutseTrain::showTime() {
    TextPlayTime->text = TextEnlightenmentTime->text = UtilityTool::TimeUtility::TimeOfMs1(float(courseTime));
}

void HUCoutseTrain::PostSaveTraiLog() {
    const auto& course = GameStatic::Course;
    if (!course) return;
    PooledHttpWeb::PostJson(
        {.Name = "计时接口",
         .Url = HttpsConfig::FormalUrl + HttpsConfig::SaveTraiLog,
         .ToJson = toJson(EducationCourseConfig::SaveTrainLogPlugin{
             float(courseTime), course->courseId, course->trainModuleId, course->gratingId}),
         .IsPopup = false});
}

void HUCoutseTrain::CourseTimeEnd() {
    running = false;
    courseTime = 0;
    showTime();
}

// Nothing goes on talking behind the end page. Leaving brings the volume back.
void HUCoutseTrain::timeIsUp() {
    CourseTimeEnd();
    stay();
    webPages.hide();
    pauseAllVideos();
    setAppVolume(0);
    overObject->setOn(true);
}

// ---- Out of it

// The clock lies among a game's own buttons, so a stray tap on it must not end the course.
void HUCoutseTrain::askToLeave() {
    webPages.hide();
    questionText->text = playlist ? "现在离开，\n这节课今天就不能再练了" : "这节课的时间还没有到哦";
    SetActiveRequest::Instance->OpenWithBack(question, {*this, [this] { stay(); }});
}

void HUCoutseTrain::stay() {
    SetActiveRequest::Instance->CloseObject(question);
    webPages.show();
}

void HUCoutseTrain::leave() {
    if (playlist) playlist->HomeBtnOnClick();
    else if (overObject == ClassRoomOverObj) CloseClassRoom();
    else CloseEnlightenment();
}

void HUCoutseTrain::CloseEnlightenment() {
    if (posting) PostSaveTraiLog();
    QutiCourseTrain(GameStatic::PackageName);
}

void HUCoutseTrain::CloseClassRoom() { QutiCourseTrain("ClassRoom"); }

void HUCoutseTrain::QutiCourseTrain(const std::string& scene) {
    stop();
    HotUpdateController::Instance->leaveTo(scene);
}

void HUCoutseTrain::stop() {
    SetActiveRequest::Instance->CloseObject(question);
    for (const Ref<Object>& child : object().children()) child->setOn(false);
    if (Ref<VRConfigEnd> ended = std::exchange(playlist, {})) destroy(ended->object());
    running = posting = false;
    overObject = {};
    webPages.forget();
}
