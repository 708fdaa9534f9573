#include "shell/courses/course_train/course_train.h"

#include "core/media/media_caches.h"
#include "core/session/login_regist_mgr.h"
#include "core/session/module_manager.h"
#include "core/state/game_const.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "engine/ui/fill_list.h"
#include "engine/ui/layout.h"
#include "host/requests/module_port_controller.h"
#include "shell/courses/course_item.h"
#include "shell/panels.h"

namespace courses::course_train {

namespace {
constexpr float standing = 0.4f, rolling = 0.6f;  // seconds
constexpr float roomBehind = 64;                  // the next carriage, once the train has stopped
}  // namespace

// ---- One carriage

void CMClassItem::InitItem(const ModuleConfig::Course& course) {
    show(course, course.id, {.button = -1, .grade = -1});
    bool completed = course.status == courseCompleted;
    TagManager->find("TagChange")->setOn(course.replaceLog);
    ButtonChange->setOn(!completed && course.newCourseType != relaxationCourse);
    if (Frog) Frog->setOn(completed);
}

void CMClassItem::ButtonReplaceLogOnClick() {
    if (ModulePortController::Instance)
        ModulePortController::Instance->PostAwaitChangeCourseList(
            {config.trainModelConfigId}, {*this, [this] { ChangeCourse->OpenChangeCourse(); }});
}

// ---- The train

void CMCustomizedCourse::askForCourses() {
    if (ModulePortController::Instance)
        ModulePortController::Instance->PostCourse({}, {*this, [this] { OpenCustomizedCourse(); }});
}

void CMCustomizedCourse::OpenCustomizedCourse() {
    constexpr int engines = 1;
    const auto& plan = ModuleManager::GetInstance().CourseResult;
    bool firstSight = Content->childCount() == engines;
    object().setOn(true);
    auto next = std::ranges::find(plan.course, int(courseUnderWay), &ModuleConfig::Course::status);
    if (next == plan.course.end())
        next = std::ranges::find_if(plan.course, [](auto& one) { return one.status != courseCompleted; });
    Chetoutrue->setOn(plan.whetherOrderly);
    Chetoufalse->setOn(!plan.whetherOrderly);
    NoDataObj->setOn(plan.course.empty());
    AllDone->setOn(!plan.course.empty() && next == plan.course.end());
    fillList(
        *Content, ClassItem, plan.course,
        [](Object& item, const ModuleConfig::Course& course) { item.get<CMClassItem>()->InitItem(course); },
        engines);

    // The child sees at once where to go on; after a swap the train stays where it stood.
    if (!firstSight || next == plan.course.end()) return;
    rollTo(Content->child(engines + int(next - plan.course.begin())));
}

Routine CMCustomizedCourse::rollTo(Ref<Object> carriage) {
    co_await realSeconds(standing);
    if (Scroll->dragging()) co_return;
    Rectangle& train = *Content->rectangle();
    Vec2 from = train.anchoredPosition();
    layOutNow(object());
    Scroll->reveal(*carriage);
    Vec2 to = train.anchoredPosition();
    if (to == from) co_return;
    train.setAnchoredPosition(from);
    slideTo(*Content, to - Vec2(roomBehind, 0), rolling).ease(Ease::InOutSine);
}

void CMCustomizedCourse::RefreshScene() { UtilityTool::ScenesUtility::LoadLocalScene(); }

void CMCustomizedCourse::ButtonBlackHome() {
    TextureDataManager::GetInstance().ClearTexture();
    LoginRegistMgr::openHome();
}

void CMCustomizedCourse::ButtonScheme() { OtherTool::WarningTip(GameConst::TextTipFunctionWindow); }

void CMCustomizedCourse::destroyed() { forgetPanels(); }

// ---- Swapping

void CMChangeCourseItem::InitItem(const ModuleConfig::AwaitChangeCourseListResult& offer) {
    config = offer;
    Cover->replaceImage("选择换课", config.cover);
    TextName->text = config.gameResourceName;
}

void CMChangeCourseItem::ButtonSelectOnClick() {
    ChangeCourse->UpRestChangeCourseItem(*this);
    ChangeCourse->swapFor(config);
}

void CMChangeCourse::OpenChangeCourse() {
    const auto& offers = ModuleManager::GetInstance().AwaitChangeCourseList;
    openPanel(object(), {*this, [this] { ButtonClosePanel(); }});
    NoDataObj->setOn(offers.empty());
    fillList(*Content, ChangeCourseItem, offers,
             [](Object& card, const ModuleConfig::AwaitChangeCourseListResult& offer) {
                 card.get<CMChangeCourseItem>()->InitItem(offer);
             });
    layOutNow(object());
    Scroll->toTop();
}

void CMChangeCourse::UpRestChangeCourseItem(CMChangeCourseItem& chosen) {
    if (item) item->ImageSelect->setOn(false);
    item = chosen;
    chosen.ImageSelect->setOn(true);
}

void CMChangeCourse::swapFor(const ModuleConfig::AwaitChangeCourseListResult& offer) {
    if (!ModulePortController::Instance) return;
    swapped = true;
    ModulePortController::Instance->PostChangeCourse({offer.trainModelConfigId, offer.gameResourceId},
                                                     {*this, [this] { ButtonClosePanel(); }});
}

void CMChangeCourse::ButtonClosePanel() {
    if (std::exchange(swapped, false)) Courses->askForCourses();
    closePanel(object());
}

}  // namespace courses::course_train
