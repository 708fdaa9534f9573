#pragma once
// Bottles, their caps, and what these fly into.
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/physics/events.h"

namespace physics_drawing::bottle_tap {

// Harmless until its bottle is opened. Then it takes stars on its way, and the first other thing ends it.
class BTBottleCap : public Component {
public:
    Ref<Object> starAnimationTemplate, puff;
    Sound pickUpStar, knock;

    void fly(Vec2 impulse);
    bool flying() const { return bool(get<Body>()); }

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(starAnimationTemplate, puff, pickUpStar, knock)
};

// The first tap opens it, the third one bursts it, so that nothing is in the way any more.
class BTBottleScript : public Component {
public:
    Ref<BTBottleCap> bottleCap;
    Ref<Object> capPos;  // the cap flies along its up axis
    int forceForBottleCap = 5, forceForBottle = 5;
    bool bursts = true;
    Ref<Object> bubbleParticles, burstEffect;
    Ref<Sprite> face;
    Picture relieved;
    Sound capOpenSound, burstSound;

    void pointerDown(const Pointer&) override;
    FIELDS(bottleCap, capPos, forceForBottleCap, forceForBottle, bursts, bubbleParticles, burstEffect, face,
           relieved, capOpenSound, burstSound)

private:
    void open();
    void burst();

    int bottleDestroyCounter = 0;
};

class BTTeleporter : public Component {
public:
    Ref<Object> target2;  // where caps come out
    Sound whirl;

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(target2, whirl)
};

}  // namespace physics_drawing::bottle_tap
