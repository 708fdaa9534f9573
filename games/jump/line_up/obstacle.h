#pragma once
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"

namespace jump::line_up {

// One of the row: it slides up or down until it is stopped.
class LineUpObstacle : public Component {
public:
    Ref<Sprite> look;
    Ref<Particles> sparks;
    float speed = 0;  // units a second, up
    bool moving = false;

    void StartMoving(float pace);
    void StopMoving() { moving = false; }

    void frame() override;
    FIELDS(look, sparks)
};

}  // namespace jump::line_up
