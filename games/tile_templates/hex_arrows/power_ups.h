#pragma once
// Hammer, TNT and drill: each is selected first, and acts on the cell that is tapped then.
#include "games/tile_templates/hex_arrows/level_representation.h"
#include "games/tile_templates/tile_kit/power_ups.h"

namespace tile_templates::hex_arrows {

// A tool at work. Its state "Hit" calls back, or the power-up would stay busy.
class HitAnimation : public Component {
public:
    Ref<Particles> drillingParticles;  // of the drill

    void PlayHitAnimation(Vec3 position, std::function<void()> onCompletedCallback);
    void OnDrillingStarted();
    void OnHitAnimationEnded();
    FIELDS(drillingParticles, OnDrillingStarted, OnHitAnimationEnded)

private:
    std::function<void()> onCompleted;
};

class StrongestPUBehavior : public PUBehavior {
public:
    Ref<HitAnimation> animation;
    Ref<Particles> hitParticle;

    bool IsSelectable() const override { return true; }
    bool ApplyToElement(Object& clicked, Vec3 clickPosition) override;
    FIELDS_OF(PUBehavior, animation, hitParticle)

protected:
    virtual bool applyTo(Platform& platform) { return false; }
    // Busy while the tool works at one place; then the particle plays at the other.
    void strike(Vec3 toolPlace, Vec3 particlePlace, std::function<void()> then);
};

class StrongestPUHammerBehavior : public StrongestPUBehavior {
public:
    bool applyTo(Platform& platform) override;
    FIELDS_OF(StrongestPUBehavior)
};

class StrongestPUTNTBehavior : public StrongestPUBehavior {
public:
    bool applyTo(Platform& platform) override;
    FIELDS_OF(StrongestPUBehavior)
};

class StrongestPUDrillBehavior : public StrongestPUBehavior {
public:
    bool applyTo(Platform& platform) override;
    FIELDS_OF(StrongestPUBehavior)
};

}  // namespace tile_templates::hex_arrows
