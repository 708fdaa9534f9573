#pragma once
// The baskets of the three modes, and one that goes along waypoints. Each moves the object that it is on.
#include "engine/draw/sprite.h"
#include "engine/world/component.h"

namespace action::basketball {

class BKBMover : public Component {
public:
    std::vector<Vec2> Destination;
    Vec2 centerDes{0};
    float speed = 1;  // units a second

    virtual void Reset();
    virtual void move(float seconds, int points) = 0;  // only while the game runs
    FIELDS(Destination, centerDes, speed)

protected:
    bool goTo(Vec2 goal, float seconds);  // whether it is there
    void cycle(float seconds);            // over the destinations in use
    virtual int destinations() const { return 1; }
    size_t currentDestination = 0;
    bool allowMoving = false;
};

// Rests, then goes between two points, and later three.
class BKBBasket : public BKBMover {
public:
    int pointToMove = 10, pointToMove2 = 20, limitDes = 2;
    void move(float seconds, int points) override;
    FIELDS_OF(BKBMover, pointToMove, pointToMove2, limitDes)

private:
    int destinations() const override { return limitDes; }
};

// Slides to one point, and begins again at the other.
class BKBBasketSliding : public BKBMover {
public:
    void move(float seconds, int points) override;
    FIELDS_OF(BKBMover)
};

// Has a clock in real time, which the first shot starts, and moves when little is left.
class BKBBasketTimeChallenge : public BKBMover {
public:
    float timer = 20, timerToMove = 12;  // seconds
    int limitDes = 3;

    void StartRun();
    float timeLeft() const;
    void Reset() override;
    void move(float seconds, int points) override;
    FIELDS_OF(BKBMover, timer, timerToMove, limitDes)

private:
    int destinations() const override { return limitDes; }
    bool isRunning = false;
    double timeStart = 0;
};

// From waypoint to waypoint, softly, with a rest at each; back the same way unless it is cyclic.
class BKBNormalBasket : public BKBMover {
public:
    int pointToMove = 10;
    bool cyclic = false;
    float waitTime = 0, easeAmount = 0;

    float Ease(float x) const;
    void move(float seconds, int points) override;
    FIELDS_OF(BKBMover, pointToMove, cyclic, waitTime, easeAmount)

private:
    std::vector<Vec2> globalWaypoints;
    size_t fromWaypointIndex = 0;
    float percentBetweenWaypoints = 0, wait = 0;
};

// One of its children is shown, by chance.
class BKBBaskList : public Component {
public:
    void enabled() override;
    FIELDS()
};

}  // namespace action::basketball
