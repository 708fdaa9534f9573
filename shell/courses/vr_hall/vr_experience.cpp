#include "shell/courses/vr_hall/vr_experience.h"

#include "core/session/login_regist_mgr.h"
#include "core/state/local_prefs.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "engine/device/device.h"
#include "engine/ui/fill_list.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "shell/ask_server.h"
#include "shell/courses/vr_hall/choice.h"
#include "shell/new_day.h"
#include "shell/panels.h"

namespace courses::vr_hall {

using namespace VRExperienceConfig;

namespace {
enum Eyes { notChosen = -1, bothEyes, leftEye, rightEye };

int storedEyes() { return LocalPrefs::GetInt(eyeKey, notChosen); }

Toggle& toggleIn(const Object& panel, const std::string& name) {
    return *panel.find("Panel/" + name)->get<Toggle>();
}
}  // namespace

void VRExperienceMgr::InitVRCourseList(const std::string& answer) {
    VRCourseResult result = fromJson<VRCourseResponse>(answer).result;
    if (!result.moduleList.empty()) vrcourseResult = std::move(result);
}

void VRExperienceMgr::mark(const std::string& courseId, int status) {
    for (auto& group : vrcourseResult.moduleList)
        for (auto& course : group.courseList)
            if (course.courseId == courseId) course.lockFlagStatus = status;
}

// ---- The entrance

void VRExperienceView::InitVrConfig() {
    if (storedEyes() == notChosen) BtnConfig->press();
}

void VRExperienceView::InitVrBgAnim() {
    StartBgGif->LoadGif("背景动画", HttpsConfig::ResourceUrl + "/Texture/Gif/VRExperience/StartBgGif.gif");
}

void VRExperienceView::openEyePanel(Ref<Object> panel) {
    openPanel(panel);
    int eyes = storedEyes();
    toggleIn(*panel, "ToggleLeft").setSilently(eyes == bothEyes || eyes == leftEye);
    toggleIn(*panel, "ToggleRight").setSilently(eyes == bothEyes || eyes == rightEye);
}

void VRExperienceView::BtnConfigClick(Ref<Object> panel) {
    bool left = toggleIn(*panel, "ToggleLeft").checked, right = toggleIn(*panel, "ToggleRight").checked;
    Eyes eyes = left && right ? bothEyes : left ? leftEye : right ? rightEye : notChosen;
    LocalPrefs::SetInt(eyeKey, eyes);
    if (eyes == notChosen) OtherTool::WarningTip("芽芽提示：\n您还没有选择眼睛配置！");
    else closePanel(panel);
}

void VRExperienceView::PlayVRGuidance(Ref<Object> video) {
    video->get<LoadVideoUrl>()->VideoLoading(
        "VR训练指导", HttpsConfig::ResourceUrl + "/VideoPlayer/VRExperience/VRGuidance.mp4");
}

// ---- The courses

void VRExperienceView::InitVRCourseListView() {
    std::vector<std::string> names;
    for (auto& group : VRExperienceMgr::GetInstance().vrcourseResult.moduleList)
        names.push_back(group.moduleName);
    ModuleDropdown->object().setOn(!names.empty());
    UtilityTool::UIUtility::SetDropdown(ModuleDropdown, std::move(names));
    OnDropdownValueChanged();
}

void VRExperienceView::OnDropdownValueChanged() {
    for (auto& item : object().getAllBelow<VRExperienceCourseItem>()) item->ClearTexture();
    showGroup();
    VRCourseContent->getAbove<ScrollView>()->toTop();
    VRExperienceSelect->RefreshBottomSlots();
}

void VRExperienceView::showGroup() {
    const auto& groups = VRExperienceMgr::GetInstance().vrcourseResult.moduleList;
    if (size_t(ModuleDropdown->chosen) < groups.size())
        RefreshCourseList(groups[ModuleDropdown->chosen].courseList);
    else RefreshCourseList({});
}

void VRExperienceView::RefreshCourseList(const std::vector<VRCourseList>& list) {
    NoCourses->setOn(list.empty());
    fillList(*VRCourseContent, CourseItem, list, [](Object& item, const VRCourseList& course) {
        item.get<VRExperienceCourseItem>()->InitCourse(course);
    });
}

// ---- The scene

void VRExperienceCtr::started() {
    VRExperienceMgr::GetInstance().vrcourseResult = {};  // it may be another child's, or yesterday's
    _view = object().find("VRExperience")->get<VRExperienceView>();
    _view->InitVrConfig();
    _view->InitVrBgAnim();
    openAnewEachDay(*this, object().find("VRExperience/Choice"));
}

void VRExperienceCtr::destroyed() { forgetPanels(); }

void VRExperienceCtr::BtnEnter(Ref<Object> panel) {
    if (storedEyes() == notChosen) {
        OtherTool::WarningTip("您还没有选择眼睛配置！\n无法进入体验馆呦！");
        return _view->InitVrConfig();
    }
    openPanel(panel);
    PostVRCourseList();
}

void VRExperienceCtr::PostVRCourseList() {
    askServer(*this, "VR馆课程列表", HttpsConfig::VRCourseList, [this](const std::string& answer) {
        VRExperienceMgr::GetInstance().InitVRCourseList(answer);
        _view->InitVRCourseListView();
    });
}

void VRExperienceCtr::PostVROperator(const VROperator& plugin, Callback<> callback) {
    askServer(*this, "VR馆操作", HttpsConfig::VROperator, plugin,
              [this, type = plugin.type, callback](const std::string&) {
                  type == VROperator::play ? callback() : PostVRCourseList();
              });
}

void VRExperienceCtr::ButBackHomePage() { LoginRegistMgr::openHome(); }
void VRExperienceCtr::OpenUrl() { openInBrowser(GameStatic::AddWeCom); }
void VRExperienceCtr::OpenObject(Ref<Object> panel) { openPanel(panel); }
void VRExperienceCtr::CloseObject(Ref<Object> panel) { closePanel(panel); }

}  // namespace courses::vr_hall
