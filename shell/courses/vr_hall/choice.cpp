/*
 * Lets the child pick the day's courses from cards and shows them in a row of slots. Cards and
 * slots are the same component, filled by InitCourse or InitBottomBtn, and both hand their clicks
 * to the select view. That view changes the shared day result, marks the course in the manager,
 * redraws the slots and then fires onChange, so listeners find everything already updated.
 * Starting posts the chosen ids and begins the countdown from the request's callback.
 */
#include "shell/courses/vr_hall/choice.h"

#include "core/media/media_caches.h"
#include "core/tools/input_tool.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "shell/courses/course_item.h"
#include "shell/courses/vr_hall/start_panel.h"
#include "shell/courses/vr_hall/vr_experience.h"

namespace courses::vr_hall {

using namespace VRExperienceConfig;

namespace {
constexpr Color nextOutline = Color::hex(0xFF6200), otherOutline = Color::hex(0x1141A1);

// Returns a reference to the one shared result, so changes made through it are seen by every card,
// slot and view.
VRCourseResult& day() { return VRExperienceMgr::GetInstance().vrcourseResult; }
}  // namespace

// ---- One course

void VRExperienceCourseItem::InitCourse(const VRCourseList& config) {
    _config = config;
    TextName->text = config.name;
    TextTime->text = UtilityTool::TimeUtility::TimeOfMs1(float(config.trainTime));
    // The tutorial is opened with both a video and a picture, so the button shows only if the
    // course has both.
    BtnIntro->setOn(!config.video.empty() && !config.tutorialImg.empty());
    showCover();
    RefreshBtnStatus();
}

void VRExperienceCourseItem::InitBottomBtn(int index, const VRCourseList* config) {
    int next = day().index;
    // An empty slot gets a blank course, so nothing of the former one is left to be acted on.
    _config = config ? *config : VRCourseList{};
    NumText->text = std::to_string(index + 1);
    NumText->object().setOn(!config);
    LoadTextureUrl->object().setOn(config);
    // Slots before the due index are done, the due one is highlighted and later ones wait. With
    // next at 2, slots 0 and 1 are done, 2 is selected, 3 and 4 are not.
    NumOutline->color = index == next ? nextOutline : otherOutline;
    showOnly(BottomBGGroup, index > next ? "UnSelect" : index == next ? "Selected" : "Done");
    // A finished slot offers no cancelling; a filled one from the due slot on does, and an empty
    // one shows no button.
    showOnly(ButtonManager, index < next ? "Done" : config ? "BtnCancelSelect" : "");
    if (config) showCover();
}

// Every choice fills all cards and slots anew; a cover that failed is not asked for each time.
void VRExperienceCourseItem::showCover() {
    // An empty name does not count as shown, so the first call and the one after ClearTexture go
    // on to load.
    if (!shownCover.empty() && shownCover == _config.coverImg) return;
    shownCover = _config.coverImg;
    // Hides the previous course's picture, which would otherwise stand under the new name while
    // loading.
    LoadTextureUrl->SuccessObj->object().setOn(false);
    LoadTextureUrl->LoadImage(_config.name + "封面", shownCover);
}

void VRExperienceCourseItem::ClearTexture() {
    // Forgetting the cover along with its texture makes the next showCover load it again.
    TextureDataManager::GetInstance().ClearTexture(std::exchange(shownCover, ""));
}

void VRExperienceCourseItem::RefreshBtnStatus() {
    constexpr const char* buttons[] = {"BtnCancelSelect", "BtnSelect", "Done"};
    size_t status = _config.lockFlagStatus;
    // The status is the position in the table: 0 shows BtnCancelSelect, 2 shows Done. A status
    // outside the table shows no button.
    showOnly(ButtonManager, status < std::size(buttons) ? buttons[status] : "");
}

void VRExperienceCourseItem::OnSelectedChanged(bool isSelected) {
    // Once the day is complete, neither choosing nor removing has any effect.
    if (SelectView->IsTrain()) logWarning("今日训练完成，\n请明天再来选择课程吧！");
    else if (isSelected) SelectView->SelectCourse(_config);
    else SelectView->DeselectCourse(_config);
}

void VRExperienceCourseItem::BtnTutorial() {
    Tutorial->OpenPanel({_config.name, _config.video}, {_config.name, _config.tutorialImg});
}

// ---- The five

bool VRExperienceSelectView::IsTrain() const { return day().index >= coursesADay; }

void VRExperienceSelectView::SelectCourse(VRCourseList course) {
    auto& chosen = day().selectCourseList;
    // Tested before the limit, so a course picked twice is reported as such even when the list is
    // full.
    if (std::ranges::count(chosen, course.courseId, &VRCourseList::courseId))
        return OtherTool::WarningTip("课程 " + course.name + " 已经被选择了");
    if (chosen.size() >= coursesADay) return OtherTool::WarningTip("最多只能选择5个课程呦！");
    course.lockFlagStatus = VRCourseList::chosen;
    // Has to come before the push, which moves the course and its id away.
    VRExperienceMgr::GetInstance().mark(course.courseId, VRCourseList::chosen);
    chosen.push_back(std::move(course));
    RefreshBottomSlots();
    onChange();
}

// The course is taken by value because a slot passes its own _config, which RefreshBottomSlots
// overwrites before the name is logged.
void VRExperienceSelectView::DeselectCourse(VRCourseList course) {
    auto& chosen = day().selectCourseList;
    // Two courses may share a game, and then the other one must stay.
    auto found = std::ranges::find(chosen, course.courseId, &VRCourseList::courseId);
    // Only when the id is not in the list does the game's scene decide.
    if (found == chosen.end()) found = std::ranges::find(chosen, course.sceneName, &VRCourseList::sceneName);
    if (found == chosen.end()) return OtherTool::WarningTip("课程 " + course.name + " 不在已选列表中");
    // After a match by scene the two ids differ, and both cards must become free. This reads the
    // found entry, so it has to precede the erase.
    for (const std::string& id : {course.courseId, found->courseId})
        VRExperienceMgr::GetInstance().mark(id, VRCourseList::free);
    chosen.erase(found);
    // Later courses have moved up by one, so all slots are filled anew and not just the emptied
    // one.
    RefreshBottomSlots();
    logInfo("已取消选择课程：{0}，当前选择数量：{1}/5", course.name, chosen.size());
    onChange();
}

void VRExperienceSelectView::RefreshBottomSlots() {
    const auto& chosen = day().selectCourseList;
    for (size_t i = 0; i < BottomSlots.size(); i++)
        BottomSlots[i]->InitBottomBtn(int(i), i < chosen.size() ? &chosen[i] : nullptr);
}

void VRExperienceSelectView::BtnReset() {
    if (IsTrain()) return OtherTool::WarningTip("今日训练完成，\n请明天再来重置选择吧！");
    VRExperienceCtr::Instance->PostVROperator({.type = VROperator::reset});
}

void VRExperienceSelectView::BtnRamdon() {
    if (IsTrain()) return OtherTool::WarningTip("今日训练完成，\n请明天再来随机选择吧！");
    VRExperienceCtr::Instance->PostVROperator({.type = VROperator::random});
}

void VRExperienceSelectView::BtnPlay() {
    if (IsTrain()) return OtherTool::WarningTip("今日训练完成，\n请明天再来训练吧！");
    if (day().selectCourseList.size() < coursesADay)
        return OtherTool::WarningTip("你没有选择课程，\n无法开始训练呦！");
    // Merely a reminder: the start goes on from here.
    if (!OtherTool::IsHandheld())
        OtherTool::WarningTip("友情提醒：该设备不是手机端\n无法佩戴到VR设备里面哟！");
    // Ends before anything is posted, so the server is not told of a start that did not happen.
    if (!InputTool::IsHandleIn()) return DownCount->OpenNoVRTips();

    std::string ids;
    for (const VRCourseList& course : day().selectCourseList) ids += course.courseId + ",";
    // Drops the last comma. The list is full at this point, so the string is not empty.
    ids.pop_back();
    // The server gets the position counted from 1, the countdown from 0: a due index of 2 is sent
    // as 3. The countdown reads the day when the callback runs, not when the button was pressed.
    VRExperienceCtr::Instance->PostVROperator(
        {.type = VROperator::play, .gameIds = ids, .index = day().index + 1},
        {*this, [this] { DownCount->OpenVRTipCountDown(day().index, day().selectCourseList); }});
}

}  // namespace courses::vr_hall
