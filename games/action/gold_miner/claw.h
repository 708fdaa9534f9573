#pragma once
// The claw on its rope: it swings below its wheel, shoots out in a straight line and is reeled in.
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "games/action/gold_miner/hill.h"

namespace action::gold_miner {

class GO_Player : public Component {
public:
    enum RotaDir { left, right };

    Ref<Object> startTrans;  // the wheel
    Ref<Line> lineRenderer;
    Ref<Sprite> PlayerSr;
    Picture open, closed;
    float angleSpeed = -45;  // degrees a second; below 0 it swings below the wheel
    float moveSpeed = 4.5f;  // units a second
    float atRest = 0.95f;    // the rope's length

    bool isFire() const { return isOut; }
    Vec2 direction() const { return Swing::direction(angle); }  // of its next shot, or this one
    Swing swing() const { return {startTrans->position(), atRest, std::abs(angleSpeed), moveSpeed}; }

    void StartInit();
    void PlayRotate(float seconds);
    void fire() { isOut = true; }
    void turnBack() { isReeledIn = true; }
    bool move(float seconds);  // out or back; whether it has arrived
    void take(Object& thing);
    void letGo();  // it is as fast as before
    FIELDS(startTrans, lineRenderer, PlayerSr, open, closed, angleSpeed, moveSpeed, atRest)

private:
    void show();

    RotaDir nowDir = left;
    float angle = 90, length = 0, speed = 0;  // degrees from the right, downwards
    bool isOut = false, isReeledIn = false;
};

}  // namespace action::gold_miner
