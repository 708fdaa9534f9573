#pragma once
// What stands on the board.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "games/puzzle/openings/openings.h"

namespace puzzle::pipe_repair {

// The picture of a pipe, which follows the taps with a little delay.
class RepairExpertPipe : public Component {
public:
    Vec3 clickScale{1.5f, 1.5f, 1};
    float lerpSpeed = 10;
    bool lockSprite = false;  // a source is always full

    void Init(Openings openings);
    void DelayedRotation();
    void SetConnectSprite() { show(connectSprite); }
    void SetNormalSprite() { show(normalSprite); }

    void frame() override;
    FIELDS(clickScale, lerpSpeed)

private:
    void show(const Picture& picture);

    Picture normalSprite, connectSprite;
    float angle = 0, targetRotation = 0;
};

// The wheel on a source.
class RepairExpertRotate : public Component {
public:
    bool Enabled = true;
    Vec3 direction{0, 0, 1};
    float speed = 10;

    void frame() override;
    FIELDS(Enabled, direction, speed)
};

// On a destination: it blooms while it has water.
class ThirstyFlower : public Component {
public:
    Picture dry, watered;

    void show(bool hasWater);
    FIELDS(dry, watered)
};

// On the hint panel: one pipe is turned, and a flower gets its water.
class PipeLesson : public Component {
public:
    Ref<RepairExpertPipe> source, pipe, destination;
    Ref<ThirstyFlower> flower;

    void started() override;
    FIELDS(source, pipe, destination, flower)
};

}  // namespace puzzle::pipe_repair
