#pragma once
// What comes towards the car: ground and rocks, a few of each that are used again and again, fuel and coins.
#include "engine/draw/camera.h"
#include "engine/draw/sprite.h"

namespace physics_drawing::line_driving {

class LD_GameController;

class LD_Tiling : public Component {
public:
    float offsetX = 2;
    std::vector<Ref<Object>> objectToTile;  // from left to right
    float spriteWidth = 23.12f;
    Ref<Camera> cam;

    void started() override { cam = mainCamera(); }
    void frame() override;
    FIELDS(offsetX, objectToTile)
};

class LD_ObstacleTiling : public Component {
public:
    float offsetX = 2;
    float offset = 0.5f;                                // how far a column may stand from its place
    std::vector<Ref<Object>> obstacleUp, obstacleDown;  // from left to right
    Ref<Sprite> sRenderer;
    Vec2 middles{-1.6f, 1.5f};  // lowest and highest middle of a gap: a road must get there
    float spriteWidth = 0, distance = 0;
    float startingPosUp = 0, startingPosDown = 0;
    Ref<Camera> cam;

    void started() override;
    void frame() override;
    FIELDS(offsetX, offset, obstacleUp, obstacleDown, sRenderer, middles)

private:
    float shift() const;

    int level = 0;
};

class LD_FuelSpawn : public Component {
public:
    float offsetX = 1;
    Vec2 yBorder{-1, 1};  // lowest and highest place
    Ref<Object> car, coin, fuel;
    std::vector<Ref<Object>> ObstacleUp;
    float distance = 0;

    void started() override;
    void frame() override;
    FIELDS(offsetX, yBorder, car, coin, fuel, ObstacleUp)
};

class LD_FuelBoost : public Component {
public:
    float fuelIncrease = 0.3f;

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(fuelIncrease)
};

class LD_CoinCollision : public Component {
public:
    Ref<Object> gameController;
    Ref<LD_GameController> gc;

    void started() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS()
};

}  // namespace physics_drawing::line_driving
