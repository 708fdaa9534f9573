#pragma once
#include "engine/physics/character_mover.h"
#include "games/endless_runners/temple_escape/temple_parts.h"
#include "games/kit/figure.h"
#include "games/kit/runner_camera.h"

namespace endless_runners::temple_escape {

class TES_GameManager;
class TES_CameraController;

constexpr Vec3 forward{0, 0, 1}, right{1, 0, 0};  // the two ways in which the path leads

// Runs along the path by itself. A tap jumps, a second one jumps again in the air; on a corner it turns.
class TES_PlayerController : public Component {
public:
    Ref<TES_GameManager> gameManager;
    Ref<TES_CameraController> cameraController;
    Ref<Object> firedParticle, freezingParticle;

    float maxMovingSpeed = 5, minMovingSpeed = 1;  // units a second; the second one after a sticky tile
    float maxJumpForce = 10, minJumpForce = 2;
    float gravity = 14;
    float smoothFixedPosTime = 0.5f;  // seconds to the middle of the new way

    Vec3 movingDirection = forward;
    float movingSpeed = 0;
    bool touchDisable = false;  // it stands on a corner, where a tap turns
    bool isDead = false;

    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS(gameManager, cameraController, firedParticle, freezingParticle, maxMovingSpeed, minMovingSpeed,
           maxJumpForce, minJumpForce, gravity, smoothFixedPosTime)

private:
    void run();
    void jump();
    void turn();
    bool ranOffCorner() const;
    bool hasFallen() const;
    void touch(Object& thing);

    void GameOver();
    void harm(Object& thing);
    Routine fly(Vec3 speed, float pull, float spin);

    Ref<Figure> figure;
    Ref<Object> currentLastGround;
    Tween toMiddle;
    float jumpForce = 0, verticalVelocity = 0;
    float yCheckPos = 0, factor = 0;  // below which it has fallen, and how far that is above a tile's foot
    int jumpCount = 0;                // since it stood
};

// Looks back at the runner from ahead. It stands until the runner comes to the middle.
class TES_CameraController : public RunnerCamera {
public:
    Material rockMaterial;  // the city comes out of the mist below, which sinks with the path
    bool Stop = true;

    bool follows() override;
    void started() override;
    void lateFrame() override;
    FIELDS_OF(RunnerCamera, rockMaterial)

protected:
    Vec3 goal() const override;

private:
    Vec2 mist{0};
    float firstHeight = 0;
};

class TES_CoinController : public RunnerCoin {
public:
    void enabled() override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS_OF(RunnerCoin)
};

}  // namespace endless_runners::temple_escape
