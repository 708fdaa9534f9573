#pragma once
// What stands and moves on the pieces of the land. Each time a piece is laid, one of these gives its things
// new places beside the free way, new sizes and new speeds.
#include "engine/base/curves.h"
#include "engine/world/world.h"
#include "games/runners/sky_hover/free_way.h"

namespace runners::sky_hover {

class SkyHoverPathController : public Component {
public:
    virtual void lay(const FreeWay& way) = 0;  // before its piece is shown
};

// Things and coins.
void layOut(Object& piece, const FreeWay& way);

class SkyHoverStaticRocksPathController : public SkyHoverPathController {
public:
    std::vector<Ref<Object>> scallingRocks;
    float minScaleX = 1, maxScaleX = 3, minScaleY = 1.5f, maxScaleY = 3, minScaleZ = 1, maxScaleZ = 2;

    void lay(const FreeWay& way) override;
    void enabled() override;
    FIELDS(scallingRocks, minScaleX, maxScaleX, minScaleY, maxScaleY, minScaleZ, maxScaleZ)
};

class SkyHoverStaticPinesPathController : public SkyHoverPathController {
public:
    std::vector<Ref<Object>> scallingPines;
    float minPineScale = 0.55f, maxPineScale = 1.15f;

    void lay(const FreeWay& way) override;
    void enabled() override;
    FIELDS(scallingPines, minPineScale, maxPineScale)
};

// They turn on the spot, each its own way.
class SkyHoverRotatingPyramidsPathController : public SkyHoverPathController {
public:
    std::vector<Ref<Object>> pyramids;
    float minScale = 0.7f, maxScale = 1.7f;
    float minRotatingSpeed = 100, maxRotatingSpeed = 200;  // degrees a second

    void lay(const FreeWay& way) override;
    void enabled() override;
    void frame() override;
    FIELDS(pyramids, minScale, maxScale, minRotatingSpeed, maxRotatingSpeed)

private:
    std::vector<float> speeds;
};

class SkyHoverSpindlesPathController : public SkyHoverPathController {
public:
    std::vector<Ref<Object>> spindles;  // the first child of each, its rotater, turns about the craft's way
    float minScale = 1, maxScale = 1.8f;
    float minRotatingSpeed = 100, maxRotatingSpeed = 200;

    void lay(const FreeWay& way) override;
    void enabled() override;
    void frame() override;
    FIELDS(spindles, minScale, maxScale, minRotatingSpeed, maxRotatingSpeed)

private:
    std::vector<float> speeds;
};

// They slide to and fro between two limits, of which the inner one gives way to the free way.
class SkyHoverMovingWallsPathController : public SkyHoverPathController {
public:
    std::vector<Ref<Object>> movingWalls;
    float minWallMovingSpeed = 20, maxWallMovingSpeed = 40;
    float minScale = 1, maxScale = 2;
    Ref<Object> leftWall, rightWall;

    Routine Move(Ref<Object> wall, float speed, float side);  // to the left first, -1, or to the right

    void lay(const FreeWay& way) override;
    void enabled() override;
    FIELDS(movingWalls, minWallMovingSpeed, maxWallMovingSpeed, minScale, maxScale, leftWall, rightWall)
};

// They shrink to nothing and grow again.
class SkyHoverGrowingConesPathController : public SkyHoverPathController {
public:
    std::vector<Ref<Object>> growingCones;
    float minScale = 1, maxScale = 2;
    float minScalingUpTime = 1, maxScalingUpTime = 3, minScalingDownTime = 1, maxScalingDownTime = 1.5f;
    Ease scalingUpLerpType = Ease::Linear, scalingDownLerpType = Ease::Linear;

    void lay(const FreeWay& way) override;
    void enabled() override;
    FIELDS(growingCones, minScale, maxScale, minScalingUpTime, maxScalingUpTime, minScalingDownTime,
           maxScalingDownTime, scalingUpLerpType, scalingDownLerpType)

private:
    Routine pulse(Ref<Object> cone, Vec3 size);
};

// They spring up when the craft comes near.
class SkyHoverGrowingThornsPathController : public SkyHoverPathController {
public:
    std::vector<Ref<Object>> growingThorns;
    float minScale = 1, maxScale = 2;
    float minScalingTime = 1, maxScalingTime = 2;
    float minDistance = 200, maxDistance = 250;
    std::vector<Ease> lerpTypes{Ease::Linear};

    void lay(const FreeWay& way) override;
    void enabled() override;
    FIELDS(growingThorns, minScale, maxScale, minScalingTime, maxScalingTime, minDistance, maxDistance,
           lerpTypes)

private:
    Routine Grow(Ref<Object> thorn, float distance, Vec3 newScale, float scalingTime, Ease lerpType);
};

// Boxes of one size, which all roll the same way: two widths aside, back, two to the other side, back.
enum class SkyHoverRotateRirection { LEFT, RIGHT };
class SkyHoverRollingBoxsPathController : public SkyHoverPathController {
public:
    std::vector<Ref<Object>> rollingBoxs;
    float minRotatingTime = 1, maxRotatingTime = 2;  // seconds that a roll takes
    SkyHoverRotateRirection rotateDirection = SkyHoverRotateRirection::LEFT;

    void lay(const FreeWay& way) override;
    void enabled() override { roll(); }
    FIELDS(rollingBoxs, minRotatingTime, maxRotatingTime, rotateDirection)

private:
    Routine roll();
};

}  // namespace runners::sky_hover
