#pragma once
// How all tanks move: along one axis at a time, and never through anything.
#include "engine/draw/sprite.h"
#include "engine/physics/collider.h"
#include "engine/ui/joystick.h"
#include "games/kit/press_events.h"

namespace shooting::tank_battle {

class BTB_TankController : public Component {
public:
    enum class TypeControl { Player, AI, Items };
    TypeControl typeControl = TypeControl::AI;
    std::vector<int> PlatformMask;  // the layers that stop it

    Vec2 velocity{0};  // units a second
    bool HitWall = false;
    bool HandleCollisions = true;

    void Move(Vec2 way);
    uint32_t obstacles() const;  // those layers as bits

    void created() override { box = get<BoxCollider>(); }
    void lateFrame() override;
    FIELDS(typeControl, PlatformMask)

private:
    void limit(Vec2& way, int axis, bool aside = false);
    Ref<BoxCollider> box;
};

// Turns orders into a speed and a direction. The one with a joystick is the child's.
class BTB_ControllerInput : public Component {
public:
    float DefaultMaxSpeed = 8;
    std::optional<float> ModifyMaxSpeed;  // in its place: while it fires, and on some levels of the tank
    float offset = 0.35f;                 // of the joystick, on either axis
    Ref<Joystick> VirtualJoystick;
    Ref<Object> Btn_Attack;
    Ref<Sprite> bodySprite;  // turns; the tank itself never does

    void MoveUp() { drive({0, 1}, 0); }
    void MoveDown() { drive({0, -1}, 180); }
    void MoveLeft() { drive({-1, 0}, 90); }
    void MoveRight() { drive({1, 0}, 270); }
    void Release() { direction = {0, 0}; }
    Vec2 facing() const { return flat(bodySprite->object().up()); }
    float Speed() const { return ModifyMaxSpeed.value_or(DefaultMaxSpeed); }

    void created() override;
    void started() override;
    void enabled() override { ModifyMaxSpeed.reset(); }
    void frame() override;
    FIELDS(DefaultMaxSpeed, offset, VirtualJoystick, Btn_Attack, bodySprite)

private:
    void drive(Vec2 to, float turn);
    void steer();

    Ref<BTB_TankController> _controller;
    Vec2 direction{0};
};

}  // namespace shooting::tank_battle
