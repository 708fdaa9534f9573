#pragma once
// What follows the player: the camera, and an edge that swallows the staircase. It is the faster the further
// the player is ahead.
#include "games/jump/geometry_jump/staircase.h"

namespace jump::geometry_jump {

class GJ_ContinuousMove : public GJ_BehaviorHelper {
public:
    float MoveSpeed = 1;  // by level
    float speed = 1;
    bool isMoving = false;
    Ref<Object> PanelSet;  // while it is open the edge waits
    Ref<Sprite> sr;

    void DoMove() { isMoving = true; }
    void StopMove() { isMoving = false; }
    void Reposition();  // to the left border of the view

    void enabled() override;
    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(PanelSet, sr)

private:
    float GetDistance();  // of the player
};

class GJ_MainCameraManager : public GJ_BehaviorHelper {
public:
    bool isGameOver = false;  // it moves back until the edge is seen too
    float yDecal = -3.5f;     // from the player's landing place
    float maxZoomIn = 15;

    void UpdatePos(Vec3 startPos, Vec3 finalPos);

    void enabled() override;
    void frame() override;
    FIELDS(yDecal)

private:
    float GetDistance();
};

}  // namespace jump::geometry_jump
