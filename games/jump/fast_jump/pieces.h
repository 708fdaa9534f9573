#pragma once
#include "engine/draw/sprite.h"
#include "engine/physics/body.h"
#include "engine/world/signal.h"

namespace jump::fast_jump {

// What the piece leaps to. It floats until it was landed on, and then sinks.
class FastJumpObstacle : public Component {
public:
    Ref<Sprite> look;
    int index = 0;  // the first one bears the piece for ever
    bool hit = false;

    void sink();
    FIELDS(look)
};

// The one that leaps.
class FastJumpPlayer : public Component {
public:
    Ref<Sprite> look;
    Ref<Sprite> power;  // grows with the press, and turns golden when that is long enough
    Signal<FastJumpObstacle&> touched;

    void stand(const Picture& picture, Vec2 place);
    void charge(float part);  // from 0 to 1, the longer the press
    void leap(Vec2 force);
    void rest();  // no speed, and upright
    void land();
    void tumble(bool toTheRight);

    void contactEnter(const Contact& contact) override;
    FIELDS(look, power)
};

}  // namespace jump::fast_jump
