#include "games/vision/pig_and_wolves/pig.h"

#include "engine/draw/animator.h"
#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/vision/pig_and_wolves/pig_and_wolves.h"

namespace vision::pig_and_wolves {

namespace {
constexpr float pigSpeed = 3;  // units a second
constexpr Vec3 inTheDoor{0, -0.5f, -0.2f};
constexpr float fireRate = 1;    // seconds from shot to shot
constexpr float turnShare = 10;  // of the angle that is left, each second
constexpr float recoil = 0.15f;
}  // namespace

void BigWolfPigPlay::started() { look->color = randomEyeColor(); }

void BigWolfPigPlay::frame() {
    object().move(deep(VirtualJoystick->value * pigSpeed * frameTime()));
    keepInView(object(), look->size);
}

void BigWolfSafeHouse::started() { get<Sprite>()->color = randomEyeColor(); }

void BigWolfSafeHouse::overlapEnter(const Overlap& overlap) {
    if (overlap.other.name != "Player" || inSafeHouse || !Manager->inPlay()) return;
    inSafeHouse = true;
    Object& pig = overlap.other;
    pig.get<BigWolfPigPlay>()->setOn(false);
    pig.get<ClipPlayer>()->setTime(0);
    pig.get<ClipPlayer>()->stop();
    pig.setPosition(inTheDoor);
    popUp(pig);

    get<ClipPlayer>()->setOn(true);
    playOnce(ClipEnter);
    CannonObj->setOn(true);
    popUp(*CannonObj);
    ButtonFireBullet->setOn(true);
}

void BigWolfSafeHouse::frame() {
    const Vec2 joystickVector = virtualJoystick->value;
    if (!inSafeHouse || same(joystickVector, Vec2(0))) return;
    const float goal = signedAngle({0, 1}, joystickVector);
    Cannon->setAngles({0, 0, mixAngle(Cannon->angles().z, goal, turnShare * frameTime())});
}

void BigWolfSafeHouse::FireBullet() {
    if (!Manager->running() || (lastFire && gameTime() - *lastFire < fireRate)) return;
    lastFire = gameTime();
    copy(Bullet, Cannon->position(), Cannon->turn());
    playOnce(ClipFireSound);
    punchScale(*Cannon, {recoil, -recoil, 0}, 0.25f, 2);
}

}  // namespace vision::pig_and_wolves
