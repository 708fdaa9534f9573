/*
 * Shows the courses that the server offers and takes the chosen one from the question to the
 * training. ClassRoomCtr has each answer stored in ClassRoomMgr, and the view builds its rows from
 * there. A tap on a row opens the exchange panel; its confirmation posts the task, and only the
 * answer to that leads on to the package update and then into the training.
 */
#include "shell/courses/classroom/class_room.h"

#include "core/packages/package_request.h"
#include "core/state/game_static.h"
#include "core/tools/other_tool.h"
#include "engine/ui/fill_list.h"
#include "host/hot_update_controller.h"
#include "host/training/hu_coutse_train.h"
#include "shell/ask_server.h"
#include "shell/courses/course_item.h"
#include "shell/new_day.h"
#include "shell/try_again.h"

namespace courses::classroom {

using CoursePark = ClassRoomConfig::CoursePark;

void ClassRoomMgr::InitPetCoursePark(const std::string& textContent) {
    // The text is parsed in full before the assignment, so points and list are replaced together.
    PetRedeemCourseResult = fromJson<ClassRoomConfig::PetCourseParkDate>(textContent).result;
}

// ---- Unlocking

void ClassRoomExchange::OpenPanel(const CoursePark& task) {
    // A copy, because the panel stays open after the tap and the confirmation needs the course
    // then.
    course = task;
    openPanel(object());
    TextTip->text = formatText("请确认是否训练\n本次课程需{0}积分", course.rewardCount);
}

void ClassRoomExchange::OnButOnCilk() {
    // These steps run when the server has granted the task; if it refuses, the child stays in the
    // classroom with the panel's course not begun.
    ClassRoomCtr::Instance->PostTaskReceive(course.taskId, course.ruleId, [this] {
        ClosePanel();
        GameStatic::RasterCNName = course.gratingName;
        logError("兑换课程成功{0}", course.gratingName);  // as an error it reaches the log endpoint
        if (PackageRequest::Instance)
            PackageRequest::Instance->UpdatePackage(course.clientName,
                                                    {*this, [this] { UpdatePackageAction(); }});
    });
}

void ClassRoomExchange::UpdatePackageAction() {
    HotUpdateController::Instance->ButtonEnterTraining();
    HUCoutseTrain::Instance->OpenClassRoom(course.trainTime);
}

void ClassRoomExchange::ClosePanel() { closePanel(object()); }

// ---- One course

void ClassRoomItem::InitItem(const CoursePark& task) {
    course = task;
    TextCourseType->text = course.moduleName;
    TextCourseName->text = course.name;
    TextCoin->text = std::to_string(course.rewardCount);
    LoadTexture->LoadImage(course.name + "封面", course.cover);
    // Any status other than 1 shows "NoGet", including the 0 of a course that came without one.
    showOnly(Group, course.rewardStatus == CoursePark::canBeUnlocked ? "CanGet" : "NoGet");
}

void ClassRoomItem::ButtonDetails() {
    logInfo(toJson(course));
    Tutorial->OpenPanel({course.name + "教程视频", course.videoCaptions},
                        {course.name + "教程封面", course.img});
}

void ClassRoomItem::OnBtnClick() {
    // The login comes before the status: a visitor who taps a locked course is led to the login
    // page and not told about stars.
    if (!OtherTool::IsBackLoginRegist()) return;
    if (course.rewardStatus == CoursePark::canBeUnlocked) Exchange->OpenPanel(course);
    else OtherTool::WarningTip("星星不足！\n暂时无法训练！");
}

// ---- The screen

void ClassRoomView::PanelSet() {
    const auto& park = ClassRoomMgr::GetInstance().PetRedeemCourseResult;
    TextCoin->text = std::to_string(park.points);
    // An empty list is a normal answer: the notice appears and no rows are made.
    NoCourses->setOn(park.list.empty());
    fillList(*CourceContent, CourceItem, park.list,
             [](Object& row, const CoursePark& course) { row.get<ClassRoomItem>()->InitItem(course); });
}

void ClassRoomView::ButtonGuide() {
    const auto& park = ClassRoomMgr::GetInstance().PetRedeemCourseResult;
    RoomGuide->open(park.ruleImg, park.audio);
}

void ClassRoomView::ButtonBack() { PackageRequest::openScene("TaskSystem"); }

void ClassRoomCtr::started() {
    // Found before the request goes out, as the answer calls PanelSet() on it.
    view = object().find("ClassRoom")->get<ClassRoomView>();
    PostPetCoursePark();
    openAnewEachDay(*this);
}

void ClassRoomCtr::PostPetCoursePark() {
    auto show = [this](const std::string& answer) {
        // Stored first, because PanelSet() reads from ClassRoomMgr and not from the answer.
        ClassRoomMgr::GetInstance().InitPetCoursePark(answer);
        view->PanelSet();
    };
    orTryAgain(*this, askServer(*this, "知心课堂", HttpsConfig::PetCoursePark, show));
}

void ClassRoomCtr::PostTaskReceive(const std::string& taskId, const std::string& ruleId,
                                   std::function<void()> active) {
    // The callback is moved into the request, which outlives this call. The answer's text isn't
    // needed, and medalId stays empty and is sent as null.
    askServer(*this, "领取任务", HttpsConfig::PetTaskReceive,
              ClassRoomConfig::PetTaskReceivePlugin{taskId, ruleId},
              [active = std::move(active)](const std::string&) { active(); });
}

}  // namespace courses::classroom
