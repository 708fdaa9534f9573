#pragma once
// The kinds of training as tabs, and what the chosen one tells about itself.
#include "core/media/url_loaders.h"
#include "core/session/module_config.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

namespace courses::catalogue {

class FullOpenClass;
class FullTrainType;

class FullIntroduce : public Component {
public:
    ModuleConfig::Module config;
    Ref<Text> TextTitle, TextYiCoursesNumber, TextWeiCoursesNumber;  // trained, and left
    Ref<Object> TypeState, TrainObjectiveObj, ModulCompletedObj, ModuleRecommendObj, RecommendObj;
    Ref<LoadTextureUrl> Picture;
    Ref<FullOpenClass> OpenClass;

    void SetModulePanel(const ModuleConfig::Module& module);
    void ButtonOnClick();
    FIELDS(TextTitle, TextYiCoursesNumber, TextWeiCoursesNumber, TypeState, TrainObjectiveObj,
           ModulCompletedObj, ModuleRecommendObj, RecommendObj, Picture, OpenClass, ButtonOnClick)
};

class FullModuletypeItem : public Component {
public:
    ModuleConfig::Module config;
    Ref<FullTrainType> trainType;
    Ref<Text> TextTypeTitle;
    Ref<Object> TypeState, SelectedObj;
    Ref<FullIntroduce> Introduce;

    void InitItem(const ModuleConfig::Module& module, FullTrainType& tabs);
    void ButtonOnClick();
    FIELDS(TextTypeTitle, TypeState, SelectedObj, Introduce, ButtonOnClick)
};

class FullTrainType : public Component {
public:
    Ref<FullModuletypeItem> moduletypeItem;  // the chosen one
    Ref<Object> ModuletypeItem, Content, NoDataObj;
    Ref<ScrollView> Scroll;

    void InitPanel();
    void SetTransferItem(FullModuletypeItem& item);
    FIELDS(ModuletypeItem, Content, NoDataObj, Scroll)
};

}  // namespace courses::catalogue
