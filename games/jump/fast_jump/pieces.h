#pragma once
#include "engine/draw/camera.h"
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
    Signal<FastJumpObstacle&> touched;

    void stand(const Picture& picture, Vec2 place);
    void charge(float part);  // from 0 to 1, the longer the press
    void leap(Vec2 force);
    void rest();  // no speed, and upright
    void land();
    void tumble(bool toTheRight);

    void contactEnter(const Contact& contact) override;
    FIELDS(look)
};

// What stands far behind the row, and passes by more slowly.
class Sights : public Component {
public:
    Ref<Camera> cam;
    std::vector<Picture> pictures;  // in turn
    float speed = 0.4f;             // of the row's
    float gap = 8.5f;

    void started() override;
    void lateFrame() override;
    FIELDS(cam, pictures, speed, gap)

private:
    std::vector<Ref<Sprite>> shown;
};

}  // namespace jump::fast_jump
