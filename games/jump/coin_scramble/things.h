#pragma once
// What lies, wanders and vanishes in the fountain.
#include "engine/media/sound.h"
#include "games/jump/coin_scramble/touch.h"
#include "games/kit/figure.h"

namespace jump::coin_scramble {

// A coin or a power-up. It counts once.
class CFGItem : public Component {
public:
    std::string touchTargetTag = "Player";
    std::vector<CFGTouchFunction> touchFunctions;
    Ref<Object> pickupEffect;
    bool removeOnPickup = true;
    std::string spawnAnimation, idleAnimation;  // clips
    Sound soundPickup;
    std::string soundSourceTag = "GameController";

    void created() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(touchTargetTag, touchFunctions, pickupEffect, removeOnPickup, spawnAnimation, idleAnimation,
           soundPickup, soundSourceTag)

private:
    bool isPickedUp = false;
};

// It wanders about, and every touch counts.
class CFGEnemy : public Component {
public:
    AreaLimits gameAreaLimits;
    Ref<Figure> animatorObject;
    float changeTargetTime = 5;
    float moveSpeed = 1;
    std::string touchTargetTag = "Player";
    std::vector<CFGTouchFunction> touchFunctions;
    Sound soundHitTarget;
    std::string soundSourceTag = "GameController";

    void created() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(gameAreaLimits, animatorObject, changeTargetTime, moveSpeed, touchTargetTag, touchFunctions,
           soundHitTarget, soundSourceTag)

private:
    bool isSpawning = true;
    float changeTargetTimeCount = 0;
    Vec3 targetPosition{0};
};

// Gives all below its object one of these colours.
class CFGRandomizeColor : public Component {
public:
    std::vector<Color> colorList;
    void started() override;
    FIELDS(colorList)
};

class CFGRemoveAfterTime : public Component {
public:
    float removeAfterTime = 10;   // with the animation
    std::string removeAnimation;  // a clip
    Ref<Object> removeEffect;

    void created() override;
    FIELDS(removeAfterTime, removeAnimation, removeEffect)

private:
    Routine remove();
};

}  // namespace jump::coin_scramble
