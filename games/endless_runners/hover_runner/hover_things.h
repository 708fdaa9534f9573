#pragma once
#include "games/endless_runners/hover_runner/hover_player.h"

namespace endless_runners::hover_runner {

enum class SkimvaultObstacleType {
    BOXES,
    ROLLING_ROCK,
    LEFT_BARRIER,
    RIGHT_BARRIER,
    PYRAMID,
    ROTATING_WALL,
    SPINDLE,
    HINGE,
    BOMB,
    ROLLING_BALL
};

// A trap. It waits until the craft is near, and then moves.
class SkimvaultObstacleController : public Component {
public:
    SkimvaultObstacleType obstacleType = SkimvaultObstacleType::BOXES;

    void enabled() override { act(); }
    void overlapEnter(const Overlap& hit) override;
    FIELDS(obstacleType)

private:
    Routine act();
    void DoHide();
    Routine sink(Ref<Object> box);
    Routine Rotating(Vec3 point, Vec3 axis);  // by a quarter turn
    Routine GrowUp();
    Routine Spinning();
    Routine Rolling();
    float towardsCraft() const;  // from here: 1 to the left, -1 to the right

    float handlingTime = 1;
};

// A coin, or something that helps for a while.
class SkimvaultItemController : public RunnerCoin {
public:
    SkimvaultItemType itemType = SkimvaultItemType::COIN;

    void enabled() override;
    void frame() override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS_OF(RunnerCoin, itemType)

private:
    bool heedsMagnet = false;
};

}  // namespace endless_runners::hover_runner
