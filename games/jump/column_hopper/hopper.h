#pragma once
#include "engine/draw/animator.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "games/jump/column_hopper/leap.h"

namespace jump::column_hopper {

class VAGameController;
class VAColumn;

// The animal that hops, on its body. Its place is that of its feet.
class VAPlayer : public Component {
public:
    float jumpChargeSpeed = chargeSpeed, jumpChargeMax = fullCharge;
    float jumpPower = 2;  // the present charge
    float moveSpeed = leapSpeed;
    Ref<Object> powerBar;    // shared by all animals; it hangs on the camera
    Ref<Sprite> FillAmount;  // in its base
    Ref<Particles> jumpEffect, landEffect, perfectEffect;
    std::string animationJumpStart, animationJumpEnd, animationFullPower, animationFalling, animationLanded;
    Sound soundStartJump, soundEndJump, soundLand, soundCrash, soundPerfect;

    bool autoJump = true;
    bool startJump = false;  // it is charging
    bool isJumping = false, isLanded = false, isFalling = false, isDead = false;

    void standOn(VAColumn& column);
    void leaveColumn();
    void StartJump(bool autoJump);
    void EndJump();
    void stay();  // who charged it was taken away, and it doesn't jump
    void PlayerLanded();
    void ChangeScore(VAColumn& column);
    void PerfectLanding(int streak);
    void Die();
    void NotDead() { isDead = false; }
    Routine Rescale(float targetScale);

    bool rises() const { return body && body->velocity.y > 0.01f; }

    void started() override;
    void frame() override;
    void physicsStep() override;
    FIELDS(jumpChargeSpeed, jumpChargeMax, jumpPower, moveSpeed, powerBar, FillAmount, jumpEffect, landEffect,
           perfectEffect, animationJumpStart, animationJumpEnd, animationFullPower, animationFalling,
           animationLanded, soundStartJump, soundEndJump, soundLand, soundCrash, soundPerfect)

private:
    void charge();
    void showCharge(float charge);
    SoundSource& speaker() const;

    Ref<VAGameController> game;
    Ref<Body> body;
    Ref<ClipPlayer> clips;
    float fullWidth = 0;  // of the bar
};

}  // namespace jump::column_hopper
