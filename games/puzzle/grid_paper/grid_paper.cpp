/*
 * Runs one level: it builds the grid, the brush and the figure to copy, then turns swipes into
 * steps of the brush. The rules live in sheet, which answers each step with drawn, erased or none,
 * and the scene follows that answer. The painted points and lines therefore have to change
 * together with sheet. A finished figure is cheered and handed to the screens, which end the
 * level.
 */
#include "games/puzzle/grid_paper/grid_paper.h"

namespace puzzle::grid_paper {

namespace {
using Game = DLPGameUtil;

constexpr float blockHeight = 0.25f;
constexpr Vec3 onPaper{0, 0.2f, 0};
constexpr float solutionDepth = 5;  // below its camera
constexpr float glideTime = 0.12f;
}  // namespace

void DLPGameManager::started() {
    Game::totalLevelCount = int(leveldataArray->size());
    // Reading the flag also clears it, so a restart skips the chooser for one scene only.
    if (std::exchange(DLPUIManager::IsRestart, false)) StartGame();
    else chooser->show();
}

void DLPGameManager::StartGame() {
    const DLPLevelData& level = leveldataArray->at(Game::currentLevel);
    // The sheet must be set before the grid, the brush and the figure are made, since all three
    // are read from it.
    sheet = Paper(level);
    uIManager->InitData(level.timeLimit);
    Game::gameStatus = GameStatus::Playing;

    desk->setOn(true);
    CreateGrid();
    currentBrush = copy(brushTemplate, GetCellWorldPosition(sheet.brush()));
    currentBrush->getBelow<Model>()->own().color = levelColor();
    gameCamera->ZoomPerspectiveCamera(level.width, level.height, Game::currentLevel == 0);
    solutionCamera->ZoomOrthographicSizeCamera(level.width, level.height);
    CompleteBoard();
}

Vec3 DLPGameManager::GetCellWorldPosition(Cell point) const {
    // The grid's y becomes the world's z: with a cell size of 1, point (2, 3) lies at (2, 0, 3).
    return {std::floor(_cellSize * float(point.x)), 0, std::floor(_cellSize * float(point.y))};
}

// Needs at least one colour, as the remainder is taken by their number.
Color DLPGameManager::levelColor() const { return colors[Game::currentLevel % colors.size()]; }

void DLPGameManager::CreateGrid() {
    cellCenterPaints = {sheet.grid().columns, sheet.grid().rows};
    for (Cell point : sheet.grid().cells()) {
        Ref<Object> block = copy(cellTemplate, GetCellWorldPosition(point));
        block->setLocalScale({_cellSize, blockHeight, _cellSize});
        cellCenterPaints[point] = block->find("Paint");
        cellCenterPaints[point]->get<Model>()->own().color = levelColor();
    }
}

void DLPGameManager::CompleteBoard() {
    const CellBounds& grid = sheet.grid();
    // Centres the figure under the second camera: 5 columns of size 1 give (5 - 1) / 2 = 2, so the
    // point in column 2 lands at the camera's own x.
    const Vec3 shift =
        solutionCamera->object().position() + onPaper -
        Vec3((float(grid.columns) - _cellSize) / 2, solutionDepth, (float(grid.rows) - _cellSize) / 2);
    auto placeOf = [&](Cell point) { return GetCellWorldPosition(point) + shift; };

    for (ConnectedLine stroke : sheet.target()) {
        Ref<Line> line = copy(solutionLine);
        line->color = levelColor();
        line->points = {placeOf(stroke.startCoord), placeOf(stroke.endCoord)};
    }
    for (Cell point : grid.cells()) copy(solutionPoint)->setPosition(placeOf(point));
}

void DLPGameManager::frame() {
    if (Game::gameStatus != GameStatus::Playing) return;
    if (auto swipe = swipeControl.read()) MoveBrush(Swipe::stepOf(swipe->ofEight()));
}

void DLPGameManager::MoveBrush(Cell step) {
    // Built before sheet.move(), which already takes the brush to the end of the stroke.
    const ConnectedLine stroke{sheet.brush(), sheet.brush() + step};
    const Paper::Move move = sheet.move(step);
    if (move == Paper::Move::none) return;
    if (move == Paper::Move::drawn) paint(stroke);
    else RemoveConnectLinePaint(stroke);
    moveTo(*currentBrush, GetCellWorldPosition(stroke.endCoord), glideTime).ease(Ease::OutQuad).alone();

    // Checked after erasing too, because taking back a stray stroke can complete the figure.
    if (!sheet.IsLevelComplete()) return;
    for (ConnectedLine each : sheet.target())
        copy(cheerTemplate, GetCellWorldPosition(each.endCoord) + onPaper);
    uIManager->LevelCompleted();
}

void DLPGameManager::paint(ConnectedLine stroke) {
    playOnce(ClickClip);
    // Only the starting point is marked; the end point gets its mark when a stroke is drawn from
    // it.
    cellCenterPaints[stroke.startCoord]->setOn(true);
    Ref<Line> line = copy(lineTemplate);
    line->color = levelColor();
    // Both ends begin at the start, then the second one glides along with the brush, in the same
    // time and with the same easing.
    line->points.assign(2, GetCellWorldPosition(stroke.startCoord) + onPaper);
    change(*line, line->points[1], GetCellWorldPosition(stroke.endCoord) + onPaper, glideTime)
        .ease(Ease::OutQuad);
    connectedLinePaints.push_back({stroke, line});
}

void DLPGameManager::RemoveConnectLinePaint(ConnectedLine stroke) {
    playOnce(ClickClip);
    playOnce(eraseClip);
    cellCenterPaints[stroke.endCoord]->setOn(false);
    // Strokes compare equal in either direction, so the line is found from both ends. It must
    // exist here: each drawn stroke was added by paint(), and sheet has just reported this one as
    // erased.
    const auto found = std::find_if(connectedLinePaints.begin(), connectedLinePaints.end(),
                                    [&](const DLPLinePaint& painted) { return painted.stroke == stroke; });
    destroy(found->lineRenderer->object());
    connectedLinePaints.erase(found);
}

}  // namespace puzzle::grid_paper
