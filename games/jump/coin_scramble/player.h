#pragma once
#include "engine/draw/particles.h"
#include "games/kit/figure.h"

namespace jump::coin_scramble {

// The rabbit. It walks to wherever it is told.
class CFGPlayer : public Component {
public:
    Ref<Figure> animatorObject;
    float moveSpeed = 3, speedMultiplier = 1;
    Ref<Particles> wind;  // behind a fast one
    Ref<Object> deathEffect;

    void SetTargetPosition(Vec3 place) { targetPosition = place; }

    // By name.
    void SetSpeedMultiplier(float value);
    Routine Rescale(float targetScale);
    void ToggleImmortal() { isImmortal = !isImmortal; }
    void ToggleKiller() { isKiller = !isKiller; }
    void Die();

    void frame() override;
    FIELDS(animatorObject, moveSpeed, speedMultiplier, wind, deathEffect, SetSpeedMultiplier, Rescale,
           ToggleImmortal, ToggleKiller, Die)

    // To read.
    bool isDead = false, isImmortal = false, isKiller = false;

private:
    Vec3 targetPosition{0};
};

}  // namespace jump::coin_scramble
