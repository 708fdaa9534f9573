#pragma once
// The plan as a way through the country: one stop for each page, eight to a stretch.
#include "core/media/url_loaders.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "shell/courses/training_plan/overlay.h"

namespace courses::training_plan {

class OverlayThemeChoose;
class OverlayTrainingPlan;

class OverlayLevelView : public Component {
public:
    Ref<Object> LevelItem, LevelParent;
    Ref<ScrollView> Scroll;
    Ref<Object> ButtonThemeObj;
    Ref<OverlayThemeChoose> ThemeChoose;
    Ref<OverlayTrainingPlan> TrainingPlan;
    Ref<LoadGifUrl> ThemeGif, SchemeGif, SpecialTeamGif;
    Ref<Object> UiCancas;

    void InitSuperimposingFullPupup();
    FIELDS(LevelItem, LevelParent, Scroll, ButtonThemeObj, ThemeChoose, TrainingPlan, ThemeGif, SchemeGif,
           SpecialTeamGif, UiCancas)

private:
    void layOut(const std::vector<OverlayConfig::TrainModule>& modules);
    void showNext();
    Routine loadGifs();
};

// One stretch. Its first eight children are the places of the stops.
class OverlayLevelItem : public Component {
public:
    std::vector<OverlayConfig::TrainModule> config;
    Ref<Object> HouseObj;  // where the way begins
    Ref<Object> PageItem;
    Ref<Object> Lands;  // one after the other, so that the weeks look different

    void InitLevelItem(std::vector<OverlayConfig::TrainModule> modules, int level);
    FIELDS(HouseObj, PageItem, Lands)
};

class OverlayPageItem : public Component {
public:
    OverlayConfig::TrainModule config;
    Ref<Object> NotDoneObj, DoneObj;
    Ref<Object> NextObj;  // the first that isn't done
    Ref<Text> TextNum;

    void InitItem(const OverlayConfig::TrainModule& module);
    void ButtonClick();
    FIELDS(NotDoneObj, DoneObj, NextObj, TextNum, ButtonClick)
};

}  // namespace courses::training_plan
