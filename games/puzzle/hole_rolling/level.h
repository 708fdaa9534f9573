#pragma once
// One level in the world: the maze that the child turns and the ball that rolls in it.
#include "engine/draw/line.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "games/puzzle/hole_rolling/maze.h"

namespace puzzle::hole_rolling {

// Turns the maze after the finger that circles around it.
class FindHoleLevelRotate : public Component {
public:
    void OnPointerDown(const Pointer& pointer);
    void RotateWheel(const Pointer& pointer);
    float bodyAngle() const { return object().angles().z; }

    void physicsStep() override;
    FIELDS()

private:
    float angleOf(const Pointer& pointer) const;

    float zRot = 0, rotation = 0;
    bool move = false;
};

// The whole screen behind the buttons. Of several fingers the last one counts.
class TurningArea : public Component {
public:
    Ref<FindHoleLevelRotate> wheel;

    void pointerDown(const Pointer& pointer) override;
    void drag(const Pointer& pointer) override;
    FIELDS()

private:
    int finger = 0;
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
