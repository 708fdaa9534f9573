#pragma once
#include "engine/draw/animator.h"
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "games/kit/swipe.h"

namespace runners::jumping_blocks {

enum class Move { none, swap, jump };

// Runs along the beam by itself, on top of it or upside down below.
class JumpBPlayer : public Component {
public:
    float jumpForce = 5, gravity = 25;                           // this one always towards the beam
    float moveSpeed = 10, maxMoveSpeed = 25, increaseValue = 1;  // a fifth of a unit a second each
    bool enableJump = true;
    bool JumpOnTap = false;  // a tap jumps, and a swipe away from the beam doesn't
    bool disableOnDeath =
        false;          // the fallen look takes the place of the first one; else the other way round
    Ref<Object> looks;  // holds the two, and turns with the side of the beam
    Ref<Animator> animator;
    Ref<Particles> deathEffect;
    Sound jumpSFX, swapSFX;

    bool IsGrounded() const { return grounded; }
    bool IsDead() const { return dead; }
    bool IsBot() const { return bottom; }

    void Reset(Vec2 place);

    void frame() override;
    void physicsStep() override;
    void contactEnter(const Contact& contact) override;
    FIELDS(jumpForce, gravity, moveSpeed, maxMoveSpeed, increaseValue, enableJump, JumpOnTap, disableOnDeath,
           looks, animator, deathEffect, jumpSFX, swapSFX)

private:
    Move command();
    void Swap();
    void Jump();
    void show();
    float up() const { return bottom ? -1.0f : 1.0f; }  // away from the beam

    SwipeReader swipes{.threshold = -1, .when = SwipeReader::When::released};  // taps, too
    bool bottom = false, grounded = false, dead = false;
    float speed = 0, velocity = 0;  // velocity: as far as it really came in the last step
    Vec2 prevPos{0};
};

}  // namespace runners::jumping_blocks
