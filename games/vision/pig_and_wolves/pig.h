#pragma once
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/ui/joystick.h"

namespace vision::pig_and_wolves {

class BigWolfGameManager;

// On while the pig is out of doors.
class BigWolfPigPlay : public Component {
public:
    Ref<Joystick> VirtualJoystick;
    Ref<Sprite> look;

    void started() override;
    void frame() override;
    FIELDS(VirtualJoystick, look)
};

class BigWolfSafeHouse : public Component {
public:
    Ref<BigWolfGameManager> Manager;
    Ref<Joystick> virtualJoystick;
    Ref<Object> CannonObj, ButtonFireBullet;  // hidden until the pig is in
    Ref<Object> Cannon, Bullet;
    Sound ClipEnter, ClipFireSound;
    bool inSafeHouse = false;

    void FireBullet();

    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(Manager, virtualJoystick, CannonObj, ButtonFireBullet, Cannon, Bullet, ClipEnter, ClipFireSound,
           FireBullet)

private:
    std::optional<double> lastFire;
};

}  // namespace vision::pig_and_wolves
