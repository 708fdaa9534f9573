#pragma once
#include "games/runners/ball_rescue/layer.h"

namespace runners::ball_rescue {

class BallRescueBallController;

// Turns the tower with the finger, until a wall stands beside the ball.
class BallRescueTouchRotate : public Component {
public:
    Ref<Object> target;  // what turns
    Ref<Object> level;   // what holds it, and is put right when a wall is in the way
    float speed = 0.7f;  // degrees for each pixel
    int wallLayer = 8;

    Ref<Object> Ball;
    std::vector<Ref<BallRescueBallController>> rotateBalls;

    void frame() override;
    FIELDS(target, level, speed, wallLayer)

private:
    Ref<Object> wallTowards(float side) const;
    void RotateBall(float inputX);

    float rightLeftLineDis = 0;
};

}  // namespace runners::ball_rescue
