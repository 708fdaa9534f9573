#pragma once
// Three lanes across the screen, on simultaneous/road, and who is moved between them by
// simultaneous/lane-buttons.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"

namespace vision {

constexpr int laneCount = 3;
constexpr float laneGap = 1.5f;  // the middle one lies at y = 0

// It is in its new lane at once; only its looks take a moment to follow.
class LanePlayer : public Component {
public:
    Ref<Object> looks;
    Sound stepSound;

    void MoveUPDown(bool isUp);
    void rejoice();
    void flinch();
    FIELDS(looks, stepSound, MoveUPDown)
};

// On a tiled sprite: it passes by to the left while the game runs.
class PassingScenery : public Component {
public:
    float speed = 1;
    float period = 1;  // after so many units it looks the same

    void frame() override;
    FIELDS(speed, period)

private:
    Ref<class SimultaneousVisionUI> game;
};

}  // namespace vision
