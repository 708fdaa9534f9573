#pragma once
#include "engine/world/world.h"

// Follows the player at the distance that it has at the start, and shakes at a crash. A game says when it
// follows: most only while they are played.
class RunnerCamera : public Component {
public:
    virtual bool follows() = 0;  // asked once in each frame

    Ref<Object> playerTransform;
    float smoothTime = 0.1f;  // seconds behind; 0: exactly there
    bool keepsHeight = false;
    std::optional<float> turnTime;  // it turns with the player, so many seconds behind
    float shakeDuration = 0.1f, shakeAmount = 0.2f;
    float decreaseFactor = 0.3f;  // of the shake's duration, a second

    void Shake();

    void started() override;
    void lateFrame() override;
    FIELDS(playerTransform, smoothTime, keepsHeight, turnTime, shakeDuration, shakeAmount, decreaseFactor,
           Shake)

protected:
    virtual Vec3 goal() const;

    Vec3 place{0};  // where it stands, apart from shaking
    Vec3 originalDistance{0};

private:
    Vec3 velocity{0};
    float currentShakeDuration = 0;
};

FIELDS_IN_SOURCE(RunnerCamera)
