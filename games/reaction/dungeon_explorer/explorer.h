#pragma once
// The one who explores: how it runs and jumps, and what it meets.
#include "engine/draw/animator.h"
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/ui/image.h"

namespace reaction::dungeon_explorer {

class DungeonExplorerPlayerMovement : public Component {
public:
    float moveSpeed = 5, jumpForce = 12;  // units a second
    float coyoteTime = 0.15f;             // seconds after leaving the ground in which a jump still works
    float jumpCutMultiplier = 0.5f;       // on the way up without the button, 60 times a second
    Ref<Object> groundCheck;
    float groundCheckRadius = 0.2f;
    Ref<Object> leftButton, rightButton, jumpButton;
    Ref<Object> look;   // turns the way it goes
    Ref<Object> sight;  // what the camera follows: it stays at the height of the ground during a jump
    Ref<Animator> animator;
    Sound jumpSound;

    bool isGrounded = false;

    void frame() override;
    void physicsStep() override;
    void lateFrame() override;
    FIELDS(moveSpeed, jumpForce, coyoteTime, jumpCutMultiplier, groundCheck, groundCheckRadius, leftButton,
           rightButton, jumpButton, look, sight, animator, jumpSound)

private:
    bool moves() const;
    void turn(bool right);

    float moveInput = 0, coyoteTimeCounter = 0;
    bool isFacingRight = true;
};

class DungeonExplorerPlayerHealth : public Component {
public:
    float maxHealth = 3, damageAmount = 1;
    Ref<Image> fillImage;
    Ref<Object> look;
    Ref<Particles> puff;
    Sound pickup, damage, respawn, lantern;

    float currentHealth = 3;
    bool isDead = false;

    void appear(Vec2 startPosition);  // in a new level
    void TakeDamage(float amount);

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(maxHealth, damageAmount, fillImage, look, puff, pickup, damage, respawn, lantern)

private:
    void UpdateHealth(float current, float max);
    void reach(Object& checkpoint);
    Routine Die();

    Vec2 checkpointPosition{0};  // at first where the level begins
};

}  // namespace reaction::dungeon_explorer
