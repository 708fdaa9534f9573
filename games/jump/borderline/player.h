#pragma once
// Whoever follows the thread. The bead is a child of it and moves aside.
#include "engine/draw/sprite.h"
#include "games/jump/borderline/borderline.h"

namespace jump::borderline {

class Borderline_PlayerScript : public Component {
public:
    Ref<Borderline_GameManager> game;
    Ref<Object> ChildBall;
    Ref<Sprite> CircleSR;
    Ref<Object> view;  // the camera
    float Speed = 1;
    int PointIndex = 5;

    void StartInit(const Picture& sprite, float speed);
    void DownLeftArrow() { _playerX = -1; }
    void DownRightArrow() { _playerX = 1; }
    void UpArrow() { _playerX = 0; }

    void frame() override;
    void physicsStep() override;
    FIELDS(game, ChildBall, CircleSR, view, Speed, DownLeftArrow, DownRightArrow, UpArrow)

private:
    void VRControllerInput();

    float _playerX = 0;
    Vec2 targetPoint_pos{0};
};

class Borderline_BallScript : public Component {
public:
    Ref<Borderline_GameManager> game;

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(game)
};

}  // namespace jump::borderline
