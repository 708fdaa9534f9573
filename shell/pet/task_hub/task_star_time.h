#pragma once
// The stars that were earned and spent in one month.
#include "engine/ui/dropdown.h"
#include "shell/pet/kept_tabs.h"
#include "shell/pet/task_hub/task_system_config.h"

namespace pet::task_hub {

class TaskStarTime : public Component {
public:
    Ref<Dropdown> DropdownYear, DropdownMonth;
    Ref<KeptTabs> TypeConent;
    Ref<Object> TaskConent, TaskItem, NoDataObj;
    Ref<Object> Again;  // after a failure: the dropdowns can't choose their month a second time

    void OpenPanel();
    void ClosePanel();
    void PostPetStarRecords();
    void SetTaskTypeItem();

    void frame() override;
    FIELDS(DropdownYear, DropdownMonth, TypeConent, TaskConent, TaskItem, NoDataObj, Again, ClosePanel,
           PostPetStarRecords, SetTaskTypeItem)

private:
    void InitPanel(int year, int month, std::vector<TaskSystemConfig::StarType> categories);

    int _year = 0, _month = 0;  // of what is shown; 0: nothing
    std::vector<TaskSystemConfig::StarType> types;
};

}  // namespace pet::task_hub
