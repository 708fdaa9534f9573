#include "games/vision/robot_shooter/robot_shooter.h"

#include "engine/device/input.h"
#include "engine/physics/search.h"
#include "games/kit/glasses.h"
#include "games/vision/robot_shooter/robot.h"

namespace vision::robot_shooter {

namespace {
constexpr float sightSpeed = 5;  // units a second
constexpr float shotRadius = 0.01f;
constexpr float robotPeriod = 40;  // seconds until one more joins
constexpr int hitPoints = 3, missPoints = -1, fadePoints = -2;
}  // namespace

void EliteGunfightManager::GameStart() {
    get<Sprite>()->color = randomEyeColor();
    Robots = Pool(Robot);
    GetRobot();
    untilNextRobot = robotPeriod;
}

void EliteGunfightManager::frame() {
    MovePosition();
    SimultaneousVisionUI::frame();
}

void EliteGunfightManager::MovePosition() {
    const Vec2 FlyingDirection = same(input.stick(), Vec2(0)) ? VirtualJoystick->value : input.stick();
    object().move(deep(FlyingDirection * sightSpeed * frameTime()));
    keepInView(object(), get<Sprite>()->size);
}

void EliteGunfightManager::playFrame() {
    if ((untilNextRobot -= frameTime()) <= 0) {
        untilNextRobot += robotPeriod;
        GetRobot();
    }
}

void EliteGunfightManager::GetRobot() {
    Ref<Object> robot = Robots.take(deep(openSpot()));
    robot->get<EliteGunfightRobot>()->look->picture = pick(Sprites);
}

Ref<EliteGunfightRobot> EliteGunfightManager::robotInSight() const {
    for (auto& collider : collidersInCircle(flat(object().position()), shotRadius))
        if (auto robot = collider->get<EliteGunfightRobot>()) return robot;
    return {};
}

void EliteGunfightManager::ButtonHit() {
    if (IsPause()) return;
    punchScale(object(), Vec3(-0.2f), 0.2f, 2);
    if (Ref<EliteGunfightRobot> robot = robotInSight()) {
        playOnce(ClipScore);
        return replace(*robot, hitPoints);
    }
    playOnce(ClipNull);
    burst->showAt(*get<Sprite>(), missPoints);
    setScore(Score() + missPoints);
}

void EliteGunfightManager::fadedAway(EliteGunfightRobot& robot) {
    playOnce(ClipGone);
    replace(robot, fadePoints);
}

void EliteGunfightManager::replace(EliteGunfightRobot& robot, int points) {
    burst->showAt(*robot.look, points);
    setScore(Score() + points);
    robot.object().setOn(false);
    GetRobot();
}

}  // namespace vision::robot_shooter
