/*
 * Declares the parts of a level that belong to the player: the body with its actions, the camera
 * that goes after it, and small components for stars, the magnet and bullets. Buttons and other
 * objects reach the body through penguin(), which goes by way of the game manager. Actions set
 * flags and forces on the controller, while its frame and physicsStep carry state from one call to
 * the next. The camera likewise keeps its own place between physics steps and drawn frames.
 */
#pragma once
// The penguin and what belongs to it: its view, its snowballs, and the stars that its magnet pulls.
#include "engine/draw/animator.h"
#include "engine/draw/particles.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "games/reaction/penguin_adventure/penguin_adventure.h"

namespace reaction::penguin_adventure {

// Layers of the objects, told apart in level.template.
constexpr int groundLayer = 8, bridgeLayer = 13, postLayer = 9;
// Shifts bind tighter than the bitwise or, so this is bit 8 with bit 13: 0x100 | 0x2000 = 0x2100.
// Posts are left out, so a query with this mask passes them by.
constexpr uint32_t groundMask = 1u << groundLayer | 1u << bridgeLayer;

class PA_PlayerController : public Component {
public:
    // Being counted by step, the pace depends on the physics rate: at 50 steps a second, 0.07
    // would give 3.5 units a second.
    float speed = 0.07f;  // units in each step of physics
    float jumpForce = 500;
    float gravityJump = 1.2f, gravitySlide = 5;
    float throwForce = 300;
    Ref<Object> JetPack;
    float jetPackForce = 50;
    Ref<Particles> JetPackFire;
    Ref<Object> throwPoint, smokePoint, checkGround;
    Ref<Object> Bullet, smokeFx, jumpFx;  // templates
    Ref<Object> Magnet;
    float magnetTimer = 10;  // seconds
    Sound soundJump, soundThrow, soundCollectBullet, soundEatFruit;
    Ref<Collider> boxColl1, boxColl2;  // the standing body
    uint32_t LayerGround = groundMask;
    Ref<Animator> anim;

    bool play = false, die = false;
    bool isGrounded = true, isUsingJetPack = false, isJumpHold = false, isCannonFiring = false,
         isBoost = false;
    float gravityNormal = 1;

    void Play();
    void Jump();
    void JumpOff();
    void Attack();
    void Slide(bool slide);
    void CannonFire();
    void Dead();
    void push(Vec2 force);  // a stomp, a spring or a canon: its former speed is gone
    bool isLow() const { return sliding; }

    void created() override;
    void started() override;
    void frame() override;
    void physicsStep() override;
    void overlapEnter(const Overlap& overlap) override;
    void contactEnter(const Contact& contact) override;
    FIELDS(speed, jumpForce, gravityJump, gravitySlide, throwForce, JetPack, jetPackForce, JetPackFire,
           throwPoint, smokePoint, checkGround, Bullet, smokeFx, jumpFx, Magnet, magnetTimer, soundJump,
           soundThrow, soundCollectBullet, soundEatFruit, boxColl1, boxColl2, LayerGround, anim)

private:
    bool acts() const;
    void wearJetPack(bool worn);
    void burn(float flames, float volume);
    void standUp();
    bool hasHeadroom() const;
    void pickUp(Object& thing);
    static void collect(Object& thing);

    Ref<Body> rig;
    bool sliding = false, wantsUp = false;
    bool upHeld = false, downHeld = false;  // the keys
    float timeStuck = 0.1f;
    Timer smoke, magnetEnds;
};

// Both the manager's instance and its player must be set before this is called, as neither is
// checked here.
inline PA_PlayerController& penguin() { return *PA_GameManager::instance->player; }

class PA_CameraFollow : public Component {
public:
    float offsetX = 3, smooth = 0.1f;
    float limitedUp = 2, limitedDown = 0, limitedLeft = 0, limitedRight = 100;
    Ref<Object> player;

    void jumpTo(float x);

    // Starts from where the camera object was placed, so the first step has a real position to go
    // on from.
    void created() override { place = flat(object().position()); }
    void physicsStep() override;
    void lateFrame() override;
    FIELDS(offsetX, smooth, limitedUp, limitedDown, limitedLeft, limitedRight, player)

private:
    Vec2 place{0}, travel{0};  // by the last step
};

class PA_Star : public Component {
public:
    float speed = 10;  // units a second
    // The component starts switched off, so other code has to switch it on.
    void created() override { setOn(false); }
    void frame() override;
    // Removes the whole object, not just this component.
    void Destroy() { destroy(Ref<Object>(object())); }
    FIELDS(speed, Destroy)
};

class PA_Magnet : public Component {
public:
    void overlapEnter(const Overlap& overlap) override;
    FIELDS()
};

class PA_Bullet : public Component {
public:
    Sound soundMiss, soundHit;
    Ref<Object> hitFx, missFx;
    void contactEnter(const Contact& contact) override;
    FIELDS(soundMiss, soundHit, hitFx, missFx)
};

}  // namespace reaction::penguin_adventure
