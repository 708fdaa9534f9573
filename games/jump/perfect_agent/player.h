#pragma once
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "games/kit/figure.h"

namespace jump::perfect_agent {

class PerfectAgentGameController;

// Runs to a place a little above the finger, so that the child sees it.
class PerfectAgentPlayerController : public Component {
public:
    float followSpeedDelay = 0.1f;  // seconds
    float fingerOffset = 100;       // pixels
    Ref<Figure> figure;
    Ref<Particles> sparks;
    Sound caught;

    int playerScore = 0;

    void created() override;
    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(followSpeedDelay, fingerOffset, figure, sparks, caught)

private:
    void touchControl();
    Ref<PerfectAgentGameController> game;
    float sincePoints = 0;
    Vec2 velocity{0};
    std::optional<Vec2> finger;  // where it last led the animal
};

// Points, 60 times a second.
int pointsAt(int level);

}  // namespace jump::perfect_agent
