#pragma once
// The board of arrows, and the tap that sends a group of them to the archer.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/content.h"
#include "games/sorting/arrow_rush/range.h"

namespace sorting::arrow_rush {

class ArrowRushLevelManager;

class ArrowRushArrowCell : public Component {
public:
    Ref<Object> holder;
    Vec2 size{100, 100};  // hundredths of a unit
    Ref<ArrowRushArrow> arrow;
    Ref<Object> radiusMarker;  // a tap counts up to here
    int row = 0, col = 0;

    void refill(int colIndex, float delay);
    bool IsEmpty() const { return arrow->IsEmpty(); }
    bool CheckClick() const;
    float GetRadius() const { return GetDistance(radiusMarker->position()); }
    float GetDistance(Vec3 wp) const { return glm::distance(holder->position(), wp); }
    FIELDS(holder, size, arrow, radiusMarker)
};

class ArrowRushArrowGrid : public Component {
public:
    Ref<Sprite> gameBoardSprRenderer;
    Ref<Object> cellHolder;
    Ref<ArrowRushArrowCell> cellTemplate;
    Vec2 room{10, 7};  // a small board is enlarged to fill it
    float mostScale = 2;
    CellBoard<Ref<ArrowRushArrowCell>> arrowCells;  // rows count upward

    void CreateGrid(int rowLength, int colLength, const SpawnList& spawn);
    CellBoard<int> colors() const;
    FIELDS(gameBoardSprRenderer, cellHolder, cellTemplate, room, mostScale)
};

class ArrowRushLevelEntity : public Component {
public:
    Ref<ArrowRushArrowGrid> arrowGrid;
    Ref<ArrowRushTargetHandler> goalHandler;
    Data<LevelList> Levels;
    Sound collectSound;

    void SetUp(ArrowRushLevelManager& levelManager);
    void OnTargetFinished(int colIndex) { _numberForSpawnList.OnTargetFinished(colIndex); }
    Ref<ArrowRushArrowCell> CheckClick() const;
    Ref<ArrowRushArrowCell> GetClosetArrowClick() const;

    void frame() override;
    FIELDS(arrowGrid, goalHandler, Levels, collectSound)

private:
    void collect(Cell tapped);
    SpawnList _numberForSpawnList;
};

}  // namespace sorting::arrow_rush
