#pragma once
// What flies, rolls and falls through the view without a will of its own.
#include "engine/draw/camera.h"
#include "engine/draw/sprite.h"

namespace shooting::helicopter {

// What the camera sees from side to side, in the world.
struct Edges {
    float left, right;
};
Edges edges();

// Of the helicopter, its drones, and of the thieves, whose bullets and rockets aim at it.
class Helicopter_BulletMove : public Component {
public:
    Ref<Sprite> spriteRender;
    float speed = 1;  // units a second
    int damage = 10;

    void enabled() override;
    void frame() override;
    FIELDS(spriteRender, speed, damage)

private:
    bool isHostile() const;
    Vec2 direction{1, 0};
    float endPos = 0;
};

// Obstacles and groups of coins. A group shows another number of coins each time.
class Helicopter_StuffOnTheRoad : public Component {
public:
    float speed = 1;                       // units a second
    float highest = 3.5f, lowest = -3.5f;  // y, from the second showing on

    void created() override;
    void enabled() override;
    void frame() override;
    void disabled() override;
    FIELDS(speed, highest, lowest)

private:
    std::vector<Ref<Sprite>> sprites;
    float startPos = 0;
};

// Jumps out of a thief's plane, up and towards the helicopter.
class Helicopter_Coin : public Component {
public:
    float endPos = -7;  // y, behind the vines

    void enabled() override;
    void frame() override;
    FIELDS(endPos)
};

}  // namespace shooting::helicopter
