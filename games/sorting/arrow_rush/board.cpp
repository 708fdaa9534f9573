#include "games/sorting/arrow_rush/board.h"

#include "engine/base/format.h"
#include "engine/device/input.h"
#include "games/sorting/arrow_rush/arrow_rush.h"
#include "games/sorting/arrow_rush/helper.h"
#include "games/sorting/arrow_rush/user_data.h"

namespace sorting::arrow_rush {
namespace {
constexpr float frameWidth = 0.5f;  // of both sides together
constexpr Vec3 cellsInFront{0, 0, -0.05f};
constexpr float longestFirstDelay = 0.75f;
constexpr float shortestRefill = 0.5f, longestRefill = 1;
constexpr float pitchPerArrow = 0.05f, highestPitch = 1.6f;  // a big group sounds brighter

// The pointer on the plane of an object.
Vec3 GetWMPos(const Object& object) {
    return ArrowRushHelper::GetWorldPos(input.pointer.position, object.position().z);
}
}  // namespace

void ArrowRushArrowCell::refill(int colIndex, float delay) {
    arrow->ShowColor(colIndex);
    arrow->animHandler->ShowItem(delay);
}

bool ArrowRushArrowCell::CheckClick() const { return GetDistance(GetWMPos(object())) <= GetRadius(); }

void ArrowRushArrowGrid::CreateGrid(int rowLength, int colLength, const SpawnList& spawn) {
    for (Ref<Object> old : cellHolder->children()) destroy(old);
    arrowCells = {colLength, rowLength};
    const CellLayout layout{arrowCells, cellTemplate->size / 100.0f};
    for (Cell place : arrowCells.cells()) {
        Ref<ArrowRushArrowCell> cell = arrowCells[place] = copy(cellTemplate, cellHolder);
        cell->row = place.y;
        cell->col = place.x;
        cell->object().name = formatText("Cell_{0}x{1}", cell->row, cell->col);
        cell->object().setLocalPosition(deep(layout.place(place)));
        cell->refill(spawn.GetRandomColor(), randomFloat(0, longestFirstDelay));
    }
    cellHolder->setLocalPosition(cellsInFront);

    const Vec2 whole = layout.pitch * Vec2(colLength, rowLength) + frameWidth;
    if (gameBoardSprRenderer) gameBoardSprRenderer->size = whole;
    object().setLocalScale(std::min({room.x / whole.x, room.y / whole.y, mostScale}));
}

CellBoard<int> ArrowRushArrowGrid::colors() const {
    CellBoard<int> board(arrowCells.columns, arrowCells.rows);
    for (Cell place : board.cells()) board[place] = arrowCells[place]->arrow->GetColorIndex();
    return board;
}

void ArrowRushLevelEntity::SetUp(ArrowRushLevelManager& levelManager) {
    ArrowRushLevelDesignData level = levelEntry(*Levels, levelManager.level);
    _numberForSpawnList = SpawnList(level);
    arrowGrid->CreateGrid(level.maxRow, level.maxCol, _numberForSpawnList);
    goalHandler->SetGoalList(level);
    levelManager.movesHandler->SetUp(level.movesLimit);
}

void ArrowRushLevelEntity::frame() {
    if (!input.pointer.down || !ArrowRushLevelManager::I->CanClick()) return;
    if (Ref<ArrowRushArrowCell> cell = CheckClick()) collect({cell->col, cell->row});
}

Ref<ArrowRushArrowCell> ArrowRushLevelEntity::CheckClick() const {
    Ref<ArrowRushArrowCell> cell = GetClosetArrowClick();
    return cell && cell->CheckClick() ? cell : Ref<ArrowRushArrowCell>();
}

Ref<ArrowRushArrowCell> ArrowRushLevelEntity::GetClosetArrowClick() const {
    const Vec3 pointer = GetWMPos(object());
    Ref<ArrowRushArrowCell> nearest;
    for (Cell place : arrowGrid->arrowCells.cells()) {
        Ref<ArrowRushArrowCell> cell = arrowGrid->arrowCells[place];
        if (!cell->IsEmpty() && (!nearest || cell->GetDistance(pointer) < nearest->GetDistance(pointer)))
            nearest = cell;
    }
    return nearest;
}

void ArrowRushLevelEntity::collect(Cell tapped) {
    const std::vector<Cell> group = GetNeighborList(arrowGrid->colors(), tapped);
    for (Cell place : group) {
        ArrowRushArrowCell& cell = *arrowGrid->arrowCells[place];
        goalHandler->SlotHandler->AddArrow(*cell.arrow);
        cell.refill(_numberForSpawnList.GetRandomColor(), randomFloat(shortestRefill, longestRefill));
    }
    playOnce(collectSound, 1, std::min(1 + pitchPerArrow * float(group.size() - 1), highestPitch));
    ArrowRushLevelManager::I->movesHandler->OnMoves();
}

}  // namespace sorting::arrow_rush
