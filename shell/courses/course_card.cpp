/*
 * Fills a course's card and acts on its buttons. show() must come first, as it keeps the record
 * that start() and ButtonGameTutorial() send from later. Both ask ModulePortController and leave
 * it to the callback to open the host's panel.
 */
#include "shell/courses/course_card.h"

#include "core/tools/utility_tool.h"
#include "host/hot_update_controller.h"
#include "host/requests/module_port_controller.h"
#include "shell/courses/course_item.h"

namespace courses {

void CourseCard::show(const ModuleConfig::Course& course, const std::string& coverName, Otherwise otherwise) {
    config = course;
    Cover->replaceImage(coverName, config.cover);
    TextTitle->text = config.trainModuleName;
    // Status 3 shows child 2; a number outside 1 to 4, such as 7, shows otherwise.button.
    showOnly(ButtonManager, childFor(config.status, otherwise.button));

    bool completed = config.status == courseCompleted;
    bool timed = !completed && config.newCourseType != relaxationCourse;
    showOnly(TagManager, completed ? childFor(config.trainLevel, otherwise.grade) : -1);
    // Must follow showOnly(), which with -1 leaves no child of TagManager shown, this one
    // included.
    TagManager->find("TagDescription")->setOn(timed);
    ImageTime->setOn(timed);
    TextTime->text = timed ? UtilityTool::TimeUtility::TimeOfMs1(float(config.timeRemaining)) : "";
}

void CourseCard::start(const std::string& gameResourceId) {
    // mayStart() is asked first, so its warnings appear even when there is no
    // ModulePortController.
    if (!mayStart(config.status, config.isVr) || !ModulePortController::Instance) return;
    auto prepare = [] {
        if (HotUpdateController::Instance) HotUpdateController::Instance->OpenTrainPreparationPanel();
    };
    ModulePortController::Instance->PostCheckCurrentGameResource(
        {gameResourceId, config.trainModelConfigCourseId}, {*this, prepare});
}

void CourseCard::ButtonGameTutorial() {
    if (!ModulePortController::Instance) return;
    auto describe = [] {
        if (HotUpdateController::Instance) HotUpdateController::Instance->OpenDescribePanel();
    };
    ModulePortController::Instance->PostGameDescription({config.id}, {*this, describe});
}

}  // namespace courses
