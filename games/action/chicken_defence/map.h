/*
 * Holds the state of the ground while a level is played. The map maker creates and keeps the cells
 * and turns the stage's corners into points on the map, which the weasels then follow. Each cell
 * knows its stage data and its tower, and is what the child taps.
 */
#pragma once
// The ground of 12 × 8 cells, with the road across it.
#include "games/action/chicken_defence/chicken_defence.h"

namespace action::chicken_defence {

class PeotectChickenTower;

class PeotectChickenGridPoint : public Component {
public:
    Ref<Sprite> look;
    Picture startSprite, gridSprite, cantBuildSprite;
    Ref<Object> levelUpSignalGo;

    GridState gridState;
    int x = 0, y = 0;
    Ref<PeotectChickenTower> tower;

    // An item blocks a cell only until it is destroyed, as that clears hasItem.
    bool isFree() const { return gridState.canBuild && !gridState.hasItem && !tower; }
    void UpdateGrid();
    void ShowGrid();
    void HideGrid();
    void ShowCantBuild();
    Vec2 CorrectTowerListGoPosition() const;  // so that the list stays on the map

    void pointerClick(const Pointer&) override;
    void frame() override;
    FIELDS(look, startSprite, gridSprite, cantBuildSprite, levelUpSignalGo)

private:
    void CorrectHandleTowerCanvasGoPosition() const;
    void fade(float to, float seconds);

    Round fading;
};

class PeotectChickenMapMaker : public Component {
public:
    Ref<Object> Grid, plank, corner, startPoint, Carrot;  // templates, but for the last two

    float mapWidth = 0, mapHeight = 0, gridWidth = 0, gridHeight = 0;
    std::vector<Vec2> monsterPathPos;

    void LoadMap(const PeotectChickenStage& stage);
    // Cells lie column by column, in the order LoadMap adds them: cell(2, 3) is number 2 * 8 + 3 =
    // 19. So x must be 0 to 11 and y 0 to 7.
    PeotectChickenGridPoint& cell(int x, int y) const { return *gridPoints[size_t(x * yRow + y)]; }
    Vec2 CorretPostion(Vec2 cell) const;

    FIELDS(Grid, plank, corner, startPoint, Carrot)

private:
    void CalculateSize();
    void layRoad() const;

    std::vector<Ref<PeotectChickenGridPoint>> gridPoints;
};

}  // namespace action::chicken_defence
