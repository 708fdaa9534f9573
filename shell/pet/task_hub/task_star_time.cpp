/*
 * Shows one month's star records, sorted into tabs. Opening the panel or choosing a month clears
 * the rows and asks the server through TaskSystemCtr; the answer comes back by way of
 * TaskSystemMgr, fills the tabs, and the chosen tab's records become rows. While nothing is shown,
 * _month is 0, which holds back the notice of an empty month and lets the button for another try
 * appear.
 */
#include "shell/pet/task_hub/task_star_time.h"

#include "core/state/game_static.h"
#include "core/web/web_parts.h"
#include "engine/base/clock.h"
#include "engine/ui/fill_list.h"
#include "shell/panels.h"
#include "shell/pet/task_hub/task_system.h"

namespace pet::task_hub {
namespace {

// Also the distance between a year and its place in the dropdown: choice 0 is 2025, choice 1 is
// 2026.
constexpr int firstYear = 2025;

void fillRow(Object& row, const TaskSystemConfig::StarTrain& record) {
    bool gained = record.rewardCount > 0;
    row.find("rewardTime")->get<Text>()->text = record.rewardTime;
    row.find("ruleDesc")->get<Text>()->text = record.ruleDesc;
    Text& count = *row.find("rewardCount")->get<Text>();
    count.text = formatText("{0} {1}", gained ? "+" : " ", record.rewardCount);
    count.color = gained ? Color::green : Color::red;
    count.outlineColor = gained ? Color::hex(0x14602A) : Color::white;  // pure green is lost on a light row
}

}  // namespace

void TaskStarTime::OpenPanel() {
    Calendar today = localCalendar();
    std::vector<std::string> years;
    // The larger of the two years keeps one option in the list even if the device's clock is
    // behind 2025.
    for (int year = firstYear; year <= std::max(today.year, firstYear); year++)
        years.push_back(formatText("{}年", year));
    openPanel(object());
    DropdownYear->setOptions(years);
    // Set silently, so that the call below asks once, when year and month are both in place.
    DropdownYear->setSilently(int(years.size()) - 1);
    DropdownMonth->setSilently(today.month - 1);
    PostPetStarRecords();
}

void TaskStarTime::ClosePanel() { closePanel(object()); }

void TaskStarTime::PostPetStarRecords() {
    int year = DropdownYear->chosen + firstYear, month = DropdownMonth->chosen + 1;
    // A chosen month is at least 1, so the 0 of an empty panel never matches and a lost month can
    // be asked for again.
    if (year == _year && month == _month) return;
    InitPanel(0, 0, {});  // no row may stand under another month's name
    TaskSystemCtr::Instance->PostPetStarRecords(
        month, year, {*this, [this, year, month] {
                          InitPanel(year, month, TaskSystemMgr::GetInstance().PetStarRecordsResult.type);
                      }});
}

void TaskStarTime::InitPanel(int year, int month, std::vector<TaskSystemConfig::StarType> categories) {
    _year = year;
    _month = month;
    types = std::move(categories);
    TypeConent->backToFirst();
    TypeConent->show(types, [](KeptTab& tab, auto& type) { tab.TextName->text = type.name; });
}

void TaskStarTime::SetTaskTypeItem() {
    const auto& records = TypeConent->chosenOf(types).trains;
    // Without an answer the records are empty too, but that says nothing about the month.
    NoDataObj->setOn(_month != 0 && records.empty());
    fillList(*TaskConent, TaskItem, records, fillRow);
}

void TaskStarTime::frame() { Again->setOn(_month == 0 && GameStatic::IsLogin && !UserWaits::now()); }

}  // namespace pet::task_hub
