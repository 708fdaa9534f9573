#pragma once
// What helps the penguin on: canons, springs, bridges; and water that splashes.
#include "engine/draw/animator.h"
#include "games/reaction/penguin_adventure/player.h"

namespace reaction::penguin_adventure {

// Swallows the penguin, and shoots it out with the next touch.
class PA_Canon : public Component {
public:
    Ref<CircleCollider> coll1;
    Ref<Object> FirePoint, penguinHead;
    Ref<Object> SmokeFx;  // template
    Sound soundFire;
    float force = 750;
    Ref<Animator> anim;  // turns the barrel

    bool isLoaded() const { return loaded; }

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(coll1, FirePoint, penguinHead, SmokeFx, soundFire, force, anim)

private:
    void fire();
    bool isRotate = false, loaded = false;
};

class PA_Springs : public Component {
public:
    Sound sound;
    float force = 750;
    float rate = 0.3f;  // seconds from one push to the next
    void overlapEnter(const Overlap& overlap) override;
    void overlapExit(const Overlap& overlap) override;
    FIELDS(sound, force, rate)

private:
    bool isJump = false, allowPush = true;
};

class PA_Bridge : public Component {
public:
    float delayFalling = 0.5f;  // seconds after the first step on it
    Sound soundBridge;
    void Work();
    FIELDS(delayFalling, soundBridge)

private:
    bool shakes = false;
};

class PA_Box : public Component {
public:
    Sound soundWater;
    float delayTime = 1;  // seconds from one splash to the next
    Ref<Particles> drops;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(soundWater, delayTime, drops)

private:
    bool delay = false;
};

class PA_RotateAround : public Component {
public:
    float speed = 30;  // degrees a second
    void frame() override { object().rotate({0, 0, speed * frameTime()}); }
    FIELDS(speed)
};

class PA_AutoDestroy : public Component {
public:
    float time = 1;
    void started() override { destroyAfter(object(), time); }
    FIELDS(time)
};

}  // namespace reaction::penguin_adventure
