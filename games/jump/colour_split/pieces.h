#pragma once
// What hangs in the rigging. Each piece answers to the gull that flies into it.
#include "engine/base/json.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"

namespace jump::colour_split {

class Piece : public Component {
public:
    void overlapEnter(const Overlap& overlap) final;
    FIELDS()

protected:
    virtual void touched() = 0;  // during play
};

// A flag that lets only gulls of its own colour through.
class CS_Block : public Piece {
public:
    int colorIndex = 0;
    Ref<Sprite> cloth;
    Sound passed;

    void started() override;
    FIELDS_OF(Piece, colorIndex, cloth, passed)

protected:
    void touched() override;

private:
    bool wasPassed = false;
};

// Lets nobody through.
class CS_ObstacleBlock : public Piece {
public:
    FIELDS_OF(Piece)

protected:
    void touched() override;
};

// A line of pinwheels, which no gull can avoid. They show the colours that they may give.
class CS_ColorBall : public Piece {
public:
    std::vector<int> possibleColors;
    float switchColorTime = 0.4f;     // seconds that the hubs keep a colour
    std::vector<Ref<Object>> wheels;  // each with its sails below it, and the hub as the last one
    Sound changed;

    void started() override;
    void frame() override;
    FIELDS_OF(Piece, possibleColors, switchColorTime, wheels, changed)

protected:
    void touched() override;

private:
    int index = 0;  // of the hubs' colour
    float shown = 0;
};

// A star to collect, or something that ends the game.
class CS_Item : public Piece {
public:
    bool isPickedUp = true;
    Sound Clip;
    FIELDS_OF(Piece, isPickedUp, Clip)

protected:
    void touched() override;
};

class CS_FinishBlock : public Piece {
public:
    FIELDS_OF(Piece)

protected:
    void touched() override;
};

// Goes from waypoint to waypoint, the last one first; after the first it is at the last again, at once. It
// may turn as well, or swing to and fro.
struct CS_Waypoint {
    Vec2 waypoint{0};  // as seen from its place
    float waitTime = 0;
    RECORD(waypoint, waitTime)
};

class CS_MovingObject : public Component {
public:
    std::vector<CS_Waypoint> waypoints;
    float moveSpeed = 10;
    float rotateSpeed = 0;  // degrees a second; when it swings, 100 take 2π seconds there and back
    bool rotatePingPong = false;

    void started() override;
    void lateFrame() override;
    FIELDS(waypoints, moveSpeed, rotateSpeed, rotatePingPong)

private:
    void turnOn();
    void moveOn();

    Vec3 initialPosition{0};
    float initialRotation = 0;
    int currentWaypoint = 0;
    float waited = 0;
};

}  // namespace jump::colour_split
