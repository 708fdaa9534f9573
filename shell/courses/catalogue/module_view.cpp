#include "shell/courses/catalogue/module_view.h"

#include "core/session/module_manager.h"
#include "core/tools/other_tool.h"
#include "engine/ui/fill_list.h"
#include "engine/ui/layout.h"
#include "shell/courses/catalogue/class_view.h"
#include "shell/courses/catalogue/fully_open.h"
#include "shell/courses/course_item.h"

namespace courses::catalogue {

namespace {
enum ModuleStatus { moduleUnderWay, moduleUnfinished, moduleCompleted };

bool is(const ModuleConfig::Module& module, ModuleStatus status) {
    return module.whetherItCanBeTrained && module.moduleStatus == status;
}

const char* stateOf(const ModuleConfig::Module& module) {
    if (is(module, moduleUnderWay)) return "UnderWay";
    if (is(module, moduleUnfinished)) return "UnFinished";
    return is(module, moduleCompleted) ? "Completed" : "Recommend";
}

int startingTab(const std::vector<ModuleConfig::Module>& modules) {
    for (ModuleStatus status : {moduleUnderWay, moduleUnfinished})
        for (size_t i = 0; i < modules.size(); i++)
            if (is(modules[i], status)) return int(i);
    return 0;
}
}  // namespace

void FullIntroduce::SetModulePanel(const ModuleConfig::Module& module) {
    config = module;
    object().setOn(true);
    bool trainable = config.whetherItCanBeTrained;
    ModuleRecommendObj->setOn(!trainable);
    RecommendObj->setOn(!trainable);
    ModulCompletedObj->setOn(is(config, moduleCompleted));
    TrainObjectiveObj->setOn(trainable && !is(config, moduleCompleted));
    Picture->replaceImage(config.moduleName, config.detailedImg);
    TextTitle->text = config.moduleName;
    TextYiCoursesNumber->text = trainable ? formatText("{0}", config.usedCoursesNumber) : "--";
    TextWeiCoursesNumber->text =
        trainable ? formatText("{0}", config.coursesNumber - config.usedCoursesNumber) : "--";
    showOnly(TypeState, stateOf(config));
}

void FullIntroduce::ButtonOnClick() {
    if (!config.whetherItCanBeTrained) return OtherTool::WarningTip("亲爱的小朋友！\n该模块不推荐训练喽！");
    if (!is(config, moduleUnderWay) && !is(config, moduleUnfinished))
        return OtherTool::WarningTip("亲爱的小朋友！\n该模块你已经训练完成喽！");
    FullyOpenCtr::Instance->PostCourse({config.moduleId, 0},
                                       {*this, [this, module = config] { OpenClass->OpenPanel(module); }});
}

void FullModuletypeItem::InitItem(const ModuleConfig::Module& module, FullTrainType& tabs) {
    config = module;
    trainType = tabs;
    TextTypeTitle->text = config.moduleName;
    showOnly(TypeState, stateOf(config));
}

void FullModuletypeItem::ButtonOnClick() {
    trainType->SetTransferItem(*this);
    Introduce->SetModulePanel(config);
}

void FullTrainType::InitPanel() {
    const auto& modules = ModuleManager::GetInstance().ModuleResult.module;
    fillList(*Content, ModuletypeItem, modules, [this](Object& tab, const ModuleConfig::Module& module) {
        tab.get<FullModuletypeItem>()->InitItem(module, *this);
    });
    NoDataObj->setOn(modules.empty());
    if (modules.empty()) return;
    const int chosen = startingTab(modules);
    Content->child(chosen).get<FullModuletypeItem>()->ButtonOnClick();
    layOutNow(object());
    // In sight with some of its neighbours, so that nobody takes the list for shorter than it is.
    Scroll->setVertical(1 - float(chosen) / std::max(float(modules.size()) - 1, 1.0f));
}

void FullTrainType::SetTransferItem(FullModuletypeItem& item) {
    if (moduletypeItem) moduletypeItem->SelectedObj->setOn(false);
    moduletypeItem = item;
    item.SelectedObj->setOn(true);
}

}  // namespace courses::catalogue
