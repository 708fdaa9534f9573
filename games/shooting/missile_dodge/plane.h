#pragma once
#include "engine/draw/sprite.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/ui/image.h"
#include "engine/ui/joystick.h"
#include "games/kit/runner_camera.h"
#include "games/shooting/missile_dodge/dodge_parts.h"

namespace shooting::missile_dodge {

// Pulled by a finger. In a headset the gamepad's stick and the arrows take its place.
class E_M_VirtualJoystick : public Joystick {
public:
    void frame() override;
    void pointerDown(const Pointer& pointer) override;
    FIELDS_OF(Joystick)

private:
    Vec2 playerInput{0};  // an arrow goes on steering after it was let go
};

// Flies nose first and turns towards `way`, the faster the further it is from there.
void steer(Body& body, Vec2 way, float speed, float turning);

// Always flies, and turns towards where it was steered last.
class E_M_PlayerController : public Component {
public:
    static inline Ref<E_M_PlayerController> Instance;

    float flyingSpeed = 10;
    Ref<E_M_VirtualJoystick> virtualJoystick;
    Ref<Object> playerExplosionTemplate, protector, trail;
    Ref<Sprite> look;
    Ref<Image> portrait;  // on the start page

    Vec2 FlyingDirection{0, 1};
    bool isProtectorOn = false;

    void dress();                         // as the chosen plane
    bool far(const Object& thing) const;  // so far away that it is of no more use

    void created() override;
    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS(flyingSpeed, virtualJoystick, playerExplosionTemplate, protector, trail, look, portrait)

private:
    void show(bool flies);
    Routine die();
    Routine protect();

    bool living = false;
};

class E_M_CameraController : public RunnerCamera {
public:
    bool follows() override { return skyduel().state() == E_M_GameState::Playing; }
    FIELDS_OF(RunnerCamera)
};

}  // namespace shooting::missile_dodge
