#include "games/puzzle/pipe_repair/ui_events.h"

#include "core/state/game_static.h"
#include "core/tools/utility_tool.h"
#include "games/kit/host_level.h"

namespace puzzle::pipe_repair {
using namespace RepairExpertDataManager;

void RepairExpertUIEvents::started() {
    if (std::exchange(isStart, false)) play();
    else showOnly(*MainPanel);
}

void RepairExpertUIEvents::showOnly(Object& page) {
    for (Object* one : {MainPanel.get(), SelectMission.get(), &SelectLevel->object(), GamePanel.get()})
        one->setOn(one == &page);
}

void RepairExpertUIEvents::BtnStartGame() {
    if (hostGivesLevel()) MissionButtonEvent(GameStatic::GameTrainDifficulty);
    else showOnly(*SelectMission);
}

void RepairExpertUIEvents::MissionButtonEvent(int place) {
    selectedMission = place;
    showOnly(SelectLevel->object());
    SelectLevel->show(mission().levelCount(), [this](int level) {
        const LevelData data = FindLevelDataById(mission(), level);
        return LevelState{!data.isLocked, data.starsNumber > 0 ? data.starsNumber : -1,
                          formatText("{0:00}", level)};
    });
}

void RepairExpertUIEvents::BtnBackToMission() { showOnly(hostGivesLevel() ? *MainPanel : *SelectMission); }

void RepairExpertUIEvents::LevelButtonEvent(int level) {
    if (FindLevelDataById(mission(), level).isLocked) return;
    selectedLevel = level;
    play();
}

void RepairExpertUIEvents::play() {
    showOnly(*GamePanel);
    game->onLevelComplete.add(
        *this, [this](int stars) { SaveDataOnLevelComplete(Missions, mission(), selectedLevel, stars); });
    game->CreateNewLevel(mission(), selectedLevel);
}

void RepairExpertUIEvents::WinDialogNextButtonEvent() {
    if (selectedLevel == mission().levelCount()) LoadMainScene(false);
    else NextLevel();
}

void RepairExpertUIEvents::NextLevel() {
    if (FindLevelDataById(mission(), selectedLevel + 1).isLocked) return;
    LoadMainScene(true);
    if (isStart) selectedLevel++;
}

// A reload that the rest break refuses leaves no trace, or the next course would begin within this level.
void RepairExpertUIEvents::LoadMainScene(bool isRestart) {
    if (UtilityTool::ScenesUtility::LoadLocalScene(false)) isStart = isRestart;
}

}  // namespace puzzle::pipe_repair
