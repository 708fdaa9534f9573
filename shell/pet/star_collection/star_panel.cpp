/*
 * Shows the tasks of one group and lets the child claim them. The name of the panel's object picks
 * an entry in a table, which tells what to request, where the answer is kept and which list in it
 * to show. InitPanel() turns the panel on and asks; the answer is stored, and PanelSet() draws
 * from the store. Groups without a list of their own show tabs, whose chosen one supplies the
 * tasks. Each row acts on its own copy of a task.
 */
#include "shell/pet/star_collection/star_panel.h"

#include "core/tools/other_tool.h"
#include "core/web/https_config.h"
#include "core/web/pooled_http_web.h"
#include "engine/ui/fill_list.h"
#include "shell/pet/star_collection/star_collection.h"
#include "shell/show_only.h"

namespace pet::star_collection {
namespace {

using Mgr = StarCollectionMgr;
using Result = StarCollectionConfig::PanelResult;

struct TaskGroup {
    const char *request, *path;
    // Both pointers work in a chain: for "daily_check_in" this one picks PetDailyCheckInResult in
    // the manager, and tasks picks weekDays within it.
    Mgr::Panel kept;
    std::vector<StarCollectionConfig::Task> Result::*tasks = nullptr;  // none: they stand in tabs
};

const TaskGroup& groupOf(const Object& panel) {
    // Static, because the callback in ask() keeps a reference to an entry until the answer comes.
    static const std::map<std::string, TaskGroup> groups = {
        {"daily_check_in",
         {"每日签到", HttpsConfig::PetDailyCheckIn, &Mgr::PetDailyCheckInResult, &Result::weekDays}},
        {"daily_training", {"每日训练", HttpsConfig::PetDailyTrain, &Mgr::PetDailyTrainResult}},
        {"regular_tasks", {"常规任务", HttpsConfig::PetRegularTasks, &Mgr::PetRegularTasksResult}},
        {"course_buying", {"购课活动", HttpsConfig::PetCourseBuy, &Mgr::PetCourseBuyResult, &Result::trains}},
        {"new_course_trial",
         {"新课体验", HttpsConfig::PetNewCourse, &Mgr::PetNewCourseResult, &Result::list}},
        {"lucky_draw", {"幸运大转盘", HttpsConfig::PetLuckDraw, &Mgr::PetLuckDrawResult, &Result::taskList}}};
    // Throws for a name that isn't in the table, so an object with a StarPanel must bear one of
    // these keys.
    return groups.at(panel.name);
}

}  // namespace

// ---- The panel

void StarPanel::InitPanel() {
    object().setOn(true);
    ask(false);
}

void StarPanel::ask(bool quietly) {
    const TaskGroup& group = groupOf(object());
    auto answered = [this, &group](HttpFromConfig& answer) {
        // Stored before PanelSet(), which reads the answer back through result().
        Mgr::GetInstance().InitPanel(group.kept, answer.TextContent);
        PanelSet();
    };
    PooledHttpWeb::PostJson({.Name = group.request,
                             .Url = HttpsConfig::FormalUrl + group.path,
                             .IsPopup = !quietly,
                             .Success = {*this, answered}});
}

const Result& StarPanel::result() const { return Mgr::GetInstance().*groupOf(object()).kept; }

void StarPanel::PanelSet() {
    if (BuyText) BuyText->text = formatText("您目前累计消费 {0} 元", result().totalAmount);
    // The daily training and the regular tasks have no list here, so they go on to the tabs below.
    if (auto tasks = groupOf(object()).tasks) return showTasks(result().*tasks);
    TypeContent->show(result().type, [](KeptTab& tab, auto& type) {
        tab.TextName->text = type.name;
        tab.SignObj->setOn(type.sign);
    });
}

void StarPanel::SetTrainTypeItem() { showTasks(TypeContent->chosenOf(result().type).trains); }

void StarPanel::showTasks(const std::vector<StarCollectionConfig::Task>& tasks) {
    // The notice goes with an empty list only, and the list is filled even then, so that it
    // follows the answer down to no rows.
    if (NoData) NoData->setOn(tasks.empty());
    fillList(*TaskContent, TaskItem, tasks,
             [](Object& item, auto& task) { item.get<StarItem>()->InitItem(task); });
}

// ---- A task

void StarItem::InitItem(const StarCollectionConfig::Task& task) {
    // A copy, since the kept answer is replaced whenever the panel asks again, while a tap may
    // come at any time.
    _task = task;
    TextDay->text = task.ruleDesc;
    TextStarNum->text = toText(task.rewardCount);
    // Looks for the word anywhere in the type; a reward without it gets the other icon.
    bool paysStars = task.rewardType.find("积分") != std::string::npos;
    IconStar->setOn(paysStars);
    IconOther->setOn(!paysStars);
    // Status 2 shows "Collected" and 1 shows "CanGet". Any other number falls to unmetState, even
    // one the enum doesn't have.
    showOnly(Group, task.rewardStatus == StarCollectionConfig::claimed ? "Collected"
                    : task.rewardStatus == StarCollectionConfig::ready ? "CanGet"
                                                                       : unmetState);
    // The course's name and cover exist only in some rows, so either reference may be empty.
    if (TextCourseName) TextCourseName->text = task.name;
    if (LoadTexture) {
        LoadTexture->SuccessObj->object().setOn(false);  // or a course without a cover would keep another's
        LoadTexture->LoadImage(task.name + "封面", task.coverImg);
    }
}

void StarItem::OnBtnClick() {
    if (!OtherTool::IsBackLoginRegist()) return;
    // claim() is virtual: the rows beside the wheel may open a page first. A task already claimed
    // leaves just a line in the log.
    if (_task.rewardStatus == StarCollectionConfig::ready) claim();
    else if (_task.rewardStatus == StarCollectionConfig::unmet)
        OtherTool::WarningTip("您未满足条件！\n暂时无法签到！");
    else logWarning("未知状态：{0}", _task.rewardStatus);
}

void StarItem::claim() {
    // The row's state isn't changed here. It comes with the server's next answer, so the screen
    // doesn't run ahead of what was paid.
    StarCollectionCtr::Instance->PostTaskReceive(_task.taskId, _task.ruleId,
                                                 [] { OtherTool::WarningTip("领取成功！"); });
}

}  // namespace pet::star_collection
