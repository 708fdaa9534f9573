#pragma once
// One level in the world: the maze that the child turns and the ball that rolls in it.
#include "engine/draw/line.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "games/kit/held_finger.h"
#include "games/puzzle/hole_rolling/maze.h"

namespace puzzle::hole_rolling {

// Turns the maze after the finger that circles around it.
class FindHoleLevelRotate : public Component {
public:
    void OnPointerDown();
    void RotateWheel();
    float bodyAngle() const { return object().angles().z; }

    void frame() override;
    void physicsStep() override;
    FIELDS()

private:
    float angleOfPointer() const;

    HeldFinger finger;
    float zRot = 0, rotation = 0;
    bool move = false;
};

class FindHoleBallLogic : public Component {
public:
    Signal<> onHole, onLost;
    Ref<Object> look;
    Sound knockSound, holeSound;

    void overlapEnter(const Overlap& overlap) override;
    void contactEnter(const Contact& contact) override;
    void physicsStep() override;
    FIELDS(look, knockSound, holeSound)

private:
    Ref<Object> target;  // the hole, once it is reached
    double knockedAt = -1;
};

// Puts a level together from the parts of level.template, which are made for rooms one unit wide.
class MazeBuilder : public Component {
public:
    Ref<FindHoleLevelRotate> wheel;
    Ref<FindHoleBallLogic> ball;
    Ref<Object> explosion, plate, hole;
    Ref<Object> floor, wall, obstacle;  // templates

    void build(const MazePlan& plan, const MazeLevel& level);
    FIELDS(wheel, ball, explosion, plate, hole, floor, wall, obstacle)

private:
    void addWall(const std::vector<Vec2>& stroke, float scale);
};

}  // namespace puzzle::hole_rolling
