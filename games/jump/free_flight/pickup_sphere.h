#pragma once
#include "engine/draw/particles.h"
#include "engine/draw/screen_effects.h"

namespace jump::free_flight {

// A glowing sphere between two rings that the aeroplane flies through. It grows until it is hard to miss.
class FK_PickupSphere : public Component {
public:
    static inline Signal<> OnCollectEvent;
    static inline bool growingEnabled = false;

    float growthSpeed = 0.1f;  // of its scale, each second
    float maxScale = 40;
    float ringRotationSpeed = 150;  // degrees a second
    Ref<Object> ring1, ring2, sphere;
    Ref<Particles> sparks;

    bool collected() const { return _activated; }
    void TweenBloom(float value);
    void DestroyNow();

    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(growthSpeed, maxScale, ringRotationSpeed, ring1, ring2, sphere, sparks, TweenBloom, DestroyNow)

private:
    bool _activated = false, _isTweeningOut = false, _isDestroyed = false;
    Ref<ScreenEffects> _bloom;
    float _bloomInitValue = 0;
};

}  // namespace jump::free_flight
