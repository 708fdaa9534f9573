#pragma once
// The panel of one group of tasks, and a task on it.
#include "core/media/url_loaders.h"
#include "shell/pet/kept_tabs.h"
#include "shell/pet/star_collection/star_collection_config.h"

namespace pet::star_collection {

// Its object's name says which group it shows.
class StarPanel : public Component {
public:
    Ref<Object> TaskItem, TaskContent;
    // Each of these only where the group has it.
    Ref<KeptTabs> TypeContent;
    Ref<Text> BuyText;
    Ref<Object> NoData;

    void InitPanel();  // shows it and asks for its tasks
    void ask(bool quietly);
    void SetTrainTypeItem();
    FIELDS(TaskItem, TaskContent, TypeContent, BuyText, NoData, SetTrainTypeItem)

protected:
    virtual void PanelSet();
    const StarCollectionConfig::PanelResult& result() const;

private:
    void showTasks(const std::vector<StarCollectionConfig::Task>& tasks);
};

class StarItem : public Component {
public:
    Ref<Text> TextDay, TextStarNum;
    Ref<Object> IconStar, IconOther;
    Ref<Object> Group;  // of its three states
    std::string unmetState = "NoSign";
    // Only on new courses.
    Ref<Text> TextCourseName;
    Ref<LoadTextureUrl> LoadTexture;

    void InitItem(const StarCollectionConfig::Task& task);
    virtual void OnBtnClick();
    FIELDS(TextDay, TextStarNum, IconStar, IconOther, Group, unmetState, TextCourseName, LoadTexture,
           OnBtnClick)

protected:
    virtual void claim();
    StarCollectionConfig::Task _task;
};

}  // namespace pet::star_collection
