#pragma once
#include "engine/draw/sprite.h"

namespace vision::robot_shooter {

class EliteGunfightManager;

// Walks to and fro, more freely and quickly as the score grows, and fades away when nobody hits it.
class EliteGunfightRobot : public Component {
public:
    Ref<EliteGunfightManager> Manager;
    Ref<Sprite> look;

    void enabled() override;
    void frame() override;
    void overlapEnter(const Overlap&) override { direction = -direction; }
    FIELDS(Manager, look)

private:
    void ChangeRotation();
    void walk();

    Vec2 direction{0};  // -1, 0 or 1 on each axis
    float _speed = 1;
    float _existTime = 0;  // seconds until it begins to fade, then below 0
    float untilTurn = 0;
};

}  // namespace vision::robot_shooter
