#pragma once
// The child turns pipes by taps until the water gets to every flower.
#include "engine/ui/parts/stars.h"
#include "games/puzzle/pipe_repair/countdown.h"
#include "games/puzzle/pipe_repair/missions.h"
#include "games/puzzle/pipe_repair/pieces.h"

namespace puzzle::pipe_repair {

class RepairExpertGameManager : public Component {
public:
    Ref<Object> cellPattern, pipePattern, sourceMarker, destinationMarker;
    Ref<Object> grid, cellsArea, frameAround;
    Ref<Object> rotateHint;  // points at the source for a moment
    Ref<Text> levelText, movesText;
    Ref<RepairExpertTimer> timer;
    Ref<Object> HintPanel, SettingPanel, FailPanel, WinPanel;
    Ref<Stars> wonStars;
    Sound RotateSFX, flowSound, completeSound;

    Signal<int> onLevelComplete;  // with its stars
    PipeBoard board;
    CellBoard<Ref<Object>> gridCells;
    int moves = 0;
    bool isRunning = false;

    void CreateNewLevel(const RepairExpertMission& mission, int ID);
    void Pause();
    void Resume();

    void frame() override;
    FIELDS(cellPattern, pipePattern, sourceMarker, destinationMarker, grid, cellsArea, frameAround,
           rotateHint, levelText, movesText, timer, HintPanel, SettingPanel, FailPanel, WinPanel, wonStars,
           RotateSFX, flowSound, completeSound, Pause, Resume)

private:
    void BuildTheGrid(const RepairExpertMission& mission, const RepairExpertLevel& level);
    void CreateWheel(int index, bool isSource);
    void ToggleRotateHint() { rotateHint->setOn(!rotateHint->on()); }
    void ShowHint();
    void HideHint();
    void setRunning(bool running);
    void OnPipeClick(Cell cell);
    void CheckLevelComplete();
    void showWater(const CellBoard<bool>& reaches);
    void fail();

    CellLayout layout;
    CellBoard<Ref<RepairExpertPipe>> pipes;
    std::map<Cell, Ref<Object>> markers;
    int levelID = 0, fullPipes = 0;
    bool isOver = false, isPaused = false;
};

}  // namespace puzzle::pipe_repair
