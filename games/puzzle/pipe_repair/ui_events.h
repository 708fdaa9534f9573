#pragma once
// The way through the pages: start, missions, levels, play, and on to the next level.
#include "engine/ui/parts/level_grid.h"
#include "games/puzzle/pipe_repair/pipe_repair.h"

namespace puzzle::pipe_repair {

class RepairExpertUIEvents : public Component {
public:
    // Each level gets a fresh scene; these say what it opens with.
    static inline bool isStart = false;
    static inline int selectedMission = 0;  // its place in Missions
    static inline int selectedLevel = 1;

    Ref<Object> MainPanel, SelectMission, GamePanel;
    Ref<LevelGrid> SelectLevel;
    Ref<RepairExpertGameManager> game;
    std::vector<Ref<RepairExpertMission>> Missions;

    void BtnStartGame();
    void MissionButtonEvent(int place);
    void LevelButtonEvent(int level);
    void BtnBackToMission();
    void WinDialogNextButtonEvent();
    void LoadMainScene(bool isRestart);

    void started() override;
    FIELDS(MainPanel, SelectMission, GamePanel, SelectLevel, game, Missions, BtnStartGame, MissionButtonEvent,
           LevelButtonEvent, BtnBackToMission, WinDialogNextButtonEvent, LoadMainScene)

private:
    const RepairExpertMission& mission() const { return *Missions.at(selectedMission); }
    void showOnly(Object& page);
    void play();
    void NextLevel();
};

}  // namespace puzzle::pipe_repair
