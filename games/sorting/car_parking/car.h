#pragma once
// A car: its way is drawn first, and driven once the child presses start.
#include "engine/draw/line.h"
#include "engine/media/sound.h"
#include "games/kit/held_finger.h"

namespace sorting::car_parking {

enum class ParkingColor { Red, Yellow, Blue, Green };

// On a spot's trigger. A car belongs there with its nose along the spot's y.
class CarParkingParkingTarget : public Component {
public:
    ParkingColor parkingColor = ParkingColor::Red;
    FIELDS(parkingColor)
};

// Follows the phases of a level.
class CarParkingIListener : public Component {
public:
    virtual void IPlay() {}
    virtual void IPause() {}
    virtual void IUnPause() {}
    virtual void IGameOver() {}
    FIELDS()
};

class CarParkingController : public CarParkingIListener {
public:
    ParkingColor parkingColor = ParkingColor::Red;
    Ref<Line> lineRenderer;
    std::vector<Vec2> listOfPoints;
    float distance2points = 0.05f;
    bool isDrawningLine = false;

    float speed = 8;                     // units a second
    float accPower = 2, breakPower = 3;  // parts of the missing speed, a second
    float steeringPower = 240;           // degrees a second
    float stopDistance = 1;              // so near, a point counts as reached
    int currentPos = 1;                  // the point that it heads for
    float currentSpeed = 0;

    bool isReadyToGo = false, isMoving = false;
    bool isReachToTheDestination = false, isParkedCarCorrectly = false;
    Ref<CarParkingParkingTarget> _carParkingParkingTarget;
    Ref<Object> destroyFx;
    Sound soundDestroy, soundAccepted, soundDropped, soundParked;

    void IPlay() override;
    void ReachedTheTarget();
    bool isParkCarCorrectly() const;
    bool canStopNow() const;
    void UpdateLine(std::span<const Vec2> points);

    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    void contactEnter(const Contact& contact) override;
    FIELDS_OF(CarParkingIListener, parkingColor, distance2points, speed, accPower, breakPower, steeringPower,
              stopDistance, destroyFx, soundDestroy, soundAccepted, soundDropped, soundParked)

private:
    void draw();
    void finishDrawing(Vec2 end);
    void passPoint();
    void drive();
    void drive(float seconds);
    void steer(float seconds);
    void crash();
    Vec2 place() const { return flat(object().position()); }
    Vec2 point(int number) const;  // the last one for those beyond the end
    float distanceTo(int number) const { return glm::distance(place(), point(number)); }
    int pointCount() const { return int(listOfPoints.size()); }

    HeldFinger finger;
};

}  // namespace sorting::car_parking
