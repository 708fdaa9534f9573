/*
 * Lays the pages of the plan out in stretches, marks the first that isn't done and scrolls to it.
 * InitSuperimposingFullPupup reads the answer from OverlayManager, and its order counts: the stops
 * have to exist before showNext can search them. A tap on a stop asks OverlayContro for the
 * courses of that page.
 */
#include "shell/courses/training_plan/level_view.h"

#include "engine/ui/layout.h"
#include "shell/ask_server.h"
#include "shell/courses/training_plan/plan_panels.h"
#include "shell/show_only.h"

namespace courses::training_plan {

namespace {
constexpr int pagesPerLevel = 8;
constexpr float wideCanvas = 2048;  // against the square of its width, so that every real screen is wide
}  // namespace

void OverlayLevelView::InitSuperimposingFullPupup() {
    const auto& plan = OverlayManager::GetInstance().superimposingFullPupupResult;
    object().setOn(true);
    ButtonThemeObj->setOn(plan.isSwitch);
    if (plan.isWindows) ThemeChoose->FirstOpenPanel();
    if (plan.isTrainingPlan) TrainingPlan->OpenPanel();
    layOut(plan.trainModuleList);
    showNext();
    loadGifs();
}

void OverlayLevelView::layOut(const std::vector<OverlayConfig::TrainModule>& modules) {
    // Rounds up, and even an empty plan gets a stretch: 0 or 8 pages give one, 9 give two, the
    // second with a single stop.
    int count = int(modules.size()), levels = std::max((count + pagesPerLevel - 1) / pagesPerLevel, 1);
    for (int level = 0; level < levels; level++) {
        auto from = modules.begin() + level * pagesPerLevel;
        auto to = modules.begin() + std::min((level + 1) * pagesPerLevel, count);
        copy(LevelItem, LevelParent)->get<OverlayLevelItem>()->InitLevelItem({from, to}, level);
    }
    float width = UiCancas->rectangle()->width();
    // This extra copy never goes through InitLevelItem, so it gets no stops of its own.
    if (levels == 1 && width * width > wideCanvas)
        copy(LevelItem, LevelParent)->setOn(true);  // the way goes on
}

// So that the child sees at once where to go on, and a bit of the way ahead.
void OverlayLevelView::showNext() {
    constexpr size_t ahead = 2;  // pages
    // The copies have just been made, and reveal needs their final places.
    layOutNow(object());
    const auto pages = LevelParent->getAllBelow<OverlayPageItem>();
    for (size_t i = 0; i < pages.size(); i++) {
        if (pages[i]->config.whetherTrainStatus) continue;
        pages[i]->NextObj->setOn(true);
        // The page ahead is revealed first and the next one last, so that the next one is in view
        // even if both don't fit. With i = 6 of 8 pages, min(8, 7) picks the last. If every page
        // is done, nothing is marked or scrolled.
        Scroll->reveal(pages[std::min(i + ahead, pages.size() - 1)]->object());
        return Scroll->reveal(pages[i]->object());
    }
}

Routine OverlayLevelView::loadGifs() {
    const std::string folder = HttpsConfig::ResourceUrl + "/Texture/Gif/";
    // Depends on the button's state, so loadGifs has to run after that was set from the plan.
    if (ButtonThemeObj->on()) co_await ThemeGif->LoadGif("主题动效", folder + "ThemeGif.gif");
    co_await SchemeGif->LoadGif("方案动效", folder + "SchemeGif.gif");
    co_await SpecialTeamGif->LoadGif("专属服务动效", folder + "SpecialTeamGif.gif");
}

void OverlayLevelItem::InitLevelItem(std::vector<OverlayConfig::TrainModule> modules, int level) {
    config = std::move(modules);
    object().setOn(true);
    HouseObj->setOn(level == 0);
    // Starts over when the lands run out: with three of them, level 4 shows number 1. There must
    // be at least one.
    showOnly(Lands, level % Lands->childCount());
    // Child i is the place of stop i, so a stretch may not get more modules than it has places.
    for (int i = 0; i < int(config.size()); i++)
        copy(PageItem, Ref<Object>(object().child(i)))->get<OverlayPageItem>()->InitItem(config[i]);
}

void OverlayPageItem::InitItem(const OverlayConfig::TrainModule& module) {
    config = module;
    NotDoneObj->setOn(!module.whetherTrainStatus);
    DoneObj->setOn(module.whetherTrainStatus);
    TextNum->text = formatText("{0:00}", module.page);
}

void OverlayPageItem::ButtonClick() { OverlayContro::Instance->PostTrainCoursePage(config); }

}  // namespace courses::training_plan
