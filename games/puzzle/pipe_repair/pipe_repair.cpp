#include "games/puzzle/pipe_repair/pipe_repair.h"

#include "engine/device/input.h"
#include "engine/ui/canvas.h"

namespace puzzle::pipe_repair {
namespace {
constexpr float hintSeconds = 3, rotateHintSeconds = 2, winPanelAfter = 1;
constexpr float frameWidth = 30;
}  // namespace

// ---- Building

void RepairExpertGameManager::CreateNewLevel(const RepairExpertMission& mission, int ID) {
    levelID = ID;
    levelText->text = formatText("第{}关", ID);
    BuildTheGrid(mission, mission.levels->at(ID - 1));
    timer->Reset(mission.starsTimePeriod);
    timer->onTimeUp.add(*this, [this] { fail(); });
    ShowHint();
    CheckLevelComplete();
}

void RepairExpertGameManager::BuildTheGrid(const RepairExpertMission& mission,
                                           const RepairExpertLevel& level) {
    const auto [columns, rows] = mission.size();
    const Vec2 room = cellsArea->rectangle()->size();
    const float side = std::floor(std::min(room.x / float(columns), room.y / float(rows)));
    board = PipeBoard(level, mission.size());
    layout = {mission.size(), {side, -side}};
    gridCells = {columns, rows};
    pipes = {columns, rows};
    grid->name = formatText("{}x{}-Grid", rows, columns);
    frameAround->rectangle()->setSize(Vec2(columns, rows) * side + 2 * frameWidth);

    for (Cell cell : gridCells.cells()) {
        Ref<Object> made = gridCells[cell] = copy(cellPattern, cellsArea);
        made->name = formatText("GridCell-{}", numberOf(gridCells, cell));
        made->rectangle()->setSize(Vec2(side));
        made->rectangle()->setAnchoredPosition(layout.place(cell));
        made->get<Image>()->picture = mission.firstGridCellBackground;
        made->get<Image>()->setOn(level.enableBackground(cell));
        if (board.pipes[cell].count() == 0) continue;
        pipes[cell] = copy(pipePattern, made)->get<RepairExpertPipe>();
        pipes[cell]->object().name = "Pipe";
        pipes[cell]->Init(board.pipes[cell]);
    }
    for (auto [source, destination] : board.paths) {
        CreateWheel(source, true);
        CreateWheel(destination, false);
    }
    ToggleRotateHint();
    after(rotateHintSeconds, [this] { ToggleRotateHint(); });
}

void RepairExpertGameManager::CreateWheel(int index, bool isSource) {
    const Cell cell = cellNumbered(gridCells, index);
    if (!pipes.contains(cell) || !pipes[cell]) return;
    if (isSource) {
        pipes[cell]->SetConnectSprite();
        pipes[cell]->lockSprite = true;
        rotateHint->rectangle()->setSize(gridCells[cell]->rectangle()->size());
        rotateHint->rectangle()->setAnchoredPosition(layout.place(cell));
    }
    // Paths may share their source.
    if (!markers[cell]) markers[cell] = copy(isSource ? sourceMarker : destinationMarker, gridCells[cell]);
}

// ---- Running and standing still

void RepairExpertGameManager::ShowHint() {
    if (levelID != 1) return setRunning(true);
    HintPanel->setOn(true);
    after(hintSeconds, [this] { HideHint(); });
}

void RepairExpertGameManager::HideHint() {
    HintPanel->setOn(false);
    setRunning(!isOver);
}

void RepairExpertGameManager::setRunning(bool running) {
    isRunning = running;
    running ? timer->Resume() : timer->Pause();
}

void RepairExpertGameManager::Pause() {
    if (!isRunning) return;
    isPaused = true;
    setRunning(false);
    SettingPanel->setOn(true);
}

void RepairExpertGameManager::Resume() {
    SettingPanel->setOn(false);
    if (std::exchange(isPaused, false)) setRunning(true);
}

// ---- Play

void RepairExpertGameManager::frame() {
    if (!isRunning || !input.pointer.down) return;
    const std::optional<Cell> cell = layout.cellAt(localPoint(*cellsArea, input.pointer.position));
    if (cell && board.canTurn(*cell)) OnPipeClick(*cell);
}

void RepairExpertGameManager::OnPipeClick(Cell cell) {
    playOnce(RotateSFX);
    movesText->text = toText(++moves);
    board.RotatePaths(cell);
    gridCells[cell]->setLast();  // it swells over its neighbours
    pipes[cell]->DelayedRotation();
    CheckLevelComplete();
}

void RepairExpertGameManager::CheckLevelComplete() {
    if (board.paths.empty()) logError("You need to define at least one path in level{}", levelID);
    const PipeBoard::Water water = board.water();
    showWater(water.reaches);
    if (!water.complete) return;

    isOver = true;
    setRunning(false);
    playOnce(completeSound);
    wonStars->set(timer->progress->starsCount);
    onLevelComplete(timer->progress->starsCount);
    after(winPanelAfter, [this] { WinPanel->setOn(true); });
}

void RepairExpertGameManager::showWater(const CellBoard<bool>& reaches) {
    for (Cell cell : pipes.cells())
        if (pipes[cell]) reaches[cell] ? pipes[cell]->SetConnectSprite() : pipes[cell]->SetNormalSprite();
    for (auto& [cell, marker] : markers)
        if (auto flower = marker->get<ThirstyFlower>()) flower->show(reaches[cell]);

    const int full = int(reaches.findAll(std::identity()).size());
    if (moves > 0 && full > fullPipes) playOnce(flowSound);
    fullPipes = full;
}

void RepairExpertGameManager::fail() {
    isOver = true;
    setRunning(false);
    FailPanel->setOn(true);
}

}  // namespace puzzle::pipe_repair
