#include "games/vision/robot_shooter/robot.h"

#include "games/kit/glasses.h"
#include "games/kit/random_place.h"
#include "games/vision/robot_shooter/robot_shooter.h"
#include "games/vision/simultaneous/play_field.h"

namespace vision::robot_shooter {

namespace {
constexpr float stayTime = 10, fadeTime = 2, turnPeriod = 2;  // seconds
constexpr int slantedFrom = 11, quickFrom = 21;               // points
constexpr float slowest = 1, quickest = 2;                    // units a second
constexpr float nearestToEdge = 0.7f;
}  // namespace

void EliteGunfightRobot::enabled() {
    _speed = slowest;
    _existTime = stayTime;
    direction = {eitherWay(), 0};
    ChangeRotation();
    look->color = randomEyeColor();
    popUp(object().child(0));
}

void EliteGunfightRobot::ChangeRotation() {
    untilTurn = turnPeriod;
    if (Manager->Score() >= slantedFrom) direction.y = eitherWay();
    if (Manager->Score() >= quickFrom) _speed = randomFloat(slowest, quickest);
}

void EliteGunfightRobot::frame() {
    if (Manager->IsPause()) return;
    if ((untilTurn -= frameTime()) <= 0) ChangeRotation();
    walk();

    _existTime -= frameTime();
    if (_existTime <= -fadeTime) Manager->fadedAway(*this);
    else if (_existTime < 0) look->color.a = 1 + _existTime / fadeTime;
}

void EliteGunfightRobot::walk() {
    // A wall turns it only as they first touch: after one more turn just then, it would walk out of sight.
    const Vec2 place = flat(object().position()), reach = viewCorner() - nearestToEdge;
    for (int axis : {0, 1})
        if (direction[axis] * place[axis] > reach[axis]) direction[axis] = -direction[axis];
    object().move(deep(direction * _speed * frameTime()));
}

}  // namespace vision::robot_shooter
